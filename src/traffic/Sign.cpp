/*
 * Judges how the player heeds signs, as a small state machine that the two line triggers drive.
 * Entering the start line in the sign's direction puts the player in the zone, and entering the
 * end line or leaving the start line takes them out again. Judged is raised from the state at the
 * end line, or as soon as the player stands still at a stop sign. During a rewind the recorder
 * turns the watching off, so that moving the car back and forth over the lines changes nothing.
 */
#include "Sign.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "mission/recording/Settling.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SignStop> stop;
const Registered<NoEntrySign> noEntry;
const Registered<SignStartLineTrigger> startLine;
const Registered<SignEndLineTrigger> endLine;

/// Rewinds a sign, so that a player who had already stopped there needn't stop again.
class SignStateRecorder : public IntervalFrameRecorder
{
public:
    void StartRewind(float time) override
    {
        IntervalFrameRecorder::StartRewind(time);
        sign->isWatching = false;
    }
    void StopRewind(float time) override
    {
        IntervalFrameRecorder::StopRewind(time);
        // Watching doesn't resume here, but in the physics step in which `settling` reports that
        // it is done.
        settling.Begin();
    }

protected:
    void ListValues() override
    {
        sign = Get<Sign>();
        Changes<&Sign::state>(*sign);
    }
    void OnPhysicsStep() override
    {
        if (settling.Step())
            sign->isWatching = true;
    }

private:
    Handle<Sign> sign;
    Settling settling;
};
const Registered<SignStateRecorder> recorder;
}

void Sign::OnStartLineEnter()
{
    // For unit vectors, 0.7 is the cosine of about 45 degrees, so crossing traffic and oncoming
    // cars don't count.
    if (const Handle<Vehicle> player = PlayersVehicle(); player && Dot(player->Object().Forward(), Object().Forward()) > 0.7f)
        state = SignState::PlayerInZone;
}

void SignStop::OnEndLineEnter()
{
    // A player who has stopped is in PlayerStoppedInZone by now and isn't judged a second time.
    // The base call below resets the state, so it has to come after this test.
    if (state == SignState::PlayerInZone)
        Judged.Raise(false);
    Sign::OnEndLineEnter();
}

void SignStop::OnUpdate()
{
    // Uses the absolute velocity, since a car that rolls backwards has not stopped either. The
    // change of state below makes this fire once per visit.
    if (const Handle<Vehicle> player = PlayersVehicle();
        isWatching && state == SignState::PlayerInZone && player && std::abs(player->Velocity()) < 0.01f)
    {
        Judged.Raise(true);
        state = SignState::PlayerStoppedInZone;
    }
}

void NoEntrySign::OnEndLineEnter()
{
    // A player who comes from the other side never got into the zone, and may pass.
    if (state == SignState::PlayerInZone)
        Judged.Raise(false);
    Sign::OnEndLineEnter();
}

void SignTrigger::Describe(Fields<SignTrigger>& fields) { fields.Add<&SignTrigger::triggerLayer>(); }

void SignTrigger::OnCreate()
{
    VehicleActionTrigger::OnCreate();
    sign = FindAbove<Sign>();
}

bool SignTrigger::Counts(const Collider& collider) const { return Has(triggerLayer, collider.Object().Layer()); }

void SignStartLineTrigger::VehicleExitedTrigger()
{
    if (sign && sign->isWatching) // null when sign and lines are destroyed together
        sign->OnStartLineExit();
}
}
