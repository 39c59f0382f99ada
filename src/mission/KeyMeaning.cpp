#include "KeyMeaning.h"

namespace Trevalo
{
namespace
{
/// What goes before everything else. None: go on.
std::optional<KeyMeaning> MeaningInCrash(const KeySituation& now)
{
    if (now.isVideoRunning || now.isRunningBack)
        return KeyMeaning::Nothing;
    if (now.isRewinding)
        return KeyMeaning::EndCrashCase;
    if (now.game == GameState::CheckingContinue && now.hasPopup)
        return KeyMeaning::DeclineOffer;
    return std::nullopt;
}

KeyMeaning MeaningInMission(GameState game, KeyMeaning whilePlaying)
{
    switch (game)
    {
    case GameState::EndGameAnimation:
    case GameState::LoadingLevel:
    case GameState::LoadingKeltoScene:
    case GameState::RestartingLevel: return KeyMeaning::Nothing;
    case GameState::EndGameScreen:
    case GameState::EndGameStory: return KeyMeaning::LeaveMission;
    default: return whilePlaying;
    }
}
}

KeyMeaning MeaningOfBackKey(const KeySituation& now)
{
    if (const std::optional<KeyMeaning> crash = MeaningInCrash(now))
        return *crash;
    if (now.isBeingTold && !now.isPauseMenuInFront)
        return KeyMeaning::GoOn;
    if (now.canClosePopup)
        return KeyMeaning::ClosePopup;
    if (now.isPauseMenuInFront) // whatever goes on behind it
        return KeyMeaning::TogglePauseMenu;
    const bool isOverMission = now.windows > 0 && now.game && !now.isMainMenu && now.game != GameState::EndGameScreen;
    if (isOverMission || now.windows > 1)
        return KeyMeaning::GoBack;
    return now.game ? MeaningInMission(*now.game, KeyMeaning::TogglePauseMenu) : KeyMeaning::Nothing;
}

KeyMeaning MeaningOfMenuKey(const KeySituation& now)
{
    if (const std::optional<KeyMeaning> crash = MeaningInCrash(now))
        return *crash;
    if (now.isMainMenu)
        return KeyMeaning::OpenSettings;
    return now.game ? MeaningInMission(*now.game, KeyMeaning::OpenPauseMenu) : KeyMeaning::Nothing;
}
}
