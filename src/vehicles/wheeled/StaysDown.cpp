// Only scenes name it.
#include "UpdateOrder.h"
#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// For a light vehicle: where crashes mean nothing for a while, it bumps into a parked car. Its own wheels would push it up there.
class StaysDown : public Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

protected:
    void OnPhysicsStep() override
    {
        const Handle<Vehicle> vehicle = Get<Vehicle>();
        if (!vehicle || !vehicle->LeansOnSomething())
            return;
        RigidBody& body = *Get<RigidBody>();
        const Vector3 velocity = body.Velocity(), spin = body.AngularVelocity();
        body.SetVelocity({velocity.x, std::min(velocity.y, 0.0f), velocity.z});
        body.SetAngularVelocity({spin.x * tipping, spin.y, spin.z * tipping});
    }

private:
    static constexpr float tipping = 0.5f; ///< the share that a step leaves of it
};

const Registered<StaysDown> registered;
}
}
