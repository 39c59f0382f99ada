#pragma once

#include "ObserverCollider.h"

namespace Trevalo
{
/// Tells a tap from a drag, so that one element can be pressed and dragged. A touch that goes farther than the radius
/// becomes a drag: whoever was pressed hears a cancel, whoever is dragged the moves.
class ExtendedObserverCollider : public ObserverCollider
{
public:
    bool requirePreciseTap = true;
    float movementDistanceClose = 5; ///< world units

    static void Describe(engine::Fields<ExtendedObserverCollider>& fields);

    void MeasureDistance(const ObserverTouch& touch);
    bool IsGestureTap(const ObserverTouch& touch);

    void OnTouchDown(ObserverTouch& touch) override;
    void OnTouchUp(ObserverTouch& touch) override;
    void OnBeginMove(ObserverTouch& touch) override;
    void OnMoving(ObserverTouch& touch) override;
    void OnEndMove(ObserverTouch& touch) override;

private:
    bool isMoving = false;
    float sqrDistance = 0; ///< the farthest that the finger has been from its start
};
}
