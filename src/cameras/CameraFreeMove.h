#pragma once

#include "ui/input/TouchSurface.h"

#include <vector>

namespace Trevalo
{
class CabinCamera;

/// Turns the view where the player drags: around the vehicle, or his head in the cabin. Two fingers or the mouse wheel bring
/// the camera nearer. Covers the screen behind everything else.
class CameraFreeMove : public TouchSurface
{
public:
    static constexpr float cabinPanXMax = 35, cabinPanXMin = -15; ///< degrees
    static constexpr float cabinPanYMax = 40, cabinPanYMin = -40;
    static constexpr float distanceChangeSpeed = 0.8f;

    static inline engine::Event<> CameraMoved; ///< a drag has ended

    engine::Handle<CabinCamera> cabinCamera; ///< the scene's, when there is none
    float maxCameraRotationIncrease = 30;    ///< of a single step of a drag; a third of it in degrees
    float wheelStep = 0;                     ///< of the distance, with each click
    float depthInRewind = 70;                ///< while time is turned back it lies before the HUD, whose controls rest

    static void Describe(engine::Fields<CameraFreeMove>& fields);
    static engine::Handle<CameraFreeMove> Instance();

    bool IsDragged() const { return !touches.empty(); }

    // Also for whoever drags without a finger.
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

    std::vector<ObserverTouch*> touches; ///< that drag, in the order in which they began
    float lastSqrMagnitude = 0;          ///< pixels between the first two
};
}
