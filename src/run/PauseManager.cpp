/*
 * Ties the pause menu to loading, the countdown and the program's place in the foreground.
 * FollowApplication opens the menu through OpenMenuAtOnce, which raises applicationBeingPaused for
 * just that call, so that PauseGame can tell this case from a menu opened by the player and stop
 * the level immediately.
 */
#include "PauseManager.h"

#include "audio/AudioManager.h"
#include "base/util/Util.h"
#include "engine/audio/AudioMixer.h"
#include "engine/object/World.h"
#include "hud/messages/MessageManager.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<PauseManager> registered;
}

void PauseManager::Describe(engine::Fields<PauseManager>& fields) { fields.Add<&PauseManager::menuName>(); }

void PauseManager::OnStart()
{
    GameplayPausingMenu::OnStart();
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, &PauseManager::HandleLevelLoaded);
}

/// A level runs as soon as it has loaded. Pauses it again if a menu is still open, or if the program is in the background.
void PauseManager::HandleLevelLoaded()
{
    if (engine::World::Current().IsPaused())
        OpenMenuAtOnce();
    // Set after the menu may have opened, so that this value stands whatever the opening stored.
    pauseStateBeforeMenuOpen = false;
    if (IsAnyOpen())
        GameManager::Instance()->PauseLevel(true);
}

void PauseManager::PauseGame(GameManager& game) { applicationBeingPaused ? game.PauseLevelImmediate() : game.PauseLevel(true); }

void PauseManager::ResumeGame(GameManager& game)
{
    // A countdown is only needed while the player drives.
    game.GameState() == GameState::Playing ? GameplayPausingMenu::ResumeGame(game) : game.PauseLevel(false);
}

void PauseManager::OpenMenuAtOnce()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    const engine::Handle<MessageManager> messages = MessageManager::Instance();
    // A running countdown doesn't count as a pause here: the level is about to go on, so the menu
    // must still open. The countdown is stopped first, or it would run on behind the menu.
    const bool isCountingDown = messages && messages->CountDownRunning;
    if (!game || (game->IsPaused() && !isCountingDown) || game->GameState() == GameState::EndGameScreen ||
        game->GameState() == GameState::EndGameAnimation)
        return;
    if (messages)
        messages->StopCountDown();
    applicationBeingPaused = true;
    MenuManager::Instance().OpenMenu(menuName, false);
    applicationBeingPaused = false;
}

engine::Routine PauseManager::FollowApplication(bool paused)
{
    if (paused)
        OpenMenuAtOnce();
    const engine::Handle<AudioManager> audio = AudioManager::Instance();
    // Tested after the menu has had its chance to open, since that can pause the sound. If the
    // sound isn't paused, the volume is left alone in both directions.
    if (!audio || !audio->Pause())
        co_return;
    if (paused)
    {
        engine::World::Current().Get<engine::AudioMixer>().SetVolume(0);
        co_return;
    }
    co_await Util::WaitForFrames(3);
    // Both are tested again, because the manager may have gone or the sound resumed during the
    // three frames.
    if (audio && audio->Pause())
        audio->PauseImmediate(); // restores the player's volume
}
}
