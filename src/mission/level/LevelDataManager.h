#pragma once

#include "LevelData.h"
#include "base/records/DataManagers.h"
#include "engine/object/Event.h"

namespace engine
{
class Template;
}

namespace Trevalo::Levels
{
class LevelElement;

/// Loads levels and creates their elements.
class LevelDataManager : public DataManagement::BinaryResourcesDataManager
{
public:
    static LevelDataManager& Instance();

    engine::Event<> LevelLoadingStarted;
    engine::Event<> LevelLoadingFinished;

    /// Null after a level that could not be read.
    std::shared_ptr<LevelData> LastLoadedLevelData;

    /// All missions of a mode, in the order of their indices: those that the configuration names, whether there is a file for
    /// them or not, and any others after them.
    std::vector<std::string> GetMissions(GameMode gameMode) const;
    /// The levels that have a file. With `includeSteps`, the steps of longer levels follow.
    std::vector<std::string> GetLevelList(GameMode gameMode, bool includeSteps) const;
    static std::string CreateDataPath(const std::string& levelName, GameMode gameMode, bool isStep);
    /// Null if the file is missing or damaged.
    std::shared_ptr<LevelData> GetLevelData(const std::string& levelName, GameMode gameMode, bool isStep) const;

    /// Replaces all existing elements. `vehicleType` is ignored: the vehicle comes from GameSettings.
    std::shared_ptr<LevelSettings> LoadLevel(const std::string& levelName, GameMode gameMode, VehicleType vehicleType, bool isStep);
    /// Without data, the existing elements stay.
    std::shared_ptr<LevelSettings> LoadLevel(std::shared_ptr<LevelData> data);

    /// Null if the device is too slow for the element, or if the element is faulty, which is logged.
    engine::Handle<LevelElement> LoadLevelElement(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath);
    engine::Handle<LevelElement> LoadLevelElement(const std::string& elementPath);
    void DestroyLevelElement(engine::Handle<LevelElement> element);

    static bool IsCarPath(std::string_view elementPath) { return elementPath.ends_with("/Car"); }
    static std::string CreateVehiclePath(VehicleType vehicleType, GameDifficulty gameDifficulty);
    /// Creates the player's vehicle again, at its start.
    engine::Handle<LevelElement> ReloadVehicle();
    void DestroyVehicle();

private:
    std::shared_ptr<engine::Template> FindTemplate(const std::string& elementPath);
    engine::Handle<LevelElement> Place(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath);

    std::map<std::string, std::shared_ptr<engine::Template>> elementInstances; ///< templates by path; null for missing ones
    std::vector<engine::Handle<LevelElement>> currentLevelElements;
};
}
