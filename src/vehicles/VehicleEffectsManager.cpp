/*
 * Plays a spark effect where the vehicle hits something, taking the effects from a fixed pool in
 * rotation. Each shown hit is logged with its time and place, and the log suppresses further hits
 * close by for a short while.
 */
#include "VehicleEffectsManager.h"

#include "Vehicle.h"
#include "engine/physics/Contact.h"
#include "engine/render/ParticleSystem.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehicleEffectsManager> registered;
}

void VehicleEffectsManager::Describe(Fields<VehicleEffectsManager>& fields)
{
    fields.Add<&VehicleEffectsManager::collisionEffect, &VehicleEffectsManager::vehicle, &VehicleEffectsManager::minDistance,
               &VehicleEffectsManager::minTime>();
}

void VehicleEffectsManager::OnCreate()
{
    if (vehicle)
        On(vehicle->VehicleCollision, &VehicleEffectsManager::HandleVehicleCollision);
}

void VehicleEffectsManager::HandleVehicleCollision(const Contact& collision)
{
    // An empty pool must stop here, as the index below is taken modulo its size.
    if (collisionEffect.empty() || collision.pointCount == 0)
        return;
    const Vector3 place = collision.points[0].point;
    if (!IsCollisionValid(place))
        return;
    collisions.push_back({GameTime().Now(), place});
    ParticleSystem& sparks = *collisionEffect[currentFree];
    currentFree = (currentFree + 1) % collisionEffect.size();
    sparks.Object().SetPosition(place + Vector3::Up()); // raised, or the vehicle would hide them from the camera behind it
    sparks.Play();
}

bool VehicleEffectsManager::IsCollisionValid(const Vector3& place)
{
    // Expired entries go first, so the log stays short. With the defaults, sparks at 1.0 s
    // suppress a hit 0.3 m away at 1.1 s, but not at 1.3 s.
    std::erase_if(collisions, [&](const CollisionLog& log) { return GameTime().Now() - log.time >= minTime; });
    return std::ranges::none_of(collisions, [&](const CollisionLog& log) { return Distance(log.position, place) < minDistance; });
}

void VehicleEffectsManager::StopAllEffects()
{
    for (const Handle<ParticleSystem>& effect : collisionEffect)
        effect->Stop();
}
}
