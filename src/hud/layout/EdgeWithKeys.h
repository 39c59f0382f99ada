#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "ui/layout/ScreenEdgePosition.h"

namespace Trevalo
{
class PanelScaler;

/// Moves the panel on its object to another edge while the screen has no controls for the mouse: there is room then.
class EdgeWithKeys : public engine::Component
{
public:
    ScreenEdgePosition edge = ScreenEdgePosition::BottomRight;
    engine::Vector2 margin; ///< from that edge, if not as before

    static void Describe(engine::Fields<EdgeWithKeys>& fields);

protected:
    void OnStart() override;

private:
    void Move();

    ScreenEdgePosition ownEdge{};
    engine::Vector2 ownMargin;
    float ownPlace = 0; ///< along the edge
};
}
