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
    engine::Event<> Changed; ///< it was visited, taken or knocked over, or isn't any more

    /// As a file would hold it. Its parameters stay the element's own.
    std::shared_ptr<LevelElementSerializable> ElementSerializable();
    /// Takes its place and parameters from a file's entry.
    void SetElementSerializable(std::shared_ptr<LevelElementSerializable> entry);

    const std::vector<engine::Handle<engine::Collider>>& Colliders() const { return colliders; }
    void GetColliders();
    void SetCollidersState(bool enabled);

    void ResetTransformToDefault(); ///< as in the file
    /// To its state at the start of the level.
    virtual void ResetObjectState();

protected:
    void OnCreate() override;
    void OnDestroy() override;

    /// The element's own parameters, listed once for both ways.
    virtual void ExchangeParameters(ParameterExchange&) {}
    virtual void ElementParametersSaving();
    virtual void ElementParametersLoaded();

    std::shared_ptr<LevelElementSerializable> elementSerializable; ///< none when no file placed it
    std::shared_ptr<ElementParameters> elementParameters;

private:
    std::vector<engine::Handle<engine::Collider>> colliders;
};

/// Base of what a scenery places. Lighter: it comes with the world, not with the mission.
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

    /// The element's own parameters, listed once for both ways.
    virtual void ExchangeParameters(ParameterExchange&) {}

    std::shared_ptr<ElementParameters> elementParameters;
};

/// Gives a new element what its file says. One that can't take it is told to the log, and goes.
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
