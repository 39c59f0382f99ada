#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
class Vehicle;

/// Lets sparks fly where its vehicle hits something, but not again and again at one place.
class VehicleEffectsManager : public engine::Component
{
public:
    std::vector<engine::Handle<engine::ParticleSystem>> collisionEffect; ///< take turns
    engine::Handle<Vehicle> vehicle;
    float minDistance = 0.4f; ///< metres from those of the last moment
    float minTime = 0.2f;     ///< seconds

    static void Describe(engine::Fields<VehicleEffectsManager>& fields);

    /// For a jump in time.
    void StopAllEffects();

protected:
    void OnCreate() override;

private:
    struct CollisionLog
    {
        float time;
        engine::Vector3 position;
    };
    void HandleVehicleCollision(const engine::Contact& collision);
    bool IsCollisionValid(const engine::Vector3& place);

    std::vector<CollisionLog> collisions;
    std::size_t currentFree = 0;
};
}
