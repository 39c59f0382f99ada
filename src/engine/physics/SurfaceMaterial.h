#pragma once

#include "engine/object/Fields.h"

namespace engine
{
/// What a collider is made of. Game code compares by identity: colliders of one kind share one.
struct SurfaceMaterial
{
    std::string name;
    float friction = 0.5f; ///< of scenery, for bodies that slide along it; wheels have a grip of their own

    static void Describe(Fields<SurfaceMaterial>& fields) { fields.Add<&SurfaceMaterial::name, &SurfaceMaterial::friction>(); }
};
}
