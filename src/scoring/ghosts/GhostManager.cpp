/*
 * Decides for each mission which ghost car exists and whether the player's own run is kept. Once
 * the player's vehicle is loaded, it replaces the old ghost, adds a recorder if one is asked for,
 * and has the new GhostPlayer load its run. The start of the game then starts recording and
 * playback, as far as the flags say so, and the end animation saves or drops the run.
 * GhostRecorder and GhostPlayer call back into Save() and LoadFromFile(), which both build their
 * path from filename() and so depend on the chosen level settings.
 */
#include "GhostManager.h"

#include "GhostElements.h"
#include "GhostPlayer.h"
#include "GhostRecorder.h"
#include "ServerConnect.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Path.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/GameFinishMonitor.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "vehicles/Vehicle.h"

using namespace engine;
using Settings::Chosen;
using namespace Trevalo;

namespace NorvelGhost
{
namespace
{
const Registered<GhostManager> registered;
const std::string templates = "Ghosts/Ghost_", packedRuns = "Ghosts/GhostsFiles/";
}

void GhostManager::Describe(Fields<GhostManager>& fields)
{
    fields.Add<&GhostManager::recordGhost, &GhostManager::recordOnStart, &GhostManager::playOnStart, &GhostManager::saveOnGameFinish,
               &GhostManager::loadGhostAssetOnStart, &GhostManager::includeLvlSpecificData>();
}

Handle<GhostManager> GhostManager::Instance() { return World::Current().Find<GhostManager>(); }

void GhostManager::OnCreate()
{
    // The handlers need the GameManager, which may be created after this component, so they are
    // connected at once if it exists and otherwise when it announces itself.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->VehicleLoaded, &GhostManager::HandleVehicleLoaded);
        On(game->GameStarted, &GhostManager::HandleGameStarted);
        On(game->EndGameAnimationStarted, &GhostManager::KeepBestRun); // the result is already saved by then
    });
}

void GhostManager::HandleVehicleLoaded()
{
    DestroyCurrentGhost(); // left over from the previous mission in the same town
    const Handle<GhostLevelElement> element = World::Current().Find<GhostLevelElement>();
    // A ghost is made if the level has an element for it or if the flag asks for one. Only without
    // an element is it placed at the player's vehicle.
    const Handle<SceneObject> ghost = element || loadGhostAssetOnStart ? MakeGhost(!element) : nullptr;
    if ((element && element->recordGhostData) || recordOnStart || recordGhost)
        currentGhostRecorder = GameManager::Instance()->Vehicle->Object().Add<GhostRecorder>();
    if (!ghost)
        return;
    TakeGhost(*ghost);
    ghostCar->leadsBy = element ? element->leadsBy : 0;
    IsLoaded = true;
    GhostLoaded.Raise();
    ghostCar->LoadGhostDataFile();
    if (element && element->delayStart > 0)
        PlayGhost(element->delayStart);
}

Handle<SceneObject> GhostManager::MakeGhost(bool atVehicle) const
{
    // The caller relies on a GhostPlayer below the returned object, so a copy that has none is
    // destroyed here and reported like a missing template.
    const Handle<SceneObject> ghost = Template::Copy(templates + NameOf(Chosen().VehicleType()));
    if (!ghost || !ghost->FindBelow<GhostPlayer>())
    {
        Log().Warning("GHOST ASSET NOT FOUND!!! " + templates + NameOf(Chosen().VehicleType()));
        if (ghost)
            ghost->DestroyNow();
        return {};
    }
    const SceneObject& vehicle = GameManager::Instance()->Vehicle->Object();
    if (atVehicle)
        ghost->SetPose(vehicle.Position(), vehicle.Rotation());
    return ghost;
}

void GhostManager::TakeGhost(SceneObject& object)
{
    DestroyCurrentGhost();
    ghostCar = object.FindBelow<GhostPlayer>();
    const Handle<Levels::GameFinishMonitor> goal = GameManager::Instance()->FinishMonitor;
    // An animal stays solid, and so does a ghost that the player has to follow to finish the
    // level.
    if (!ghostCar->isAlive && (!goal || !goal->FollowsGhost()))
        ghostCar->MakeTranslucent();
}

void GhostManager::DestroyCurrentGhost()
{
    // The GhostPlayer may sit below the root of the template's copy, so the whole tree is removed
    // and not just its own object.
    if (ghostCar)
        ghostCar->Object().Root().DestroyNow();
}

void GhostManager::LoadGhost(VehicleType vehicleType, std::shared_ptr<GhostRecordsTable> recordsTable)
{
    DestroyCurrentGhost();
    const Handle<SceneObject> ghost = Template::Copy(templates + NameOf(vehicleType));
    if (!ghost || !ghost->FindBelow<GhostPlayer>())
        return Log().Warning("Unable to load ghost for " + NameOf(vehicleType));
    TakeGhost(*ghost);
    ghostCar->LoadGhostData(std::move(recordsTable));
}

void GhostManager::PlayGhost(float delay)
{
    // With playOnStart only HandleGameStarted() may start the ghost. A ghost that is already
    // playing or has finished is left alone, so entering a trigger twice does not restart it.
    if (playOnStart || !ghostCar || ghostCar->state != GhostPlayer::State::idle)
        return;
    if (delay <= 0)
        return ghostCar->Play();
    // During the delay the ghost may be destroyed, or a trigger may start it, so both are checked
    // again when the time is up.
    After(delay, [ghost = ghostCar] {
        if (ghost && ghost->state == GhostPlayer::State::idle)
            ghost->Play();
    });
}

void GhostManager::HandleGameStarted()
{
    if (currentGhostRecorder && recordOnStart)
        currentGhostRecorder->Record();
    if (ghostCar && playOnStart)
        ghostCar->Play();
}

void GhostManager::KeepBestRun()
{
    if (!saveOnGameFinish || !currentGhostRecorder)
        return;
    const GameManager& game = *GameManager::Instance();
    const std::shared_ptr<Scoring::LevelScoreData> record = game.CurrentScoreData();
    const float best = record ? record->TimeBest : 0;
    // The stored best time already includes this run, so a new best is equal to it and not below
    // it. With an old best of 62 s, a run of 60 s makes it 60, and 60 <= 60 keeps the run; a run
    // of 65 s leaves 62 and is dropped.
    const bool isBest = best <= 0 || (game.GameResult == GameResult::Finished && game.Score->ScoredTime() <= best);
    if (isBest)
        currentGhostRecorder->Save();
    else
        currentGhostRecorder->Cancel();
}

std::shared_ptr<GhostRecordsTable> GhostManager::GetRecordedGhost() const
{
    return currentGhostRecorder ? currentGhostRecorder->GetGhostSavedData() : nullptr;
}

// Files

std::string GhostManager::docsPath() { return Files().persistentData + "/Ghosts/"; }

std::string GhostManager::filename() const
{
    const Settings::LevelSettings& level = Chosen();
    const std::string mode = NameOf(level.GameMode()) + "_";
    // The name joins the difficulty, mode, vehicle type and level, or just the mode and level
    // without includeLvlSpecificData. The difficulty is fixed to Normal, so runs of different
    // difficulties share one file.
    return "ghost_" + (includeLvlSpecificData ? NameOf(GameDifficulty::Normal) + "_" + mode + NameOf(level.VehicleType()) + "_" : mode) +
           level.LevelName();
}

void GhostManager::Save(std::span<const std::byte> dataToSave, const std::string& fileExtension, bool saveOnServer)
{
    const std::string name = filename();
    const std::optional<std::string> path = PathInside(docsPath(), name + fileExtension);
    std::string error;
    // The name contains the level's name, and a slash in it would lead to another folder, so such
    // a name is refused before anything is created.
    if (!path || name.find_first_of("/\\") != std::string::npos)
        return Log().Error("A ghost can't be saved as " + name);
    Log().Info(*path);
    if (!CreateFolder(docsPath(), &error))
        return Log().Error("The ghost could not be saved: " + error);
    Preferences().SaveBefore(*path, {dataToSave.begin(), dataToSave.end()}); // the preferences hold the best time
    if (saveOnServer)
    {
        // The upload is given a path and not the bytes, so the file has to be written completely
        // before it starts.
        Preferences().Wait();
        Once(ServerConnect::FailedWhenConnectingWithServer,
             [this](const std::string& message) { HandleFailedWhenConnectingWithServer(message); });
        ServerConnect::UploadFile(docsPath(), name, fileExtension, "application/bin");
    }
    GhostSaved.Raise();
    Log().Info("=-->FILE SAVED<--=");
}

void GhostManager::HandleFailedWhenConnectingWithServer(const std::string& message)
{
    Log().Warning("Error while uploading data " + message);
}

std::vector<std::byte> GhostManager::LoadFromFile(const std::string& fileExtension) const
{
    const std::string name = filename();
    // If the level has a ghost, only the packed run counts: when it is absent the result is empty,
    // and the player's own file is not tried instead. Packed runs are looked up without the
    // extension.
    if (World::Current().Find<GhostLevelElement>() || loadGhostAssetOnStart)
    {
        const auto packed = Resources().Load<std::vector<std::byte>>(packedRuns + name);
        if (!packed)
            Log().Info("File: " + packedRuns + name + " not exist!");
        return packed ? *packed : std::vector<std::byte>();
    }
    const std::optional<std::string> path = PathInside(docsPath(), name + fileExtension);
    Preferences().Wait(); // it may have been saved a moment ago
    std::optional<std::vector<std::byte>> bytes = path ? ReadBytes(*path) : std::nullopt;
    if (!bytes)
        Log().Info("File: " + docsPath() + name + fileExtension + " not exist!");
    return std::move(bytes).value_or(std::vector<std::byte>());
}
}
