#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class Material;
}

namespace Trevalo
{
/// Lets the water's texture drift: steadily one way, to and fro the other.
class WaterScript : public engine::Component
{
public:
    engine::Vector2 deltaOffset{0.0005f, -0.0005f}; ///< per physics step

    static void Describe(engine::Fields<WaterScript>& fields);

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    std::shared_ptr<engine::Material> m1;
    engine::Vector2 targetDeltaOffset;
    engine::Vector2 offsetTmp;
};
}
