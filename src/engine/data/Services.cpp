/*
 * Holds the one set of services behind shortcuts such as Log() and Random(). Files() and
 * Preferences() dereference pointers that start out null, so those services must be set before the
 * first call.
 */
#include "Services.h"

#include "FileStore.h"
#include "Log.h"
#include "PreferenceStore.h"
#include "Random.h"
#include "ResourceStore.h"
#include "WallClock.h"

namespace engine
{
Services& Services::Current()
{
    static Services services{
        .clock = std::make_shared<WallClock>(), .random = std::make_shared<RandomSource>(), .log = std::make_shared<LogWriter>()};
    return services;
}

LogWriter& Log() { return *Services::Current().log; }
RandomSource& Random() { return *Services::Current().random; }
FileStore& Files() { return *Services::Current().files; }
PreferenceStore& Preferences() { return *Services::Current().preferences; }

ResourceStore& Resources()
{
    std::shared_ptr<ResourceStore>& resources = Services::Current().resources;
    // The content is opened at the first use; a store that was set earlier is kept.
    if (!resources)
        resources = std::make_shared<ResourceStore>(OpenContent());
    return *resources;
}
}
