#pragma once

#include <string>

namespace Trevalo
{
/// Starts the level that the player has chosen. Menus and buttons call it.
class LevelLoader
{
public:
    /// Stays in the running game scene if the level has the same scenery, else loads the scene.
    static void LoadLevel(const std::string& sceneName, bool isStep);
};
}
