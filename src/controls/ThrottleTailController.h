#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class DynamicDpad;
class InputControll;

/// Flies a helicopter by a direction pad: up and down are the throttle, left and right the tail rotor, each fully or not at all.
class ThrottleTailController : public engine::Component
{
public:
    float movementSpeed = 10;
    float turnSpeed = 10;
    engine::Handle<DynamicDpad> rotationDpad; ///< turns this object; without it, the main pad does

    engine::Handle<engine::SceneObject> knob; ///< follows the finger, by up to knobRange to each side
    float knobRange = 15;

    static void Describe(engine::Fields<ThrottleTailController>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

    virtual const char* UpDownName() const { return "Throttle"; }
    virtual const char* LeftRightName() const { return "TailRotor"; }
    virtual float Publish(float axis) const;

private:
    engine::Handle<InputControll> AddControll(const char* name);
    void TurnTowards(const engine::Vector2& direction);

    engine::Handle<DynamicDpad> dpad;
    engine::Handle<InputControll> upDown;
    engine::Handle<InputControll> leftRight;
};

/// The same for the tilt of the rotor, with all steps in between.
class CyclicController : public ThrottleTailController
{
protected:
    const char* UpDownName() const override { return "CyclicUpDown"; }
    const char* LeftRightName() const override { return "CyclicLeftRight"; }
    float Publish(float axis) const override;
};
}
