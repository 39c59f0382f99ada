// Only scenes name it.
#include "UpdateOrder.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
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
        body.SetVelocity({velocity.x, std::min(velocity.y, Uphill(velocity)), velocity.z});
        body.SetAngularVelocity({spin.x * tipping, spin.y, spin.z * tipping});
    }

private:
    /// Metres per second that the ground below lifts who moves so; along a wall one still drives up a slope.
    float Uphill(const Vector3& velocity) const
    {
        const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
        const std::optional<Hit> below =
            World::Current().Get<Physics>().Raycast({Position() + Vector3::Up(), -Vector3::Up()}, 2, ground, Triggers::Ignore);
        return below ? std::max(0.0f, -Dot(below->normal, Scale(velocity, {1, 0, 1})) / below->normal.y) : 0;
    }

    static constexpr float tipping = 0.5f; ///< the share that a step leaves of it
};

const Registered<StaysDown> registered;
}
}
