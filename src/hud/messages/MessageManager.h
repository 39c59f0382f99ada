#pragma once

#include "engine/object/Component.h"

#include <functional>

namespace Trevalo
{
/// Counts down from 3 after a pause. Warns a player who misses a gate, stops somewhere too early, or reaches the goal too fast or the wrong
/// way round, and tells them how to get free when they are stuck.
class MessageManager : public engine::Component
{
public:
    float countdownDisplayTime = 0.4f;   ///< real seconds for which a digit is shown
    float countdownAnimationTime = 0.2f; ///< real seconds in which it pops up
    float warningMessageDuration = 4;    ///< seconds, for warnings about an event; others stay while they are true. One at a time
    float stuckTime = 2;                 ///< seconds at full throttle on the spot
    bool CountDownRunning = false;

    engine::Event<> CountdownFinished;
    engine::Event<> CountdownCanceled;

    static engine::Handle<MessageManager> Instance();
    static void Describe(engine::Fields<MessageManager>& fields);

    /// In real time: the game is paused meanwhile.
    void PlayCountDown();
    /// Raises CountdownCanceled even if no countdown is running.
    void StopCountDown();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine CountDown();
    void HideDigit();
    void WatchVehicle();
    void CheckArrival(const std::function<bool()>& isRightWayRound);
    void HelpWhoIsStuck(bool pushes);
    std::string WayOn() const;
    void TellWayOn(const std::string& way, bool stands);
    /// Shows a warning until `isTrue` returns false, or for warningMessageDuration if there is no `isTrue`.
    void Warn(const std::string& text, std::function<bool()> isTrue = {});
    void ShowWarning();
    void TakeBackWarning();

    int digit = -1;                    ///< id of the countdown's message; -1: none
    bool turnAroundActive = false;     ///< a warning is active and blocks others
    std::string warningText;           ///< of the last warning
    int warning = -1;                  ///< id of its message; -1 while another message has replaced it
    std::function<bool()> isStillTrue; ///< empty for a warning that is shown for a fixed time
    float pushedFor = 0;               ///< seconds
    float waitsFor = 0;                ///< seconds, half in a berth or bay, or too early at the goal
    bool isEarlyAtGoal = false;        ///< the vehicle reached the goal before the course was finished
};
}
