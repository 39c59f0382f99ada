#pragma once

#include "engine/object/Component.h"
#include "vehicles/CameraType.h"

namespace Trevalo
{
/// Shows the glass of a mirror only in the cabin view, and only in vehicles that use mirrors.
class EnableInCabView : public engine::Component
{
public:
    static void Describe(engine::Fields<EnableInCabView>& fields);

    bool forceMirrorOff() const { return mirrorOff; }
    void SetForceMirrorOff(bool value);

protected:
    void OnCreate() override;

private:
    void HandleVehicleLoaded();
    void SetState(CameraType type);

    bool mirrorOff = false;
};

/// Hides its object in the cabin view, where it would be too close or appear twice.
class DisableInCabin : public engine::Component
{
protected:
    void OnCreate() override;
};

/// Another name for it in scenes.
class HideElementInCabin : public DisableInCabin
{
};

/// A speedometer's needle.
class SpeedNeedle : public engine::Component
{
public:
    float zeroAngle = -120; ///< degrees, clockwise from straight up
    float sweep = 240;
    float maxSpeed = 160; ///< km/h, at the end of the sweep

    static void Describe(engine::Fields<SpeedNeedle>& fields);

protected:
    void OnUpdate() override;
};
}
