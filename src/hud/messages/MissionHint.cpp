#include "MissionHint.h"

#include "MessageDisplayManager.h"
#include "core/game/GameManager.h"
#include "core/game/MissionParameter.h"
#include "engine/input/InputSource.h"
#include "vehicles/other/air/FlightManager.h"
#include "vehicles/other/air/HeliController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionHint> registered;

/// Below those that are there. Each has a place of its own, so that it keeps nothing else from being told.
void Show(const std::string& text, MessageIcon icon, float place, float seconds)
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (!display)
        return;
    MessageStyle style;
    style.icon = icon;
    display->DisplayMessage(text, {.style = style, .position = display->DefaultPosition() + Vector3::Up() * place, .duration = seconds});
}

void ShowTask()
{
    if (const std::string* task = MissionParameter<std::string>(GameConfiguration::MissionConfigurationParameters::Description))
        Show(*task, MessageIcon::Mission, 1, 4);
}

void ShowKeys()
{
    const bool hasPad = !Input().Pads().empty();
    if (HeliController::Instance())
        return Show(hasPad ? "Right stick climbs and turns, left stick tilts" : "W and S climb and sink, A and D turn, arrow keys tilt",
                    MessageIcon::None, 2, 8);
    if (FlightManager::Instance())
        return Show(hasPad ? "Left stick flies, right trigger gives thrust" : "W gives thrust, arrow keys fly", MessageIcon::None, 2, 8);
    Show(hasPad ? "Left stick steers, triggers drive and brake" : "Arrow keys or W A S D drive", MessageIcon::None, 2, 8);
}
}

void MissionHint::OnCreate()
{
    const Handle<GameManager> game = GameManager::Instance();
    On(game->LevelLoaded, [this, game] {
        After(0.5f, ShowTask, "task");
        if (game->LevelIndex == 0)
            After(0.6f, ShowKeys, "keys");
    });
}
}
