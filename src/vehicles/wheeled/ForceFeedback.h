#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class CarDynamics;

/// How hard the front wheels pull at the steering wheel.
class ForceFeedback : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    int force = 0; ///< value for a device
    int factor = 1000;
    float multiplier = 0.5f;
    float smoothingFactor = 0.5f; ///< unused, but part of the setup texts
    int clampValue = 20;
    bool invertForceFeedback = false;

    static void Describe(engine::Fields<ForceFeedback>& fields);

    void Initialise();
    void ShutDown();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnQuit() override { ShutDown(); }

private:
    engine::Handle<CarDynamics> cardynamics;
    bool forceFeedbackEnabled = false;
};
}
