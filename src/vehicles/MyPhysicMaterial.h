#pragma once

#include "Tires.h"
#include "engine/object/Fields.h"

#include <memory>

namespace engine
{
struct SurfaceMaterial;
}

namespace Trevalo
{
/// How a kind of ground affects wheels.
struct MyPhysicMaterial
{
    std::shared_ptr<engine::SurfaceMaterial> physicMaterial;
    float grip = 1;
    float rollingFriction = 0.018f;
    float staticFriction = 1;
    bool isSkidSmoke = true;
    bool isSkidMark = true;
    bool isDirty = false; ///< wheels that touched it keep its values for good
    SurfaceType surfaceType = SurfaceType::track;

    static void Describe(engine::Fields<MyPhysicMaterial>& fields);
};
}
