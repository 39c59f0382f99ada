/*
 * Waits for the end of the story's start dialog, then either pauses the level and opens the
 * description window or raises MissionDescriptionClosed at once.
 */
#include "StoryMissionDecription.h"

#include "StoryManager.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<StoryMissionDecription> registered;
}

void StoryMissionDecription::OnCreate()
{
    const engine::Handle<Story::StoryManager> story = Story::StoryManager::Instance();
    if (!story)
        return;
    On(story->DialogFinished, [this, story] {
        if (story->CurrentDialogType() != Story::StoryManager::DialogType::Start)
            return;
        // Levels 0, 2, 4 and 6 have a window; level 3 goes straight on.
        if (!IsDescribed(GameManager::Instance()->LevelIndex))
            return MissionDescriptionClosed.Raise(); // the HUD waits for it
        GameManager::Instance()->PauseLevel(true);
        MenuManager::Instance().OpenMenu("MissionDescription");
    });
}
}
