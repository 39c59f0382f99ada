#include "Services.h"

#include "Log.h"
#include "Random.h"
#include "WallClock.h"

namespace engine
{
Services& Services::Current()
{
    static Services services{.clock = std::make_shared<WallClock>(),
                             .random = std::make_shared<RandomSource>(),
                             .log = std::make_shared<LogWriter>()};
    return services;
}

LogWriter& Log() { return *Services::Current().log; }
RandomSource& Random() { return *Services::Current().random; }
}
