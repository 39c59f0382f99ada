#include "ToggleSirenCommand.h"

#include "Siren.h"
#include "core/game/GameManager.h"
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
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameRestart, [this] { button->SetState(false); });
}

void ToggleSirenCommand::OnEnable()
{
    const Handle<Siren> siren = Siren::Instance();
    button->defaultState = siren && siren->IsPlaying();
    button->SetStateWithoutEvent(button->defaultState);
}

void ToggleSirenCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    if (const Handle<Siren> siren = Siren::Instance())
        state ? siren->Play() : siren->Stop();
}
}
