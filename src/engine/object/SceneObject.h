#pragma once

#include "Handle.h"
#include "Transform.h"
#include "Type.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class World;

/// Which objects a search looks at.
enum class Including
{
    ActiveOnly,
    Inactive,
};

enum class Keep
{
    WorldPose,
    LocalPose,
};

/// Where a copy goes. By default it has no parent, and the original's local pose as its world pose.
struct Placement
{
    std::optional<Vector3> position = {}; ///< in the world
    std::optional<Quaternion> rotation = {};
    Handle<class SceneObject> parent = {};
    Keep keep = Keep::LocalPose; ///< what stays the same when the copy is attached to the parent
    std::optional<bool> active = {};
    std::string name = {};
};

/// A thing in a scene: a name, a pose, children, and components that give it behaviour.
class SceneObject final : public Living, public Transform
{
public:
    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string value) { tag = std::move(value); }
    int Layer() const { return layer; }
    void SetLayer(int index) { layer = index; }
    void SetLayerBelow(int index); ///< of this object and everything below it

    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return active; } ///< this object and all its parents are active
    void SetActive(bool value);

    Handle<SceneObject> Parent() const { return static_cast<SceneObject*>(parentPose); }
    void SetParent(Handle<SceneObject> parent, Keep keep = Keep::WorldPose);
    int ChildCount() const { return int(childPoses.size()); }
    SceneObject& Child(int index) const { return *static_cast<SceneObject*>(childPoses.at(index)); }
    std::vector<Handle<SceneObject>> Children() const;
    SceneObject& Root();
    Handle<SceneObject> FindChild(std::string_view name) const; ///< direct children only
    Handle<SceneObject> FindBelow(std::string_view name);       ///< depth first, self first
    /// Follows a path of child names, such as "body/wheel_left".
    Handle<SceneObject> FindPath(std::string_view path);

    /// On an active object, OnCreate has run when this returns. OnStart comes later, and sees fields that are set right afterwards.
    template <class T>
    Handle<T> Add()
    {
        return static_cast<T*>(Add(TypeOf<T>()));
    }
    /// Null for an abstract class.
    Component* Add(const Type& type);
    template <class T>
    Handle<T> GetOrAdd()
    {
        const Handle<T> found = Get<T>();
        return found ? found : Add<T>();
    }

    /// The first component of this class, base class or interface.
    template <class T>
    Handle<T> Get() const;
    template <class T>
    std::vector<Handle<T>> GetAll() const;
    /// Self first, depth first.
    template <class T>
    Handle<T> FindBelow(Including which = Including::ActiveOnly);
    template <class T>
    std::vector<Handle<T>> FindAllBelow(Including which = Including::ActiveOnly);
    /// Nearest above, self included. Start at Parent() to leave self out.
    template <class T>
    Handle<T> FindAbove() const;
    const std::vector<Component*>& Components() const { return components; }

    void Destroy();    ///< at the end of the frame
    void DestroyNow(); ///< no search finds it from here on

    /// Copies this object and everything below it, with the components' described fields. References within them point to the copies.
    Handle<SceneObject> Copy(const Placement& placement = {}) const;

    /// Keeps everything below this object's root, including later additions, when scenes change.
    void SurviveSceneLoads() { Root().survives = true; }
    bool SurvivesSceneLoads() { return Root().survives; }

    /// Visits this object and everything below it, self first, depth first, until `visit` returns true.
    bool Visit(const std::function<bool(SceneObject&)>& visit);

private:
    friend class World;
    friend class Component;
    friend class Tree;

    SceneObject() = default;
    ~SceneObject() override = default;
    static void UpdateActive(const std::vector<SceneObject*>& trees);
    bool IsParentActive() const { return !parentPose || static_cast<SceneObject*>(parentPose)->active; }
    void End();

    std::string name;
    std::string tag;
    std::vector<Component*> components;
    World* world = nullptr; ///< null in a template, see Tree
    int layer = 0;
    bool activeSelf = true;
    bool active = false;
    bool survives = false;
    bool ended = false;
};
}

#include "Component.h" // its end defines the templates above
