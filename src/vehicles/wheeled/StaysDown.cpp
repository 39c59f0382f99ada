// Only scene files refer to this class.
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
/// Keeps a light vehicle down when it bumps into a parked car while crashes don't count. Its own wheels would push it up there.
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
    /// Upward speed in m/s that the ground's slope gives the vehicle, so that it can still drive uphill along a wall.
    float Uphill(const Vector3& velocity) const
    {
        const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
        const std::optional<Hit> below =
            World::Current().Get<Physics>().Raycast({Position() + Vector3::Up(), -Vector3::Up()}, 2, ground, Triggers::Ignore);
        return below ? std::max(0.0f, -Dot(below->normal, Scale(velocity, {1, 0, 1})) / below->normal.y) : 0;
    }

    static constexpr float tipping = 0.5f; ///< fraction of the tipping that remains after a step
};

const Registered<StaysDown> registered;
}
}
