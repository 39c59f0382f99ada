#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
class CarController;

/// The steering wheel in the cabin view: follows the steering, and returns to the centre faster. Moves only in that view.
class CabinWheel : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    bool inverse = false;
    float maxAngle = 180;    ///< degrees
    float smooth = 0.5f;     ///< seconds to follow
    float backSmooth = 0.1f; ///< the same, back to straight ahead

    static void Describe(engine::Fields<CabinWheel>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Handle<CarController> carController;
    engine::Vector3 rotation; ///< degrees; z is turned
    float zVelo = 0;
};
}
