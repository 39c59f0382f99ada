#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "ui/layout/ScreenEdgePosition.h"

namespace Trevalo
{
class PanelScaler;

/// Moves its panel to another edge while the screen has no steering controls, which leaves room there.
class EdgeWithKeys : public engine::Component
{
public:
    ScreenEdgePosition edge = ScreenEdgePosition::BottomRight;
    engine::Vector2 margin; ///< from that edge; zero: the panel's own margin

    static void Describe(engine::Fields<EdgeWithKeys>& fields);

protected:
    void OnStart() override;

private:
    void Move();

    ScreenEdgePosition ownEdge{};
    engine::Vector2 ownMargin;
    float ownPlace = 0; ///< original x position
};
}
