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

/// Shows sparks where its vehicle hits something, but not repeatedly in the same place.
class VehicleEffectsManager : public engine::Component
{
public:
    std::vector<engine::Handle<engine::ParticleSystem>> collisionEffect; ///< used in turn
    engine::Handle<Vehicle> vehicle;
    float minDistance = 0.4f; ///< metres from any sparks within minTime
    float minTime = 0.2f;     ///< seconds

    static void Describe(engine::Fields<VehicleEffectsManager>& fields);

    /// Called after a rewind.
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
