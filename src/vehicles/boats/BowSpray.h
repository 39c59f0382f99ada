#pragma once

#include "engine/object/Component.h"

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
class BoatController;

/// The water that a fast boat throws aside, or the dust that a hovercraft raises.
class BowSpray : public engine::Component
{
public:
    float slowest = 4;   ///< metres a second, without any
    float fastest = 14;  ///< with all of it
    float rate = 45;     ///< drops a second at that speed
    bool isDust = false; ///< comes on land, not on the water

    static void Describe(engine::Fields<BowSpray>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Handle<engine::ParticleSystem> drops;
    engine::Handle<BoatController> boat;
};
}
