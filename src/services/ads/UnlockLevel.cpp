/*
 * Asks for a video to unlock one level and can start that level afterwards. OpenMenu stores the
 * level and the wish to start it, the base class runs the video and the unlocking, and
 * HandleUnlocked then uses what was stored.
 */
#include "UnlockLevel.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelLoader.h"
#include "mission/GameSettings.h"
#include "scoring/NextMission.h"
#include "ui/menus/MenuManager.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<UnlockLevel> registered;
const std::string unlockOneText = "UNLOCK MISSION";
}

void UnlockLevel::Describe(engine::Fields<UnlockLevel>& fields) { fields.Base<VideoForLevel>().Add<&UnlockLevel::missionName>(); }

// Includes inactive objects, so that a window that is switched off is found too.
engine::Handle<UnlockLevel> UnlockLevel::Instance() { return engine::World::Current().Find<UnlockLevel>(engine::Including::Inactive); }

void UnlockLevel::OpenMenu(int levelNumber, bool autoLoad)
{
    // Counted from 1, while LevelToUnlock counts from 0: mission 3 is announced as 3 and unlocked
    // as index 2.
    levelID = levelNumber;
    autoLoadAfterUnlock = autoLoad;
    if (missionName)
        missionName->SetText(unlockOneText + " " + engine::ToText(levelNumber) + " FOR");
    MenuManager::Instance().OpenMenu(menuName);
}

void UnlockLevel::HandleUnlocked()
{
    const std::vector<PlayableMission> missions = PlayableMissions();
    const auto level = std::ranges::find(missions, LevelToUnlock(), &PlayableMission::index);
    // A level that is not among the playable missions, or is still locked, is not started.
    if (!autoLoadAfterUnlock || level == missions.end() || level->record->LevelState == Scoring::LevelState::Locked)
        return;
    Settings::Chosen().SetGameplayType(GameplayType::SinglePlayer);
    Settings::Chosen().SetLevelName(level->name);
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
}
}
