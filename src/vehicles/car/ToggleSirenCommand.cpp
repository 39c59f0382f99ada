/*
 * Connects the switch with both sirens: a change by the player plays or stops the driver's siren,
 * and ShowState sets the switch by the state of both.
 */
#include "ToggleSirenCommand.h"

#include "EmergencyLights.h"
#include "Siren.h"
#include "mission/GameManager.h"
#include "ui/widgets/SwitchButton.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ToggleSirenCommand> registered;
}

void ToggleSirenCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    On(EmergencyLights::SirenSwitched, &ToggleSirenCommand::ShowState);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameRestart, [this] { button->SetState(false); });
}

void ToggleSirenCommand::ShowState()
{
    button->defaultState = IsSirenOn();
    // Raises no event, so the update doesn't come back as if the player had pressed.
    button->SetStateWithoutEvent(button->defaultState);
}

void ToggleSirenCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    if (state == IsSirenOn()) // a switch also reports its initial state
        return;
    if (const Handle<Siren> siren = Siren::Instance())
        state ? siren->Play() : siren->Stop();
    // The switch can silence the light bar's siren but doesn't start it.
    if (const Handle<EmergencyLights> lights = EmergencyLights::Instance(); lights && !state)
        lights->SilenceSiren();
}
}
