#pragma once

#include "ScreenEdgePosition.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Keeps its object at an edge or corner of the screen, whatever the aspect ratio.
class CorneredElement : public engine::Component
{
public:
    ScreenEdgePosition screenEdgePosition = ScreenEdgePosition::TopLeft;
    engine::Vector2 margin; ///< world units
    bool placeByCollider = false;
    bool setLocalPosition = false;

    engine::Event<> ElementPlaced;

    static void Describe(engine::Fields<CorneredElement>& fields);

    void PlaceOnEdge();
    bool WasPlaced() const { return wasPlaced; }

protected:
    void OnStart() override;

private:
    bool wasPlaced = false;
};
}
