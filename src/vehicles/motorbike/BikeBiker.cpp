/*
 * Feeds the animator from the motorbike's motion: the speed along the vehicle's forward axis
 * decides in each frame between standing, driving and reversing, and only while it moves does Ride
 * go on to the stand-up and wheelie poses. Without a BikeDynamics above it, or while game time
 * stands still, the pose parameters stay as they are.
 */
#include "BikeBiker.h"

#include "BikeDynamics.h"
#include "engine/animation/Animator.h"
#include "engine/data/Log.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/Drivetrain.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BikeBiker> registered;
constexpr float standstill = 0.5f; // m/s
}

void BikeBiker::Describe(Fields<BikeBiker>& fields) { fields.Add<&BikeBiker::timeToStandUp>(); }

void BikeBiker::DescribeState(StateFields<BikeBiker>& state) { state.Stepped<&BikeBiker::timerStandUp, &BikeBiker::standUp>(); }

void BikeBiker::OnStart()
{
    animator = Get<Animator>();
    dynamics = FindAbove<BikeDynamics>();
    if (dynamics && dynamics->Get<Drivetrain>() && dynamics->carController)
        Log().Info("All scripts ok");
    animator->Play("IDLE");
}

void BikeBiker::OnUpdate()
{
    if (!dynamics || GameTime().Delta() == 0)
        return;
    const float forward = Dot(dynamics->body->Velocity(), dynamics->Object().Forward());
    const bool stands = std::abs(forward) <= standstill;
    animator->SetBool("DRIVE", !stands && forward > 0);
    animator->SetBool("REVERSE", !stands && forward < 0);
    animator->SetFloat("STEER", stands ? 0 : dynamics->carController->steering);
    animator->SetFloat("VELO", std::abs(forward));
    animator->speed = !stands && forward < 0 ? -forward : 1; // the rider's feet push it back
    if (!stands)
        Ride(forward);
}

void BikeBiker::Ride(float forward)
{
    // Rolling backwards restarts the timer but keeps standUp, which only the ground under a
    // forward ride clears. With the default 0.5 s and frames of 0.125 s, the fourth frame in the
    // air sets it.
    if (forward < 0)
        timerStandUp = 0;
    else if (dynamics->drivetrain->OnGround())
    {
        timerStandUp = 0;
        standUp = false;
    }
    else if ((timerStandUp += GameTime().Delta()) >= timeToStandUp)
        standUp = true;
    animator->SetBool("STANDUP", standUp);
    animator->SetBool("WHEELIE", dynamics->InWheelie || standUp);
}
}
