/*
 * Tells outside cameras from cabin ones and gives both values names.
 */
#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
enum class CameraType
{
    Outside = 0,
    Cabin = 1,
};

inline void Describe(engine::Names<CameraType>& names) { names.Add<CameraType::Outside, CameraType::Cabin>(); }
}
