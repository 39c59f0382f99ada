#include "KeyMeaning.h"

namespace Trevalo
{
namespace
{
/// After a crash or a timeout, the menu's own give-up button handles both keys, and asks for confirmation. While the results are coming, a
/// press may still be meant for the dialogue before them.
bool MeanNothing(const KeySituation& now)
{
    return now.isVideoRunning || now.isRunningBack || now.isRewinding || now.areResultsComing || now.isOfferOpen;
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
    if (MeanNothing(now))
        return KeyMeaning::Nothing;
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
    if (MeanNothing(now))
        return KeyMeaning::Nothing;
    if (now.isMainMenu)
        return KeyMeaning::OpenSettings;
    return now.game ? MeaningInMission(*now.game, KeyMeaning::OpenPauseMenu) : KeyMeaning::Nothing;
}
}
