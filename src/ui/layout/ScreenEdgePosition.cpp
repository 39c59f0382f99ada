/*
 * Registers the names of the edge positions, all except NoEdge.
 */
#include "ScreenEdgePosition.h"

namespace Trevalo
{
void Describe(engine::Names<ScreenEdgePosition>& names)
{
    using enum ScreenEdgePosition;
    names.Add<TopLeft, TopRight, BottomLeft, BottomRight, Top, Bottom, Left, Right, None>();
}
}
