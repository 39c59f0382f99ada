#pragma once

#include "GhostRecords.h"
#include "engine/object/Component.h"

namespace engine
{
class Material;
}

namespace NorvelGhost
{
/// How clearly an earlier run is seen, from 0 to 1: not where it would lie over the player's vehicle, and not for long after it
/// has arrived, where the player wants to see the goal. In metres between both, and seconds.
float GhostPresence(float distance, float vehicleLength, float sinceArrival);

/// Where in its run a rival is who lets nobody get away, and waits some seconds for who hesitates: a boat length or two ahead, until
/// the last part of the way, where the player overtakes if he is faster than the run. Whoever arrives within its time is first, and
/// nobody else. All in seconds of the run; reached: when it was where the player is.
float RivalTime(float elapsed, float reached, float wholeRun);

/// Shows a recorded run: at every moment of the mission its vehicle stands where it stood then. When the clock is turned
/// back, so is the ghost.
class GhostPlayer : public engine::Component
{
public:
    enum class State
    {
        idle = 0,
        play = 1,
        finish = 2, ///< it stands at its last place
    };

    engine::Handle<engine::SceneObject> bodyTrans;
    std::vector<engine::Handle<engine::SceneObject>> wheelsTrans; ///< the front ones first; at most 4
    bool isAlive = false;                                         ///< an animal: one never sees through it
    bool staysNear = false; ///< a rival, whom the player has beside him up to the last part of the way
    float leadsBy = 0;      ///< metres that it stays ahead of the player, who is to follow it; 0: it keeps to its own time

    engine::Event<> PlaybackStarted;
    /// The clock has reached the last record. After a rewind it comes again.
    engine::Event<> PlaybackEnded;

    static void Describe(engine::Fields<GhostPlayer>& fields);

    State state = State::idle;
    std::shared_ptr<GhostRecordsTable> loadedGhostData;

    /// The run of the chosen level. False when there is none.
    bool LoadGhostDataFile();
    void LoadGhostData(std::shared_ptr<GhostRecordsTable> table);
    /// Nothing starts without a run.
    void Play();
    /// One sees and drives through it, and knows it from a vehicle that is there.
    void MakeTranslucent();
    /// The player is farther on its way than it is.
    bool IsOvertaken() const;

    const std::vector<std::shared_ptr<GhostRecord>>& Records() const { return ghostData; }

protected:
    void OnUpdate() override;

private:
    /// Between two records, and how far.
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
    std::vector<std::shared_ptr<engine::Material>> clearMaterials; ///< none: one doesn't see through it
    float presence = 0;                                            ///< of a clear one
    float lead = 0;                                                ///< seconds of its run that a rival, or who leads, is before the clock
    bool ghostDataWithoutFrameTime = false;                        ///< its records share the run's time evenly
};
void Describe(engine::Names<GhostPlayer::State>& names);
}
