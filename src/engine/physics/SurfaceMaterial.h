#pragma once

#include "engine/object/Fields.h"

namespace engine
{
/// What a collider is made of. Colliders of one kind share one instance, since game code compares materials by address.
struct SurfaceMaterial
{
    std::string name;
    /// For scenery: the factor on friction for a body that slides along it horizontally. Vertically friction stays full, so that vehicles
    /// don't climb it. Wheels aren't affected: they have their own grip.
    float frictionAlong = 1;
    /// For scenery that vehicles can drive through, such as a hedge: its resistance in newtons per m/s. 0 makes it solid.
    float drag = 0;

    static void Describe(Fields<SurfaceMaterial>& fields)
    {
        fields.Add<&SurfaceMaterial::name, &SurfaceMaterial::frictionAlong, &SurfaceMaterial::drag>();
    }
};
}
