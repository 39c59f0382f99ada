#pragma once

#include "ObserverCollider.h"

namespace Trevalo
{
/// Distinguishes taps from drags, so that an element can be both pressed and dragged. A touch that moves farther than the radius becomes a
/// drag: the press is cancelled, and moves are reported.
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
    float sqrDistance = 0; ///< the farthest that the finger has been from its start, squared
};
}
