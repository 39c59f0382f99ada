#include "ScreenEdgePosition.h"

namespace Trevalo
{
void Describe(engine::Names<ScreenEdgePosition>& names)
{
    using enum ScreenEdgePosition;
    names.Add("TopLeft", TopLeft).Add("TopRight", TopRight).Add("BottomLeft", BottomLeft).Add("BottomRight", BottomRight);
    names.Add("Top", Top).Add("Bottom", Bottom).Add("Left", Left).Add("Right", Right).Add("None", None);
}
}
