#pragma once

#include <string>

namespace Testing::Small
{
/// Tells in the SDK's log when something happened, and how long after the line before.
class TimeMesurement
{
public:
    static void Log(const std::string& info);
};
}
