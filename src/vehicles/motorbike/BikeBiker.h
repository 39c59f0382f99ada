#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class Animator;
}

namespace Trevalo
{
class BikeDynamics;

/// Selects the rider's pose by telling the animator how the motorbike moves.
class BikeBiker : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    float timeToStandUp = 0.5f; ///< seconds in the air before the rider stands up on the pegs

    static void Describe(engine::Fields<BikeBiker>& fields);
    static void DescribeState(engine::StateFields<BikeBiker>& state);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Ride(float forward);

    engine::Handle<engine::Animator> animator;
    engine::Handle<BikeDynamics> dynamics;
    float timerStandUp = 0;
    bool standUp = false;
};
}
