#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Moves a floating object's model with the swell, which the physics ignores. Belongs on the model, below the rigid body.
class RidesSwell : public engine::Component
{
public:
    float length = 1; ///< of the floating object, in metres
    float width = 1;
    engine::Vector3 middle; ///< centre of the floating object, if the model's origin is elsewhere
    float deepest = 0.1f;   ///< metres that it may sink below its still-water level; the physics lets fast boats sink deeper in turns
    bool glides = false;    ///< also rises over sand banks

    static void Describe(engine::Fields<RidesSwell>& fields);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 place; ///< local position on still water
    engine::Quaternion rotation;
};
}
