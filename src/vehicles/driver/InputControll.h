#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of the player's controls: pedals, wheels, levers. Each gives one number, and answers in the input hub for the name
/// that it bears.
class InputControll : public engine::Component
{
public:
    static void Describe(engine::Fields<InputControll>& fields);

    /// Empty until it lives: then it takes the name of its object.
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
