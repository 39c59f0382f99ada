#pragma once

#include "base/preferences/PrefNames.h"
#include "engine/object/Routine.h"

namespace Trevalo
{
class MenuWindow;
}

namespace PluginAgents
{
/// Counts how often the game is started, leads a new player straight into the first level, and after some won levels
/// shows other games or asks for a rating.
class CustomPluginAgent : public engine::Living
{
public:
    CustomPluginAgent();
    static void Init();

    /// Skips the menus and loads the first level; the first time only.
    static void TryImmediateLaunch();

private:
    void HandleHubrexMakePauseEvent();
    void HandleBackFromBackground();
    void HandleLoadSceneFinished() { lastLevelIndex = -1; }
    void HandleMenuOpened(Trevalo::MenuWindow& window);

    static engine::Routine WaitAndLoadLevel();
    static engine::Routine WaitAndTryShowingEndScreenContent();
    void TryShowingEndScreenContent();
    static void ExecuteActionOnLevels(const char* remoteKey, PrefNamesInt entry, int levelIndex, void (*action)());

    int lastLevelIndex = -1; ///< whose end screen was handled last
};
}
