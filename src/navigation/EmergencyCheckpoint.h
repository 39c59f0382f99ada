#pragma once

#include "Waypoint.h"
#include "engine/physics/TouchedColliders.h"

namespace engine
{
class Template;
}

namespace Trevalo
{
/// A waypoint where the vehicle stands still while its crew works, such as at a fire. Counts as visited once the work is finished, which
/// can also end a step or the mission.
class EmergencyCheckpoint : public Waypoints::Waypoint
{
public:
    static inline engine::Event<EmergencyCheckpoint&> ActionStarted;
    static inline engine::Event<EmergencyCheckpoint&> ActionStopped;
    static inline engine::Event<EmergencyCheckpoint&> ActionFinished;

    engine::Handle<engine::SceneObject> emergencyObject; ///< what the crew works at, such as a fire; shrinks as the work proceeds
    engine::Handle<engine::SceneObject> takenAlong; ///< place of people who wait for the vehicle and board it in the end; may be missing
    std::string people = "woman";                   ///< template names of those people, separated by spaces
    bool isByBoat = false;                          ///< they wait at the water, and wear life vests
    std::shared_ptr<engine::Template> infoObj;      ///< hangs over the place until the work begins; may be missing
    std::string infoText = "STOP HERE TO PUT OUT FIRE";
    float maxRequiredVelocity = 5; ///< metres a second
    float actionSpeed = 1;         ///< at 1 it takes ten seconds
    bool isStepEnd = false;
    float percentFinished = 0; ///< 0 to 1
    bool isFinished = false;

    // For the rewind.
    void SetPercentFinished(float value);
    void SetFinished(bool value);

    static void Describe(engine::Fields<EmergencyCheckpoint>& fields);

    bool IsVehicleInside() const override { return !vehicleParts.IsEmpty(); }
    /// Directions for a vehicle just beside or past the place that doesn't touch it; else empty.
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
    std::vector<engine::Handle<engine::SceneObject>> waiting; ///< the people to take along, also once they are aboard
    engine::TouchedColliders vehicleParts;
    engine::Vector3 triggerSize, triggerOffset;
    engine::Vector3 objectPosition, objectRotation, initialScale{1, 1, 1};
    bool isChecking = false; ///< it is the next waypoint
    bool isActing = false;
    bool hasEndedStep = false; ///< EndStep has run, normally once everybody has climbed in
};
}
