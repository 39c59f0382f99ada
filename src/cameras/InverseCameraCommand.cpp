/*
 * On a button press, toggles the mirroring of each InvertCamera it finds, raises OnInvert and then
 * flips the steering flag.
 */
#include "InverseCameraCommand.h"

#include "InvertCamera.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<InverseCameraCommand> registered;
}

void InverseCameraCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    if (!World::Current().Find<InvertCamera>(Including::Inactive))
        Log().Error("Any Camera don't have InvertCamera script");
}

void InverseCameraCommand::HandlePressed(Button&)
{
    // One that hasn't started yet ignores the call, but catches up in its OnStart from the
    // steering flag.
    for (const Handle<InvertCamera>& camera : World::Current().FindAll<InvertCamera>(Including::Inactive)) // aircraft have their own
        camera->Invert();
    OnInvert.Raise();
    PlayerInput& player = PlayerInput::Instance();
    player.SetReverseSteering(!player.ReverseSteering());
}
}
