#pragma once

#include "ui/widgets/StateControll.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
/// The stick for reverse and forward, tapped or dragged. Each layout of the controls has its own; they share one state.
class GearStick : public StateControll
{
public:
    engine::Handle<engine::SpritePlane> stickModel;
    engine::Handle<engine::SpritePlane> backgroundModel; ///< the slot that the stick moves in
    bool lockWhileCarMoving = false;
    float maximumVelocityForShift = 7;
    float rendererSizeNultiplier = 0.925f; ///< fraction of the slot that the stick uses
    bool turnsCamera = true;               ///< to look ahead in the new gear

    static void Describe(engine::Fields<GearStick>& fields);

    void SetStateWithoutEvent(int value) override;

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnStateChange() override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch&) override {}

private:
    void BeginForward();
    void MeasureSlot();
    void PutStickInPosition();
    void MoveStick(float place);
    void Share();
    bool IsLocked() const;

    float inclination = 0;  ///< the stick's travel, in world units
    float basePosition = 0; ///< of the stick in reverse, relative to this object, which may still be sliding in
    bool isStarted = false;
};

/// Shows one object for reverse, another for forward.
class GearIndicator : public engine::Component
{
public:
    engine::Handle<GearStick> gearStick;
    std::vector<engine::Handle<engine::SceneObject>> states;

    static void Describe(engine::Fields<GearIndicator>& fields);

protected:
    void OnUpdate() override;
};
}
