#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
/// Where a camera is, relative to a vehicle. Flags.
enum class RelativeCameraPosition
{
    Back = 1,
    Front = 2,
    Right = 4,
    Left = 8,
    Center = 16,
    Free = 32,
    Bonnet = 64,
};

inline void Describe(engine::Names<RelativeCameraPosition>& names)
{
    using enum RelativeCameraPosition;
    names.Add<Back, Front, Right, Left, Center, Free, Bonnet>();
}
}
