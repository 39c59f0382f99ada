/*
 * Answers geometric questions about a single point: its distance from a centre, its place beside
 * an object, whether the camera shows it and whether there is room. The functions keep no state
 * and can be called in any order.
 */
#include "SpawnPlaces.h"

#include "cameras/CameraSettingsManager.h"
#include "engine/object/SceneObject.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

#include <array>

using namespace engine;

namespace Trevalo::SpawnPlaces
{
bool Ring::IsInDisc(const Vector3& point, const Vector3& centre) const
{
    return SquaredLength(point - centre) < (inner + width) * (inner + width);
}

bool Ring::IsInRing(const Vector3& point, const Vector3& centre) const
{
    // Squared distances spare the square root. With the default ring, 100 to 150 metres, the
    // squared limits are 10000 and 22500, both included.
    const float distance = SquaredLength(point - centre);
    return distance >= inner * inner && distance <= (inner + width) * (inner + width);
}

bool IsBeside(const Vector3& point, const SceneObject& object, float sideways, float along)
{
    // Height is ignored: only the object's own sideways and forward axes are compared.
    const Vector3 local = object.PointToLocal(point);
    return std::abs(local.x) <= sideways && std::abs(local.z) <= along;
}

bool IsInPicture(const Vector3& point)
{
    const Handle<Camera> camera = CameraSettingsManager::Instance().GetCurrentCamera();
    if (!camera)
        return false;
    const Vector3 seen = camera->WorldToViewport(point);
    return seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1;
}

bool IsFree(const Vector3& point, float radius, LayerMask layers)
{
    std::array<Hit, 1> hit;
    // The sphere's underside starts 0.3 above the point and moves up from there, so that the
    // ground itself doesn't count as an obstacle.
    const Vector3 above = point + Vector3::Up() * (radius + 0.3f);
    return World::Current().Get<Physics>().SphereCastAll({above, Vector3::Up()}, radius, 0.1f, layers, Triggers::Ignore, hit) == 0;
}
}
