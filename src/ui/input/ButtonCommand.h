#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;

/// Base of button actions: override HandlePressed. Belongs to the button on its own object, or the first one below it. Ignores presses
/// while the animation of the previous one still plays.
class ButtonCommand : public engine::Component
{
public:
    engine::Handle<Button> button;

    static void Describe(engine::Fields<ButtonCommand>& fields);

protected:
    void OnCreate() override;
    virtual void HandleButtonUp(Button& pressed);
    virtual void HandlePressed(Button&) {}

private:
    float actionTime = 0; ///< real time of the last press that counted
};
}
