/*
 * Uses the developer tools as a person would, against a test server. The fixture starts the
 * program, draws the opening stroke, finds buttons by their text among the GUI's commands and
 * clicks them. The tests read the outcome from remote parameters, arrived requests, the ad log or
 * the mission. Each test has to start the program first, and uses Until for what the server or
 * later frames bring.
 */
#include "base/util/TXLogger.h"
#include "cameras/CameraSettingsManager.h"
#include "devtools/ClearedStart.h"
#include "devtools/ConfigEditorGUI.h"
#include "devtools/DebugMode.h"
#include "devtools/DevGUITools.h"
#include "devtools/TesterGUI.h"
#include "engine/data/File.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "mission/GameSettings.h"
#include "publisher/ads/ScriptedProvider.h"
#include "publisher/analytics/PlayedServer.h"
#include "publisher/common/counters/FPSCounter.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "vehicles/Vehicle.h"

using TXSDK::Testing::ConfigEditorGUI;
using TXSDK::Testing::TesterGUI;

namespace Trevalo
{
// Positions come in two kinds: input counts y from the bottom of a 1280 by 720 window, GUI
// commands count it from the top. Stroke works in the first, and Click converts from the second.
class TesterScreen : public PlayedServer
{
protected:
    // The flag is static and outlasts the world. Loading the test configuration turns it on, which
    // would carry over into the next test.
    ~TesterScreen() override { TXSDK::Utils::TXLogger::DEBUG = false; }

    /// Starts the program with a server that allows the developer tools.
    void StartForTesters()
    {
        Start();
        ASSERT_TRUE(Until([] { return Hubrex::GetRemoteParameter("HX_TESTER_GUI_ON") == "TRUE"; }, 10));
    }
    void Stroke(int finger = 0) // 0: the mouse
    {
        engine::InputSource& input = *services.input;
        const auto move = [&](engine::Vector2 share) {
            const engine::Vector2 at{share.x * 1280, share.y * 720};
            if (finger == 0)
                input.MoveMouse(at);
            input.TouchMove(at, finger);
        };
        const std::vector<engine::Vector2> corners{{0.05f, 0.95f}, {0.05f, 0.05f}, {0.95f, 0.95f}, {0.95f, 0.05f}};
        move(corners[0]);
        input.PressMouse(0, finger == 0);
        // The same point as corners[0], the upper left: 0.05 * 1280 = 64 and 0.95 * 720 = 684.
        input.TouchDown({64, 684}, finger);
        Frame();
        for (const engine::Vector2 corner : corners)
        {
            // Each corner is reached by way of the centre, and each point gets a frame of its own,
            // so that code looking once per frame can meet it.
            move({0.5f, 0.5f});
            Frame();
            move(corner);
            Frame();
        }
        input.PressMouse(0, false);
        input.TouchUp(finger);
        Frame();
    }
    void Click(engine::Vector2 fromTop)
    {
        // Row 0 from the top is row 719 from the bottom. The mouse gets a frame at its new place
        // before the button goes down.
        services.input->MoveMouse({fromTop.x, 719 - fromTop.y});
        Frame();
        services.input->PressMouse(0, true);
        Frame();
        services.input->PressMouse(0, false);
        Frame();
        Frame();
    }
    void StartMission()
    {
        Settings::Chosen().SetLevelName("level04");
        KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::GameSceneName);
        ASSERT_TRUE(
            Until([] { return GameManager::Instance() && GameManager::Instance()->GameState() == GameState::WaitingForPlayer; }, 10));
        // At most 200 rounds, so a popup that won't close can't hang the test.
        for (int i = 0; i < 200 && MenuManager::Instance().OpenPopups() > 0; ++i)
        {
            MenuManager::Instance().CloseLastPopup();
            Wait(0.1f);
        }
        Wait(2);
    }
    void Hit(engine::Key key)
    {
        services.input->Hold(key);
        Wait(0.3f);
        services.input->Release(key);
        Wait(0.3f);
    }
    static bool IsPaused() { return MenuManager::Instance().GetMenu("PauseMenu")->IsOpenOrOpening(); }
    bool Sees(std::string_view text) const { return Find(text); }
    void Press(std::string_view text)
    {
        const engine::Gui::Command* command = Find(text);
        // A failed ASSERT returns from Press, so the null pointer isn't used below; the calling
        // test goes on.
        ASSERT_TRUE(command) << text;
        Click(command->at.Center());
    }
    void Write(std::string_view field, std::string_view text)
    {
        Press(field);
        // Selects the old text, so that the typed text replaces it.
        services.input->Hold(engine::Key::LeftControl).Hold(engine::Key::A);
        Frame();
        services.input->Release(engine::Key::A).Release(engine::Key::LeftControl);
        services.input->Type(text);
        Frame();
        Frame();
    }

private:
    // The whole text must match, plain or in bold tags, and the last match wins. The pointer leads
    // into the GUI's list, so it must be used before the next frame; Press takes the centre from
    // it before Click runs one.
    const engine::Gui::Command* Find(std::string_view text) const
    {
        const engine::Gui::Command* found = nullptr;
        for (const engine::Gui::Command& command : world->Get<engine::Gui>().Commands())
            if (command.text == text || command.text == "<b>" + std::string(text) + "</b>")
                found = &command;
        return found;
    }
};

TEST_F(TesterScreen, TheStrokeOpensItAndChangesCount)
{
    StartForTesters();
    Wait(1);
    Stroke();
    ASSERT_TRUE(TesterGUI::IsShown());
    ASSERT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
    Wait(1);

    Write("new_key", "HX_SHOW_FPS");
    Write("new_value", "TRUE");
    Press("EDIT/ADD");
    Press("OK");
    // An edited entry has no effect until the changes are applied.
    EXPECT_FALSE(TXSDK::FPSCounter::Instance()->IsShown());
    Press("Apply changes");
    EXPECT_TRUE(Until([] { return TXSDK::FPSCounter::Instance()->IsShown(); }, 10));

    Press("Load Test config");
    EXPECT_TRUE(Until([] { return TXSDK::Utils::TXLogger::DEBUG; }, 10));
    Press("Load this url on next launch");
    // ONCE holds for one launch: the first restart below finds HX_SHOW_FPS set to TRUE, the second
    // finds nothing. The edit applied above doesn't last either, or the second restart would still
    // find it.
    Press("ONCE");
    Press("OK");
    Stroke(1);
    EXPECT_FALSE(TesterGUI::IsShown());
    for (const bool isTest : {true, false})
    {
        Quit();
        TXSDK::Utils::TXLogger::DEBUG = false;
        StartForTesters();
        EXPECT_EQ(Hubrex::GetRemoteParameter("HX_SHOW_FPS"), isTest ? "TRUE" : "");
    }
}

TEST_F(TesterScreen, AnAddressWithoutAConfigurationEndsInAPopup)
{
    // Well-formed, but with 100000 entries it has to fail like the answers that are no
    // configuration at all.
    std::string many = "<config>";
    for (int i = 0; i < 100000; ++i)
        many += "<key" + std::to_string(i) + ">1</key" + std::to_string(i) + ">";
    publisher.Server().Set("/nonsense", {.body = "<html><p>Welcome"});
    publisher.Server().Set("/many", {.body = many + "</config>"});
    publisher.Server().Set("/slow", {.delay = std::chrono::seconds(3)});
    StartForTesters();
    Wait(1);
    Stroke();
    ASSERT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
    for (const std::string path : {"/missing", "/nonsense", "/many", "/slow"})
    {
        world->Find<ConfigEditorGUI>()->DownloadConfig(publisher.Address(path));
        EXPECT_TRUE(Until([&] { return Sees("Config download FAIL!"); }, 20)) << path;
        // The old popup must be gone, or the check for the next address would pass at once.
        Press("OK");
        EXPECT_FALSE(Sees("Config download FAIL!"));
    }
    Press("Load Production config");
    EXPECT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
}

TEST_F(TesterScreen, StatisticsGoOnAfterAllPreferencesWereCleared)
{
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"});
    const auto arrives = [&](std::size_t sessions) { return Until([&] { return Arrived("event session_start").size() == sessions; }, 10); };
    StartForTesters();
    ASSERT_TRUE(arrives(1));
    Stroke();
    Press("Clear all Prefs");
    Stroke();
    // Ten minutes away on the test's clock are enough for a second session. Its event must still
    // be accepted although the stored preferences are gone.
    world->SetPaused(true);
    services.clock->Advance(std::chrono::minutes(10));
    world->SetPaused(false);
    EXPECT_TRUE(arrives(2));
    EXPECT_EQ(Arrived("refused"), std::vector<std::string>());
}

TEST_F(TesterScreen, WithoutTheServersWordTheStrokeDoesNothing)
{
    // This configuration lacks HX_TESTER_GUI_ON, so StartForTesters, which waits for it, can't be
    // used here.
    publisher.Server().Set("/configs/main.xml", {.body = "<config><HX_CONSENT_OFF>TRUE</HX_CONSENT_OFF></config>"});
    Start();
    Wait(2);
    Stroke();
    EXPECT_FALSE(TesterGUI::IsShown());
    StartMission();
    Stroke();
    EXPECT_FALSE(TesterGUI::IsShown());
}

TEST_F(TesterScreen, WhatIsTypedThereReachesNoMission)
{
    StartForTesters();
    StartMission();
    const engine::Handle<GameManager> game = GameManager::Instance();
    const engine::Vector3 begin = game->Vehicle->Position();
    // Each way of closing has to give the input back to the mission, which the pause button and
    // Escape show afterwards.
    const auto close = [&](int way) {
        if (way == 0)
            Stroke();
        else if (way == 1)
            Press("HIDE Tester GUI 2.9.0");
        else
            TesterGUI::Instance()->Disable(); // as a changed configuration does
    };
    for (const int way : {0, 1, 2})
    {
        Stroke();
        ASSERT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
        // Typed text and held keys are separate inputs, so the driving keys are first written into
        // the field and then held as well.
        Write("new_key", "wasd ");
        for (const engine::Key key :
             {engine::Key::W, engine::Key::A, engine::Key::S, engine::Key::D, engine::Key::Space, engine::Key::Escape})
        {
            Hit(key);
            EXPECT_FALSE(IsPaused() || game->IsGameStarted) << engine::NameOf(key);
        }
        Press("Show Providers"); // a page without a text field
        Hit(engine::Key::W);
        EXPECT_FALSE(game->IsGameStarted);
        EXPECT_LT(engine::Distance(game->Vehicle->Position(), begin), 0.05f);

        close(way);
        EXPECT_FALSE(TesterGUI::IsShown());
        Tap({-97, 50.5f}); // the pause button
        Wait(1);
        EXPECT_TRUE(IsPaused()) << way;
        Hit(engine::Key::Escape);
        Wait(1);
        EXPECT_FALSE(IsPaused()) << way;
    }
    // The added quotes tell an empty answer from none: a popup closed without a choice gives two
    // quotes, while a missing event leaves the string empty.
    std::string answer;
    const engine::Subscription listener =
        Hubrex::PopupButtonClickEvent.Add([&](const std::string& button) { answer = "\"" + button + "\""; });
    struct Case
    {
        std::vector<std::string> buttons;
        std::vector<engine::Key> keys;
        std::string chosen;
    };
    using enum engine::Key;
    // Escape chooses a single button, but none of two. Right stops at the last button: if it went
    // round, Right twice would end on ONCE. Right, Left, Tab passes ALWAYS and ONCE and ends on
    // ALWAYS, so Tab moves forward.
    for (const auto& [buttons, keys, chosen] : {Case{{"OK"}, {Escape}, "\"OK\""},
                                                {{"ONCE", "ALWAYS"}, {Escape}, "\"\""},
                                                {{"ONCE", "ALWAYS"}, {Return}, "\"ONCE\""},
                                                {{"ONCE", "ALWAYS"}, {Right, Right, Return}, "\"ALWAYS\""},
                                                {{"ONCE", "ALWAYS"}, {Right, Left, Tab, Return}, "\"ALWAYS\""}})
    {
        Hubrex::ShowPopup("Sent?", "", buttons);
        Wait(0.1f);
        ASSERT_TRUE(Sees("Sent?"));
        for (const engine::Key key : keys)
            Hit(key);
        EXPECT_FALSE(Sees("Sent?") || IsPaused());
        EXPECT_EQ(answer, chosen);
    }
    // The listener refers to a local variable, so it must not outlive the test.
    Hubrex::PopupButtonClickEvent.Remove(listener);
    // The same key now starts the game and moves the vehicle, so it was the open tools that held
    // it back above.
    services.input->Hold(engine::Key::W);
    Wait(2);
    EXPECT_TRUE(game->IsGameStarted);
    EXPECT_GT(engine::Distance(game->Vehicle->Position(), begin), 0.5f);
}

TEST_F(TesterScreen, AProviderIsTriedOutOfTurn)
{
    StartForTesters();
    Wait(1);
    bool isApplied = false;
    engine::Living listener;
    Hubrex::RefreshConfigSuccessEvent.AddOwned(listener.Life(), [&] { isApplied = true; });
    Stroke();
    // Excluding providers before this point would be too soon, as the configuration would start
    // them afterwards.
    ASSERT_TRUE(Until([&] { return isApplied; }, 10)) << "the editor's configuration starts providers";
    HXProvidersManager& providers = *world->Find<HXProvidersManager>();
    // Loops over a copy, so that excluding a provider can't disturb the iteration.
    for (const auto& [tag, provider] : std::map(providers.GetProviders()))
        providers.ExcludeProvider(tag);
    // This provider refuses to show an ad until shows is set, so the first "Show AD" must end in
    // the failure popup.
    const engine::Handle<ScriptedProvider> network = ScriptedProvider::Make("A", false);
    network->isCached = false;
    Press("Show Providers");
    Press("Cache AD");
    network->isCached = true;
    ASSERT_TRUE(Until([&] { return Sees("Show AD"); }, 3));
    Press("Show AD");
    EXPECT_TRUE(Sees("ShowAd FAIL"));
    Press("OK");
    network->shows = true;
    for (const bool fails : {true, false})
    {
        ASSERT_TRUE(Until([&] { return Sees("Show AD"); }, 3));
        Press("Show AD");
        EXPECT_FALSE(Sees("Refresh Providers") || Sees("Open HELP")) << "the ad is in front";
        (fails ? network->AdFailEvent : Hubrex::EndOfAdEvent).Raise();
        Frame();
        EXPECT_EQ(Sees("ShowAd FAIL"), fails);
        if (fails)
            Press("OK");
        EXPECT_TRUE(Sees("Refresh Providers") && Sees("Open HELP"));
    }
    ASSERT_TRUE(Until([&] { return Sees("Show AD"); }, 3));
    Press("Show AD");
    // No end event is raised this time, so the stroke alone must bring the buttons back.
    Stroke();
    EXPECT_TRUE(Sees("Refresh Providers") && Sees("Open HELP")) << "an ad may never end";
    Press("Show BANNER");
    Press("Hide BANNER");
    const std::string log = AdLog::Take();
    std::string asked;
    for (const std::string_view line : engine::Split(log, '\n'))
        asked += std::string(line.substr(line.find(' ') + 1)) + ". ";
    EXPECT_EQ(asked, "A loads TesterGUI. A refuses TesterGUI. A shows TesterGUI. A shows TesterGUI. A shows TesterGUI. "
                     "A has a strip. A hides its strip. . ");
}

TEST_F(TesterScreen, OnceItWasOpenMissionsHaveThePanelForThePicture)
{
    StartForTesters();
    StartMission();
    const engine::Handle<DebugMode> panel = world->Find<DebugMode>();
    EXPECT_FALSE(panel->debugCanvas->IsActive());
    // Opening and closing the tools once is enough: the panel stays after they are hidden.
    Stroke();
    Stroke();
    ASSERT_TRUE(panel->debugCanvas->IsActive());
    const float sight = panel->carCamera->farClip;
    Tap({-20, 16}); // increases the view distance
    EXPECT_EQ(panel->carCamera->farClip, sight + 100);
    EXPECT_EQ(CameraSettingsManager::Instance().CabCamera()->farClip, sight + 100);
    engine::Quality::Current().Select("Good");
    for (const int other : {5, 4})
    {
        Tap({-78, 5.5f}); // shadows off, on
        EXPECT_EQ(engine::Quality::Current().Index(), other);
    }

    world->New<DebugMode>("one without a panel");
    Frame();
    Frame();
    EXPECT_TRUE(std::ranges::none_of(services.log->lines, [](const std::string& line) { return line.starts_with("exception: "); }));
}

TEST_F(TesterScreen, ClicksInTheShopOpenTheDevelopersButtons)
{
    Start();
    ASSERT_TRUE(Until([] { return Hubrex::GetRemoteParameter("DEV_GESTURE") != ""; }, 10));
    Wait(1);
    const auto clicks = [&] {
        for (const engine::Vector2 corner : {engine::Vector2{-90, -50}, {-90, 50}, {-90, -50}, {90, -50}, {-90, 50}})
            Tap(corner);
    };
    // The same clicks outside the shop must do nothing.
    clicks();
    EXPECT_FALSE(DevGUITools::Instance()->IsOpen());
    MenuManager::Instance().OpenMenu("Shop");
    Wait(1);
    clicks();
    ASSERT_TRUE(DevGUITools::Instance()->IsOpen());

    const std::string data = services.files->persistentData, outside = services.folder / "outside";
    std::filesystem::create_directories(data + "/Scores");
    std::filesystem::create_directories(outside + "/kept");
    // The link lies inside the folder to be cleared but leads out of it. Clearing must not follow
    // it, which the surviving folder "kept" shows.
    std::filesystem::create_directory_symlink(outside, data + "/link");
    engine::WriteFile(data + "/preferences", "old");
    Press("Clear");
    EXPECT_TRUE(world->IsQuitting());
    ClearIfAsked();
    EXPECT_FALSE(engine::FolderExists(data + "/Scores") || engine::FileExists(data + "/preferences"));
    EXPECT_TRUE(engine::FolderExists(outside + "/kept"));
    // The first ClearIfAsked used up the request, so a folder made afterwards must survive the
    // second.
    engine::CreateFolder(data + "/Scores");
    ClearIfAsked();
    EXPECT_TRUE(engine::FolderExists(data + "/Scores"));
}
}
