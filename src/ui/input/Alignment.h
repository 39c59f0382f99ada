#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
/// The axis of a list, slider or bar: x or y.
enum class Alignment
{
    Horizontal = 0,
    Vertical = 1,
};
void Describe(engine::Names<Alignment>& names);

enum class Direction
{
    Increasing = 1,
    Decreasing = -1,
};
void Describe(engine::Names<Direction>& names);
}
