#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class DynamicDpad;
class InputControll;

/// Flies a helicopter by a direction pad: up and down are the throttle, left and right the tail rotor.
class ThrottleTailController : public engine::Component
{
public:
    float movementSpeed = 10;
    float turnSpeed = 10;
    engine::Handle<DynamicDpad> rotationDpad; ///< turns the object; without it the pad does that too

    static void Describe(engine::Fields<ThrottleTailController>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Handle<InputControll> AddControll(const char* name);
    void TurnTowards(const engine::Vector2& direction);

    engine::Handle<DynamicDpad> dpad;
    engine::Handle<InputControll> throttle;
    engine::Handle<InputControll> tailRotor;
};
}
