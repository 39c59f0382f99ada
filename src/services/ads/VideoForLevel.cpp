/*
 * Unlocks a level in return for a watched video. A press of the button subscribes to the three
 * results and requests the video. Answer drops the subscriptions, then either starts Unlock or
 * replaces the window with an explanation. Derived classes name the level and may react to the
 * answer and to the unlocking.
 */
#include "VideoForLevel.h"

#include "mission/GameSettings.h"
#include "scoring/LevelScoreDataManager.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"

using Trevalo::Scoring::LevelScoreDataManager;

namespace Trevalo
{
namespace
{
constexpr auto variant = VideoAdRequest::VideoAdVariant::UNLOCK_LEVEL;
}

void VideoForLevel::Describe(engine::Fields<VideoForLevel>& fields) { fields.Add<&VideoForLevel::videoButton, &VideoForLevel::menuName>(); }

void VideoForLevel::OnStart()
{
    if (videoButton)
        On(videoButton->ButtonUp, [this] { AskForVideo(); });
}

/// Exactly one of these events follows. It ends all three subscriptions.
void VideoForLevel::AskForVideo()
{
    // Subscribed before the request, since the result may come during it. Answer relies on this
    // order of the three entries.
    answers = {
        On(VideoAdRequest::VideoAdCycleCompleted, [this](VideoAdRequest::VideoAdVariant) { Answer("COMPLETED", nullptr); }),
        On(VideoAdRequest::VideoAdCycleCanceled, [this](VideoAdRequest::VideoAdVariant) { Answer("CANCELED", "VideoAdCanceledMenu"); }),
        On(VideoAdRequest::VideoAdCycleFailed, [this](VideoAdRequest::VideoAdVariant) { Answer("FAILED", "VideoAdNotAvailableMenu"); })};
    VideoAdRequest::ShowVideoAdOnly(variant);
}

void VideoForLevel::Answer(const char* answer, const char* explanation)
{
    VideoAdRequest::VideoAdCycleCompleted.Remove(answers[0]);
    VideoAdRequest::VideoAdCycleCanceled.Remove(answers[1]);
    VideoAdRequest::VideoAdCycleFailed.Remove(answers[2]);
    // Only a completed video has no explanation; its window stays open until Unlock closes it.
    if (explanation)
        MenuManager::Instance().CloseMenu(menuName);
    HandleAnswer(answer);
    if (!explanation)
    {
        StartRoutine(Unlock());
        return;
    }
    MenuManager::Instance().OpenMenu(explanation);
}

engine::Routine VideoForLevel::Unlock()
{
    // Puts the unlocking off until after the event that brought the answer.
    co_await engine::EndOfFrame(2);
    const Settings::LevelSettings& chosen = Settings::Chosen();
    // Comes before HandleUnlocked, where a derived class may check that the level is no longer
    // locked.
    LevelScoreDataManager::Instance().UnlockLevel(chosen.GameMode(), chosen.GameDifficulty(), chosen.VehicleType(), LevelToUnlock());
    MenuManager::Instance().CloseMenu(menuName);
    HandleUnlocked();
}
}
