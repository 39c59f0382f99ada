/*
 * Keeps the lists of level and scenery elements, which the elements enter and leave through their
 * own creation and destruction. Destroying one therefore changes a list, and the clearing code is
 * built around that.
 */
#include "LevelElementManager.h"

#include "LevelElement.h"
#include "base/util/Util.h"
#include "engine/object/World.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
// A second registration of the same element changes nothing, so it keeps its place in the order.
template <class T>
void AddOnce(std::vector<Handle<T>>& list, T& element)
{
    if (std::ranges::find(list, &element) == list.end())
        list.push_back(&element);
}

/// All pairs (earlier, later) that belong together.
template <class T, class Test>
auto Pairs(const std::vector<T>& list, Test belong)
{
    // Each pair is tested once: three items give (0, 1), (0, 2) and (1, 2). The test gets indices,
    // so it can look things up in a parallel list such as the bounds.
    std::vector<std::pair<T, T>> pairs;
    for (std::size_t i = 0; i < list.size(); ++i)
        for (std::size_t j = i + 1; j < list.size(); ++j)
            if (belong(i, j))
                pairs.emplace_back(list[i], list[j]);
    return pairs;
}
}

LevelElementManager& LevelElementManager::Instance() { return World::Current().Get<LevelElementManager>(); }

void LevelElementManager::RegisterClient(LevelElement& element) { AddOnce(elements, element); }
void LevelElementManager::RemoveClient(LevelElement& element) { std::erase(elements, &element); }
void LevelElementManager::RegisterClient(NestedLevelElement& element) { AddOnce(sceneryElements, element); }
void LevelElementManager::RemoveClient(NestedLevelElement& element) { std::erase(sceneryElements, &element); }

std::vector<Handle<LevelElement>> LevelElementManager::GetAllElements() { return World::Current().FindAll<LevelElement>(); }

void LevelElementManager::DestroyElements(std::vector<Handle<LevelElement>>& list)
{
    for (const Handle<LevelElement>& element : GetAllElements())
        if (element) // null if it was a child of one destroyed before
            element->Object().DestroyNow();
    // The list is emptied before the loop, which runs on the moved contents. Otherwise
    // RemoveClient, called when an element is destroyed, would erase from the vector being walked.
    for (const Handle<LevelElement>& hidden : std::exchange(list, {})) // inactive, such as a coin that was taken
        if (hidden)
            hidden->Object().DestroyNow();
}

void LevelElementManager::ClearScenery()
{
    // Destruction is deferred, so the list keeps its size during the loop.
    for (const Handle<NestedLevelElement>& element : sceneryElements)
        element->Object().Destroy();
}

std::vector<LevelElementManager::ObjectPair> LevelElementManager::GetIntersections() const
{
    std::vector<Handle<SceneObject>> objects;
    std::vector<Bounds> bounds;
    for (const Handle<LevelElement>& element : elements)
    {
        objects.push_back(&element->Object());
        bounds.push_back(Util::CalculateObjectBounds(element->Object()));
    }
    return Pairs(objects, [&](std::size_t i, std::size_t j) { return bounds[i].Intersects(bounds[j]); });
}

std::vector<LevelElementManager::ElementPair> LevelElementManager::GetDuplicates()
{
    const std::vector<Handle<LevelElement>> all = GetAllElements();
    // Three elements at one spot yield three pairs. Inactive ones are not compared.
    return Pairs(all, [&](std::size_t i, std::size_t j) { return Distance(all[i]->Position(), all[j]->Position()) < 0.01f; });
}
}
