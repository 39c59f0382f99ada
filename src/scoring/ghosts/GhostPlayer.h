#pragma once

#include "GhostRecords.h"
#include "engine/object/Component.h"

namespace engine
{
class Material;
}

namespace NorvelGhost
{
/// Visibility of a ghost, from 0 to 1. It fades where it would overlap the player's vehicle, and soon after its arrival, so that the
/// player sees the goal. `distance` is in metres between the two vehicles, `sinceArrival` in seconds.
float GhostPresence(float distance, float vehicleLength, float sinceArrival);

/// The moment of its run that a rival has reached. It stays about a second ahead of the player, and waits up to four seconds for a slow
/// one. Near the end it gives up the lead, so that the player arrives first if they are faster than the run, and only then. All values are
/// seconds of the run; `reached` is when the run was where the player is now.
float RivalTime(float elapsed, float reached, float wholeRun);

/// Plays a recorded run by the mission's clock, so a rewind takes the ghost back too.
class GhostPlayer : public engine::Component
{
public:
    enum class State
    {
        idle = 0,
        play = 1,
        finish = 2, ///< it stands at the end of its run
    };

    engine::Handle<engine::SceneObject> bodyTrans;
    std::vector<engine::Handle<engine::SceneObject>> wheelsTrans; ///< the front ones first; at most 4
    bool isAlive = false;                                         ///< an animal, which is never translucent
    bool staysNear = false; ///< a rival, which stays close to the player up to the last part of the way
    float leadsBy = 0;      ///< metres that it stays ahead of the player, who is to follow it; 0: it keeps to its own time

    engine::Event<> PlaybackStarted;
    /// Raised when the clock reaches the end of the run, and again if that happens after a rewind.
    engine::Event<> PlaybackEnded;

    static void Describe(engine::Fields<GhostPlayer>& fields);

    State state = State::idle;
    std::shared_ptr<GhostRecordsTable> loadedGhostData;

    /// Loads the run of the chosen level. False when there is none.
    bool LoadGhostDataFile();
    void LoadGhostData(std::shared_ptr<GhostRecordsTable> table);
    /// Does nothing without a run.
    void Play();
    /// Makes the ghost translucent and intangible, to tell it from a real vehicle.
    void MakeTranslucent();
    /// Whether the player is farther along the run than the ghost.
    bool IsOvertaken() const;

    const std::vector<std::shared_ptr<GhostRecord>>& Records() const { return ghostData; }

protected:
    void OnUpdate() override;

private:
    /// A moment between two records. `progress` is from 0 to 1.
    struct Moment
    {
        const GhostRecord& from;
        const GhostRecord& to;
        float progress;
    };
    Moment MomentAt(float time) const;
    void Show(const Moment& moment);
    float EndTime() const;
    void KeepToPlayer();
    float TimeAheadOfPlayer() const;
    bool HidesPlayer() const;
    void Fade();
    void ShowParts(bool shown) const;

    GhostRecordsTable::Records ghostData;
    std::vector<std::shared_ptr<engine::Material>> clearMaterials; ///< empty unless the ghost is translucent
    float presence = 0;                                            ///< visibility of a translucent ghost, from 0 to 1
    float lead = 0;                                                ///< seconds that a rival or a leading ghost is ahead of the clock
    bool ghostDataWithoutFrameTime = false;                        ///< the records have no times, and are spread evenly over the run
};
void Describe(engine::Names<GhostPlayer::State>& names);
}
