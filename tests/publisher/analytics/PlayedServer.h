#pragma once

#include "base/startup/KeltoSceneManager.h"
#include "engine/TestServices.h"
#include "engine/input/InputSystem.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/UseServers.h"
#include "server/Publisher.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

#include <thread>

namespace Trevalo
{
/// Runs the whole program without a window, with the test servers of `./play --server`. Keeps the player's data from start to start.
class PlayedServer : public testing::Test
{
protected:
    PlayedServer()
    {
        services.system->deviceId = "this machine";
        UseServers(publisher.Address(""));
    }
    ~PlayedServer() override { world.reset(); }

    void Start()
    {
        services.clock->Advance(std::chrono::minutes(10)); // since the last session
        engine::Services::Current().http = nullptr;
        world = std::make_unique<engine::World>();
        world->Get<engine::InputSystem>();
        engine::Scenes().Load(KeltoSceneManager::LoadingSceneName);
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 10));
    }
    void Quit()
    {
        world->Quit();
        Frame();
        world.reset();
    }

    void StartMission()
    {
        Settings::Chosen().SetLevelName("level03");
        KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::GameSceneName);
        EXPECT_TRUE(
            Until([] { return GameManager::Instance() && GameManager::Instance()->GameState() == GameState::WaitingForPlayer; }, 5));
    }

    void Frame()
    {
        ++frames;
        services.clock->Advance(std::chrono::milliseconds(20));
        world->Step();
    }
    /// Servers answer in real time, so the test gets at least ten real seconds.
    template <class Test>
    bool Until(Test test, float seconds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        for (int left = int(seconds * 50); (left > 0 || std::chrono::steady_clock::now() < end) && !test(); --left)
        {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return test();
    }
    /// Also waits in real time, long enough for answers to earlier requests.
    void Wait(float seconds)
    {
        for (int left = int(seconds * 50); left > 0; --left)
        {
            Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(500));
        }
    }
    static bool IsOpen(const char* menu)
    {
        const engine::Handle<MenuWindow> window = MenuManager::Instance().GetMenu(menu);
        return window && window->CurrentMenuState() == MenuState::Open;
    }
    /// In GUI units, on a screen of 1280 x 720.
    void Tap(engine::Vector2 at)
    {
        services.input->TouchDown({640 + 6 * at.x, 360 + 6 * at.y}, 0);
        Wait(0.1f);
        services.input->TouchUp(0);
        Wait(0.1f);
    }

    /// The lines of this kind that have arrived, without the time at their end.
    std::vector<std::string> Arrived(const std::string& kind) const
    {
        std::vector<std::string> lines;
        for (const std::string& line : publisher.Lines())
            if (line.starts_with(kind))
                lines.push_back(line.substr(0, line.find(", at ")));
        return lines;
    }

    engine::TestServices services;
    engine::Publisher publisher{engine::ContentFolderPath() + "/server", 0, services.folder / "players"};
    std::unique_ptr<engine::World> world;
    int frames = 0; ///< since the beginning
};
}
