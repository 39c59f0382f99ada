/*
 * Derives an achievement's name from its enum value, counted from 1.
 */
#include "Achievement.h"

#include "engine/data/Number.h"

namespace Trevalo::Achievements
{
std::string Achievement::Name() const { return "Achievement" + engine::ToText(int(name) + 1, 2); }
}
