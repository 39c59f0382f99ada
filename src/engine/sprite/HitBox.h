#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"
#include "engine/object/Component.h"

#include <cstdint>
#include <optional>

namespace engine
{
/// Makes a sprite touchable. Independent of the physics: moving it costs nothing, and it is always where its object is. Its depth may be 0.
class HitBox : public Component
{
public:
    struct Hit
    {
        Handle<HitBox> box;
        Vector3 point;
        float distance = 0;
    };

    Vector3 center;
    Vector3 size{1, 1, 0};

    static void Describe(Fields<HitBox>& fields);

    Bounds WorldBounds() const;
    /// The distance along the ray at which the ray enters the box, if it does.
    std::optional<float> Distance(const Ray& ray) const;

    /// All that a ray passes through, nearest first.
    static std::vector<Hit> CastAll(const Ray& ray, float length, std::uint32_t layers);
    static std::optional<Hit> Cast(const Ray& ray, float length, std::uint32_t layers);
};
}
