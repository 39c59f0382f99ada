/*
 * Lists the edges and corners for placing objects; None and NoEdge determine neither axis.
 */
#pragma once

#include "engine/object/EnumNames.h"

namespace Trevalo
{
enum class ScreenEdgePosition
{
    NoEdge = -1, ///< the opposite of None
    TopLeft = 0,
    TopRight = 1,
    BottomLeft = 2,
    BottomRight = 3,
    Top = 4,
    Bottom = 5,
    Left = 6,
    Right = 7,
    None = 999,
};
void Describe(engine::Names<ScreenEdgePosition>& names);
}
