#pragma once

#include "Dents.h"
#include "Impact.h"
#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
/// A piece of the body that takes damage for itself.
struct DeformablePart
{
    engine::Handle<engine::MeshRenderer> meshFilter;
    float hitPoints = 0;     ///< a head-on blow at 20 m/s costs 0.2
    bool detachable = false; ///< falls off with the last of them
    bool critical = false;   ///< never loses any
    bool deformable = true;
    std::vector<engine::Handle<engine::SceneObject>> bones; ///< that it follows; none: its mesh is dented

    float maxHitPoints = 0;
    Dents originalMeshData;
    std::vector<engine::Vector3> originalBones;
    engine::Handle<engine::SceneObject> fallen; ///< lies on the road in its place

    bool IsOff() const { return detachable && hitPoints <= 0; }

    static void Describe(engine::Fields<DeformablePart>& fields);
};

/// Dents a car part by part. Half broken ones play their animation while it drives, and loose ones fall off.
class CarDamageBones : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    std::vector<DeformablePart> deformableParts;
    DentSettings dents;
    ImpactSettings impacts;
    float maxBoneDeform = 0.1f;
    float minimalAnimVel = 1; ///< m/s
    float bounceBackSleepCap = 0.002f;
    float bounceBackSpeed = 2;
    bool repair = false; ///< it springs back

    // What a blow costs the car, by where it comes from, and by which end of another car.
    float forntAngleWide = 45; ///< degrees
    float backAngleWide = 45;
    float forntDamageMultiplayer = 1.1f;
    float sideDamageMultiplayer = 0.7f;
    float backDamageMultiplayer = 0.4f;
    float attackForntDamageMultiplayer = 1;
    float attackBackDamageMultiplayer = 1;
    float carMaxHitPoints = 100;
    float carHitPoints = 100;

    static void Describe(engine::Fields<CarDamageBones>& fields);

    float carHitPointsPercent() const { return carHitPoints / carMaxHitPoints; }
    /// As it was when it had so many: what has fallen off since is on again.
    void PutBack(DeformablePart& part, float hitPoints) const;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnContactBegin(const engine::Contact& contact) override;

private:
    bool DeformPart(DeformablePart& part, const engine::Contact& collision, float collisionMagnitude);
    bool WasPartHit(const DeformablePart& part, const engine::Contact& collision) const;
    bool DeformBones(DeformablePart& part, const engine::Contact& collision, float collisionMagnitude);
    void Damage(DeformablePart& part, float collisionMagnitude);
    void DetachPart(DeformablePart& part);
    float WeightOf(const Impact& impact, const engine::Handle<CarDamageBones>& other) const;
};

/// Lets its object go along with a bone that a crash moves. An axis with the factor 0 stays at 0.
class BoneTransform : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    engine::Handle<engine::SceneObject> targetTransform;
    engine::Vector3 positionAxis = engine::Vector3::One();
    engine::Vector3 rotationAxis = engine::Vector3::One(); ///< of its own angles

    static void Describe(engine::Fields<BoneTransform>& fields);

protected:
    void OnUpdate() override;
};

/// Fell off a car: lies where it came to rest.
class DetachedPart : public engine::Component
{
public:
    void Pause(bool isPaused);

protected:
    void OnUpdate() override;
};
}
