/*
 * Hands all eight data members of a ground material to the engine's field list in one call. The
 * surface type is included in full here, as the header only declares it.
 */
#include "MyPhysicMaterial.h"

#include "engine/physics/SurfaceMaterial.h"

namespace Trevalo
{
void MyPhysicMaterial::Describe(engine::Fields<MyPhysicMaterial>& fields)
{
    fields.Add<&MyPhysicMaterial::physicMaterial, &MyPhysicMaterial::grip, &MyPhysicMaterial::rollingFriction,
               &MyPhysicMaterial::staticFriction, &MyPhysicMaterial::isSkidSmoke, &MyPhysicMaterial::isSkidMark, &MyPhysicMaterial::isDirty,
               &MyPhysicMaterial::surfaceType>();
}
}
