#include "MissionHint.h"

#include "MessageDisplayManager.h"
#include "core/game/GameManager.h"
#include "core/game/MissionParameter.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionHint> registered;

void Show()
{
    const std::string* task = MissionParameter<std::string>(GameConfiguration::MissionConfigurationParameters::Description);
    const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (!task || !display)
        return;
    MessageStyle style;
    style.icon = MessageIcon::Mission;
    // A place of its own, so that it keeps nothing else from being told.
    display->DisplayMessage(*task, {.style = style, .position = display->DefaultPosition() + Vector3::Up(), .duration = 4});
}
}

void MissionHint::OnCreate()
{
    On(GameManager::Instance()->LevelLoaded, [this] { After(0.5f, Show, "Show"); });
}
}
