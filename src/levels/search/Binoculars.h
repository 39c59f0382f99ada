#pragma once

#include "mission/level/LevelElement.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Stands where the player searches the country through binoculars, in place of driving. Its camera, below it, takes the place
/// of the cabin's until somebody is found.
class Binoculars : public Levels::LevelElement
{
public:
    float maxXAngle = 15;        ///< degrees from where it looks at first, up and down
    float maxYAngle = 90;        ///< and to the sides
    float rotationDampening = 1; ///< with which the view follows

    engine::Handle<engine::Camera> BinocularsCamera() const { return binocularsCamera; }

    void SaveAndChangeCabinCamera();
    void ReturnToDefaultCabinCamera();
    /// Degrees.
    void Turn(float up, float right);
    void StopRotation();
    void ResetObjectState() override;

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    void InitSettings();
    void HandleLevelLoaded();
    engine::Quaternion Looking() const;

    engine::Handle<engine::Camera> binocularsCamera;
    engine::Handle<engine::Camera> cabinCamera; ///< that was there before
    engine::Vector3 rest;                       ///< local degrees, −180 to 180
    float rotX = 0, rotY = 0;                   ///< from there
};

/// The current mission is played through binoculars.
bool UsesBinoculars();
}
