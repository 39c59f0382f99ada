#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/ControllerFollower.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
/// The steering wheel in the cabin. Turns with the front wheels.
class SteeringWheel : public engine::Component, public ControllerFollower
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    float maxSteeringAngle = 270; ///< degrees
    bool rotateAroundY = false;   ///< false: around z

    static void Describe(engine::Fields<SteeringWheel>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 rest; ///< its angles in the cabin, degrees
};
}
