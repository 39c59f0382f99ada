#pragma once

#include "engine/object/Event.h"

#include <string>
#include <string_view>

namespace Trevalo
{
/// Switches between the game's main scenes, and loads the companion scenes of each. Scene names are compared by substring: "game_city"
/// counts as "game".
class KeltoSceneManager
{
public:
    static inline const std::string LoadingSceneName = "loading";
    static inline const std::string MenuSceneName = "menu";
    static inline const std::string GameSceneName = "game";
    static inline const std::string GarageSceneName = "garage";

    static inline engine::Event<const std::string&> LoadSceneStarted;
    static inline engine::Event<const std::string&> LoadSceneFinished; ///< a frame later; for a level with its scenery's scene name

    /// Returns the scenery of the chosen level. Set by the code that knows the levels.
    static inline std::string (*SceneryName)() = nullptr;

    static const std::string& CurrentSceneName();
    /// The previous scene; empty until the first switch.
    static const std::string& LastLoadedScene();
    static bool IsLoading();

    static void LoadKeltoScene(const std::string& sceneName);
    static void LoadKeltoSceneAdditive(const std::string& sceneName);
    /// Loads the missing companions of the scene that the program was started in.
    static void InitScenes();

    static bool CurrentSceneEquals(std::string_view sceneName) { return SceneEquals(CurrentSceneName(), sceneName); }
    static bool PreviousSceneEquals(std::string_view sceneName) { return SceneEquals(LastLoadedScene(), sceneName); }
    static bool SceneEquals(std::string_view sceneNameA, std::string_view sceneNameB);
};
}
