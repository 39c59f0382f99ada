/*
 * Helpers for bounds, cameras, device checks, colours, texts, colliders and routines. They keep
 * nothing between calls; the screen, the cameras and the machine are asked afresh each time. A
 * lookup that fails answers with a value, such as an empty handle, -1 or the default colour, which
 * callers have to expect.
 */
#include "Util.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/sprite/SpritePlane.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
// ColorToString writes it and ColorFromString splits at it, so a change makes texts written
// earlier unreadable.
constexpr char separator = 30;

bool IsScreenLarger(int longer, int shorter)
{
    // Sorted, so that turning the device changes nothing. Both limits are exclusive: 1024 x 768
    // isn't HD, but it is big, as 1024 > 1000 and 768 > 700.
    const auto [small, large] = std::minmax(engine::Screen::Current().width, engine::Screen::Current().height);
    return large > longer && small > shorter;
}
}

engine::Bounds Util::CalculateObjectBounds(engine::SceneObject& object)
{
    // Ignore smoke, shadows and the like, which don't belong to the object's shape.
    std::vector<engine::Handle<engine::Renderer>> solid;
    for (const engine::Handle<engine::Renderer>& renderer : object.FindAllBelow<engine::Renderer>())
        if (dynamic_cast<engine::MeshRenderer*>(renderer.Get()) || dynamic_cast<engine::SpritePlane*>(renderer.Get()))
            solid.push_back(renderer);
    return CalculateObjectBounds(solid);
}

engine::Bounds Util::CalculateObjectBounds(const std::vector<engine::Handle<engine::Renderer>>& renderers)
{
    engine::Bounds all;
    for (const engine::Handle<engine::Renderer>& renderer : renderers)
    {
        if (!renderer)
            continue;
        const engine::Bounds one = renderer->WorldBounds();
        // The first box is taken over whole; extending the default box instead could draw in a
        // place where nothing stands.
        if (all.IsEmpty())
            all = one;
        else
            all.Enclose(one);
    }
    return all;
}

float Util::ScreenWorldWidth(const engine::Camera& camera)
{
    // orthographicSize is half the visible height: with 5 and an aspect of 1.6, the width is 2 * 5
    // * 1.6 = 16.
    return camera.orthographic ? 2 * camera.orthographicSize * engine::Screen::Current().Aspect() : -1;
}

engine::Handle<engine::Camera> Util::GetCameraWithTag(std::string_view tag)
{
    for (const engine::Handle<engine::Camera>& camera : engine::Camera::All())
        if (camera->Object().Tag() == tag)
            return camera;
    return {};
}

bool Util::IsScreenHD() { return IsScreenLarger(1024, 768); }
bool Util::IsScreenBig() { return IsScreenLarger(1000, 700); }
bool Util::IsLoMemory(int megabytes) { return engine::Machine().memoryMb != 0 && engine::Machine().memoryMb <= megabytes; }

std::string Util::ColorToString(const engine::Color& color)
{
    return engine::ToText(color.r) + separator + engine::ToText(color.g) + separator + engine::ToText(color.b);
}

engine::Color Util::ColorFromString(std::string_view text)
{
    const std::vector<std::string_view> parts = engine::Split(text, separator);
    float values[3];
    for (std::size_t i = 0; i < 3; ++i)
        if (const std::optional<float> value = i < parts.size() ? engine::ParseFloat(parts[i]) : std::nullopt)
            values[i] = *value;
        else
            return {};
    return {values[0], values[1], values[2]};
}

std::string Util::Wrap(std::string_view text, std::size_t width)
{
    std::string lines;
    while (text.size() > width)
    {
        // The search includes position width, as a space there is dropped: with width 5, "hello
        // world" breaks at 5 into "hello" and "world".
        std::size_t end = text.rfind(' ', width);
        // Without a space, or with only a leading one, which would give an empty line, the line
        // runs on to the next space or the text's end. "abcdefgh ij" with width 5 gives "abcdefgh"
        // and "ij".
        if (end == text.npos || end == 0)
            end = std::min(text.find(' ', width), text.size());
        lines.append(text.substr(0, end)) += '\n';
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return lines.append(text);
}

void Util::CopyColliderToObject(const engine::Handle<engine::Collider>& source, engine::SceneObject& target)
{
    // A collider of the same kind on the target is overwritten, and other kinds are left alone. An
    // empty source matches no cast and ends in the error.
    if (const auto* box = dynamic_cast<engine::BoxCollider*>(source.Get()))
    {
        const engine::Handle<engine::BoxCollider> copy = target.GetOrAdd<engine::BoxCollider>();
        copy->SetCenter(box->Center());
        copy->SetSize(box->Size());
    }
    else if (const auto* sphere = dynamic_cast<engine::SphereCollider*>(source.Get()))
    {
        const engine::Handle<engine::SphereCollider> copy = target.GetOrAdd<engine::SphereCollider>();
        copy->SetCenter(sphere->Center());
        copy->SetRadius(sphere->Radius());
    }
    else if (const auto* capsule = dynamic_cast<engine::CapsuleCollider*>(source.Get()))
    {
        const engine::Handle<engine::CapsuleCollider> copy = target.GetOrAdd<engine::CapsuleCollider>();
        copy->SetCenter(capsule->Center());
        copy->SetRadius(capsule->Radius());
        copy->SetHeight(capsule->Height());
    }
    else
        engine::Log().Error("Unsupported collider type");
}

void Util::SetMeshColors(engine::Mesh& mesh, const engine::Color& color)
{
    // One colour for each vertex, so the vertices have to be set first.
    mesh.SetColors(std::vector<engine::Color>(mesh.Vertices().size(), color));
}

engine::Routine Util::WaitForFrames(int n)
{
    if (n > 0)
        co_await engine::EndOfFrame(n);
}
}
