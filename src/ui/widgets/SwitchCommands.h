#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class StateControll;
class SwitchButton;

/// Base of reactions to the lever on the same object.
class StateControlCommand : public engine::Component
{
protected:
    void OnCreate() override;
    virtual void HandleControllStateChange(int, int) {}

    engine::Handle<StateControll> controll;
};

/// Base of reactions to a switch: the one on the same object, or the first below it.
class SwitchButtonCommand : public engine::Component
{
public:
    engine::Handle<SwitchButton> button;

    static void Describe(engine::Fields<SwitchButtonCommand>& fields);

protected:
    void OnCreate() override;
    virtual void HandleButtonStateChange(bool, SwitchButton&) {}
};

/// Shows one object while the switch is on, another while it is off.
class SwitchObjectCommand : public SwitchButtonCommand
{
public:
    engine::Handle<engine::SceneObject> stateOn;
    engine::Handle<engine::SceneObject> stateOff;

    static void Describe(engine::Fields<SwitchObjectCommand>& fields);

protected:
    void HandleButtonStateChange(bool state, SwitchButton&) override;
};
}
