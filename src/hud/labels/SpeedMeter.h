#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows the speed of the player's vehicle with a needle and in digits.
class SpeedMeter : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> diskArrow; ///< the needle; shows 0 km/h at a rotation of 0
    engine::Handle<engine::TextSprite> speedValue; ///< the digits; the unit stands below them
    float maxSpeedOnMeter = 120;                   ///< km/h, half a turn of the needle away from 0
    bool smooth = true;
    float smoothTime = 0.15f; ///< seconds

    static void Describe(engine::Fields<SpeedMeter>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    float currentSpeed = 0;
    float smoothValue = 0; ///< km/h a second
};
}
