#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;

/// Turns a car's wheels and lights its lamps.
class TrafficCarVisualUpdate : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> leftLight, rightLight; ///< indicators
    engine::Handle<engine::SceneObject> stopLights;
    std::vector<engine::Handle<engine::SceneObject>> wheelTransforms; ///< one for each of the car's wheels
    float blinkTime = 0.5f;                                           ///< seconds an indicator is on, and off

    static void Describe(engine::Fields<TrafficCarVisualUpdate>& fields);

    void UpdateWheels();
    void UpdateCarLights();

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Handle<TrafficCarBehaviour> car;
    float currentBlinkTime = 0;
    bool blinkEnabled = true;
    bool crashBlinkEnabled = false; ///< all indicators
    float lastStopTime = 0;
    bool stopEnabled = false;
};

/// Keeps a car from rolling over in bends.
class TrafficCarAntiRollBar : public engine::Component
{
public:
    float antiRoll = 5000; ///< newtons, if one wheel's suspension is fully compressed and the other's fully extended

    static void Describe(engine::Fields<TrafficCarAntiRollBar>& fields);

protected:
    void OnPhysicsStep() override;
};
}
