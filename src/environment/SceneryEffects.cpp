// Moving details of sceneries. Only files in content/ use these classes.
#include "audio/ObjectSoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/data/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleActionTrigger.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
/// A puff when the engines start, then smoke as fast as the aircraft.
class ConcordeEngineSmog : public Component
{
public:
    Handle<ParticleSystem> startEngine;
    Handle<ParticleSystem> smog;

    static void Describe(Fields<ConcordeEngineSmog>& fields) { fields.Add<&ConcordeEngineSmog::startEngine, &ConcordeEngineSmog::smog>(); }

protected:
    void OnStart() override
    {
        // The smoke follows the puff after 0.6 s, starting at speed 1. Setting isShow then lets
        // OnUpdate take over with the aircraft's velocity.
        On(GameManager::Instance()->GameStarted, [this] {
            startEngine->Play();
            After(0.6f, [this] {
                SetSmog(1);
                smog->Play();
                isShow = true;
            });
        });
    }
    void OnUpdate() override
    {
        if (const Handle<Vehicle> aircraft = isShow ? PlayersVehicle() : nullptr)
            SetSmog(aircraft->Velocity());
    }

private:
    void SetSmog(float speed)
    {
        smog->startSpeed = speed;
        smog->minSize = smog->maxSize = 0.1f;
    }

    bool isShow = false;
};

/// Draws its camera's picture without fog.
class DisableFogPerCamera : public Component
{
protected:
    void OnCreate() override
    {
        Camera& camera = *Get<Camera>();
        // The fog setting is shared by all cameras, so it is saved just before this camera draws
        // and put back right after. Saving it each time also keeps changes made between frames.
        On(camera.BeforeDraw, [this] { revertFogState = std::exchange(Environment::Current().fog, false); });
        On(camera.AfterDraw, [this] { Environment::Current().fog = revertFogState; });
    }

private:
    bool revertFogState = false;
};

enum class MovementMode
{
    None = 0,
    Linear = 1,
    Circle = 2,
    Square = 3,
};
void Describe(Names<MovementMode>& names)
{
    names.Add<MovementMode::None, MovementMode::Linear, MovementMode::Circle, MovementMode::Square>();
}

/// Swims to and fro, rests at the ends, and calls while the player is near.
class DolphinBehaviour : public VehicleActionTrigger
{
public:
    MovementMode mode = MovementMode::Linear;
    float speed = 4; ///< metres a second
    float waitTime = 3;
    Handle<SceneObject> targetPosition;
    std::shared_ptr<Template> splashParticle; ///< may be missing
    Vector3 splashOffset;

    static void Describe(Fields<DolphinBehaviour>& fields)
    {
        using D = DolphinBehaviour;
        fields.Add<&D::mode, &D::speed, &D::waitTime, &D::targetPosition, &D::splashParticle, &D::splashOffset>();
    }

protected:
    void OnStart() override
    {
        startPosition = Object().Position();
        // Three copies let splashes overlap. Without a template the pool stays empty and Splash
        // finds nothing to play.
        for (int i = 0; splashParticle && i < 3; ++i)
            splashPool.push_back(splashParticle->Copy({.parent = Object().Parent().Get()})->Get<ParticleSystem>());
    }
    void OnPhysicsStep() override
    {
        // The base class's step runs even without a target, while swimming and sounds need one.
        VehicleActionTrigger::OnPhysicsStep();
        if (!targetPosition)
            return;
        // The timer is set only when an end is reached, so at first the dolphin swims at once.
        waitTimer > 0 ? Wait() : Move();
        MakeSounds();
    }
    void ResetTriggerState() override { SetCheering(false); }
    void VehicleEnteredTrigger() override { SetCheering(true); }
    void VehicleExitedTrigger() override { SetCheering(false); }

private:
    static constexpr float turn = 45; ///< degrees a second

    void Swim(float degrees, float metres)
    {
        // Turns first, then advances along the new forward direction, which makes the path an arc.
        Transform& dolphin = Object();
        dolphin.SetLocalRotation(dolphin.LocalRotation() * Quaternion::Euler({0, degrees, 0}));
        dolphin.SetPosition(dolphin.Position() + dolphin.Forward() * metres);
    }
    void Move()
    {
        // In the other modes the dolphin stays where it is, but still calls and splashes.
        if (mode != MovementMode::Linear)
            return;
        const Vector3 goal = Object().PointToLocal(reverse ? startPosition : targetPosition->Position());
        const float distance = Length(goal);
        // In local space, x divided by distance is the sine of the sideways angle for a goal at
        // the same height. A goal 30 degrees to the right gives 0.5, so 22.5 degrees a second; one
        // straight ahead gives no turn. The check avoids dividing by zero when the dolphin is
        // exactly on the goal.
        Swim(distance > 0 ? goal.x / distance * turn * GameTime().Delta() : 0, speed * GameTime().Delta());
        if (distance >= 1)
            return;
        // Within 1 of the goal counts as arrived, since the turning arc may never hit the point
        // itself. The next leg leads to the other end.
        reverse = !reverse;
        waitTimer = waitTime;
        Show("isWaiting", true);
    }
    void Wait()
    {
        // Resting is a slow left turn at a third of the speed. With the defaults, 3 s turn it by
        // 135 degrees, so that it largely faces back along its way when Move resumes.
        Swim(-turn * GameTime().Delta(), speed / 3 * GameTime().Delta());
        waitTimer -= GameTime().Delta();
        if (waitTimer <= 0)
            Show("isWaiting", false);
    }

    void SetCheering(bool value)
    {
        // Leaving and resetting can both ask for the same state; the early return keeps
        // changeState from firing again.
        if (isCheering == value)
            return;
        isCheering = value;
        // Entering waits a random while before the first call. Leaving keeps the timer, which goes
        // on running down unused.
        soundTimer = value ? Random().Range(0, 5) : soundTimer;
        Show("isCheering", value);
        if (const Handle<Animator> animator = Get<Animator>())
            animator->SetTrigger("changeState");
    }
    void MakeSounds()
    {
        const Handle<ObjectSoundManager> sounds = Get<ObjectSoundManager>();
        // The timer also runs while a clip plays, so the pause counts from the start of the call:
        // after a 4 s clip and a draw of 6, about 2 s of silence remain. A clip longer than the
        // draw is still played to its end.
        if (isCheering && sounds && !sounds->IsAudioPlaying() && soundTimer <= 0)
        {
            sounds->PlayAndChangeClip();
            soundTimer = Random().Range(1, 7);
            Splash();
        }
        else
            soundTimer -= GameTime().Delta();
    }
    void Splash()
    {
        const auto idle = std::ranges::find_if(splashPool, [](const Handle<ParticleSystem>& splash) { return !splash->IsPlaying(); });
        // While all copies are still playing, the call goes without a splash rather than cutting
        // one off.
        if (idle == splashPool.end())
            return;
        (*idle)->Object().SetPosition(Object().Position() + Object().Rotation() * splashOffset);
        (*idle)->Play();
        if (const Handle<ObjectSoundManager> sounds = (*idle)->FindBelow<ObjectSoundManager>())
            sounds->PlayAndChangeClip();
    }
    void Show(const char* state, bool value)
    {
        if (const Handle<Animator> animator = Get<Animator>())
            animator->SetBool(state, value);
    }

    Vector3 startPosition;
    std::vector<Handle<ParticleSystem>> splashPool;
    float waitTimer = 0; ///< seconds left
    float soundTimer = 0;
    bool reverse = false; ///< back to the start
    bool isCheering = false;
};

const Registered<ConcordeEngineSmog, DisableFogPerCamera, DolphinBehaviour> registered;
}
}
