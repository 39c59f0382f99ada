#pragma once

#include "engine/object/Component.h"

#include <functional>

namespace Trevalo
{
/// Counts down from 3 when play goes on after a pause, warns who has missed a gate, stops somewhere too early, or comes to the goal too
/// fast or the wrong way round, and tells who is stuck how to get away.
class MessageManager : public engine::Component
{
public:
    float countdownDisplayTime = 0.4f;   ///< real seconds that a digit stands
    float countdownAnimationTime = 0.2f; ///< real seconds in which it pops up
    float warningMessageDuration = 4;    ///< seconds of what happened, not of what is wrong; meanwhile there is no other warning
    float stuckTime = 2;                 ///< seconds at full throttle on the spot
    bool CountDownRunning = false;

    engine::Event<> CountdownFinished;
    engine::Event<> CountdownCanceled;

    static engine::Handle<MessageManager> Instance();
    static void Describe(engine::Fields<MessageManager>& fields);

    /// In real time: the game is paused meanwhile.
    void PlayCountDown();
    /// Tells CountdownCanceled in any case.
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
    /// Until it is no longer true; without such a test for a while.
    void Warn(const std::string& text, std::function<bool()> isTrue = {});
    void ShowWarning();
    void TakeBackWarning();

    int digit = -1;                    ///< the message that shows one
    bool turnAroundActive = false;     ///< a warning was given a moment ago
    std::string warningText;           ///< of the last one
    int warning = -1;                  ///< its message; none while another one stands in its place
    std::function<bool()> isStillTrue; ///< the warning, if it stands as long as that
    float pushedFor = 0;               ///< seconds
    float waitsFor = 0;                ///< seconds, half in a berth or bay, or too early at the goal
    bool isEarlyAtGoal = false;        ///< he came there before he had done the course
};
}
