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

/// Becomes done when its scene is there, or turned out to be missing.
class SceneRequest
{
public:
    bool IsDone() const { return done; }

private:
    friend class SceneManager;
    bool done = false;
};

/// The scenes of the game, files in content/scenes. One that is asked for is there in the next frame; until then the old
/// one's name answers.
class SceneManager : public System
{
public:
    Event<const std::string&> SceneLoaded; ///< its objects are created, none has started
    Event<> FirstSceneLoaded;              ///< once

    /// In place of all scenes; objects that survive scene loads stay. An unknown name is an error in the log.
    std::shared_ptr<SceneRequest> Load(std::string name) { return Ask(std::move(name), Change::Replace); }
    std::shared_ptr<SceneRequest> LoadAdditive(std::string name) { return Ask(std::move(name), Change::Add); }
    /// Of an additive scene; objects that survive scene loads stay.
    std::shared_ptr<SceneRequest> Unload(std::string name) { return Ask(std::move(name), Change::Remove); }
    std::shared_ptr<SceneRequest> Load(int index);
    void Reload() { Load(active); }

    /// The last one loaded by itself.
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
