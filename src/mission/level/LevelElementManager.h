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

/// Lists the existing elements in the order of their creation.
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
    /// All active elements, registered or not.
    static std::vector<engine::Handle<LevelElement>> GetAllElements();

    /// Destroys all elements immediately, including the inactive ones in the list, and empties the list.
    static void DestroyElements(std::vector<engine::Handle<LevelElement>>& list);
    void ClearElements() { DestroyElements(elements); }
    void ClearScenery(); ///< takes effect at the end of the frame

    // For level design
    std::vector<ObjectPair> GetIntersections() const; ///< objects with overlapping bounds
    static std::vector<ElementPair> GetDuplicates();  ///< elements at the same position

private:
    std::vector<engine::Handle<LevelElement>> elements;
    std::vector<engine::Handle<NestedLevelElement>> sceneryElements;
};
}
