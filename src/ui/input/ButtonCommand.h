#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;

/// Base of what a button does: override HandlePressed. The button is that on its own object, or the first below it.
/// Presses that come while the button still shows the last one are ignored.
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
