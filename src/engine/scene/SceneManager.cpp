/*
 * Loads and removes scenes at one point of the frame. Requests gather in `wishes` until OnLoad
 * takes the whole list and works through it in order. Each loaded scene is remembered with handles
 * to its root objects, by which Remove finds what to destroy.
 */
#include "SceneManager.h"

#include "SceneReader.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"

#include <algorithm>

namespace engine
{
SceneManager& Scenes() { return World::Current().Get<SceneManager>(); }

std::vector<std::string> SceneManager::Names() const { return Resources().Names("scenes"); }

std::shared_ptr<SceneRequest> SceneManager::Ask(std::string name, Change change)
{
    wishes.push_back({std::move(name), change, std::make_shared<SceneRequest>()});
    return wishes.back().request;
}

std::shared_ptr<SceneRequest> SceneManager::Load(int index)
{
    const std::vector<std::string> names = Names();
    // An index out of range becomes a name such as "-1", so that it takes the same path as an
    // unknown scene.
    return Load(index >= 0 && index < int(names.size()) ? names[index] : std::to_string(index));
}

bool SceneManager::IsLoaded(std::string_view name) const { return std::ranges::find(loaded, name, &Scene::name) != loaded.end(); }

bool SceneManager::IsAskedFor(std::string_view name) const { return std::ranges::find(wishes, name, &Wish::name) != wishes.end(); }

void SceneManager::OnLoad()
{
    // Taken out first, so that requests made during loading wait for the next call and don't
    // disturb this loop.
    const std::vector<Wish> asked = std::exchange(wishes, {});
    // Points just behind the last Replace, or to the beginning if there is none. For Add A,
    // Replace B, Add C it points to C: A is skipped, B and C are loaded.
    const auto companions = std::ranges::find(asked.rbegin(), asked.rend(), Change::Replace, &Wish::change).base();
    for (auto wish = asked.begin(); wish != asked.end(); ++wish)
    {
        if (wish->change == Change::Remove)
            Remove(wish->name);
        else if (wish->change == Change::Replace || wish >= companions) // skips additive scenes that a later Replace would remove again
            Fulfil(*wish);
        // Also set for skipped and missing scenes, so that nobody waits forever.
        wish->request->done = true;
    }
}

namespace
{
/// Destroys the objects that don't survive scene loads.
void Destroy(const std::vector<Handle<SceneObject>>& roots)
{
    // An object may be gone by now, perhaps along with an earlier root, so each handle is tested.
    for (const Handle<SceneObject>& root : roots)
        if (root && !root->SurvivesSceneLoads())
            root->DestroyNow();
}
}

void SceneManager::Remove(std::string_view name)
{
    // Searches from the back: if a scene was added twice, the later one goes.
    const auto scene = std::ranges::find(loaded.rbegin(), loaded.rend(), name, &Scene::name);
    if (scene == loaded.rend())
        return;
    const std::vector<Handle<SceneObject>> roots = std::move(scene->roots);
    // base() lies one behind the scene that was found. The entry is erased before its objects are
    // destroyed, so code that runs meanwhile no longer sees the scene as loaded.
    loaded.erase(std::prev(scene.base()));
    Destroy(roots);
}

void SceneManager::Fulfil(const Wish& wish)
{
    const std::string path = "scenes/" + wish.name;
    const std::shared_ptr<std::string> text = Resources().Load<std::string>(path);
    // Returns before anything is destroyed, so a wrong name leaves the current scenes as they are.
    if (!text)
        return Log().Error("There is no scene \"" + wish.name + "\"");
    World& world = World::Current();
    if (wish.change == Change::Replace)
    {
        // Goes through a copy of all the world's roots, including those that no scene brought in.
        Destroy({world.Roots().begin(), world.Roots().end()});
        loaded.clear();
        active = wish.name;
    }
    SceneReader reader(path + ".json");
    Tree tree = reader.Read(*text);
    reader.LogErrors();
    // Recorded before Enter and the events, so that IsLoaded is already true for code they run.
    loaded.push_back({wish.name, {tree.Roots().begin(), tree.Roots().end()}});
    tree.Enter(world);
    SceneLoaded.Raise(wish.name);
    if (!std::exchange(anyLoaded, true))
        FirstSceneLoaded.Raise();
}
}
