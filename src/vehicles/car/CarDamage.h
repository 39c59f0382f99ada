#pragma once

#include "Dents.h"
#include "Impact.h"
#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class MeshCollider;
}

namespace Trevalo
{
/// Dents the body where something hits it. Its wheels stay round.
class CarDamage : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    std::vector<engine::Handle<engine::MeshRenderer>> meshFilters; ///< if empty, all visible meshes without a collider
    engine::Handle<engine::MeshCollider> meshCollider;             ///< gets dented, too; may be missing
    DentSettings dents;
    ImpactSettings impacts;
    float bounceBackSleepCap = 0.002f;
    float bounceBackSpeed = 2; ///< fraction of the way per second
    bool repair = false;       ///< springs back into shape

    static void Describe(engine::Fields<CarDamage>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnContactBegin(const engine::Contact& contact) override;

private:
    void PushCollider(const engine::Contact& contact, const engine::Vector3& push);

    std::vector<Dents> originalMeshData;
    Dents colliderVerts;
};
}
