#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of the player's controls: pedals, wheels, levers. Each gives one number, which PlayerInput finds by the control's name.
class InputControll : public engine::Component
{
public:
    static void Describe(engine::Fields<InputControll>& fields);

    /// If none is set, OnCreate takes the name of its object.
    const std::string& Name() const { return name; }
    void SetName(std::string value);

    float Value() const { return value; }
    void SetValue(float newValue) { value = newValue; }

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    std::string name;
    float value = 0;
};
}
