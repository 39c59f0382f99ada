#pragma once

#include <string>

namespace Testing::Small
{
/// Writes the current time, and the time since the last call, to the SDK's log.
class TimeMesurement
{
public:
    static void Log(const std::string& info);
};
}
