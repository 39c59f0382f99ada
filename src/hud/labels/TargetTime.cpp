/*
 * Writes the target time from the level's settings to the label once the level has loaded.
 */
#include "TargetTime.h"

#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<TargetTime> registered;
}

void TargetTime::OnCreate()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    On(game->LevelLoaded, [this, game] { Get<Label>()->SetText(TextUtils::TimeFormater(game->CurrentLevelSettings->TargetTime)); });
}
}
