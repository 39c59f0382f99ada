// Recorders for elements whose state changes during a mission, so that a rewind restores it. Only templates name these classes.
#include "engine/physics/Collider.h"
#include "levels/TriggerZoneFinish.h"
#include "levels/things/Obstacle.h"
#include "mission/GameManager.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "navigation/Checkpoint.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/PointOfInterest.h"
#include "navigation/WaypointManager.h"
#include "scoring/comfort/ComfortPoints.h"
#include "scoring/drift/PointsManager.h"
#include "scoring/pickups/Pickup.h"
#include "traffic/town/TrafficGroupTrigger.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Base of recorders for triggers that the vehicle enters.
class EntryRecorder : public IntervalFrameRecorder
{
public:
    /// Physics doesn't report a vehicle as entering again if it was inside before the rewind, unless the trigger was disabled in between.
    void StopRewind(float time) override
    {
        // Goes first, so that the checks below see the trigger as the base class leaves it.
        IntervalFrameRecorder::StopRewind(time);
        const Handle<Waypoints::Waypoint> place = Get<Waypoints::Waypoint>();
        const Handle<Collider> trigger = Get<Collider>();
        // A disabled trigger has to stay so, and the two steps below would end by enabling it.
        if (!trigger || !trigger->IsEnabled() || (place && place->IsStop())) // a stop would count the vehicle twice
            return;
        trigger->SetEnabled(false);
        trigger->SetEnabled(true);
    }
};

// Records whether the trigger was visited. The flag is listed as a plain member, with no setter in
// between.
class TrafficGroupTriggerStateRecorder : public EntryRecorder
{
protected:
    void ListValues() override
    {
        const Handle<Traffic_v2::TrafficGroupTrigger> trigger = Get<Traffic_v2::TrafficGroupTrigger>();
        Changes<&Traffic_v2::TrafficGroupTrigger::wasVisited>(*trigger);
        RestUntil(trigger->Changed);
    }
};

// Records two things about the finish: whether it was visited, and whether its collider is
// enabled. They are listed apart, as either can change without the other.
class TriggerZoneFinishStateRecorder : public EntryRecorder
{
protected:
    void ListValues() override
    {
        const Handle<Levels::TriggerZoneFinish> zone = Get<Levels::TriggerZoneFinish>();
        Changes([zone] { return zone->WasVisited(); },
                [zone](bool visited) {
                    // An equal value is skipped, so that the setter's effects come only with a
                    // real change.
                    if (visited != zone->WasVisited())
                        zone->SetWasVisited(visited); // shows or hides the alarm
                });
        const Handle<Collider> trigger = Get<Collider>();
        Changes([trigger] { return trigger->IsEnabled(); }, [trigger](bool enabled) { trigger->SetEnabled(enabled); });
    }
};

// Shared by the places that have a public IsVisited flag and can be enabled or disabled; T must
// offer both.
template <class T>
class VisitRecorder : public EntryRecorder
{
protected:
    void ListValues() override
    {
        const Handle<T> place = Get<T>();
        Changes([place] { return place->IsVisited; },
                [place](bool visited) {
                    // The exchange stores the new flag and returns the old one. So the manager
                    // hears of real changes only, and finds the new flag already in place when it
                    // does.
                    if (std::exchange(place->IsVisited, visited) != visited)
                        Waypoints::WaypointManager::Instance()->WaypointStateChanged();
                });
        Changes([place] { return place->IsEnabled(); }, [place](bool enabled) { place->SetEnabled(enabled); });
    }
};

// An empty subclass gives this form of the template a class of its own, which is registered at the
// end.
class WaypointStateRecorder : public VisitRecorder<Waypoints::Waypoint>
{
};

class CheckpointStateRecorder : public VisitRecorder<Waypoints::Checkpoint>
{
};

// Adds the progress of an emergency checkpoint to what a visited place records: whether it is
// finished, and how much of it is done.
class EmergencyCheckpointStateRecorder : public VisitRecorder<EmergencyCheckpoint>
{
protected:
    void ListValues() override
    {
        // This override replaces the inherited list, so without this call the visited flag and the
        // enabled state would not be recorded.
        VisitRecorder::ListValues();
        const Handle<EmergencyCheckpoint> place = Get<EmergencyCheckpoint>();
        // Both values are read from members but put back through setters.
        Changes([place] { return place->isFinished; }, [place](bool finished) { place->SetFinished(finished); });
        Changes([place] { return place->percentFinished; }, [place](float part) { place->SetPercentFinished(part); });
    }
};

class PointOfInterestRecorder : public EntryRecorder
{
protected:
    // Replaces the base class's answer, so this recorder counts as switched on whatever that would
    // have said.
    bool IsSwitchedOn() const override { return true; }
    void ListValues() override
    {
        const Handle<PointOfInterest> point = Get<PointOfInterest>();
        Changes([point] { return point->IsVisited(); },
                [point](bool visited) {
                    // Without this check, a value that is set again could give or take the bonus a
                    // second time.
                    if (visited != point->IsVisited())
                        point->SetVisited(visited); // gives or takes its time bonus, too
                });
        RestUntil(point->Changed);
    }
};

// Records whether the obstacle has fallen, and puts it back through the setter rather than by
// writing a member.
class AnimatedObstacleStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        const Handle<Levels::AnimatedObstacle> obstacle = Get<Levels::AnimatedObstacle>();
        Changes<&Levels::AnimatedObstacle::HasFallen, &Levels::AnimatedObstacle::SetHasFallen>(*obstacle);
        RestUntil(obstacle->Changed);
    }
};

/// Also restores the parts that burst or fly off when the pickup is taken.
class PickupStateRecorder : public EntryRecorder
{
protected:
    void ListValues() override
    {
        // Starts afresh, so that listing the values again doesn't leave parts in the list twice.
        parts.clear();
        // Keeps how the objects of the pickup look at this moment. This is the state to which a
        // rewind returns them, so the values must be listed while the pickup is still whole.
        Object().Visit([this](SceneObject& part) {
            return parts.push_back({&part, part.IsActiveSelf(), part.LocalPosition(), part.LocalScale()}), false;
        });
        const Handle<Pickup> pickup = Get<Pickup>();
        Changes([pickup] { return pickup->IsTaken(); },
                [this, pickup](bool taken) {
                    // Nothing is touched if the state is the same already, or if the pickup is
                    // taken for good: such a pickup stays taken through a rewind.
                    if (taken == pickup->IsTaken() || pickup->IsTakenForGood())
                        return;
                    // The parts go back before the flag is set. What SetTaken does to them
                    // therefore comes last and isn't overwritten by the older state.
                    for (const Part& part : parts)
                    {
                        part.object->SetActive(part.isActive);
                        part.object->SetLocalPosition(part.position);
                        part.object->SetLocalScale(part.scale);
                    }
                    pickup->SetTaken(taken);
                });
        RestUntil(pickup->Changed);
    }

private:
    // One object of the pickup, with its active state, position and scale in relation to its
    // parent.
    struct Part
    {
        Handle<SceneObject> object;
        bool isActive;
        Vector3 position;
        Vector3 scale;
    };
    std::vector<Part> parts;
};

// Records the comfort points together with the marks for bonuses granted. If only the points went
// back, a bonus earned in the rewound stretch would be lost, yet still count as granted.
class ComfortStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        using Comfort = Scoring::ComfortPoints;
        Changes<&Comfort::currentPoints, &Comfort::SeatbeltBonusGranted, &Comfort::HeadLightsBonusGranted, &Comfort::WipersBonusGranted,
                &Comfort::DoorsOpened>(*Get<Comfort>());
    }
};

/// Takes back the points, or the player could earn them in the same curve again and again.
class DriftStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&PointsManager::run>(*Get<PointsManager>()); }
};

/// A rewind takes back time penalties, too.
class PenaltyStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&GameManager::PenaltyTime>(*Get<GameManager>()); }
};

// The two shared bases, EntryRecorder and VisitRecorder, are left out, as they only serve the
// classes listed here. A new recorder has to be added to this list to be registered.
const Registered<AnimatedObstacleStateRecorder, ComfortStateRecorder, DriftStateRecorder, PenaltyStateRecorder, PickupStateRecorder,
                 TrafficGroupTriggerStateRecorder, TriggerZoneFinishStateRecorder, WaypointStateRecorder, CheckpointStateRecorder,
                 EmergencyCheckpointStateRecorder, PointOfInterestRecorder>
    registered;
}
}
