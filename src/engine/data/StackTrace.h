#pragma once

#include <string>
#include <typeinfo>

namespace engine
{
/// The call stack, innermost function first, one per line.
std::string StackTrace();
/// "Trevalo.BrakeLights"
std::string ClassName(const std::type_info& type);
}
