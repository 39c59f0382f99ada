#include "Foreground.h"

#include "engine/render/Camera.h"
#include "engine/render/Environment.h"

namespace engine
{
Foreground::Foreground(const Camera& camera, const Environment& environment)
{
    const Vector4& seen = environment.keptInSight;
    if (seen.w <= 0 || environment.watcher != &camera)
        return;
    const Vector3 middle{seen.x, seen.y, seen.z};
    const Vector3 at = camera.WorldToScreen(middle), edge = camera.WorldToScreen(middle + camera.Object().Up() * seen.w);
    const float end = at.z - environment.keptLength, radius = edge.y - at.y;
    if (end <= camera.nearClip)
        return;
    circle = {at.x, at.y, radius * radius, 1 / end};
    foot = seen.y - seen.w / 2;

    const Rect picture = camera.PixelRect();
    const float x = (at.x - picture.x) / picture.width * 2 - 1, wide = radius / picture.width * 2;
    const float y = (at.y - picture.y) / picture.height * 2 - 1, high = radius / picture.height * 2;
    const Matrix4 toCircle{
        {Vector4{1 / wide, 0, 0, 0}, Vector4{0, 1 / high, 0, 0}, Vector4{0, 0, 1, 0}, Vector4{-x / wide, -y / high, 0, 1}}};
    const Matrix4 toCamera = camera.WorldToCamera();
    around.emplace(toCircle * camera.Projection() * toCamera);
    ahead = Transposed(toCamera).columns[2] * -1;
    ahead.w += end;
}

bool Foreground::Touches(const Bounds& box) const
{
    const Vector3 normal{ahead.x, ahead.y, ahead.z}, reach{std::abs(ahead.x), std::abs(ahead.y), std::abs(ahead.z)};
    return around && box.center.y + box.extents.y > foot && Dot(normal, box.center) + Dot(reach, box.extents) + ahead.w > 0 &&
           around->Touches(box);
}
}
