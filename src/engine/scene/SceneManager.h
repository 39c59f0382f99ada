#pragma once

#include "engine/object/Event.h"
#include "engine/object/Handle.h"
#include "engine/object/System.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class SceneObject;

/// Is done once its scene is loaded, or has turned out to be missing.
class SceneRequest
{
public:
    bool IsDone() const { return done; }

private:
    friend class SceneManager;
    bool done = false;
};

/// Loads the game's scenes, files in content/scenes. A scene that is asked for is loaded in the next frame; until then ActiveName() gives
/// the old one.
class SceneManager : public System
{
public:
    Event<const std::string&> SceneLoaded; ///< its objects have been created, but not started
    Event<> FirstSceneLoaded;              ///< raised once, after the first scene

    /// Replaces all scenes; objects that survive scene loads stay. An unknown name is an error in the log.
    std::shared_ptr<SceneRequest> Load(std::string name) { return Ask(std::move(name), Change::Replace); }
    std::shared_ptr<SceneRequest> LoadAdditive(std::string name) { return Ask(std::move(name), Change::Add); }
    /// Removes an additive scene; objects that survive scene loads stay.
    std::shared_ptr<SceneRequest> Unload(std::string name) { return Ask(std::move(name), Change::Remove); }
    std::shared_ptr<SceneRequest> Load(int index);
    void Reload() { Load(active); }

    /// The scene that was last loaded with Load().
    const std::string& ActiveName() const { return active; }
    /// All scenes there are, in the order of their indices.
    std::vector<std::string> Names() const;
    bool IsLoaded(std::string_view name) const;
    bool IsAskedFor(std::string_view name) const;

    void OnLoad() override;

private:
    enum class Change
    {
        Replace,
        Add,
        Remove,
    };
    struct Wish
    {
        std::string name;
        Change change;
        std::shared_ptr<SceneRequest> request;
    };
    struct Scene
    {
        std::string name;
        std::vector<Handle<SceneObject>> roots;
    };
    std::shared_ptr<SceneRequest> Ask(std::string name, Change change);
    void Fulfil(const Wish& wish);
    void Remove(std::string_view name);

    std::vector<Wish> wishes;
    std::vector<Scene> loaded;
    std::string active;
    bool anyLoaded = false;
};

SceneManager& Scenes();
}
