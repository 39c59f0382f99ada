#pragma once

#include <string>
#include <typeinfo>

namespace engine
{
/// The functions that are running, the innermost first, a line each.
std::string StackTrace();
/// "Trevalo.BrakeLights"
std::string ClassName(const std::type_info& type);
}
