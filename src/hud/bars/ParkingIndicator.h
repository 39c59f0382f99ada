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
/// Shows how precisely the vehicle is parked at the goal or a checkpoint, and how precisely it has to be. Visible only while the vehicle is
/// in the parking space.
class ParkingIndicator : public engine::Component
{
public:
    engine::Handle<engine::SpritePlane> precisionBar; ///< scales from its left end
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
    bool lastState = false; ///< whether the indicator is visible
};
}
