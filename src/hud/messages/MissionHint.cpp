/*
 * Shortly after each level load, shows the flight controls in words that suit the player's input
 * device. Levels with neither a helicopter nor a flight manager get no hint.
 */
#include "MissionHint.h"

#include "flight/FlightManager.h"
#include "flight/HeliController.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "vehicles/driver/ControlWords.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionHint> registered;

void ShowKeys()
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // A helicopter takes precedence if there is a flight manager too.
    const bool isHelicopter = bool(HeliController::Instance());
    if (!display || (!isHelicopter && !FlightManager::Instance()))
        return;
    // The bars separate alternative wordings, from which InWordsForControls makes the text to
    // show.
    const char* controls = isHelicopter ? "[W and S climb and sink, A and D turn, arrow keys tilt|"
                                          "Right stick climbs and turns, left stick tilts|One stick climbs and turns, the other one tilts]"
                                        : "[W gives thrust, arrow keys fly|Left stick flies, right trigger gives thrust|"
                                          "The lever gives thrust, the stick steers]";
    display->DisplayMessage(InWordsForControls(controls), {.position = display->DefaultPosition() + Vector3::Up() * 2, .duration = 8});
}
}

void MissionHint::OnCreate()
{
    // What is flown is looked up only when the 0.6 seconds are over, not when the handler is
    // registered.
    On(GameManager::Instance()->LevelLoaded, [this] { After(0.6f, ShowKeys, "keys"); });
}
}
