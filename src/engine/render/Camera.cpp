/*
 * Lists the enabled cameras and converts positions between world, viewport and screen. A position
 * passes through WorldToCamera and Projection to the viewport and is scaled by PixelRect to the
 * screen; the way back uses the inverse matrices. The matrices are worked out from the current
 * fields and pose at each call, so nothing needs refreshing after a change.
 */
#include "Camera.h"

#include "Screen.h"
#include "Texture.h"
#include "engine/object/World.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine
{
namespace
{
const Registered<Camera> registered;
}

Screen& Screen::Current() { return World::Current().Get<Screen>(); }

void Describe(Names<Camera::Clear>& names)
{
    names.Add<Camera::Clear::Sky, Camera::Clear::SolidColor, Camera::Clear::Depth, Camera::Clear::Nothing>();
}

void Camera::Describe(Fields<Camera>& fields)
{
    fields.Add<&Camera::orthographic, &Camera::orthographicSize, &Camera::fieldOfView, &Camera::nearClip, &Camera::farClip, &Camera::aspect,
               &Camera::viewport, &Camera::layers, &Camera::order, &Camera::clear, &Camera::background, &Camera::target,
               &Camera::invertCulling>();
}

Handle<Camera> Camera::Main()
{
    // All is sorted, so among several cameras with the tag the one with the lowest order wins.
    for (const Handle<Camera>& camera : All())
        if (camera->Object().Tag() == "MainCamera")
            return camera;
    return {};
}

std::vector<Handle<Camera>> Camera::All()
{
    std::vector<Handle<Camera>> all = World::Current().FindAll<Camera>();
    std::erase_if(all, [](const Handle<Camera>& camera) { return !camera->IsEnabled(); });
    // Stable, so cameras of equal order stay in the order in which they were found.
    std::ranges::stable_sort(all, {}, [](const Handle<Camera>& camera) { return camera->order; });
    return all;
}

Rect Camera::PixelRect() const
{
    const Screen& screen = Screen::Current();
    const float width = float(target ? target->Width() : screen.width);
    const float height = float(target ? target->Height() : screen.height);
    return {viewport.x * width, viewport.y * height, viewport.width * width, viewport.height * height};
}

float Camera::Aspect() const
{
    const Rect pixels = PixelRect();
    // A set aspect wins over that of the picture. A picture without height gives 1 instead of a
    // division by zero.
    return aspect > 0 ? aspect : pixels.height > 0 ? pixels.width / pixels.height : 1;
}

Matrix4 Camera::WorldToCamera() const { return Inverse(Matrix4::Pose(Position(), Rotation())); }

Matrix4 Camera::Projection() const
{
    // A projection set by code replaces everything below, including the clip planes and the
    // aspect.
    if (projection)
        return *projection;
    const float depth = farClip - nearClip;
    if (orthographic)
    {
        // The vectors are columns. With size 5, y is 0.2, so a point 5 m up lands on the upper
        // edge at 1.
        const float y = 1 / orthographicSize;
        return {{Vector4{y / Aspect(), 0, 0, 0}, Vector4{0, y, 0, 0}, Vector4{0, 0, 2 / depth, 0},
                 Vector4{0, 0, -(farClip + nearClip) / depth, 1}}};
    }
    // Dividing by 360 gives half the angle in radians: 60 degrees become tan 30° = 0.577, and y is
    // 1.73. The 1 in the third column copies z into w, which makes distant things smaller. Depth
    // ends up at −1 on the near plane and 1 on the far one.
    const float y = 1 / std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    return {{Vector4{y / Aspect(), 0, 0, 0}, Vector4{0, y, 0, 0}, Vector4{0, 0, (farClip + nearClip) / depth, 1},
             Vector4{0, 0, -2 * farClip * nearClip / depth, 0}}};
}

Vector3 Camera::WorldToViewport(const Vector3& world) const
{
    const Vector3 local = WorldToCamera().Point(world);
    const Vector4 clip = Projection() * Vector4{local.x, local.y, local.z, 1};
    // A perspective w is 0 in the camera's own plane. Behind it w is negative and mirrors x and y,
    // so callers have to look at the sign of the returned z, which is the distance and not the
    // depth.
    const float w = clip.w == 0 ? 1 : clip.w;
    return {(clip.x / w + 1) / 2, (clip.y / w + 1) / 2, local.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const
{
    // Interpolates between two points of the line through that place in the picture, since z is linear along it.
    const Matrix4 back = Inverse(Projection());
    const auto at = [&](float depth) {
        const Vector4 v = back * Vector4{point.x * 2 - 1, point.y * 2 - 1, depth, 1};
        return Vector3{v.x, v.y, v.z} / v.w;
    };
    const Vector3 close = at(-1), far = at(1);
    // With planes at 1 and 101, a z of 11 lies a tenth of the way from `close` to `far`. Values
    // outside the planes extend the line.
    const Vector3 local = close + (far - close) * ((point.z - close.z) / (far.z - close.z));
    return Matrix4::Pose(Position(), Rotation()).Point(local);
}

Vector3 Camera::WorldToScreen(const Vector3& world) const
{
    const Rect pixels = PixelRect();
    const Vector3 point = WorldToViewport(world);
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const
{
    const Rect pixels = PixelRect();
    // For a camera in the right half of a picture 1000 pixels wide, pixel 750 gives (750 − 500) /
    // 500 = 0.5.
    return ViewportToWorld({(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z});
}

Ray Camera::ScreenRay(Vector2 pixel) const
{
    const Vector3 from = ScreenToWorld({pixel.x, pixel.y, nearClip});
    // A second point on the same pixel, 1 m deeper, gives the direction. This also suits
    // orthographic cameras, whose rays are parallel and don't meet at the camera.
    const Vector3 to = ScreenToWorld({pixel.x, pixel.y, nearClip + 1});
    return {from, Normalized(to - from)};
}
}
