#include "MissionHint.h"

#include "flight/FlightManager.h"
#include "flight/HeliController.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "vehicles/driver/InputManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionHint> registered;

void ShowKeys()
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    const bool isHelicopter = bool(HeliController::Instance());
    if (!display || (!isHelicopter && !FlightManager::Instance()))
        return;
    const bool hasPad = InputManager::ShowsPad();
    const char* keys = isHelicopter ? (hasPad ? "Right stick climbs and turns, left stick tilts" : "W and S climb and sink, A and D turn, arrow keys tilt")
                                    : (hasPad ? "Left stick flies, right trigger gives thrust" : "W gives thrust, arrow keys fly");
    display->DisplayMessage(keys, {.position = display->DefaultPosition() + Vector3::Up() * 2, .duration = 8});
}
}

void MissionHint::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] { After(0.6f, ShowKeys, "keys"); });
}
}
