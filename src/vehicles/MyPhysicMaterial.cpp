#include "MyPhysicMaterial.h"

#include "engine/physics/SurfaceMaterial.h"

namespace Trevalo
{
void MyPhysicMaterial::Describe(engine::Fields<MyPhysicMaterial>& fields)
{
    fields.Add("physicMaterial", &MyPhysicMaterial::physicMaterial)
        .Add("grip", &MyPhysicMaterial::grip)
        .Add("rollingFriction", &MyPhysicMaterial::rollingFriction)
        .Add("staticFriction", &MyPhysicMaterial::staticFriction)
        .Add("isSkidSmoke", &MyPhysicMaterial::isSkidSmoke)
        .Add("isSkidMark", &MyPhysicMaterial::isSkidMark)
        .Add("isDirty", &MyPhysicMaterial::isDirty)
        .Add("surfaceType", &MyPhysicMaterial::surfaceType);
}
}
