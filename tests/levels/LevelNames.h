#pragma once

#include "engine/data/Number.h"

#include <string>

namespace Trevalo
{
/// Name of the mission with this number: "level07".
inline std::string NameOfLevel(int number) { return "level" + engine::ToText(number, 2); }
}
