#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Living.h"

#include <string>

namespace Trevalo
{
class MenuWindow;

/// Tells the SDK whether the player is in the menus, in a level or in the shop.
class GameStateAgent : public engine::Living
{
public:
    enum class GameState
    {
        MainMenu = 0,
        Gameplay = 1,
        Store = 2,
    };

    GameStateAgent();
    static void Init();

private:
    void HandleMenuOpened(MenuWindow& window);
    void HandleMenuClosed(MenuWindow& window);
    /// A scene begins to load.
    void HandleLoadSceneFinished(const std::string& sceneName) { SetGameStateAccordingToScene(sceneName); }

    static void SetGameStateAccordingToScene(const std::string& sceneName);
    static void SetGameState(GameState state);
};
void Describe(engine::Names<GameStateAgent::GameState>& names);
}
