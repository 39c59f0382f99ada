#pragma once

#include <string>

namespace Velmora
{
/// How long something takes that begins and ends in different places. The log tells it at its end.
class Performance
{
public:
    static void StartExecution(const std::string& key);
    static void EndExecution(const std::string& key);
};
}
