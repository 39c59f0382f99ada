/*
 * Presses menu buttons without a mission being played and checks what their commands do to the
 * settings, the menus and the scene asked for. The fixture puts a Button and a command on one
 * object, and Press raises the button's event as a release would. The chosen level and difficulty
 * live in the GameSettings singleton, which the tests read back through a reference.
 */
#include "menus/missions/LevelCommands.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Trevalo
{
namespace
{
struct LevelCommands : testing::Test
{
    template <class Command>
    engine::Handle<Command> MakeButton(std::string name = "button")
    {
        // The command is added after the Button and before the object is activated, so both are
        // there when it wakes.
        const engine::Handle<engine::SceneObject> object = gui.Touchable(std::move(name), {});
        object->Add<Button>();
        const engine::Handle<Command> command = object->Add<Command>();
        object->SetActive(true);
        return command;
    }
    static void Press(engine::Component& command) { command.Get<Button>()->ButtonUp.Raise(*command.Get<Button>()); }

    TestGui gui;
    Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
};
}

TEST_F(LevelCommands, OfferTheNextLevelWhileThereIsOne)
{
    const engine::Handle<GameManager> game = gui.New<MissionRun>("GameManager");
    const auto next = MakeButton<LoadNextLevelCommand>();
    // Indices start at 0, so the last mission has the index size - 1 and no successor even when
    // unlocked.
    const int last = int(Levels::LevelDataManager::Instance().GetMissions(GameMode::Marvoss).size()) - 1;
    struct Case
    {
        int index;
        bool isUnlocked, isOffered;
    };
    for (const Case& c : {Case{0, false, false}, Case{0, true, true}, Case{last, true, false}, Case{1, true, true}})
    {
        game->LevelIndex = c.index;
        game->NextUnlocked = c.isUnlocked;
        // The button is judged anew on this event; setting the fields alone would not show it.
        game->LevelDataReloaded.Raise();
        EXPECT_EQ(next->Object().IsActive(), c.isOffered) << "after level " << c.index + 1;
    }
    Press(*next);
    // The loop ended at index 1, which is level02, so the next one is level03.
    EXPECT_EQ(chosen.LevelName(), "level03");
    EXPECT_TRUE(engine::Scenes().IsAskedFor("game"));
}

TEST_F(LevelCommands, RetryingLeavesNoMenuOverTheNewRun)
{
    MenuManager& menus = MenuManager::Instance();
    for (const char* name : {"first", "second", "popup"})
    {
        gui.New<MenuWindow>(name)->windowType = name == std::string("popup") ? MenuWindowType::PopupWindow : MenuWindowType::NormalWindow;
        gui.Frame();
        menus.OpenMenu(name, false);
    }
    const engine::Handle<GameManager> game = gui.New<MissionRun>("GameManager");
    const auto retry = MakeButton<RetryLevelCommand>();
    bool restarts = false;
    // The handler only notes the request, as no level is loaded here.
    game->GameRestart.Add([&] { restarts = true; });
    Press(*retry);
    EXPECT_TRUE(restarts);
    for (const auto& [name, window] : menus.MenuWindows())
        EXPECT_FALSE(window->IsOpenOrOpening()) << name;
    // Closed windows could still be listed as open, so the manager's own counts are checked as
    // well.
    EXPECT_EQ(menus.WindowsInCycle() + menus.OpenPopups(), 0);
}

TEST_F(LevelCommands, AModeMenuThatIsClosedTakesTheChoiceBack)
{
    const auto retry = MakeButton<RetryLevelWithModeMenuCommand>();
    gui.New<MenuWindow>(retry->menuName);
    gui.Frame();
    const auto easy = MakeButton<SetGameDifficultyCommand>("easy");
    easy->gameDifficulty = GameDifficulty::Kids;
    MenuManager::Instance().OpenMenu(retry->menuName, false);
    Press(*easy);
    EXPECT_EQ(chosen.GameDifficulty(), GameDifficulty::Kids);
    // Closing without a retry has to restore the difficulty that was there before Kids was
    // pressed.
    MenuManager::Instance().CloseMenu(retry->menuName, false);
    EXPECT_EQ(chosen.GameDifficulty(), GameDifficulty::Normal);
}
}
