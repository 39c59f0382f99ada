#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class Animator;
}

namespace Trevalo
{
class CarController;

/// Animates the driver's hands on the steering wheel, to either side and back. Its animator has the states "Idle", "Left" and "Right".
/// Moves only in the cabin view.
class CabinWheelAnimation : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    bool inverse = false;
    float smooth = 0.1f; ///< seconds until it plays at forwardSpeed
    float backSmooth = 0.1f;
    float backSpeed = -1.8f;
    float forwardSpeed = 0.4f;

    static void Describe(engine::Fields<CabinWheelAnimation>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void PlayForward();
    void PlayBack(std::uint32_t state, float time);

    engine::Handle<CarController> carController;
    engine::Handle<engine::Animator> controller;
    float speed = 0;
    float speedVelo = 0;
};
}
