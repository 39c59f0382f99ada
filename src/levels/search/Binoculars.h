#pragma once

#include "mission/level/LevelElement.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// The place from which the player searches the landscape through binoculars, instead of driving. Its child camera replaces the cabin
/// camera until the target is found.
class Binoculars : public Levels::LevelElement
{
public:
    float maxXAngle = 15;        ///< degrees up and down from the initial view
    float maxYAngle = 90;        ///< degrees to each side of it
    float rotationDampening = 1; ///< the higher, the faster the view follows the input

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
    engine::Handle<engine::Camera> cabinCamera; ///< the vehicle's own, restored after the search
    engine::Vector3 rest;                       ///< initial view, in local degrees from −180 to 180
    float rotX = 0, rotY = 0;                   ///< degrees from `rest`
};

/// Whether the current mission is a search through binoculars.
bool UsesBinoculars();
}
