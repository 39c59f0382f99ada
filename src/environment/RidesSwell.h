#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows its object as it lies in the swell, which the physics knows nothing of. Stands on what is seen, below the body.
class RidesSwell : public engine::Component
{
public:
    float length = 1; ///< of what floats, in metres
    float width = 1;
    engine::Vector3 middle; ///< of what floats, where its object lies elsewhere
    float deepest = 0.1f;   ///< metres below its place on still water: the physics lets fast boats sink deeper in curves
    bool glides = false;    ///< over sand banks too

    static void Describe(engine::Fields<RidesSwell>& fields);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Vector3 place; ///< where it lies on still water, below its parent
    engine::Quaternion rotation;
};
}
