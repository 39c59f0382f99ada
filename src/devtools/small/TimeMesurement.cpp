/*
 * Logs real time as hours, minutes and seconds, plus the time since the previous call from
 * anywhere.
 */
#include "TimeMesurement.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"

using engine::ToText;
using TXSDK::Utils::TXLogger;

namespace Testing::Small
{
void TimeMesurement::Log(const std::string& info)
{
    // Negative means no call yet; the first call then reports a period of zero.
    static float lastTime = -1;
    const float now = engine::GameTime().RealNow();
    if (lastTime < 0)
        lastTime = now;
    // For 3725 seconds this is 62, logged as 1, 2 and 5.
    const int minutes = int(now / 60);
    TXLogger::Info("TIME :: " + ToText(minutes / 60) + ":" + ToText(minutes % 60) + ":" + ToText(now - float(60 * minutes)) + " | " + info);
    TXLogger::Info("PERIOD TIME :: " + ToText(now - lastTime) + " | " + info);
    lastTime = now;
}
}
