#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Turns its object as the player steers.
class SteeringIndicator : public engine::Component
{
public:
    float maxRotation = 30; ///< degrees

    static void Describe(engine::Fields<SteeringIndicator>& fields);

protected:
    void OnUpdate() override;
};
}
