/*
 * Plays a mission in a window of 1280 by 720: the constructor sets the input source, opens the
 * view and loads the game scene, and Load then runs frames until the game waits for the player.
 */
#pragma once

#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"

namespace Trevalo
{
/// A mission in a window on an invisible display.
struct MissionShow
{
    explicit MissionShow(const char* level)
    {
        engine::Services::Current().input = std::make_shared<engine::InputSource>();
        world.Get<engine::InputSystem>();
        world.Get<engine::View>().Open(window);
        Settings::GameSettings::Instance().levelSettings.SetLevelName(level);
        engine::Scenes().Load("empty");
        world.Frame();
        KeltoSceneManager::LoadKeltoScene("game");
    }
    ~MissionShow() { engine::Services::Current().input = nullptr; }

    /// Loads the mission. Returns the number of frames until the player may drive.
    int Load()
    {
        // At least one frame is run and counted, and there is no upper limit.
        int frames = 0;
        do
        {
            world.Frame(1 / 60.0f);
            ++frames;
        } while (!GameManager::Instance() || GameManager::Instance()->GameState() != GameState::WaitingForPlayer);
        return frames;
    }

    // Declared before the world that draws into it, so it is destroyed after it.
    engine::Window window{"mission", 1280, 720};
    engine::TestWorld world;
};
}
