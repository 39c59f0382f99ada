/*
 * Dents a car's meshes, and its mesh collider if it has one, when a contact counts as an impact,
 * and draws them back while repair is set. OnStart stores the undamaged vertices, index by index
 * with meshFilters, so that list must keep its order and size afterwards.
 */
#include "CarDamage.h"

#include "VehicleDamageManager.h"
#include "engine/physics/Contact.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarDamage> registered;
}

void CarDamage::Describe(Fields<CarDamage>& fields)
{
    fields.Add<&CarDamage::meshFilters, &CarDamage::meshCollider, &CarDamage::dents, &CarDamage::impacts, &CarDamage::bounceBackSleepCap,
               &CarDamage::bounceBackSpeed>();
}

void CarDamage::OnStart()
{
    VehicleDamageManager::Instance().Init();
    const int wheels = Layers::Current().Index("Wheels");
    if (meshFilters.empty())
        meshFilters = FindAllBelow<MeshRenderer>(Including::Inactive);
    // This also applies to a list set by hand, so a mesh with its own collider is never dented
    // here.
    std::erase_if(meshFilters, [&](const Handle<MeshRenderer>& shown) {
        return !shown || !shown->SharedMesh() || shown->Object().Layer() == wheels || shown->Get<Collider>();
    });
    for (const Handle<MeshRenderer>& shown : meshFilters)
        originalMeshData.emplace_back(shown->SharedMesh()->Vertices());
    if (meshCollider)
        colliderVerts = Dents(meshCollider->Mesh()->Vertices());
}

void CarDamage::OnContactBegin(const Contact& contact)
{
    const std::optional<Impact> impact = Impact::Of(contact, Object(), impacts);
    if (!impact)
        return;
    const Vector3 push = Object().DirectionToWorld(impact->push * impact->straightness);
    for (std::size_t i = 0; i < originalMeshData.size(); ++i)
    {
        // A mesh that has vanished since the start keeps its slot, so that the indices still
        // match.
        if (!meshFilters[i])
            continue;
        const SceneObject& part = meshFilters[i]->Object();
        for (int point = 0; point < contact.pointCount; ++point)
            originalMeshData[i].Push(*meshFilters[i], part.PointToLocal(contact.points[point].point), part.DirectionToLocal(push), dents);
    }
    if (meshCollider)
        PushCollider(contact, push);
}

void CarDamage::PushCollider(const Contact& contact, const Vector3& push)
{
    const SceneObject& part = meshCollider->Object();
    // Changing a copy keeps the old shape intact for others who hold that mesh, as a rewind may.
    const std::shared_ptr<Mesh> dented = meshCollider->Mesh()->Copy();
    std::vector<Vector3> points = dented->Vertices();
    for (int point = 0; point < contact.pointCount; ++point)
        colliderVerts.Push(points, part.PointToLocal(contact.points[point].point), part.DirectionToLocal(push), dents);
    dented->SetVertices(points);
    meshCollider->SetMesh(dented);
}

void CarDamage::OnUpdate()
{
    if (!repair)
        return;
    // Cleared first, then set again by a mesh that isn't within bounceBackSleepCap yet, so the
    // repair goes on until the slowest one is done. A frame of 0.02 s covers 0.02 * 2 = 4% of the
    // remaining way.
    repair = false;
    for (std::size_t i = 0; i < originalMeshData.size(); ++i)
        if (meshFilters[i] && !originalMeshData[i].Restore(*meshFilters[i], GameTime().Delta() * bounceBackSpeed, bounceBackSleepCap))
            repair = true;
    if (!meshCollider)
        return;
    const std::shared_ptr<Mesh> whole = meshCollider->Mesh()->Copy();
    // Unlike the visible meshes, the collider gets its undamaged shape at once.
    whole->SetVertices(colliderVerts.Made());
    meshCollider->SetMesh(whole);
}
}
