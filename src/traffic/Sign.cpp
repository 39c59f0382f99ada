#include "Sign.h"

#include "core/game/GameManager.h"
#include "engine/physics/Collider.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SignStop> stop;
const Registered<NoEntrySign> noEntry;
const Registered<SignStartLineTrigger> startLine;
const Registered<SignEndLineTrigger> endLine;

Handle<Vehicle> Player() { return GameManager::Instance() ? GameManager::Instance()->Vehicle : nullptr; }
}

void Sign::OnStartLineEnter()
{
    if (const Handle<Vehicle> player = Player(); player && Dot(player->Object().Forward(), Object().Forward()) > 0.7f)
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
    if (const Handle<Vehicle> player = Player(); state == SignState::PlayerInZone && player && std::abs(player->Velocity()) < 0.01f)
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

void SignTrigger::OnTriggerEnter(Collider& collider)
{
    if (triggerLayer >> collider.Object().Layer() & 1)
        OnEnter();
}

void SignTrigger::OnTriggerExit(Collider& collider)
{
    if (triggerLayer >> collider.Object().Layer() & 1)
        OnExit();
}
}
