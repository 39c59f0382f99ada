/*
 * Builds a scenery from its data file: the elements in the world are cleared, then each element
 * path gives one template, which is copied for every entry listed under it. Loading by name reads
 * the data and hands it to the other overload, which raises the events around the work. Elements
 * made here are also kept in a list, which clearing and destroying keep up to date.
 */
#include "SceneryDataManager.h"

#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "mission/level/LevelElement.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const std::string sceneryFolder = "Sceneries";
const std::string templateFolder = "Prefabs/Common/";
}

SceneryDataManager& SceneryDataManager::Instance() { return World::Current().Get<SceneryDataManager>(); }

std::vector<std::string> SceneryDataManager::GetSceneryList() const { return Resources().Names(sceneryFolder); }

std::shared_ptr<SceneryData> SceneryDataManager::GetSceneryData(const std::string& sceneryName) const
{
    // The name becomes part of a resource path, so one that isn't plain is refused before anything
    // is loaded.
    if (!IsPlainName(sceneryName))
        return nullptr;
    std::shared_ptr<SceneryData> data = LoadData<SceneryData>(sceneryFolder + "/" + sceneryName);
    if (data && data->Settings)
        data->Settings->Name = sceneryName;
    return data;
}

std::shared_ptr<ScenerySettings> SceneryDataManager::LoadScenery(const std::string& sceneryName)
{
    Log().Info("Loading Scenery " + sceneryName);
    return LoadScenery(GetSceneryData(sceneryName));
}

std::shared_ptr<ScenerySettings> SceneryDataManager::LoadScenery(const std::shared_ptr<SceneryData>& data)
{
    // Without data, nothing is cleared and neither event is raised, so the present scenery stays.
    // Null can also come back after a full load, when the data has no settings.
    if (!data)
        return nullptr;
    SceneryLoadingStarted.Raise();
    ClearElements();
    if (data->Elements)
        for (const auto& [elementPath, entries] : *data->Elements)
        {
            const std::shared_ptr<Template> element = CreateElementInstance(elementPath);
            if (!element)
                Log().Warning("Element type from scenery data does not exist: " + elementPath);
            else if (entries)
                for (const std::shared_ptr<LevelElementSerializable>& entry : *entries)
                    if (entry)
                        LoadSceneryElement(*entry, *element, elementPath);
        }
    SceneryLoadingFinished.Raise();
    return data->Settings;
}

void SceneryDataManager::ClearElements()
{
    // The list goes first, as the loop destroys every element found in the world, including those
    // that were never in the list.
    currentLevelElements.clear();
    for (const Handle<NestedLevelElement>& element : GetAllElements())
        if (element) // null if it was destroyed along with its parent
            element->Object().DestroyNow();
}

std::shared_ptr<Template> SceneryDataManager::CreateElementInstance(const std::string& elementPath) const
{
    std::shared_ptr<Template> element = Resources().Load<Template>(templateFolder + elementPath);
    // The component has to sit on the template's first root, because LoadSceneryElement uses it on
    // each copy without checking.
    if (element && element->tree.Roots().front()->Get<NestedLevelElement>())
        return element;
    Log().Warning("Scenery element not found");
    return nullptr;
}

Handle<NestedLevelElement> SceneryDataManager::LoadSceneryElement(const LevelElementSerializable& entry, const Template& element,
                                                                  const std::string& elementPath)
{
    const Handle<NestedLevelElement> made = element.Copy()->Get<NestedLevelElement>();
    // An entry that is refused never enters the list.
    if (!TakeEntry(*made, entry, elementPath))
        return nullptr;
    currentLevelElements.push_back(made);
    return made;
}

std::vector<Handle<NestedLevelElement>> SceneryDataManager::GetAllElements() { return World::Current().FindAll<NestedLevelElement>(); }

void SceneryDataManager::DestroySceneryElement(Handle<NestedLevelElement> element)
{
    // The parameter is a copy of the handle, so it still names the element after the list has
    // dropped its own.
    std::erase(currentLevelElements, element);
    element->Object().Destroy();
}
}
