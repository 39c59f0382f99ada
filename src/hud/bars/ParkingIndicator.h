#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo::Levels
{
class IParkingPoint;
}

namespace Trevalo
{
/// Shows how well the vehicle stands in its parking place, be it the goal or a checkpoint, and how well it has to. Only there
/// while it is in the place.
class ParkingIndicator : public engine::Component
{
public:
    engine::Handle<engine::SpritePlane> precisionBar; ///< its left end stays where it is
    engine::Handle<engine::SceneObject> requiredPrecisionIndicator;
    engine::Color colorStart;  ///< not good enough yet
    engine::Color colorFinish; ///< good enough

    static void Describe(engine::Fields<ParkingIndicator>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void InitCheckpoints();
    void FollowFinish();
    void Follow(engine::Handle<Levels::IParkingPoint> point);
    void SetState(bool isShown);
    void RefreshBar();

    engine::Handle<Levels::IParkingPoint> currentParkingPoint;
    bool lastState = false; ///< it is shown
};
}
