/*
 * Describes the space in front of a kept place twice: as a circle on the screen for shaders, and
 * as planes for testing boxes. For a camera other than the watcher, or if the far end lies before
 * the near plane, it stays empty and Touches() is false.
 */
#include "Foreground.h"

#include "engine/render/Camera.h"
#include "engine/render/Environment.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
float Along(const Vector4& plane, const Vector3& place) { return plane.x * place.x + plane.y * place.y + plane.z * place.z + plane.w; }
}

Foreground::Foreground(const Camera& camera, const Environment& environment)
{
    const Vector4& seen = environment.keptInSight;
    if (seen.w <= 0 || environment.watcher != &camera)
        return;
    const Vector3 middle{seen.x, seen.y, seen.z};
    const Vector3 at = camera.WorldToScreen(middle), edge = camera.WorldToScreen(middle + camera.Object().Up() * seen.w);
    // Size on the screen shrinks with distance, so multiplying by it gives the size at one metre:
    // 50 pixels at 10 metres are 500.
    const float end = at.z - environment.keptLength, radius = (edge.y - at.y) * at.z;
    if (end <= camera.nearClip)
        return;
    circle = {at.x, at.y, radius * radius, 1 / end};
    foot = environment.keptFoot;
    const Vector4& roofs = environment.openRoofs;
    width = roofs.x > 0 ? INFINITY : seen.w;

    const Matrix4 rows = Transposed(camera.WorldToCamera());
    const Vector4& depth = rows.columns[2];
    // Tilts a plane until it is zero at both the camera and the middle, so that it contains the
    // line of sight.
    const auto aside = [&](const Vector4& row) { return row - depth * (Along(row, middle) / at.z); };
    sides = {aside(rows.columns[0]), aside(rows.columns[1])};
    ahead = depth * -1;
    ahead.w += roofs.x > 0 ? 1 / roofs.z : end;
}

bool Foreground::Touches(const Bounds& box) const
{
    // Adds the furthest that the box extends along the plane's normal, so touching with one corner
    // is enough. An infinite width passes every side.
    const auto reaches = [&](const Vector4& plane, float distance) {
        return distance + std::abs(plane.x) * box.extents.x + std::abs(plane.y) * box.extents.y + std::abs(plane.z) * box.extents.z > 0;
    };
    return width > 0 && box.center.y + box.extents.y > foot && reaches(ahead, Along(ahead, box.center)) &&
           std::ranges::all_of(sides, [&](const Vector4& side) { return reaches(side, width - std::abs(Along(side, box.center))); });
}
}
