#pragma once

#include "GhostRecords.h"
#include "engine/object/Component.h"

#include <span>

enum class VehicleType;

namespace NorvelGhost
{
class GhostPlayer;
class GhostRecorder;

/// Records the player's runs, keeps the best one of each level, and plays the game's own recorded runs. One per game scene.
class GhostManager : public engine::Component
{
public:
    engine::Event<> GhostSaved;
    engine::Event<> GhostLoaded; ///< the ghost car exists; its run is loaded next

    engine::Handle<GhostRecorder> currentGhostRecorder;
    engine::Handle<GhostPlayer> ghostCar;
    bool recordGhost = false;           ///< adds a recorder to the player's vehicle
    bool recordOnStart = false;         ///< adds one that records from the start of the mission
    bool playOnStart = false;           ///< the ghost starts with the mission, and only then
    bool saveOnGameFinish = false;      ///< saves the run if it was the best one so far
    bool loadGhostAssetOnStart = false; ///< loads a ghost even if the level has no GhostLevelElement
    bool includeLvlSpecificData = true; ///< keeps a separate file for each vehicle type
    bool IsLoaded = false;

    static void Describe(engine::Fields<GhostManager>& fields);
    static engine::Handle<GhostManager> Instance();

    void PlayGhost(float delay = 0); ///< seconds
    /// Replaces the current ghost.
    void LoadGhost(::VehicleType vehicleType, std::shared_ptr<GhostRecordsTable> recordsTable);
    void DestroyCurrentGhost();
    /// None without a recorder.
    std::shared_ptr<GhostRecordsTable> GetRecordedGhost() const;

    static std::string docsPath();
    std::string filename() const;
    void Save(std::span<const std::byte> dataToSave, const std::string& fileExtension, bool saveOnServer);
    /// Loads the player's own best run, or the game's recorded run if the level has a ghost. Empty when there is none.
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
