#include "MissionHint.h"

#include "MessageDisplayManager.h"
#include "core/game/GameManager.h"
#include "engine/input/InputSource.h"
#include "vehicles/other/air/FlightManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionHint> registered;

void ShowKeys()
{
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (!display || !FlightManager::Instance())
        return;
    display->DisplayMessage(Input().Pads().empty() ? "W gives thrust, arrow keys fly" : "Left stick flies, right trigger gives thrust",
                            {.position = display->DefaultPosition() + Vector3::Up() * 2, .duration = 8});
}
}

void MissionHint::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] { After(0.6f, ShowKeys, "keys"); });
}
}
