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
    float slowest = 4;   ///< m/s up to which there is none
    float fastest = 14;  ///< m/s for the full rate
    float rate = 45;     ///< drops per second at that speed
    bool isDust = false; ///< appears on land, not on the water

    static void Describe(engine::Fields<BowSpray>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Handle<engine::ParticleSystem> drops;
    engine::Handle<BoatController> boat;
};
}
