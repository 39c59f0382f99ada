#pragma once

#include "engine/object/Component.h"
#include "vehicles/boats/FloatingBox.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class WaterSurface;

/// A loose thing that floats: a barrel, a crate, a buoy. Without a size the water doesn't carry it.
class WaterPropPhysics : public engine::Component, public FloatingBox
{
public:
    engine::Vector3 COG; ///< unused, kept for the files: the body has its own centre of mass

    static void Describe(engine::Fields<WaterPropPhysics>& fields);

    float ForwardVelo() const { return forwardVelo; } ///< metres per second

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<engine::RigidBody> rigidBody;
    engine::Handle<WaterSurface> waterSurface;
    float forwardVelo = 0;
};
}
