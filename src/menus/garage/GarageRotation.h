#pragma once

#include "SixtiethSteps.h"
#include "ui/input/TouchSurface.h"

namespace Trevalo
{
class GarageVehicle;

/// Turns the stage, or the camera around it: slowly by itself, and with the player's swipes.
class GarageRotation : public TouchSurface
{
public:
    enum class RotableObjects
    {
        None = 0,
        OutsideCamera = 1,
        Platform = 2,
    };

    RotableObjects rotableObject = RotableObjects::None;
    engine::Handle<engine::SceneObject> outsideCameraParent;
    engine::Handle<engine::SceneObject> platformParent;
    engine::Handle<engine::SceneObject> outsideCamera;
    bool switchRotationDirection = false;
    bool zoomCamera = true; ///< moves to each vehicle's own distance, if the camera has an animation
    float maxAngle = 10;    ///< degrees per sixtieth of a second
    float defaultAngle = 0.15f;

    static void Describe(engine::Fields<GarageRotation>& fields);

    /// Degrees per step for a swipe of that many pixels.
    float CalculateAngle(float delta) const;
    void ZoomCamera(const GarageVehicle& vehicle);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override { Follow(touch); }
    void HandleColliderMoving(ObserverTouch& touch) override { Follow(touch); }
    void HandleColliderTouchUp(ObserverTouch&) override { isTouched = false; }
    void HandleColliderTouchCancel(ObserverTouch&) override { isTouched = false; }

private:
    void Follow(const ObserverTouch& touch);

    engine::Handle<engine::SceneObject> trans; ///< the object that is turned
    float platformRotationAngle = 0;
    float touchPos = 0; ///< pixels from the left
    float lastTouchPos = 0;
    bool isTouched = false;
    engine::Quaternion start;
    int stepsHome = 0; ///< steps left for turning back to the start, which clears the way for the next vehicle
    SixtiethSteps steps;
};
void Describe(engine::Names<GarageRotation::RotableObjects>& names);
}
