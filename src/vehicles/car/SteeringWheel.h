#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/ControllerFollower.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
/// The one in the cabin. It turns with the front wheels.
class SteeringWheel : public engine::Component, public ControllerFollower
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    float maxSteeringAngle = 270; ///< degrees
    bool rotateAroundY = false;   ///< else about its z axis

    static void Describe(engine::Fields<SteeringWheel>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 rest; ///< its angles in the cabin, degrees
};
}
