#pragma once

#include "Dents.h"
#include "Impact.h"
#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace Trevalo
{
/// A part of the body with damage of its own.
struct DeformablePart
{
    engine::Handle<engine::MeshRenderer> meshFilter;
    float hitPoints = 0;     ///< a head-on hit at 20 m/s costs 0.2
    bool detachable = false; ///< falls off when its hit points reach 0
    bool critical = false;   ///< never loses hit points
    bool deformable = true;
    std::vector<engine::Handle<engine::SceneObject>> bones; ///< bones that it follows; if empty, its mesh is dented

    float maxHitPoints = 0;
    Dents originalMeshData;
    std::vector<engine::Vector3> originalBones;
    engine::Handle<engine::SceneObject> fallen; ///< the copy that lies on the road

    bool IsOff() const { return detachable && hitPoints <= 0; }

    static void Describe(engine::Fields<DeformablePart>& fields);
};

/// Dents a car part by part. Half-broken parts play their animation while the car drives, and loose ones fall off.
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
    bool repair = false; ///< springs back into shape

    // Factors for the damage of a hit, by the side that is hit and by the end of the other car that hits.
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
    /// Restores a part to the state with that many hit points. If it has fallen off since, it is back on the car.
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

/// Makes its object follow a bone that a crash moves. An axis with the factor 0 stays at 0.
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

/// A part that fell off a car, and stays where it came to rest.
class DetachedPart : public engine::Component
{
public:
    void Pause(bool isPaused);

protected:
    void OnUpdate() override;
};
}
