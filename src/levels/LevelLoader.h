#pragma once

#include <string>

namespace Trevalo
{
/// Starts the level that the player has chosen. Menus and buttons call it.
class LevelLoader
{
public:
    /// In place when its scenery is there already, else by switching to the scene.
    static void LoadLevel(const std::string& sceneName, bool isStep);
};
}
