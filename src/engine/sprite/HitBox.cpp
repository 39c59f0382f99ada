/*
 * Finds the boxes that a ray hits, without a physics engine. Cast takes the first result of
 * CastAll, which asks Distance of each enabled box on the wanted layers and sorts the hits.
 * Distances are multiples of the ray direction's length, and so is the greatest length allowed.
 */
#include "HitBox.h"

#include "engine/object/World.h"
#include "engine/scene/Layers.h"

#include <algorithm>

namespace engine
{
namespace
{
const Registered<HitBox> registered;
}

void HitBox::Describe(Fields<HitBox>& fields) { fields.Add<&HitBox::center, &HitBox::size>(); }

Bounds HitBox::WorldBounds() const { return Object().LocalToWorld().Box(Bounds::FromSize(center, size)); }

std::optional<float> HitBox::Distance(const Ray& ray) const
{
    // Doesn't use the inverse matrix, since a scale of 0 along z is legal.
    const SceneObject& object = Object();
    const Vector3 scale = object.Scale();
    const Vector3 half = Scale(size, scale) * 0.5f;
    const Vector3 from = object.DirectionToLocal(ray.origin - object.PointToWorld(center));
    const Vector3 along = object.DirectionToLocal(ray.direction);
    // The ray is inside the box where it is between both sides on all axes at once. Starting at 0
    // means that a ray from within hits at 0 and a box behind it is missed.
    float enter = 0;
    float leave = INFINITY;
    for (int axis = 0; axis < 3; ++axis)
    {
        // A negative scale mirrors the box, but its reach must stay positive.
        const float reach = std::abs(half[axis]);
        if (std::abs(along[axis]) < 1e-7f)
        {
            // A ray parallel to these sides never crosses them, so it must already run between
            // them; dividing would give infinity or NaN.
            if (std::abs(from[axis]) > reach)
                return {};
            continue;
        }
        // With reach 1, from −5 and along 1, the sides are crossed at 4 and 6.
        const float a = (-reach - from[axis]) / along[axis];
        const float b = (reach - from[axis]) / along[axis];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    // Equality counts, since a box of depth 0 is entered and left at the same distance.
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

std::vector<HitBox::Hit> HitBox::CastAll(const Ray& ray, float length, std::uint32_t layers)
{
    std::vector<Hit> hits;
    for (const Handle<HitBox>& box : World::Current().FindAll<HitBox>())
    {
        if (!box->IsEnabled() || !Has(layers, box->Object().Layer()))
            continue;
        const std::optional<float> distance = box->Distance(ray);
        if (distance && *distance <= length)
            hits.push_back({box, ray.origin + ray.direction * *distance, *distance});
    }
    std::ranges::stable_sort(hits, {}, &Hit::distance);
    return hits;
}

std::optional<HitBox::Hit> HitBox::Cast(const Ray& ray, float length, std::uint32_t layers)
{
    const std::vector<Hit> hits = CastAll(ray, length, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}
}
