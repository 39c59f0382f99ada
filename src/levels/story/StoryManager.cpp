/*
 * Runs a mission's dialogs from their start to the DialogFinished event. LoadStory fetches the
 * story and its pictures once the vehicle has loaded, and PlayDialog then assigns windows to the
 * speakers and opens them. When the last window is open, PlayFrom plays the first message, and
 * each finished message leads to the next. FinishDialog closes the windows, and the last one to
 * close leads to End. The fields currentDialog and isFinishing tell the event handlers whether a
 * dialog is running or already closing, so that late events do no harm.
 */
#include "StoryManager.h"

#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "mission/GameManager.h"
#include "mission/comics/AnimationManager.h"
#include "ui/input/Button.h"
#include "ui/input/ButtonCommand.h"
#include "ui/menus/DimmManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Story
{
namespace
{
/// Skips the whole dialog.
class StorySkipButtonCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override
    {
        if (const Handle<StoryManager> story = StoryManager::Instance())
            story->SkipDialog();
    }
};

const Registered<StoryManager, StorySkipButtonCommand> registered;
}

void StoryManager::Describe(Fields<StoryManager>& fields)
{
    using S = StoryManager;
    fields.Add<&S::backgroundMaterial, &S::lineWindows, &S::skipLineButton, &S::worldsPerSecond, &S::minimumLineTime,
               &S::endScreenWaitTime>();
}

void StoryManager::OnCreate()
{
    if (!skipLineButton)
        skipLineButton = Get<Button>();
    if (skipLineButton)
        On(skipLineButton->ButtonUp, [this] { SkipStep(); });
    // Remembers the material's picture before the first change, so that OnDestroy can put it back.
    if (backgroundMaterial)
        SetBackground(originalBackground = backgroundMaterial->Texture());
    for (const Handle<StoryLineWindow>& window : lineWindows)
    {
        On(window->WindowOpened, [this] {
            // The dialog starts with the last window: with two speakers, the first event counts to
            // 1 and the second to 2, which calls PlayFrom. A dialog skipped in the meantime
            // doesn't start any more.
            if (currentDialog && !isFinishing && ++windowsOpened == int(characterWindowMap.size()))
                PlayFrom(0);
        });
        On(window->DialogFinished, [this] { PlayFrom(currentDialogIndex + 1); });
        On(window->WindowClosed, &StoryManager::HandleWindowClosed);
    }
    On(World::Current().Paused,
       [this](bool) { cameByItselfAt = GameTime().RealNow(); }); // the click that brings the game's window back skips nothing
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &StoryManager::LoadStory);
}

void StoryManager::OnDestroy() { SetBackground(originalBackground); }

void StoryManager::SetBackground(std::shared_ptr<Texture> picture)
{
    if (!backgroundMaterial)
        return;
    backgroundMaterial->SetColor(picture ? Color() : Color{0, 0, 0, 0}); // without a picture the game shows through
    backgroundMaterial->SetTexture(std::move(picture));
}

void StoryManager::LoadStory()
{
    SetBackground(nullptr); // removes the previous mission's
    storyLevelElement = World::Current().Find<StoryLevelElement>();
    if (!storyLevelElement)
        return;
    const Screen& screen = Screen::Current();
    // Works for both orientations. A screen of 1024 by 768 still takes the small pictures, while
    // 1280 by 720 takes the large ones because of its longer side.
    const bool isLarge = std::min(screen.width, screen.height) > 768 || std::max(screen.width, screen.height) > 1024;
    const std::string ending = isLarge ? "" : "_LQ";
    const std::string won = storyLevelElement->storyData ? storyLevelElement->storyData->backgroundTexturePath : "";
    winTex = won.empty() ? nullptr : Resources().Load<Texture>(won + ending);
    failTex = Resources().Load<Texture>("Story/fail_universal" + ending);
}

bool StoryManager::HasLines(DialogType type) const
{
    if (!storyLevelElement)
        return false;
    const std::shared_ptr<StoryData>& story = type == DialogType::Start ? storyLevelElement->storyStartData : storyLevelElement->storyData;
    return story && !story->dialogText.empty();
}

void StoryManager::PlayDialog(DialogType type)
{
    currentDialogType = type;
    DialogStarted.Raise();
    // DialogStarted has been raised even so, but without lines no DialogFinished follows.
    if (!HasLines(type))
        return;
    // Still set from the previous dialog, and would keep this one from starting.
    isFinishing = false;
    currentDialog = type == DialogType::Start ? storyLevelElement->storyStartData : storyLevelElement->storyData;
    SetupDialogWindows();
    if (type == DialogType::Start)
    {
        StartRoutine(BeginOnceSeen());
        return;
    }
    const Handle<DimmManager> darkness = DimmManager::Instance();
    const auto showMenus = [this] {
        SetBackground(winTex);
        MenuManager::Instance().OpenMenu("BackgroundMenu", false);
        MenuManager::Instance().OpenMenu("StoryMenu", false);
    };
    if (!darkness)
    {
        showMenus();
        return OpenWindows();
    }
    if (winTex)
        winTex->UnpackAside(); // while the screen fades to black
    // The menus change while the screen is black, and the windows open once it is clear again.
    // `dimming` holds whichever of the two steps is pending, so that End can cancel it.
    dimming = Once(darkness->DimmerEnabled, [this, darkness, showMenus] {
        showMenus();
        dimming = Once(darkness->DimmerDisabled, [this] { OpenWindows(); });
        // Cleared before the darkness is lifted, so that End doesn't lift it a second time.
        isDark = false;
        darkness->DisableDimm(true, DimmLayer::TotalBlack);
    });
    isDark = true;
    darkness->EnableDimm(true, DimmLayer::TotalBlack);
}

bool StoryManager::IsSeen()
{
    const Handle<MenuWindow> page = MenuManager::Instance().CurrentMenu();
    const bool isComic = page && page->Get<Levels::AnimationManager>(); // it stays open until the next step, which begins with the dialog
    // The story is seen if no menu covers it, or if the open one is a comic or the story's own.
    return !World::Current().IsPaused() && (!page || isComic || page->Object().Name() == "StoryMenu");
}

Routine StoryManager::BeginOnceSeen()
{
    // Holds the mission only if something covers the story; otherwise the wait below is over at
    // once.
    GameManager::Instance()->PauseLevel(!IsSeen()); // the mission has just loaded, and is already running
    co_await Until(IsSeen);
    MenuManager::Instance().OpenMenu("StoryMenu", false);
    GameManager::Instance()->PauseLevel(false);
    OpenWindows();
}

/// Waits, because what follows, such as the mission's description, would cover the pause menu.
Routine StoryManager::EndOnceSeen()
{
    co_await Until(IsSeen);
    End();
}

void StoryManager::SetupDialogWindows()
{
    characterWindowMap.clear();
    for (const std::shared_ptr<LineData>& entry : currentDialog->dialogText)
    {
        const std::string name = Lower(entry->characterName);
        // Windows go to speakers in the order of their first message, regardless of case. With two
        // windows and messages by "Guard", "guard", "Miner" and "Cook", the guard gets the first
        // window, the miner the second, and the cook none.
        if (entry->lines.empty() || characterWindowMap.contains(name) || characterWindowMap.size() == lineWindows.size())
            continue;
        const Handle<StoryLineWindow> window = lineWindows[characterWindowMap.size()];
        characterWindowMap[name] = window;
        const auto avatar = std::ranges::find_if(currentDialog->avatars,
                                                 [&](const auto& each) { return each && each->characterName == entry->characterName; });
        window->SetSpeaker(entry->characterName, avatar == currentDialog->avatars.end() ? "" : (*avatar)->avatarTexturePath);
    }
}

void StoryManager::OpenWindows()
{
    windowsOpened = 0;
    // The dialog may have been skipped while the screen was still fading.
    if (isFinishing)
        return;
    for (const auto& [name, window] : characterWindowMap)
        window->ShowWindow();
    // No WindowOpened or WindowClosed will come, so nothing else would end the dialog.
    if (characterWindowMap.empty())
        After(0, [this] { End(); }); // no speaker got a window
}

void StoryManager::PlayFrom(std::size_t index)
{
    if (!currentDialog || isFinishing)
        return;
    // Counts in the field itself, because the DialogFinished handler goes on from there. Messages
    // without lines or without a window are passed over.
    for (currentDialogIndex = index; currentDialogIndex < currentDialog->dialogText.size(); ++currentDialogIndex)
    {
        const LineData& entry = *currentDialog->dialogText[currentDialogIndex];
        const auto window = characterWindowMap.find(Lower(entry.characterName));
        if (window == characterWindowMap.end() || entry.lines.empty())
            continue;
        currentWindow = window->second;
        // Notes the time of a message that appeared without a click. One that follows a click
        // within 0.1 seconds isn't noted, so a player can click through several messages quickly.
        if (const float now = GameTime().RealNow(); index > 0 && now - skippedAt > 0.1f)
            cameByItselfAt = now;
        return currentWindow->PlayMessage(entry);
    }
    FinishDialog();
}

void StoryManager::SkipStep()
{
    constexpr float reaction = 0.6f; // seconds; an earlier click was meant for the previous line
    const float now = GameTime().RealNow();
    // If a message came by itself at 12.5 seconds, a click at 12.9 is ignored and one at 13.2
    // skips.
    if (!currentDialog || !currentWindow || now - cameByItselfAt < reaction)
        return;
    skippedAt = now;
    currentWindow->SkipStep();
}

void StoryManager::SkipDialog()
{
    if (currentDialog && !isFinishing)
        FinishDialog();
}

void StoryManager::StopDialog()
{
    if (!currentDialog)
        return;
    // Doesn't wait for the windows to close. When they report later, End finds no dialog and does
    // nothing.
    FinishDialog();
    End();
}

void StoryManager::FinishDialog()
{
    // Set before the windows are hidden, because HandleWindowClosed counts only while it is true.
    isFinishing = true;
    currentWindow = nullptr;
    // Includes windows that were still opening, as each of them is hidden below and reports its
    // closing.
    windowsOpened = int(characterWindowMap.size());
    for (const auto& [name, window] : characterWindowMap)
        window->HideWindow();
    if (characterWindowMap.empty())
        End();
}

void StoryManager::HandleWindowClosed()
{
    // With two windows the count goes from 2 to 1 to 0, and only the last one ends the dialog.
    if (isFinishing && --windowsOpened <= 0)
        StartRoutine(EndOnceSeen());
}

void StoryManager::End()
{
    // Clearing the dialog here lets the rest run once, even if both StopDialog and the last window
    // lead here.
    if (!std::exchange(currentDialog, nullptr))
        return;
    if (const Handle<DimmManager> darkness = DimmManager::Instance(); darkness && currentDialogType == DialogType::End)
    {
        // The dialog can end during the fade. A step left pending would open the story's menus
        // afterwards.
        darkness->DimmerEnabled.Remove(dimming);
        darkness->DimmerDisabled.Remove(dimming);
        // The screen is dark or still darkening, and the step that would have cleared it has just
        // been removed.
        if (std::exchange(isDark, false))
            darkness->DisableDimm(true, DimmLayer::TotalBlack);
    }
    if (currentDialogType == DialogType::Start)
        GameManager::Instance()->PauseLevel(false);
    MenuManager::Instance().CloseMenu("StoryMenu", false);
    SetBackground(nullptr); // the result appears over the place where the mission ended
    // Raised last, so that listeners find the menu closed and the background cleared, and can
    // start another dialog.
    DialogFinished.Raise();
}

void StoryManager::PlayLvlFailedAnimation()
{
    currentDialogType = DialogType::End;
    SetBackground(failTex);
    MenuManager::Instance().OpenMenu("BackgroundMenu", false);
    // No dialog is set, so End would do nothing here. The routine clears the picture and raises
    // DialogFinished itself, which lets listeners treat a failure like the end of a story.
    StartRoutine(ShowEndOfFailure(), "WaitBeforeShowingEndGameScreen");
}

Routine StoryManager::ShowEndOfFailure()
{
    co_await RealSeconds(endScreenWaitTime);
    SetBackground(nullptr); // as after the story of a mission that was won
    DialogFinished.Raise();
}
}
