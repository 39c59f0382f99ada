#include "Sign.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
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
}

void Sign::OnStartLineEnter()
{
    if (const Handle<Vehicle> player = PlayersVehicle(); player && Dot(player->Object().Forward(), Object().Forward()) > 0.7f)
        state = SignState::PlayerInZone;
}

void SignStop::OnEndLineEnter()
{
    if (state == SignState::PlayerInZone)
        Judged.Raise(false);
    Sign::OnEndLineEnter();
}

void SignStop::OnUpdate()
{
    if (const Handle<Vehicle> player = PlayersVehicle(); state == SignState::PlayerInZone && player && std::abs(player->Velocity()) < 0.01f)
    {
        Judged.Raise(true);
        state = SignState::PlayerStoppedInZone;
    }
}

void NoEntrySign::OnEndLineEnter()
{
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
    if (sign) // it may go together with its lines
        sign->OnStartLineExit();
}
}
