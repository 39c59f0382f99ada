/*
 * Turns level data into live elements. A name becomes a path and then data; each entry that the
 * device can handle is placed by copying the template of its path and applying the entry's
 * transform and parameters. Loading clears the old elements before it places new ones.
 * LastLoadedLevelData stays afterwards, so that the vehicle can be created again from its entry,
 * and templates are kept across levels.
 */
#include "LevelDataManager.h"

#include "LevelElement.h"
#include "LevelElementManager.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const std::string levelFolder = "Levels";
const std::string stepFolder = levelFolder + "/steps/";
const std::string templateFolder = "Prefabs/PerLevel/";

std::string ModeFolder(GameMode gameMode) { return levelFolder + "/" + NameOf(gameMode) + "/"; }

// The entry is tested before an object exists for it. A missing parameter or one of the wrong type
// leaves None, which excludes no device; otherwise the device is ruled out at the named class too,
// not only below it.
bool IsTooSlowFor(const LevelElementSerializable& entry)
{
    auto least = Performance::DevicePerformanceClass::None;
    if (entry.ElementParameters)
        ParameterExchange(*entry.ElementParameters, ParameterExchange::Direction::Load)
            .Optional(LevelElementParameters::MinimumPerformanceClass, least);
    return least != Performance::DevicePerformanceClass::None && Performance::DevicePerformance::Instance().ClassSlowerEqual(least);
}
}

LevelDataManager& LevelDataManager::Instance() { return World::Current().Get<LevelDataManager>(); }

std::vector<std::string> LevelDataManager::GetMissions(GameMode gameMode) const
{
    std::vector<std::string> names;
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(gameMode);
    const auto configured = mode ? mode->LevelsConfig : nullptr;
    if (configured)
        for (const auto& [name, level] : *configured)
            if (level && !level->isSubLevel)
                names.push_back(name);
    // The test is for the name in the configuration, not in the result, so sublevels stay out even
    // if they have a file. With A and the sublevel B configured and files for B and C, the result
    // is A, C.
    for (const std::string& name : GetLevelList(gameMode, false))
        if (!configured || !configured->contains(name))
            names.push_back(name);
    return names;
}

std::vector<std::string> LevelDataManager::GetLevelList(GameMode gameMode, bool includeSteps) const
{
    std::vector<std::string> names = Resources().Names(ModeFolder(gameMode));
    if (includeSteps)
        for (std::string& step : Resources().Names(stepFolder))
            names.push_back(std::move(step));
    return names;
}

std::string LevelDataManager::CreateDataPath(const std::string& levelName, GameMode gameMode, bool isStep)
{
    return (isStep ? stepFolder : ModeFolder(gameMode)) + levelName;
}

std::shared_ptr<LevelData> LevelDataManager::GetLevelData(const std::string& levelName, GameMode gameMode, bool isStep) const
{
    if (!IsPlainName(levelName))
        return Log().Error("\"" + levelName + "\" is no name of a level"), nullptr;
    return LoadData<LevelData>(CreateDataPath(levelName, gameMode, isStep));
}

std::shared_ptr<LevelSettings> LevelDataManager::LoadLevel(const std::string& levelName, GameMode gameMode, VehicleType, bool isStep)
{
    return LoadLevel(GetLevelData(levelName, gameMode, isStep));
}

std::shared_ptr<LevelSettings> LevelDataManager::LoadLevel(std::shared_ptr<LevelData> data)
{
    // Stored even when null: after a failed load the old elements stay, but ReloadVehicle finds no
    // entry and returns null.
    LastLoadedLevelData = data;
    if (!data)
        return nullptr;
    LevelLoadingStarted.Raise();
    currentLevelElements.clear();
    LevelElementManager::Instance().ClearElements();
    if (data->Elements)
        for (const auto& [elementPath, entries] : *data->Elements)
            if (entries)
                for (const std::shared_ptr<LevelElementSerializable>& entry : *entries)
                    if (entry)
                        LoadLevelElement(entry, elementPath);
    LevelLoadingFinished.Raise();
    return data->Settings;
}

Handle<LevelElement> LevelDataManager::LoadLevelElement(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath)
{
    return IsTooSlowFor(*entry) ? nullptr : Place(std::move(entry), elementPath);
}

Handle<LevelElement> LevelDataManager::LoadLevelElement(const std::string& elementPath)
{
    return LoadLevelElement(std::make_shared<LevelElementSerializable>(), elementPath);
}

std::shared_ptr<Template> LevelDataManager::FindTemplate(const std::string& elementPath)
{
    const auto find = [](const std::string& path) { return Resources().Load<Template>(templateFolder + path); };
    const auto load = [&](const std::string& path) {
        std::shared_ptr<Template> found = find(path);
        if (!found)
            Log().Warning("Element not found at " + path);
        return found;
    };
    // The file's path only tells that a vehicle goes here; type and difficulty come from the
    // settings at the time of the call. The result stays out of the cache, which would return the
    // old vehicle after a change of settings.
    if (IsCarPath(elementPath) && elementPath.starts_with("Vehicles/")) // an aircraft has a path of its own
    {
        const Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
        // This lookup logs nothing, because a missing variant falls back to the one for Normal
        // difficulty; only a failure of that is logged.
        const std::shared_ptr<Template> own = find(CreateVehiclePath(chosen.VehicleType(), chosen.GameDifficulty()));
        return own ? own : load(CreateVehiclePath(chosen.VehicleType(), GameDifficulty::Normal));
    }
    // A missing template is kept as null, so it is looked up and logged only once per path.
    const auto [place, isNew] = elementInstances.try_emplace(elementPath);
    if (isNew)
        place->second = load(elementPath);
    return place->second;
}

Handle<LevelElement> LevelDataManager::Place(std::shared_ptr<LevelElementSerializable> entry, const std::string& elementPath)
{
    const std::shared_ptr<Template> model = FindTemplate(elementPath);
    Placement place; // known at creation: thousands of elements that overlap at the origin first would take minutes
    if (entry && entry->TransformValue)
        place.position = entry->TransformValue->Position();
    const Handle<SceneObject> object = model ? model->Copy(place) : nullptr;
    const Handle<LevelElement> element = object ? object->Get<LevelElement>() : nullptr;
    if (!element)
    {
        Log().Warning("Element instance not found " + elementPath);
        if (object)
            object->DestroyNow();
        return nullptr;
    }
    // TakeEntry has already destroyed the element if it fails, so such an element must not reach
    // the list.
    if (!TakeEntry(*element, std::move(entry), elementPath))
        return nullptr;
    currentLevelElements.push_back(element);
    return element;
}

void LevelDataManager::DestroyLevelElement(Handle<LevelElement> element)
{
    std::erase(currentLevelElements, element);
    element->Object().Destroy();
}

std::string LevelDataManager::CreateVehiclePath(VehicleType vehicleType, GameDifficulty gameDifficulty)
{
    return "Vehicles/" + NameOf(vehicleType) + "/" + NameOf(gameDifficulty) + "/Car";
}

// Places the first entry of the first usable car path and goes past the performance check, so that
// check cannot leave the player without a vehicle. An existing vehicle is not removed here.
Handle<LevelElement> LevelDataManager::ReloadVehicle()
{
    if (LastLoadedLevelData && LastLoadedLevelData->Elements)
        for (const auto& [elementPath, entries] : *LastLoadedLevelData->Elements)
            if (IsCarPath(elementPath) && entries && !entries->empty() && entries->front())
                return Place(entries->front(), elementPath);
    return nullptr;
}

void LevelDataManager::DestroyVehicle()
{
    // Returns at the first match, so at most one vehicle is destroyed and the loop does not go on
    // over a list that the element leaves in OnDestroy.
    for (const Handle<LevelElement>& element : LevelElementManager::Instance().Elements())
        if (IsCarPath(element->elementPath))
            return DestroyLevelElement(element);
}
}
