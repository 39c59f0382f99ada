#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/object/Routine.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Camera;
class Collider;
class Mesh;
class Renderer;
class SceneObject;
}

namespace Trevalo
{
/// Small helpers of the whole game.
class Util
{
public:
    /// Encloses all mesh renderers of the object and its active children; empty when there is none.
    static engine::Bounds CalculateObjectBounds(engine::SceneObject& object);
    static engine::Bounds CalculateObjectBounds(const std::vector<engine::Handle<engine::Renderer>>& renderers);

    /// Visible width of an orthographic camera in world units; -1 for others.
    static float ScreenWorldWidth(const engine::Camera& camera);
    static engine::Handle<engine::Camera> GetCameraWithTag(std::string_view tag);
    static bool IsScreenHD();
    static bool IsScreenBig();
    /// False for machines whose memory is unknown.
    static bool IsLoMemory(int megabytes);

    /// Red, green and blue as text; white for text that can't be read.
    static std::string ColorToString(const engine::Color& color);
    static engine::Color ColorFromString(std::string_view text);
    /// Breaks a text into lines of at most `width` characters; a longer word gets a line of its own.
    static std::string Wrap(std::string_view text, std::size_t width);

    /// Copies the shape of a box, sphere or capsule collider.
    static void CopyColliderToObject(const engine::Handle<engine::Collider>& source, engine::SceneObject& target);
    static void SetMeshColors(engine::Mesh& mesh, const engine::Color& color);

    /// Waits for the end of the frame n times; 0 or less: not at all.
    static engine::Routine WaitForFrames(int n);
};
}
