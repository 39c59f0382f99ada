/*
 * Lets a tap or drag switch between the lowest and highest state, and passes the change to the
 * player's input. Releasing the touch steps the state; OnStateChange then sends the gear command,
 * stores the state for the whole world and places the picture. A stick that is enabled later takes
 * its state from that store. GearIndicator only reads the stick's state.
 */
#include "GearStick.h"

#include "cameras/CameraSettingsManager.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"
#include "engine/sprite/SpritePlane.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/input/ObserverTouch.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GearStick> stick;
const Registered<GearIndicator> indicator;

/// State of all gear sticks; empty until the first one has set it.
struct SharedGear
{
    std::optional<int> state;
    Handle<Vehicle> driven; ///< the vehicle last put into forward gear
};
SharedGear& Shared() { return World::Current().Get<SharedGear>(); }
}

void GearStick::Describe(Fields<GearStick>& fields)
{
    fields.Base<StateControll>()
        .Add<&GearStick::stickModel, &GearStick::backgroundModel, &GearStick::lockWhileCarMoving, &GearStick::maximumVelocityForShift,
             &GearStick::rendererSizeNultiplier, &GearStick::turnsCamera>();
}

void GearStick::OnStart()
{
    StateControll::OnStart();
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        // Forgetting the vehicle makes the next OnEnable see the loaded one as new.
        On(game->VehicleLoaded, [] { Shared().driven = {}; });
        // An inactive stick does nothing here and catches up in OnEnable.
        On(game->LevelLoaded, [this] {
            if (Object().IsActive())
                BeginForward();
        });
    }
    if (stickModel)
        MeasureSlot();
    // Must precede the call below, which returns at once while this is false. The slot is measured
    // earlier because placing the stick needs its travel.
    isStarted = true;
    OnEnable();
}

void GearStick::OnEnable()
{
    if (!isStarted)
        return;
    SetState(Shared().state.value_or(State()));
    // With equal states OnStateChange sends no gear command and just shares the state and places
    // the picture.
    SetLastState(State());
    OnStateChange();
    // The level was loaded while a menu lay over the controls.
    const Handle<GameManager> game = GameManager::Instance();
    if (game && game->Vehicle != Shared().driven && !game->IsLoadingLevel)
        BeginForward();
}

// A slot 10 long at the default 0.925 leaves 9.25; a stick 2 long can then travel 7.25. If the
// slot's centre is at this object, the base position is -3.625 and the other end 3.625.
void GearStick::MeasureSlot()
{
    const int along = int(axis);
    const Bounds slot = backgroundModel->WorldBounds();
    const float usable = slot.Size()[along] * rendererSizeNultiplier;
    const float size = stickModel->WorldBounds().Size()[along];
    inclination = usable - size;
    basePosition = slot.center[along] - inclination / 2 - Position()[along];
}

void GearStick::MoveStick(float place)
{
    Vector3 position = stickModel->Position();
    position[int(axis)] = Position()[int(axis)] + place;
    stickModel->Object().SetPosition(position);
}

void GearStick::PutStickInPosition()
{
    // No travel means that the slot was not measured or leaves no room, so the stick stays where
    // it is.
    if (!stickModel || inclination == 0)
        return;
    MoveStick(basePosition + float(State() - minState) / float(maxState - minState) * inclination);
    Log().Info(">>>>>>>>>" + ToText(stickModel->Position()));
}

// Moves only the picture, within its travel; the state waits for the release.
void GearStick::HandleColliderMoving(ObserverTouch& touch)
{
    if (!stickModel)
        return;
    const float way = axis == Axis::x ? touch.deltaWorldPosition.x : touch.deltaWorldPosition.y;
    const float place = stickModel->Position()[int(axis)] - Position()[int(axis)];
    MoveStick(std::clamp(place + way, basePosition, basePosition + inclination));
}

bool GearStick::IsLocked() const
{
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // Whenever a recorder exists and is not recording, the stick is locked at any speed.
    if (recorder && recorder->State() != RecorderState::Recording)
        return true;
    const Handle<GameManager> game = GameManager::Instance();
    return lockWhileCarMoving && game && game->Vehicle && game->Vehicle->Velocity() >= maximumVelocityForShift;
}

void GearStick::HandleColliderTouchUp(ObserverTouch&)
{
    // A drag may have moved the picture, so it goes back to the place of the unchanged state.
    if (IsLocked())
        return PutStickInPosition();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const auto look = [&](RelativeCameraPosition where) {
        if (turnsCamera && cameras.CurrentCamType() != CameraType::Cabin)
            cameras.SetCameraPosition(where);
    };
    // The direction and length of a drag do not count. The else matters: with states 0 and 1, a
    // second plain test would find the state just lowered to 0 and raise it again.
    if (State() == maxState)
    {
        look(RelativeCameraPosition::Front);
        DecreaseState();
    }
    else if (State() == minState)
    {
        look(RelativeCameraPosition::Back);
        IncreaseState();
    }
}

void GearStick::Share()
{
    // Calls made before the start must not overwrite the state that other sticks share.
    if (isStarted)
        Shared().state = State();
    PutStickInPosition();
}

void GearStick::OnStateChange()
{
    if (State() > LastState())
        PlayerInput::Instance().GearUp();
    else if (State() < LastState())
        PlayerInput::Instance().GearDown();
    Share();
    StateControll::OnStateChange();
}

// Sends no gear command itself, but shares the value so that the other sticks adopt it when
// enabled.
void GearStick::SetStateWithoutEvent(int value)
{
    StateControll::SetStateWithoutEvent(value);
    Log().Info(Object().Name() + ":" + ToText(isStarted));
    Share();
}

// Remembers the vehicle first, so that enabling another stick does not repeat this for the same
// one.
void GearStick::BeginForward()
{
    if (const Handle<GameManager> game = GameManager::Instance())
        Shared().driven = game->Vehicle;
    ResetState();
    PlayerInput::Instance().GearUp();
}

void GearIndicator::Describe(Fields<GearIndicator>& fields) { fields.Add<&GearIndicator::gearStick, &GearIndicator::states>(); }

/// Polls, because a rewind moves the stick without an event.
void GearIndicator::OnUpdate()
{
    if (states.size() < 2)
        return;
    // State 0 shows the first object, any other state the second.
    states[0]->SetActive(gearStick->State() == 0);
    states[1]->SetActive(gearStick->State() != 0);
}
}
