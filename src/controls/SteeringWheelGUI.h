#pragma once

#include "engine/math/Vector2.h"
#include "vehicles/driver/InputControll.h"

namespace engine
{
class Camera;
class SpritePlane;
}

namespace Trevalo
{
class ObserverCollider;
class ObserverTouch;

/// A steering wheel that is turned by circling a finger around it, and springs back when it is let go. Angles are degrees,
/// counter-clockwise.
class SteeringWheelGUI : public InputControll
{
public:
    float maximumAngle = 540;       ///< full lock, to either side
    float rotationSpeed = 5;        ///< how quickly the picture follows while the wheel is held
    float minTouchSqrDistance = 30; ///< within this squared distance from the centre, the finger doesn't turn the wheel
    float returnTime = 1;           ///< seconds from full lock to the middle; the vehicle's own, where it has one

    static void Describe(engine::Fields<SteeringWheelGUI>& fields);

    float CurrentAngle() const { return currentAngle; }

protected:
    void OnStart() override;
    void OnDisable() override { Center(); }
    void OnUpdate() override;

private:
    void HandleVehicleLoaded();
    void Grab(ObserverTouch& touch);
    void Drag(ObserverTouch& touch);
    void Release();
    void Center();
    void SpringBack();
    engine::Vector2 FromCentre(const ObserverTouch& touch) const;

    engine::Handle<engine::SpritePlane> model;
    engine::Handle<ObserverCollider> collider;
    float currentAngle = 0;
    float tempAngle = 0; ///< held: the finger's last angle from straight up; springing back: the wheel's when it was let go
    bool rotateBack = false;
    float returnStart = 0; ///< game time
};
}
