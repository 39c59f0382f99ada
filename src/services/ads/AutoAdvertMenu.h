#pragma once

#include "VideoAdRequest.h"
#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
class Label;

/// Interrupts free driving with a rewarded video now and then: announces it, counts down, and lets the player drive on afterwards.
class AutoAdvertMenu : public engine::Component
{
public:
    std::vector<GameMode> enabledGameModes;
    int defaultIntervalSeconds = 300; ///< game time, unless the remote configuration has an interval
    std::string autoAdvertPopupName = "AutoAdPopup";
    int autoAdvertPopupDelay = 5; ///< seconds of the countdown
    std::string delayCountdownFormat = "{0}...";
    engine::Handle<Label> timeUntilAdLabel;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::VIDEO;

    static void Describe(engine::Fields<AutoAdvertMenu>& fields);

protected:
    void OnStart() override;

private:
    int Interval() const;
    engine::Routine WaitForNext();
    engine::Routine Countdown();
    void Finish(VideoAdRequest::VideoAdVariant variant, bool isWatched);

    engine::RunningRoutine waiting;
    bool adInProgress = false; ///< stays true after a cancelled or failed video, so that no other follows in this mission
    bool isVideoRunning = false;
};
}
