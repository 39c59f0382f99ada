#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class GearStick;

/// Part of the controls for keys and gamepads, which have no gear stick within reach: holding the brake at a standstill drives backwards.
/// Keeps the gear stick up to date for when the player returns to the other controls.
class AutomaticReverse : public engine::Component
{
public:
    engine::Handle<GearStick> gearStick;

    static void Describe(engine::Fields<AutomaticReverse>& fields);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
};
}
