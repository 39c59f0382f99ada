#pragma once

#include "engine/object/Fields.h"

namespace engine
{
/// What a collider is made of. Game code compares by identity: colliders of one kind share one.
struct SurfaceMaterial
{
    std::string name;
    /// Of scenery: the share of the usual friction that holds a body which slides along it. Upwards all of it does, so that nobody
    /// climbs. Wheels have a grip of their own.
    float frictionAlong = 1;
    /// Of scenery that gives way: with how many newtons, for each metre a second, it holds back a body that drives into it. At 0 it
    /// lets nobody through.
    float drag = 0;

    static void Describe(Fields<SurfaceMaterial>& fields)
    {
        fields.Add<&SurfaceMaterial::name, &SurfaceMaterial::frictionAlong, &SurfaceMaterial::drag>();
    }
};
}
