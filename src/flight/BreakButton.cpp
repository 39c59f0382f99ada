/*
 * Pressing the button brakes the forgiving aircraft and hides the button, which also happens at
 * start and at a game restart.
 */
#include "BreakButton.h"

#include "FlyScript.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BreakButton> registered;
}

// Searches inactive objects too, since hiding deactivates the button; otherwise Show() could not
// find it again.
Handle<BreakButton> BreakButton::Instance() { return World::Current().Find<BreakButton>(Including::Inactive); }

void BreakButton::SetShown(bool shown)
{
    if (const Handle<BreakButton> button = Instance())
        button->Object().SetActive(shown);
}

void BreakButton::OnStart()
{
    On(Get<ObserverCollider>()->TouchDown, [] {
        if (const Handle<FlyScript> aircraft = FlyScript::Instance())
            aircraft->BreakAirplane();
        Hide();
    });
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameRestart, [] { Hide(); });
    Hide();
}
}
