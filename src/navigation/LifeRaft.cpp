#include "EmergencyCheckpoint.h"
#include "engine/object/World.h"
#include "engine/physics/RigidBody.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float inside = 2; ///< metres from its middle

/// Fixes the raft while somebody in it waits. When it is empty, vehicles push it aside.
class LifeRaft : public Component
{
protected:
    void OnUpdate() override
    {
        const std::vector<Handle<EmergencyCheckpoint>> calls = World::Current().FindAll<EmergencyCheckpoint>();
        Get<RigidBody>()->SetKinematic(std::ranges::any_of(calls, [this](const Handle<EmergencyCheckpoint>& call) {
            return !call->isFinished && call->takenAlong && Distance(call->takenAlong->Position(), Position()) < inside;
        }));
    }
};

const Registered<LifeRaft> registered;
}
}
