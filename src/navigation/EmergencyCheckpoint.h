#pragma once

#include "Waypoint.h"
#include "engine/physics/TouchedColliders.h"

namespace engine
{
class Template;
}

namespace Trevalo
{
/// A place where the vehicle stands still while its crew works, at a fire for one. Only the finished work counts as a visit; it
/// can end a step, or the mission.
class EmergencyCheckpoint : public Waypoints::Waypoint
{
public:
    static inline engine::Event<EmergencyCheckpoint&> ActionStarted;
    static inline engine::Event<EmergencyCheckpoint&> ActionStopped;
    static inline engine::Event<EmergencyCheckpoint&> ActionFinished;

    engine::Handle<engine::SceneObject> emergencyObject; ///< what its crew works at; shrinks meanwhile
    engine::Handle<engine::SceneObject> takenAlong;      ///< beside it: where people wait, who come aboard in the end; may be missing
    std::string people = "woman";                        ///< who they are: names of templates, with spaces between
    bool isByBoat = false;                               ///< they wait at the water, and wear life vests
    std::shared_ptr<engine::Template> infoObj;           ///< hangs over the place until the work begins; may be missing
    std::string infoText = "STOP HERE TO PUT OUT FIRE";
    float maxRequiredVelocity = 5; ///< metres a second
    float actionSpeed = 1;         ///< at 1 it takes ten seconds
    bool isStepEnd = false;
    float percentFinished = 0; ///< 0 to 1
    bool isFinished = false;

    // For who turns time back.
    void SetPercentFinished(float value);
    void SetFinished(bool value);

    static void Describe(engine::Fields<EmergencyCheckpoint>& fields);

    bool IsVehicleInside() const override { return !vehicleParts.IsEmpty(); }
    /// For who is just beside it or past it, but doesn't touch it; else empty.
    std::string WayIn() const override;
    bool IsBusy() const override { return isActing; }
    bool IsStop() const override { return true; }
    void SetActive(float visibility) override;
    void ResetObjectState() override;

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnPhysicsStep() override;
    void OnLateUpdate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    bool CanAct() const;
    void SetActing(bool value);
    void Complete();
    bool AreClimbingIn() const;
    void EndStep();
    void ShowLabel(bool shown);
    void Shrink();
    void PlacePeople();

    engine::Handle<engine::SceneObject> infoObjectInstance;
    std::vector<engine::Handle<engine::SceneObject>> waiting; ///< the people, wherever they are now
    engine::TouchedColliders vehicleParts;
    engine::Vector3 triggerSize, triggerOffset;
    engine::Vector3 objectPosition, objectRotation, initialScale{1, 1, 1};
    bool isChecking = false; ///< it is the next place of the route
    bool isActing = false;
    bool hasEndedStep = false; ///< it does so once everybody has climbed in
};
}
