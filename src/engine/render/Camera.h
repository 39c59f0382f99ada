#pragma once

#include "engine/math/Color.h"
#include "engine/math/Ray.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{
class Texture;

/// Draws what it sees, to the screen or into a texture. Its maths also works without a window and while it is disabled. Screen positions
/// are in pixels from the lower left, viewport positions go from 0 to 1; z is the distance along the view.
class Camera : public Component
{
public:
    enum class Clear
    {
        Sky,
        SolidColor,
        Depth, ///< draws over what is there
        Nothing,
    };

    bool orthographic = false;
    float orthographicSize = 5; ///< half the height of what it sees, in metres
    float fieldOfView = 60;     ///< from top to bottom, degrees
    float nearClip = 0.3f;
    float farClip = 1000;
    float aspect = 0;           ///< width to height; 0: that of the picture
    Rect viewport{0, 0, 1, 1};  ///< its part of the picture
    std::uint32_t layers = ~0u; ///< one bit for each layer that it sees
    float order = 0;            ///< lower ones draw first
    Clear clear = Clear::Sky;
    Color background{0, 0, 0, 1};
    std::shared_ptr<Texture> target; ///< none: the screen
    bool invertCulling = false;      ///< for a mirrored projection

    /// Raised just before and after its picture is drawn. A change that AfterDraw takes back affects this camera alone.
    Event<> BeforeDraw;
    Event<> AfterDraw;

    static void Describe(Fields<Camera>& fields);

    /// The first enabled camera with the tag "MainCamera".
    static Handle<Camera> Main();
    /// All enabled cameras, in drawing order.
    static std::vector<Handle<Camera>> All();

    /// Draws one picture even though the camera is disabled.
    void DrawOnce() { drawOnce = true; }

    Matrix4 WorldToCamera() const;
    /// To −1 to 1 on all axes. Camera space is left-handed like the world: z is the distance ahead.
    Matrix4 Projection() const;
    void SetProjection(const Matrix4& value) { projection = value; }
    void ResetProjection() { projection.reset(); }

    Vector3 WorldToViewport(const Vector3& world) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 WorldToScreen(const Vector3& world) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    /// Starts on the near plane.
    Ray ScreenRay(Vector2 pixel) const;

    float Aspect() const;
    /// Its part of the screen, or of its target, in pixels.
    Rect PixelRect() const;

private:
    friend class Visibility;

    std::optional<Matrix4> projection;
    bool drawOnce = false;
};

void Describe(Names<Camera::Clear>& names);
}
