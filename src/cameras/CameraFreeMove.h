#pragma once

#include "ui/input/TouchSurface.h"

#include <vector>

namespace Trevalo
{
class CabinCamera;

/// Turns the view when the player drags: around the vehicle, or the driver's head in the cabin. Two fingers or the mouse wheel zoom. Covers
/// the screen behind everything else.
class CameraFreeMove : public TouchSurface
{
public:
    static constexpr float cabinPanXMax = 35, cabinPanXMin = -15; ///< degrees
    static constexpr float cabinPanYMax = 40, cabinPanYMin = -40;
    static constexpr float distanceChangeSpeed = 0.8f;

    static inline engine::Event<> CameraMoved; ///< a drag has ended

    engine::Handle<CabinCamera> cabinCamera; ///< if empty, the scene's
    float maxCameraRotationIncrease = 30;    ///< limit of one drag step: a third of it in degrees outside, a tenth in the cabin
    float wheelStep = 0;                     ///< fraction of the distance per click
    float depthInRewind = 70;                ///< z during a rewind: in front of the HUD, whose controls are inactive then

    static void Describe(engine::Fields<CameraFreeMove>& fields);
    static engine::Handle<CameraFreeMove> Instance();

    bool IsDragged() const { return !touches.empty(); }

    // Public for devices that drag without a finger.
    void HandleColliderBeginMove(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override { touches.clear(); }
    void HandleColliderTouchCancel(ObserverTouch& touch) override { HandleColliderEndMove(touch); }

private:
    bool Pinch(const ObserverTouch& touch);

    std::vector<ObserverTouch*> touches; ///< the ones that drag, oldest first
    float lastSqrMagnitude = 0;          ///< squared pixels between the first two
};
}
