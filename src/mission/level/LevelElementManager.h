#pragma once

#include "engine/object/Handle.h"

#include <utility>
#include <vector>

namespace engine
{
class SceneObject;
}

namespace Trevalo::Levels
{
class LevelElement;
class NestedLevelElement;

/// Knows the elements that live, in the order in which they came.
class LevelElementManager
{
public:
    using ObjectPair = std::pair<engine::Handle<engine::SceneObject>, engine::Handle<engine::SceneObject>>;
    using ElementPair = std::pair<engine::Handle<LevelElement>, engine::Handle<LevelElement>>;

    static LevelElementManager& Instance();

    void RegisterClient(LevelElement& element);
    void RemoveClient(LevelElement& element);
    void RegisterClient(NestedLevelElement& element);
    void RemoveClient(NestedLevelElement& element);

    const std::vector<engine::Handle<LevelElement>>& Elements() const { return elements; }
    /// Registered or not.
    static std::vector<engine::Handle<LevelElement>> GetAllElements();

    /// Every element there is, at once; the list is emptied.
    static void DestroyElements(std::vector<engine::Handle<LevelElement>>& list);
    void ClearElements() { DestroyElements(elements); }
    void ClearScenery(); ///< at the end of the frame

    // For those who make levels.
    std::vector<ObjectPair> GetIntersections() const; ///< what stands inside each other
    static std::vector<ElementPair> GetDuplicates();  ///< what stands at the same place

private:
    std::vector<engine::Handle<LevelElement>> elements;
    std::vector<engine::Handle<NestedLevelElement>> sceneryElements;
};
}
