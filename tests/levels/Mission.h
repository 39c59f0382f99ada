#pragma once

#include "LevelNames.h"
#include "ScriptedDriver.h"
#include "Searcher.h"
#include "TextOnScreen.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/data/Number.h"
#include "engine/input/InputSystem.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneManager.h"
#include "levels/story/StoryManager.h"
#include "levels/story/StoryMissionDecription.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/comics/AnimationManager.h"
#include "mission/messages/MessageLabel.h"
#include "mission/performance/AndroidQualityChangeManager.h"
#include "mission/performance/DevicePerformance.h"
#include "mission/recording/GameStateRecorder.h"
#include "traffic/people/PedestrianManager.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/Label.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// A mission as the player plays it, with its whole town, but without a window.
struct Mission
{
    /// `listens` keeps stories and tutorials open, which are skipped otherwise. A faster `machine` has more traffic.
    explicit Mission(const std::string& level, bool listens = false,
                     Performance::DevicePerformanceClass machine = Performance::DevicePerformanceClass::Fast)
        : listens(listens)
    {
        world.clock->localOffset = std::chrono::hours(10);            // daytime, unless the mission takes place at night
        Performance::DevicePerformance::Instance().InitPerformance(); // otherwise start-up would rate the machine again
        Performance::DevicePerformance::Instance().SetPerformanceClass(machine);
        world.preferences->SetInt(AndroidTools::AndroidQualityChangeManager::QualitySelected, int(machine));
        world.preferences->SetInt(AndroidTools::AndroidQualityChangeManager::stringFirstRunFPSCheck,
                                  int(AndroidTools::FirstRunState::FirstRunDone));
        world.Get<engine::InputSystem>();
        engine::Screen::Current() = {};
        Settings::GameSettings::Instance().levelSettings.SetLevelName(level);
        engine::Scenes().Load("empty");
        world.Frame();
        KeltoSceneManager::LoadKeltoScene("game");
        world.Frame();
        game = GameManager::Instance();
        game->GameStateChanged.Add([this](GameState state) { Note(engine::NameOf(state)); });
        Listen(game->LevelDataReloaded, "records");
        Listen(game->LevelPreload, "preload");
        Listen(game->LevelLoaded, "loaded");
        Listen(game->GameStarted, "started");
        Listen(game->EndGameAnimationStarted, "swing");
        Listen(game->GameFinished, "finished");
        Listen(game->GameRestart, "restart");
        game->VehicleLoaded.Add([this] {
            Note("vehicle");
            game->Vehicle->VehicleCollision.Add([this](const engine::Contact& contact) {
                hit = contact.object->Name();
                if (hit.starts_with("collider_")) // part of a model, whose own name says more
                    hit = contact.object->Parent()->Name();
                hitAt = engine::ToText(game->Vehicle->Position());
            });
        });
        Load();
    }
    GameManager& Game() { return *game; }
    void Note(const std::string& what) { story += (story.empty() ? "" : " ") + what; }
    void Listen(engine::Event<>& event, const char* name)
    {
        event.Add([this, name] { Note(name); });
    }
    std::string Story() { return std::exchange(story, ""); }
    void Load()
    {
        RunUntil([&] { return game->GameState() == GameState::WaitingForPlayer || (listens && IsTold()); }, 3);
        world.Frame();
        PassOver();
    }
    static bool IsTold() { return MenuManager::Instance().GetMenu("StoryMenu")->IsOpenOrOpening(); }
    /// Closes comics, dialogues and tutorials as a player does who has read them.
    void PassOver()
    {
        if (listens)
            return;
        if (MenuManager::Instance().GetMenu("Comic")->CurrentMenuState() == MenuState::Open &&
            game->GameState() == GameState::WaitingForPlayer)
            Levels::AnimationManager::Instance()->CloseAnimation();
        if (IsTold())
            Story::StoryManager::Instance()->SkipDialog();
        for (const auto& [name, window] : MenuManager::Instance().MenuWindows())
            if (window->CurrentMenuState() == MenuState::Open && (name.starts_with("Tutorial_") || name == "MissionDescription"))
            {
                StoryMissionDecription::Instance()->OnMissionDescriptionClosed();
                game->PauseLevel(false);
                MenuManager::Instance().CloseMenu(name, false);
            }
    }
    /// Starts the mission with the throttle, then releases it.
    void Start()
    {
        world.input->Hold(engine::Key::Up);
        RunUntil([&] { return game->IsGameStarted; }, 1);
        world.input->Release(engine::Key::Up);
    }
    /// After a crash, uses the rewind window as a player has to. False if the window doesn't let the player drive on.
    bool GoOn(float holdsBack = 0.5f)
    {
        const auto press = [this](engine::Key key, float seconds) {
            world.input->Hold(key);
            Wait(seconds);
            world.input->Release(key);
        };
        Wait(0.7f); // before that, the key would still count as steering
        press(engine::Key::Left, holdsBack);
        Wait(0.3f); // until the button has appeared
        press(engine::Key::Return, 0.1f);
        return RunUntil([] { return !GameStateRecorder::IsTurningBack(); }, 0.5f);
    }
    /// Places the vehicle there, at a standstill.
    void Put(const engine::Vector3& position, float yaw)
    {
        engine::RigidBody& body = *game->Vehicle->Rigidbody();
        body.SetPosition(position);
        body.SetRotation(engine::Quaternion::Euler(0, yaw, 0));
        body.SetVelocity({});
        body.SetAngularVelocity({});
    }
    /// Turns the trailer about the hitch to this heading.
    void SwingTrailer(float yaw)
    {
        engine::RigidBody& trailer = *game->Trailers.front()->Rigidbody();
        const engine::ConfigurableJoint& hitch = *trailer.Get<engine::ConfigurableJoint>();
        const engine::Quaternion turned = engine::Quaternion::Euler(0, yaw, 0);
        trailer.SetPosition(game->Vehicle->Object().PointToWorld(hitch.ConnectedAnchor()) - turned * hitch.Anchor());
        trailer.SetRotation(turned);
        trailer.SetVelocity({});
        trailer.SetAngularVelocity({});
    }

    /// Removes pedestrians, whom a scripted driver would overlook on a crossing behind a bend, or wait for longer than a player.
    void SendPeopleHome()
    {
        for (const auto& people : world.FindAll<Traffic_v2::PedestrianManager>())
            people->Object().SetActive(false);
    }
    /// Removes traffic cars, for scripted drivers that don't watch the traffic.
    void SendCarsHome()
    {
        for (const auto& car : world.FindAll<Traffic_v2::TrafficCarBehaviour>())
            car->Object().SetActive(false);
    }

    void Wait(float seconds)
    {
        RunUntil([] { return false; }, seconds);
    }
    std::string Text(std::string_view name) const { return TextOnScreen(world, name); }
    /// The messages that pop up over the game.
    std::string Messages() const
    {
        std::string shown;
        for (const auto& label : world.FindAll<MessageLabel>())
            if (label->Get<Label>()->SpriteFont().IsEnabled())
                shown += label->Get<Label>()->Text();
        return shown;
    }

    template <class Test>
    bool RunUntil(Test test, float seconds)
    {
        for (float time = 0; time < seconds; time += 1 / 60.0f)
        {
            if (test())
                return true;
            PassOver();
            world.Frame(1 / 60.0f);
        }
        return test();
    }
    /// Drives all steps to the end screen. Gives up after a crash.
    bool Drive(ScriptedDriver& driver, float seconds)
    {
        return RunUntil([&] { return HasEnded(driver); }, seconds);
    }
    /// Call once per frame. Searches or drives, whichever is due; true at the end screen.
    bool HasEnded(ScriptedDriver& driver)
    {
        if (searcher.Search())
            driver.LetGo();
        else if (game->Vehicle && game->GameState() <= GameState::Playing)
            driver.Drive(*game->Vehicle);
        else
            driver.LetGo();
        if (GameStateRecorder::IsTurningBack())
            CrashHandling::Instance()->EndGame();
        return game->GameState() == GameState::EndGameScreen;
    }

    bool listens;
    engine::TestWorld world;
    Searcher searcher{*world.input};
    engine::Handle<GameManager> game;
    std::string story;
    std::string hit;
    std::string hitAt; ///< position of the vehicle at its last collision
};
}
