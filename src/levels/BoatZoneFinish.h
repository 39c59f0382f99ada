#pragma once

#include "engine/math/Bounds.h"
#include "mission/level/GameFinishMonitor.h"

namespace engine
{
class BoxCollider;
class Template;
}

namespace Trevalo
{
class FrameVisual;
class ParticleWaypointVisual;
class Vehicle;
}

namespace Trevalo::Levels
{
class OnObjectAnimationPlayer;

/// A dock: the boat must be inside, and slow. May end a step of a longer level instead of the mission.
class BoatZoneFinish : public GameFinishMonitor, public IParkingPoint
{
public:
    std::shared_ptr<engine::Template> visuals; ///< the marker
    std::shared_ptr<engine::Template> frame;   ///< the outline, if there is one
    engine::Handle<engine::SceneObject> area;  ///< marks the berth until all waypoints are visited; may be missing
    float maxRequiredVelocity = 5;             ///< metres a second

    static void Describe(engine::Fields<BoatZoneFinish>& fields);

    float RequiredPrecision() const override { return 0.35f; }
    float ParkingPrecision() const override { return 0; }
    bool IsInFinishZone() const override { return isInFinishZone; }

    bool AcceptsAnyAngle() const override { return true; }
    bool CanStepEnd() const;
    std::string WayIn() const override;
    void ResetObjectState() override;

protected:
    void ExchangeParameters(ParameterExchange& exchange) override;
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;
    bool CanEndGame() override { return !hasNextStep && CanStepEnd(); }
    void EndGame() override;

private:
    void InitSettings();
    void SetupVisuals();
    void InitOnVehicleLoaded();
    void SetInFinishZone(bool value);
    void UpdateVisuals();
    engine::Bounds Hulls(bool asIfStraight = false) const;
    engine::Vector3 Room() const;
    engine::Vector3 WayInside(const engine::Bounds& hulls) const;
    bool HoldsBoat() const;
    bool IsMooring() const; ///< everything but the boat's speed is right
    void ShowWayBack() const;

    engine::Vector3 triggerSize;
    engine::Handle<engine::BoxCollider> trigger;
    engine::Handle<OnObjectAnimationPlayer> animationPlayer;
    engine::Handle<ParticleWaypointVisual> visualsInstance;
    engine::Handle<FrameVisual> frameInstance;
    engine::Handle<Vehicle> vehicle;
    bool hasNextStep = false;
    bool isStepEndCalled = false;
    bool isInFinishZone = false;
};
}
