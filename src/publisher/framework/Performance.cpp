/*
 * Measures named stretches of time: StartExecution stores a start time under a key, and
 * EndExecution removes it and logs the difference. The table is shared by the whole program and
 * has no lock.
 */
#include "Performance.h"

#include "Log.h"

#include <chrono>
#include <map>

namespace Velmora
{
using Clock = std::chrono::steady_clock;

static std::map<std::string, Clock::time_point>& RegisteredExecutions()
{
    static std::map<std::string, Clock::time_point> executions;
    return executions;
}

void Performance::StartExecution(const std::string& key)
{
    // try_emplace leaves an existing entry alone, so a second start doesn't reset the running
    // measurement.
    if (!RegisteredExecutions().try_emplace(key, Clock::now()).second)
        Log::InfoFormat("The key {0} already is measured. ignoring", {key});
}

void Performance::EndExecution(const std::string& key)
{
    const auto found = RegisteredExecutions().find(key);
    if (found == RegisteredExecutions().end())
        return Log::InfoFormat("The key {0} already not being currently measured. ignoring", {key});
    const float seconds = std::chrono::duration<float>(Clock::now() - found->second).count();
    RegisteredExecutions().erase(found);
    // Half a second is logged as about 30 frames, since 0.5 * 60 = 30.
    Log::InfoFormat("Execution of {0} ended. Measured time: {1}. Approx: {2} 60FPS frames",
                    {key, std::to_string(seconds), std::to_string(seconds * 60)});
}
}
