#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;

/// Belongs on the car's visible body, and knows whether that is on the screen. Removes a crashed car once it is out of sight.
class TrafficCarBody : public engine::Component
{
public:
    bool despawnAfterCrash = true;
    float invisibleTime = 3; ///< seconds out of sight until a crashed car is removed

    bool visible = false;

    static void Describe(engine::Fields<TrafficCarBody>& fields);

protected:
    void OnCreate() override;
    void OnVisible(bool isVisible) override { visible = isVisible; }
    void OnUpdate() override;

private:
    engine::Handle<TrafficCarBehaviour> car;
    float unseenCrashedTime = 0; ///< seconds of the mission's clock
    float lastTime = 0;
};
}
