#include "analytics/PlayedServer.h"
#include "devtools/ClearedStart.h"
#include "devtools/ConfigEditorGUI.h"
#include "devtools/DevGUITools.h"
#include "devtools/TesterGUI.h"
#include "engine/data/File.h"
#include "engine/gui/Gui.h"
#include "sdk/facade/Hubrex.h"
#include "sdk/support/FPSCounter.h"
#include "sdk/support/TXLogger.h"

using TXSDK::Testing::ConfigEditorGUI;
using TXSDK::Testing::TesterGUI;

namespace Trevalo
{
class TesterScreen : public PlayedServer
{
protected:
    ~TesterScreen() override { TXSDK::Utils::TXLogger::DEBUG = false; }

    void Move(engine::Vector2 share) { services.input->MoveMouse({share.x * 1280, share.y * 720}); }
    void Stroke()
    {
        const std::vector<engine::Vector2> corners{{0.05f, 0.95f}, {0.05f, 0.05f}, {0.95f, 0.95f}, {0.95f, 0.05f}};
        Move(corners[0]);
        services.input->PressMouse(0, true);
        Frame();
        for (const engine::Vector2 corner : corners)
        {
            Move({0.5f, 0.5f});
            Frame();
            Move(corner);
            Frame();
        }
        services.input->PressMouse(0, false);
        Frame();
    }
    void Click(engine::Vector2 fromTop)
    {
        services.input->MoveMouse({fromTop.x, 719 - fromTop.y});
        Frame();
        services.input->PressMouse(0, true);
        Frame();
        services.input->PressMouse(0, false);
        Frame();
        Frame();
    }
    bool Sees(std::string_view text) const { return Find(text); }
    void Press(std::string_view text)
    {
        const engine::Gui::Command* command = Find(text);
        ASSERT_TRUE(command) << text;
        Click(command->at.Center());
    }
    void Write(std::string_view field, std::string_view text)
    {
        Press(field);
        services.input->Hold(engine::Key::LeftControl).Hold(engine::Key::A);
        Frame();
        services.input->Release(engine::Key::A).Release(engine::Key::LeftControl);
        services.input->Type(text);
        Frame();
        Frame();
    }

private:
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
    Start();
    ASSERT_TRUE(Until([] { return Hubrex::GetRemoteParameter("HX_TESTER_GUI_ON") == "TRUE"; }, 10));
    Wait(1);
    Stroke();
    ASSERT_TRUE(TesterGUI::IsShown());
    ASSERT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
    Wait(1);

    Write("new_key", "HX_SHOW_FPS");
    Write("new_value", "TRUE");
    Press("EDIT/ADD");
    Press("OK");
    EXPECT_FALSE(TXSDK::FPSCounter::Instance()->IsShown());
    Press("Apply changes");
    EXPECT_TRUE(Until([] { return TXSDK::FPSCounter::Instance()->IsShown(); }, 10));

    Press("Load Test config");
    EXPECT_TRUE(Until([] { return TXSDK::Utils::TXLogger::DEBUG; }, 10));
    Press("Load this url on next launch");
    Press("ONCE");
    Press("OK");
    Stroke();
    EXPECT_FALSE(TesterGUI::IsShown());
    for (const bool isTest : {true, false})
    {
        Quit();
        TXSDK::Utils::TXLogger::DEBUG = false;
        Start();
        EXPECT_TRUE(Until([] { return Hubrex::GetRemoteParameter("HX_TESTER_GUI_ON") == "TRUE"; }, 10));
        EXPECT_EQ(Hubrex::GetRemoteParameter("HX_SHOW_FPS"), isTest ? "TRUE" : "");
    }
}

TEST_F(TesterScreen, AnAddressWithoutAConfigurationEndsInAPopup)
{
    std::string many = "<config>";
    for (int i = 0; i < 100000; ++i)
        many += "<key" + std::to_string(i) + ">1</key" + std::to_string(i) + ">";
    publisher.Server().Set("/nonsense", {.body = "<html><p>Welcome"});
    publisher.Server().Set("/many", {.body = many + "</config>"});
    publisher.Server().Set("/slow", {.delay = std::chrono::seconds(3)});
    Start();
    ASSERT_TRUE(Until([] { return Hubrex::GetRemoteParameter("HX_TESTER_GUI_ON") == "TRUE"; }, 10));
    Wait(1);
    Stroke();
    ASSERT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
    for (const std::string path : {"/missing", "/nonsense", "/many", "/slow"})
    {
        world->Find<ConfigEditorGUI>()->DownloadConfig(publisher.Address(path));
        EXPECT_TRUE(Until([&] { return Sees("Config download FAIL!"); }, 20)) << path;
        Press("OK");
        EXPECT_FALSE(Sees("Config download FAIL!"));
    }
    Press("Load Production config");
    EXPECT_TRUE(Until([&] { return Sees("ADS_CAMPAIGN"); }, 10));
}

TEST_F(TesterScreen, WithoutTheServersWordTheStrokeDoesNothing)
{
    publisher.Server().Set("/configs/main.xml", {.body = "<config><HX_CONSENT_OFF>TRUE</HX_CONSENT_OFF></config>"});
    Start();
    Wait(2);
    Stroke();
    EXPECT_FALSE(TesterGUI::IsShown());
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
    clicks();
    EXPECT_FALSE(DevGUITools::Instance()->IsOpen());
    MenuManager::Instance().OpenMenu("Shop");
    Wait(1);
    clicks();
    ASSERT_TRUE(DevGUITools::Instance()->IsOpen());

    const std::string data = services.files->persistentData, outside = services.folder / "outside";
    std::filesystem::create_directories(data + "/Scores");
    std::filesystem::create_directories(outside + "/kept");
    std::filesystem::create_directory_symlink(outside, data + "/link");
    engine::WriteFile(data + "/preferences", "old");
    Press("Clear");
    EXPECT_TRUE(world->IsQuitting());
    ClearIfAsked();
    EXPECT_FALSE(engine::FolderExists(data + "/Scores") || engine::FileExists(data + "/preferences"));
    EXPECT_TRUE(engine::FolderExists(outside + "/kept"));
    engine::CreateFolder(data + "/Scores");
    ClearIfAsked();
    EXPECT_TRUE(engine::FolderExists(data + "/Scores"));
}
}
