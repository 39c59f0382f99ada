/*
 * Samples the pose of the vehicle it is attached to, and turns the samples into a table for
 * GhostManager to store. Record() has to come first: Save() and Cancel() do nothing in another
 * state. Records are stamped with the mission's clock, while the sampling interval follows the
 * game's time.
 */
#include "GhostRecorder.h"

#include "GhostManager.h"
#include "base/records/Serializer.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;
using namespace Trevalo;

namespace NorvelGhost
{
namespace
{
const Registered<GhostRecorder> registered;
constexpr float stepDeltaTime = 0.1f; // seconds
}

void GhostRecorder::OnCreate()
{
    ghostData.reserve(mostRecords);
    Log().Info("ghostData.Length = " + std::to_string(mostRecords) + ", name = " + Object().Name());
    // Wheels 0 and 2 stand for the front and the rear. With fewer than three wheels the list stays
    // empty, and the records hold only the body.
    if (const Handle<Axles> axles = Get<Axles>(); axles && axles->NumberOfAllWheels() >= 3)
        wheelsTrans = {axles->allWheels[0]->model, axles->allWheels[2]->model};
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, [this] {
            // The clock has gone back, so later records are dropped; otherwise the times would no
            // longer ascend, and Playable() would reject the whole run.
            std::erase_if(ghostData, [now = GameManager::Instance()->ElapsedTime](const auto& record) { return record->FrameTime > now; });
        });
}

void GhostRecorder::OnLateUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (nextUpdateTime >= GameTime().Now())
        return;
    // Counted from now and not from the previous due time, so a slow frame is not made up for by
    // extra records. With frames of 0.04 s the records are 0.12 s apart.
    nextUpdateTime = GameTime().Now() + stepDeltaTime;
    // Leaves room for the final record, which Save() adds.
    if (state == State::record && game && game->IsGameStarted && !GameStateRecorder::IsTurningBack() && ghostData.size() + 1 < mostRecords)
        AddRecord();
}

void GhostRecorder::AddRecord()
{
    const auto record = std::make_shared<GhostRecord>(Position(), Rotation(), GameManager::Instance()->ElapsedTime);
    for (const Handle<SceneObject>& wheel : wheelsTrans)
        if (wheel)
            record->AddWheel(wheel->LocalRotation());
    ghostData.push_back(record);
}

void GhostRecorder::Cancel()
{
    if (state == State::record)
        state = State::idle;
}

void GhostRecorder::Save(bool saveOnServer)
{
    if (state != State::record)
        return;
    // Changed first, so that OnLateUpdate() adds nothing after the final record, which marks the
    // exact end of the run.
    state = State::end_record;
    AddRecord();
    SaveToFile(saveOnServer);
}

std::shared_ptr<GhostRecordsTable> GhostRecorder::GetGhostSavedData() const
{
    const GameManager& game = *GameManager::Instance();
    // Unlike the saved file, this time includes the penalty, and it can be asked for without
    // saving.
    return std::make_shared<GhostRecordsTable>(int(ghostData.size()), ghostData, game.ElapsedTime + game.PenaltyTime);
}

void GhostRecorder::SaveToFile(bool saveOnServer)
{
    recordsToSave = std::make_shared<GhostRecordsTable>(int(ghostData.size()), ghostData, GameManager::Instance()->ElapsedTime);
    const std::vector<std::byte> bytes = DataManagement::Serializer::Serialize(*recordsToSave);
    if (const Handle<GhostManager> manager = GhostManager::Instance(); manager && !bytes.empty())
        manager->Save(bytes, ".bin", saveOnServer);
}
}
