#pragma once

#include "base/records/DataManagers.h"
#include "engine/object/Event.h"
#include "mission/level/LevelData.h"

namespace engine
{
class Template;
}

namespace Trevalo::Levels
{
class NestedLevelElement;

/// Loads sceneries from files, for a game scene that was started without the scene of its scenery.
class SceneryDataManager : public DataManagement::BinaryResourcesDataManager
{
public:
    static SceneryDataManager& Instance();

    engine::Event<> SceneryLoadingStarted;
    engine::Event<> SceneryLoadingFinished;

    std::shared_ptr<ScenerySettings> LoadScenery(const std::string& sceneryName);
    std::shared_ptr<ScenerySettings> LoadScenery(const std::shared_ptr<SceneryData>& data);
    /// None when it is missing or damaged.
    std::shared_ptr<SceneryData> GetSceneryData(const std::string& sceneryName) const;
    std::vector<std::string> GetSceneryList() const;

    void ClearElements();
    std::shared_ptr<engine::Template> CreateElementInstance(const std::string& elementPath) const;
    /// Null when the entry is invalid, which is logged.
    engine::Handle<NestedLevelElement> LoadSceneryElement(const LevelElementSerializable& entry, const engine::Template& element,
                                                          const std::string& elementPath);
    static std::vector<engine::Handle<NestedLevelElement>> GetAllElements();
    void DestroySceneryElement(engine::Handle<NestedLevelElement> element);

private:
    std::vector<engine::Handle<NestedLevelElement>> currentLevelElements;
};
}
