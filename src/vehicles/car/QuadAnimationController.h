#pragma once

#include "engine/animation/Animator.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
class Drivetrain;

/// Passes the player's input on to the animators of a quad and its rider.
class QuadAnimationController : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    engine::Handle<engine::Animator> quadAnimator;
    engine::Handle<engine::Animator> driverAnimator;

    static void Describe(engine::Fields<QuadAnimationController>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Handle<Drivetrain> drivetrain;
};

/// For the animator's state in which the front wheels turn: plays it forwards or backwards with the steering, and leaves it when the wheels
/// have been straight for a while.
class FrontTurn : public engine::StateBehaviour
{
public:
    bool inverse = false;

    static void Describe(engine::Fields<FrontTurn>& fields);

protected:
    void OnStateUpdated(engine::Animator& animator, const engine::AnimatorMoment& moment) override;
    void OnStateLeft(engine::Animator& animator, const engine::AnimatorMoment&) override { animator.speed = 1; }

private:
    float idleTime = 0; ///< seconds
};
}
