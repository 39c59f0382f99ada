#pragma once

#include <string>

namespace Velmora
{
/// Measures the time between two calls, which may be in different places, and logs it.
class Performance
{
public:
    static void StartExecution(const std::string& key);
    static void EndExecution(const std::string& key);
};
}
