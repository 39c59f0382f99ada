#pragma once

#include "LevelData.h"
#include "engine/data/Log.h"
#include "mission/performance/DevicePerformance.h"

namespace engine
{
class Collider;
}

namespace Trevalo::Levels
{
enum class LevelElementParameters
{
    MinimumPerformanceClass = 0,
};
void Describe(engine::Names<LevelElementParameters>& names);

/// Base of everything that the file of a level places: goals, starts, pickups, triggers, obstacles.
class LevelElement : public SerializableTransform
{
public:
    Performance::DevicePerformanceClass disabledPerformanceClass = Performance::DevicePerformanceClass::None;
    std::string elementPath; ///< of its template
    engine::Event<> Changed; ///< it was visited, taken or knocked over, or this was undone

    /// The element as an entry of a file. The entry shares the element's parameters.
    std::shared_ptr<LevelElementSerializable> ElementSerializable();
    /// Applies the position and parameters of a file's entry.
    void SetElementSerializable(std::shared_ptr<LevelElementSerializable> entry);

    const std::vector<engine::Handle<engine::Collider>>& Colliders() const { return colliders; }
    void GetColliders();
    void SetCollidersState(bool enabled);

    void ResetTransformToDefault(); ///< to where the file placed it
    /// Restores the state at the start of the level.
    virtual void ResetObjectState();

protected:
    void OnCreate() override;
    void OnDestroy() override;

    /// Lists the element's own parameters, for loading as well as for saving.
    virtual void ExchangeParameters(ParameterExchange&) {}
    virtual void ElementParametersSaving();
    virtual void ElementParametersLoaded();

    std::shared_ptr<LevelElementSerializable> elementSerializable; ///< null if no file placed it
    std::shared_ptr<ElementParameters> elementParameters;

private:
    std::vector<engine::Handle<engine::Collider>> colliders;
};

/// Base of the elements of a scenery, which belong to the world and not to a mission.
class NestedLevelElement : public SerializableTransform
{
public:
    std::string elementPath;

    std::shared_ptr<LevelElementSerializable> ElementSerializable();
    void SetElementSerializable(const LevelElementSerializable& entry);

    virtual void ResetObjectState() {}

protected:
    void OnCreate() override;
    void OnDestroy() override;

    /// Lists the element's own parameters, for loading as well as for saving.
    virtual void ExchangeParameters(ParameterExchange&) {}

    std::shared_ptr<ElementParameters> elementParameters;
};

/// Applies a file's entry to a new element. If that fails, logs the error and destroys the element.
template <class Element, class Entry>
bool TakeEntry(Element& element, Entry&& entry, const std::string& elementPath)
{
    try
    {
        element.SetElementSerializable(std::forward<Entry>(entry));
        element.elementPath = elementPath;
        return true;
    }
    catch (const std::exception& error)
    {
        engine::Log().Error("The element " + elementPath + " is left out: " + error.what());
        element.Object().DestroyNow();
        return false;
    }
}
}
