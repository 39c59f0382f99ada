#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"
#include "engine/object/Component.h"

#include <cstdint>
#include <optional>

namespace engine
{
/// Makes a flat thing touchable. Lives outside the physics: it costs nothing when it moves, and is where its object is
/// at this moment. A depth of 0 is fine.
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
    /// In its own space nothing is turned: the distance along the ray, if it is hit.
    std::optional<float> Distance(const Ray& ray) const;

    /// All that a ray passes through, nearest first.
    static std::vector<Hit> CastAll(const Ray& ray, float length, std::uint32_t layers);
    static std::optional<Hit> Cast(const Ray& ray, float length, std::uint32_t layers);
};
}
