#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class GearStick;

/// Part of the controls for keys and pads, which have no gear stick to reach for: the brake, held at a standstill, drives
/// backwards, but at a stop of the route it only brakes. The stick shows the gear, and has it when the player goes back to the
/// other controls.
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

private:
    void HoldByBrake();

    bool staysAtStop = false;
};
}
