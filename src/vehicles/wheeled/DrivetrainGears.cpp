// Clutch and gears.
#include "CarController.h"
#include "Drivetrain.h"
#include "engine/math/Approach.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
// The length of one GameClock step, by which the clutch travel and the shift timers below advance
// on each call.
constexpr float step = GameClock::Step();
}

// Between disengageRPM and engageRPM an idle clutch keeps its position, so it doesn't flutter
// around a single limit. Once closing has begun it goes on below engageRPM too, because engaging
// also holds off the release at the end.
void Drivetrain::UpdateAutoClutch()
{
    if (!autoClutch)
        return;
    const bool leftAlone = !carController || (carController->clutchInput == 0 && carController->handbrakeInput == 0);
    if (!leftAlone)
        engaging = false; // or the clutch would stay half closed, and push against the handbrake
    else if ((rpm >= engageRPM || engaging) && clutch.clutch_position != 1 && ratio != 0)
        EngageClutch();
    if (rpm <= disengageRPM && !engaging)
        DisengageClutch();
}

// Moves the clutch by one step; UpdateAutoClutch repeats this until the position reaches 1. Below
// half of maxPowerRPM the travel time follows the load: a clutchDragImpulse of 30 against a
// netTorqueImpulse of 100 gives 0.3 s for the full travel. If the drag reaches the net impulse
// while netTorque is at least 1, the clutch opens a little instead.
void Drivetrain::EngageClutch()
{
    engaging = true;
    float travelTime = 0.1f;
    bool closing = true;
    if (rpm < 0.5f * maxPowerRPM)
    {
        travelTime = netTorqueImpulse != 0 ? std::clamp(clutchDragImpulse / netTorqueImpulse, 2 * step, 1.0f) : 1;
        closing = clutchDragImpulse < netTorqueImpulse || netTorque < 1;
    }
    clutch.SetClutchPosition(Clamp01(clutch.clutch_position + (closing ? step : -step) / travelTime));
    if (clutch.clutch_position < 1)
        return;
    engaging = false;
    changingGear = changingGear && gear != nextGear; // a shift that still waits for the driver to lift the throttle hasn't begun yet
}

void Drivetrain::DisengageClutch() { clutch.SetClutchPosition(0); }

// Records the request, which DoGearShifting carries out. Gears outside gearRatios and requests
// during a running shift are dropped.
void Drivetrain::Shift(int m_gear)
{
    if (m_gear < 0 || m_gear >= int(gearRatios.size()) || changingGear)
        return;
    if (!autoClutch && clutch.GetClutchPosition() != 0)
        return; // the clutch pedal must be down
    soundPlayed = false;
    changingGear = GameTime().Scale() != 0;
    nextGear = m_gear;
    shiftImmediately = m_gear == neutral || (gear == neutral && (m_gear == first || m_gear == firstReverse)) || shifter;
}

// With a shiftTime of 0.5 s, neutral goes in after 0.165 s and the new gear after 0.33 s, while
// the clutch is held open until 0.5 s. A negative shiftingFor means that the timer hasn't started.
void Drivetrain::DoGearShifting()
{
    if (shiftImmediately)
    {
        gear = nextGear;
        shiftTriggered = nextGear != neutral;
        changingGear = false;
        return;
    }
    if (shiftingFor >= 0)
        shiftingFor += step;
    if (automatic && throttle > idlethrottle * 1.1f)
        return; // waits until the driver lifts the throttle
    shiftingFor = std::max(shiftingFor, 0.0f);
    const float shiftTimer = shiftingFor / shiftTime;
    if (shiftTimer < 1)
        DisengageClutch();
    else if (rpm < engageRPM || (carController && carController->clutchInput != 0))
        changingGear = false; // otherwise the shift ends when the clutch has closed
    if (shiftTimer >= 0.66f)
    {
        gear = nextGear;
        if (!soundPlayed)
            shiftTriggered = true;
    }
    else if (shiftTimer >= 0.33f)
        gear = neutral;
}

void Drivetrain::ChooseGear()
{
    autoClutch = true;
    if (!CanShiftAgain)
        CanShiftAgain = (sinceShift += step) >= 1.5f * shiftTime;
    if (changingGear || clutch.clutch_position == 0 || engaging)
        return;
    // Reverse gears have negative ratios and lie below neutral, so shifting up in reverse lowers
    // the index.
    const bool forward = gearRatios[gear] > 0;
    const int last = int(gearRatios.size()) - 1;
    if (rpm >= shiftUpRPM)
    {
        // Spinning wheels raise the revs without the speed to match, so they mustn't cause an
        // upshift.
        const bool spinning = idealSlipRatio == 0 || std::abs(slipRatio / idealSlipRatio) > 1;
        if (gear >= last || spinning || clutch.speedDiff >= 50)
            return;
        if (CanShiftAgain && OnGround())
            Shift(forward ? gear + 1 : gear - 1);
    }
    else
    {
        if (rpm > shiftDownRPM || gear == first || gear == firstReverse || gear == neutral || gear < 1 ||
            std::abs(clutch.speedDiff) >= 50 || !CanShiftAgain || !OnGround())
            return;
        Shift(velo < 3 ? first : forward ? gear - 1 : gear + 1);
    }
    CanShiftAgain = false;
    sinceShift = 0;
}
}
