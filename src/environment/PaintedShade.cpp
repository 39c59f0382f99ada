#include "engine/math/Vector2.h"
#include "engine/object/World.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/scene/Layers.h"
#include "vehicles/Vehicle.h"
#include "vehicles/motorbike/BikeDriver.h"

#include <algorithm>
#include <cmath>
#include <optional>

using namespace engine;

namespace Trevalo
{
namespace
{
float Turn(const Vector2& a, const Vector2& b, const Vector2& c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

/// Writes the convex hull of `points` to `outline`.
void Enclose(std::vector<Vector2>& points, std::vector<Vector2>& outline)
{
    std::ranges::sort(points, [](const Vector2& a, const Vector2& b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    outline.clear();
    const auto add = [&](const Vector2& point, std::size_t fixed) {
        while (outline.size() > fixed && Turn(outline[outline.size() - 2], outline.back(), point) <= 0)
            outline.pop_back();
        outline.push_back(point);
    };
    for (const Vector2& point : points)
        add(point, 1);
    const std::size_t half = outline.size();
    for (std::size_t i = points.size() - 1; i-- > 0;)
        add(points[i], half);
    outline.pop_back();
}

/// Looks for ground from 1 m above that height to 0.3 m below it, since a seated person's feet reach into the ground. Finds none below
/// people on a boat or a dock: water has no such collider.
std::optional<Hit> GroundAt(Vector3 place, float height)
{
    const LayerMask ground = Layers::Current().Mask({"IgnoreVehicleCollisions"});
    place.y = height + 1;
    return World::Current().Get<Physics>().Raycast({place, -Vector3::Up()}, 1.3f, ground, Triggers::Ignore);
}

/// Replaces shadow maps at quality levels without them: shows its child objects, the shadows painted on the ground, and casts flat ones for
/// vehicles and people.
class PaintedShade : public Component
{
public:
    std::vector<float> floors{0}; ///< heights of the level ground, in metres

    static void Describe(Fields<PaintedShade>& fields) { fields.Add<&PaintedShade::floors>(); }

protected:
    void OnCreate() override
    {
        const Handle<SceneObject> passing = World::Current().NewObject("passing", &Object());
        moving = passing->Add<MeshRenderer>();
        moving->SetSharedMesh(mesh);
        shade = FindAllBelow<MeshRenderer>();
        const auto material = std::make_shared<Material>("Shade");
        for (const Handle<MeshRenderer>& renderer : shade)
        {
            renderer->SetSharedMaterial(material);
            renderer->castsShadows = false;
        }
    }
    void OnLateUpdate() override
    {
        const bool shows = Quality::Current().Selected().shadowSplits == 0;
        if (std::exchange(isShown, shows) != shows)
            for (const Handle<MeshRenderer>& renderer : shade)
                renderer->SetEnabled(shows);
        const Handle<Camera> camera = Camera::Main();
        const Handle<Light> sun = World::Current().Find<Light>();
        if (shows && camera && sun)
            Cast(camera->Object(), sun->Object().Forward());
    }

private:
    void Cast(const SceneObject& eye, const Vector3& light)
    {
        vertices.clear();
        corners.clear();
        const auto isNear = [&](const Vector3& place) {
            const Vector3 away = place - eye.Position();
            return SquaredLength(away) < reach * reach && Dot(away, eye.Forward()) > -6;
        };
        for (const Handle<MeshCollider>& body : World::Current().FindAll<MeshCollider>())
            if (body->Object().Name() == "collider_body" && body->Mesh() && isNear(body->Position()))
            {
                solid.clear();
                AddTo(solid, *body->Mesh(), body->Object());
                Add(body->Position(), light, 0.005f);
            }
        for (const Handle<BikeDriver>& rider : World::Current().FindAll<BikeDriver>())
            if (const Handle<Vehicle> vehicle = rider->FindAbove<Vehicle>(); vehicle && isNear(vehicle->Position()))
            {
                solid.clear();
                for (const char* part : {"body", "Head"})
                    if (const Handle<SceneObject> object = rider->Object().FindChild(part))
                        if (const Handle<MeshRenderer> renderer = object->Get<MeshRenderer>())
                            AddTo(solid, *renderer->SharedMesh(), *object);
                if (!solid.empty())
                    Add(vehicle->Position(), light, 0.003f);
            }
        mesh->SetVertices(vertices);
        mesh->SetTriangles(corners);
    }
    static void AddTo(std::vector<Vector3>& solid, const Mesh& mesh, const SceneObject& object)
    {
        const Matrix4 pose = object.LocalToWorld();
        for (const Vector3& corner : mesh.Vertices())
            solid.push_back(pose.Point(corner));
    }
    /// Adds the shadow of `solid` on the ground at `place`, `lifted` metres above it. Shadows at different heights hide one another and the
    /// painted ones, so that no spot is darkened twice.
    void Add(Vector3 place, const Vector3& light, float lifted)
    {
        Vector3 up = Vector3::Up(); // normal of the ground
        const auto floor = std::ranges::min_element(floors, {}, [&](float each) { return std::abs(each - place.y); });
        if (floor == floors.end())
            return;
        if (*floor > place.y + 0.07f) // on a slope, such as a beach
        {
            const std::optional<Hit> slope = GroundAt(place, place.y);
            if (!slope)
                return;
            place = slope->point;
            up = slope->normal;
        }
        else if (*floor < place.y - 0.3f && !GroundAt(place, *floor))
            return;
        else
            place.y = *floor;
        points.clear();
        for (const Vector3& at : solid)
        {
            const Vector3 down = light * (Dot(at - place, up) / -Dot(light, up));
            points.push_back({at.x + down.x, at.z + down.z});
        }
        Enclose(points, outline);
        const auto first = std::uint32_t(vertices.size());
        for (std::uint32_t i = 0; i < outline.size(); ++i)
        {
            const float rise = (up.x * (place.x - outline[i].x) + up.z * (place.z - outline[i].y)) / up.y;
            vertices.push_back({outline[i].x, place.y + rise + lifted, outline[i].y});
            if (i > 1)
                corners.insert(corners.end(), {first, first + i, first + i - 1});
        }
    }

    static constexpr float reach = 60; ///< metres from the camera

    std::vector<Handle<MeshRenderer>> shade;
    Handle<MeshRenderer> moving;
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    std::vector<Vector3> vertices, solid;
    std::vector<Vector2> points, outline;
    Mesh::Indices corners;
    bool isShown = true;
};

const Registered<PaintedShade> registered;
}
}
