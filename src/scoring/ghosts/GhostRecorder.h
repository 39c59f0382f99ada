#pragma once

#include "GhostRecords.h"
#include "engine/object/Component.h"

namespace NorvelGhost
{
/// Records the position of the player's vehicle ten times a second. A rewind deletes the records of the time that it takes back.
class GhostRecorder : public engine::Component
{
public:
    static constexpr int mostRecords = 6000; ///< ten minutes

    enum class State
    {
        idle = 0,
        record = 1,
        end_record = 2, ///< saved
    };

    State state = State::idle;
    std::shared_ptr<GhostRecordsTable> recordsToSave; ///< the last one that was saved

    void Record() { state = State::record; }
    void Cancel();
    void Save(bool saveOnServer = false);
    std::shared_ptr<GhostRecordsTable> GetGhostSavedData() const;

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void AddRecord();
    void SaveToFile(bool saveOnServer);

    GhostRecordsTable::Records ghostData;
    std::vector<engine::Handle<engine::SceneObject>> wheelsTrans; ///< a front one and a rear one, or none
    float nextUpdateTime = 0;
};
}
