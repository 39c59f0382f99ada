#pragma once

#include "GhostRecords.h"
#include "engine/object/Component.h"

enum class VehicleType;

namespace NorvelGhost
{
class GhostPlayer;
class GhostRecorder;

/// Records the player's runs, keeps the best one of each level, and lets a recorded run of the game's own drive along. One
/// in a game scene.
class GhostManager : public engine::Component
{
public:
    engine::Event<> GhostSaved;
    engine::Event<> GhostLoaded; ///< there is a ghost car

    engine::Handle<GhostRecorder> currentGhostRecorder;
    engine::Handle<GhostPlayer> ghostCar;
    bool recordGhost = false;           ///< a recorder waits on the player's vehicle
    bool recordOnStart = false;         ///< and records from the start of the mission
    bool playOnStart = false;           ///< then the ghost starts with the mission, and by nothing else
    bool saveOnGameFinish = false;      ///< when the run was the best one so far
    bool loadGhostAssetOnStart = false; ///< a ghost also where the level has no element for it
    bool includeLvlSpecificData = true; ///< each kind of vehicle has its own file
    bool IsLoaded = false;

    static void Describe(engine::Fields<GhostManager>& fields);
    static engine::Handle<GhostManager> Instance();

    void PlayGhost(float delay = 0); ///< seconds
    /// In place of the ghost that there is.
    void LoadGhost(::VehicleType vehicleType, std::shared_ptr<GhostRecordsTable> recordsTable);
    void DestroyCurrentGhost();
    /// None without a recorder.
    std::shared_ptr<GhostRecordsTable> GetRecordedGhost() const;

    static std::string docsPath();
    std::string filename() const;
    void Save(std::span<const std::byte> dataToSave, const std::string& fileExtension, bool saveOnServer);
    /// Of the player's own runs, or of the game's where the level asks for a ghost; empty when there is none.
    std::vector<std::byte> LoadFromFile(const std::string& fileExtension) const;

protected:
    void OnCreate() override;

private:
    void HandleVehicleLoaded();
    void HandleGameStarted();
    void KeepBestRun();
    engine::Handle<engine::SceneObject> MakeGhost(bool atVehicle) const;
    void TakeGhost(engine::SceneObject& object);
    void HandleFailedWhenConnectingWithServer(const std::string& message);
};
}
