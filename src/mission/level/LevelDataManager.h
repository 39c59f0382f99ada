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

/// Reads the files of levels and makes their elements live.
class LevelDataManager : public DataManagement::BinaryResourcesDataManager
{
public:
    static LevelDataManager& Instance();

    engine::Event<> LevelLoadingStarted;
    engine::Event<> LevelLoadingFinished;

    /// What was loaded last; none after a level that could not be read.
    std::shared_ptr<LevelData> LastLoadedLevelData;

    /// All missions of a mode, in the order of their indices: those that the configuration names, whether there is a file for
    /// them or not, and any others after them.
    std::vector<std::string> GetMissions(GameMode gameMode) const;
    /// Those that can be played; the steps of longer levels follow if asked for.
    std::vector<std::string> GetLevelList(GameMode gameMode, bool includeSteps) const;
    static std::string CreateDataPath(const std::string& levelName, GameMode gameMode, bool isStep);
    /// None when it is missing or damaged.
    std::shared_ptr<LevelData> GetLevelData(const std::string& levelName, GameMode gameMode, bool isStep) const;

    /// In place of all elements there are. The vehicle comes from the player's choice of a level.
    std::shared_ptr<LevelSettings> LoadLevel(const std::string& levelName, GameMode gameMode, VehicleType vehicleType, bool isStep);
    /// No data: the elements stay.
    std::shared_ptr<LevelSettings> LoadLevel(std::shared_ptr<LevelData> data);

    /// Empty when this machine is too slow for it, or when something about it is wrong; that is logged.
    engine::Handle<LevelElement> LoadLevelElement(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath);
    engine::Handle<LevelElement> LoadLevelElement(const std::string& elementPath);
    void DestroyLevelElement(engine::Handle<LevelElement> element);

    static bool IsCarPath(std::string_view elementPath) { return elementPath.ends_with("/Car"); }
    static std::string CreateVehiclePath(VehicleType vehicleType, GameDifficulty gameDifficulty);
    /// The player's vehicle, once more, at its start.
    engine::Handle<LevelElement> ReloadVehicle();
    void DestroyVehicle();

private:
    std::shared_ptr<engine::Template> FindTemplate(const std::string& elementPath);
    engine::Handle<LevelElement> Place(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath);

    std::map<std::string, std::shared_ptr<engine::Template>> elementInstances; ///< also the missing ones
    std::vector<engine::Handle<LevelElement>> currentLevelElements;
};
}
