/*
 * Plays the game through virtual SDL gamepads, from the first menu through a mission and back, and
 * searches its menus for buttons that the d-pad can't reach. Each Frame first reads the pads into
 * the game's input and then lets the game take its step. Until, Wait and Press all pass time
 * through it, so a change to a pad shows only after one of them has run. The search treats a menu
 * as a map of buttons and learns it by pressing.
 */
#include "WholeWay.h"
#include "engine/VirtualPad.h"
#include "engine/input/SdlPads.h"
#include "menus/ControllerMenuSupportAgent.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/Vehicle.h"
#include "vehicles/driver/InputManager.h"

#include <deque>
#include <map>
#include <optional>

namespace Trevalo
{
namespace
{
using ControllerMenuSupport::ControllerMenuSupportAgent;

/// The whole game with nothing but gamepads.
class WithAGamepad : public WholeWay
{
protected:
    void Frame()
    {
        pads.Read(services.input->NextPads());
        WholeWay::Frame();
    }
    // Runs up to 60 frames per second asked for and stops once the test holds. The test comes
    // before each frame and once more at the end, so success in the last frame counts. A test that
    // also acts, such as one that drives, therefore acts twice when it succeeds.
    template <class Test>
    bool Until(Test test, float seconds)
    {
        for (int frames = int(seconds * 60); frames > 0 && !test(); --frames)
            Frame();
        return test();
    }
    void Wait(float seconds)
    {
        Until([] { return false; }, seconds);
    }
    // Three frames down and three up, so that the game sees both the press and the release, and
    // two presses in a row stay apart.
    void Press(SDL_GameControllerButton button)
    {
        pad->Press(button);
        Wait(0.05f);
        pad->Press(button, false);
        Wait(0.05f);
    }
    static std::string Chosen()
    {
        const Handle<ObserverCollider> button = ControllerMenuSupportAgent::Instance().Selected();
        return button ? button->Object().Name() : "";
    }
    // More than a question: it closes the windows that stand before the start by pressing A.
    // Pressing runs frames, in which the manager may change, so its instance is looked up again
    // for each window.
    bool IsReady()
    {
        for (const char* told : {"StoryMenu", "MissionDescription", "Tutorial_1"})
            if (GameManager::Instance() && IsOpen(told))
                Press(SDL_CONTROLLER_BUTTON_A);
        return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer && !Game().IsPaused();
    }

    SdlPads pads;
    // Optional, so that a test can pull the pad out and plug in another. It is plugged in from the
    // start.
    std::optional<VirtualPad> pad{std::in_place};
};
}

// Each stage needs the one before it. ASSERT ends the test where a stage isn't reached, since
// later presses would land in the wrong window.
TEST_F(WithAGamepad, FromTheMenuThroughMissionsAndBack)
{
    Start();
    Wait(0.5f);
    Press(SDL_CONTROLLER_BUTTON_DPAD_DOWN);
    EXPECT_EQ(Chosen(), "Missions");
    Press(SDL_CONTROLLER_BUTTON_DPAD_UP);
    EXPECT_EQ(Chosen(), "Play");
    Press(SDL_CONTROLLER_BUTTON_A);
    ASSERT_TRUE(Until([&] { return IsReady(); }, 15));
    Wait(0.5f);

    // The driver steers this source and not the game's. Its values are copied to the virtual pad,
    // so they still take the way through SDL.
    const std::shared_ptr<InputSource> hands = std::make_shared<InputSource>();
    ScriptedDriver driver(*hands);
    driver.way = wayOfLevel01;
    driver.cruise = 14;
    driver.stopsAtEnd = false;
    // Relies on the order of the game states: past Playing, the driver lets go of the controls.
    const auto drive = [&] {
        if (Game().Vehicle && Game().GameState() <= GameState::Playing)
            driver.Drive(*Game().Vehicle);
        else
            driver.LetGo();
        pad->Hold(hands->NextPads()[0]);
    };
    // The comma drives first and compares afterwards, so the pad gets fresh values before each
    // frame.
    ASSERT_TRUE(Until([&] { return drive(), Game().Vehicle->Velocity() > 10; }, 10));
    pad.reset(); // pulled out at full throttle
    const float fast = Game().Vehicle->Velocity();
    Wait(1.5f);
    // Had the last trigger value stuck, the vehicle would still be pulling. It must lose at least
    // 0.3 instead.
    EXPECT_LT(Game().Vehicle->Velocity(), fast - 0.3f);
    pad.emplace();
    ASSERT_TRUE(Until([&] { return drive(), Game().GameState() == GameState::EndGameAnimation; }, 40));
    Wait(0.3f);
    EXPECT_EQ(Chosen(), "") << "the HUD leaves, with its buttons";
    ASSERT_TRUE(Until([&] { return drive(), IsOpen("EndGameMenu"); }, 40));
    EXPECT_EQ(Game().GameResult, GameResult::Finished);
    Wait(5);

    Press(SDL_CONTROLLER_BUTTON_A);
    ASSERT_TRUE(Until([&] { return IsReady(); }, 15));
    EXPECT_EQ(Settings::Chosen().LevelName(), "level02");
    Wait(0.5f);
    Press(SDL_CONTROLLER_BUTTON_START);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Wait(0.3f);
    Press(SDL_CONTROLLER_BUTTON_B);
    ASSERT_TRUE(Until([] { return !IsOpen("PauseMenu"); }, 2));
    Wait(1);

    VirtualPad second; // the second pad drives as well, and so does the first one again
    // The new pad drives first and then the old one, so control has to pass both ways. The left
    // trigger brakes below 0.5 in between, so that a speed above 2 is the next pad's own doing.
    for (VirtualPad* each : {&second, &*pad})
    {
        each->Push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 1);
        EXPECT_TRUE(Until([&] { return Game().Vehicle->Velocity() > 2; }, 4));
        each->Push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 0);
        each->Push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 1);
        Until([&] { return Game().Vehicle->Velocity() < 0.5f; }, 4);
        each->Push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 0);
        Wait(0.3f);
    }
    Press(SDL_CONTROLLER_BUTTON_START);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Wait(0.3f);
    // Goes down at most eight times, so a missing button makes the test fail instead of hanging.
    for (int i = 0; i < 8 && Chosen() != "leave"; ++i)
        Press(SDL_CONTROLLER_BUTTON_DPAD_DOWN);
    Press(SDL_CONTROLLER_BUTTON_A);
    EXPECT_TRUE(Until([] { return IsOpen("Play"); }, 8)) << Chosen();
}

TEST(WornGamepad, ItsReleasedTriggersCountAsReleased)
{
    SdlPads pads;
    VirtualPad pad;
    std::vector<Pad> read;
    // A worn trigger resting at 0.03 must read as exactly 0, while a full push still gives 1.
    for (const auto& [pushed, seen] : {std::pair{0.03f, 0.0f}, {1.0f, 1.0f}})
    {
        pad.Push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, pushed);
        pads.Read(read);
        EXPECT_EQ(read.back().rightTrigger, seen);
    }
}

namespace
{
/// Explores a menu with the d-pad, and names the buttons that it never reached. Directions: up, down, left and right.
template <class Press>
std::string Missed(Press press, int directions)
{
    const auto& choice = ControllerMenuSupportAgent::Instance();
    using Button = const ObserverCollider*;
    // For each button, where each direction led. Every round goes to the nearest button with an
    // untried direction and tries it, until none is left.
    std::map<Button, std::map<int, Button>> ways;
    // Two presses first, so that something is selected before the search looks at it.
    press(0);
    press(1);
    // The limit ends the search in a menu whose buttons keep changing.
    for (int steps = 0; steps < 400; ++steps)
    {
        const Button here = choice.Selected().Get();
        if (!here)
            return "nothing can be chosen";
        // The shortest known path to a button with an untried direction.
        std::map<Button, std::vector<int>> found{{here, {}}};
        // A breadth-first search over the known ways. Buttons already found aren't queued again,
        // so circles end and the shortest path stands.
        std::deque<Button> next{here};
        std::vector<int> path;
        for (; !next.empty() && path.empty(); next.pop_front())
            for (int direction = 0; direction < directions && path.empty(); ++direction)
            {
                // If up leads from A to B, A has nothing left to try and up is untried at B, the
                // path becomes up, up: the first press gets there and the second explores.
                std::vector<int> longer = found[next.front()];
                longer.push_back(direction);
                const auto known = ways[next.front()].find(direction);
                if (known == ways[next.front()].end())
                    path = longer;
                else if (found.emplace(known->second, longer).second)
                    next.push_back(known->second);
            }
        if (path.empty())
            break;
        // Known steps are recorded again as well, so a way that now leads elsewhere is put right.
        for (const int direction : path)
        {
            const Button from = choice.Selected().Get();
            press(direction);
            ways[from][direction] = choice.Selected().Get();
        }
    }
    std::string missed;
    // The search gives each button it comes by an entry in the map, so a reachable one without an
    // entry was never selected.
    for (const Handle<ObserverCollider>& button : choice.Reachable())
        if (!ways.contains(button.Get()))
            missed += button->Object().Name() + " ";
    return missed;
}
}

TEST_F(WithAGamepad, EveryButtonOfEveryWindow)
{
    Start();
    // SDL numbers the d-pad buttons in a row as up, down, left and right, so adding 0 to 3 gives
    // the direction.
    const auto press = [&](int direction) { Press(SDL_GameControllerButton(SDL_CONTROLLER_BUTTON_DPAD_UP + direction)); };
    const auto walk = [&] {
        // The names are copied first, since opening and closing windows could change the
        // collection during the loop.
        std::vector<std::string> names;
        for (const auto& [name, window] : MenuManager::Instance().MenuWindows())
            names.push_back(name);
        int count = 0;
        for (const std::string& name : names)
        {
            if (name == "Loading" || name == "BackgroundMenu")
                continue;
            MenuManager::Instance().OpenMenu(name, false);
            Wait(0.6f);
            // The count rises only for windows with something to choose, and being above zero it
            // never stops the check.
            if (!ControllerMenuSupportAgent::Instance().Reachable().empty() && ++count)
                EXPECT_EQ(Missed(press, name == "Levels" ? 2 : 4), "") << name; // in the list of missions, left and right turn the pages
            MenuManager::Instance().CloseMenu(name, false);
            Wait(0.1f);
        }
        return count;
    };
    // A lower bound, since a walk that found no windows would otherwise pass. The second walk
    // covers those of a mission.
    EXPECT_GT(walk(), 5);
    Settings::GameSettings::Instance().levelSettings.SetLevelName("level02");
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::GameSceneName);
    ASSERT_TRUE(Until([&] { return IsReady(); }, 15));
    EXPECT_GT(walk(), 8);
}
}
