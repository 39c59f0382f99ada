/*
 * Keeps a tree of scene objects consistent while parents, activity, components and lifetimes
 * change. The links are those of Transform, cast down to SceneObject. Changes of parent or
 * activity and immediate destruction go through UpdateActive, which settles the flags of whole
 * trees before it calls components. Without a world, attaching, activating and adding components
 * change only data and call nothing.
 */
#include "SceneObject.h"

#include "Tree.h"
#include "World.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{
void SceneObject::SetLayerBelow(int index)
{
    Visit([=](SceneObject& object) {
        object.layer = index;
        return false;
    });
}

bool SceneObject::Visit(const std::function<bool(SceneObject&)>& visit)
{
    if (visit(*this))
        return true;
    // By index, with the size read each time, so `visit` may add children during the walk.
    for (std::size_t i = 0; i < childPoses.size(); ++i)
        if (Child(int(i)).Visit(visit))
            return true;
    return false;
}

std::vector<Handle<SceneObject>> SceneObject::Children() const
{
    std::vector<Handle<SceneObject>> children;
    for (Transform* child : childPoses)
        children.push_back(static_cast<SceneObject*>(child));
    return children;
}

SceneObject& SceneObject::Root()
{
    SceneObject* root = this;
    while (root->parentPose)
        root = static_cast<SceneObject*>(root->parentPose);
    return *root;
}

Handle<SceneObject> SceneObject::FindChild(std::string_view wanted) const
{
    for (Transform* child : childPoses)
        if (static_cast<SceneObject*>(child)->name == wanted)
            return static_cast<SceneObject*>(child);
    return {};
}

Handle<SceneObject> SceneObject::FindBelow(std::string_view wanted)
{
    Handle<SceneObject> found;
    Visit([&](SceneObject& object) {
        if (object.name == wanted)
            found = &object;
        return bool(found);
    });
    return found;
}

Handle<SceneObject> SceneObject::FindPath(std::string_view path)
{
    Handle<SceneObject> at = this;
    while (at && !path.empty())
    {
        const std::string_view step = path.substr(0, path.find('/'));
        // For "body/wheel_left", this removes 5 characters, then the remaining 10; the min covers
        // the last step, which has no slash. An empty path gives this object itself.
        path.remove_prefix(std::min(path.size(), step.size() + 1));
        at = at->FindChild(step);
    }
    return at;
}

void SceneObject::SetParent(Handle<SceneObject> parent, Keep keep)
{
    SceneObject* above = parent.Get();
    // Starts at the new parent itself, so an object can't become its own parent either. It throws
    // before anything has changed.
    for (const Transform* t = above; t; t = static_cast<const SceneObject*>(t)->parentPose)
        if (t == this)
            throw std::logic_error("'" + name + "' can't become a child of its own child '" + above->name + "'");
    // The world's list of roots changes only when the object gains its first parent or loses its
    // last. This must come before AttachTo, while parentPose is still the old one.
    if (world && (!parentPose != !above))
        above ? world->RemoveRoot(*this) : world->AddRoot(*this);
    AttachTo(above, keep == Keep::WorldPose);
    if (world)
        UpdateActive({this});
}

void SceneObject::SetActive(bool value)
{
    if (activeSelf == value || ended)
        return;
    activeSelf = value;
    if (world)
        UpdateActive({this});
}

void SceneObject::UpdateActive(const std::vector<SceneObject*>& trees)
{
    std::vector<Handle<Component>> changed;
    const auto mark = [&](auto& self, SceneObject& object) -> void {
        const bool next = object.activeSelf && object.IsParentActive() && !object.ended;
        // If the flag stays the same, so do those below, and the walk leaves out this branch.
        if (next == object.active)
            return;
        object.active = next;
        for (Component* component : object.components)
            changed.push_back(component);
        for (Transform* child : object.childPoses)
            self(self, static_cast<SceneObject&>(*child));
    };
    for (SceneObject* tree : trees)
        mark(mark, *tree); // all flags first: callbacks see the new state
    for (const Handle<Component>& component : changed)
    {
        if (!component)
            continue;
        // Reads the flag again, since an earlier callback may have changed it. The handles cover
        // components that a callback destroyed.
        if (component->object->active)
            component->Awake();
        else
            component->StopRoutines();
        component->UpdateEnabled();
    }
}

Component* SceneObject::Add(const Type& type)
{
    if (!type.make)
        return nullptr;
    Component* component = type.make();
    component->type = &type;
    component->object = this;
    components.push_back(component);
    if (world)
    {
        world->Enter(*component);
        // On an inactive object, Awake waits until UpdateActive finds it active.
        if (active)
        {
            component->Awake();
            component->UpdateEnabled();
        }
    }
    return component;
}

Handle<SceneObject> SceneObject::Copy(const Placement& placement) const
{
    Tree tree;
    SceneObject& copy = tree.AddCopy(*this);
    if (!placement.name.empty())
        copy.name = placement.name;
    copy.activeSelf = placement.active.value_or(copy.activeSelf);
    if (placement.parent)
        copy.AttachTo(placement.parent.Get(), placement.keep == Keep::WorldPose);
    // Set after attaching, which could otherwise move the copy away from the wanted world
    // position. The tree enters the world last, with name, parent and pose in place.
    if (placement.position)
        copy.SetPosition(*placement.position);
    if (placement.rotation)
        copy.SetRotation(*placement.rotation);
    tree.Enter(World::Current());
    return &copy;
}

void SceneObject::Destroy() { world->DestroyLater(*this); }

void SceneObject::DestroyNow()
{
    if (ended)
        return;
    // Set first: it makes UpdateActive switch the whole tree off, and a callback that calls
    // DestroyNow again returns at once.
    ended = true;
    UpdateActive({this});
    World& from = *world;
    if (parentPose)
        AttachTo(nullptr, false);
    else
        from.RemoveRoot(*this);
    End();
    from.Bury(*this);
}

void SceneObject::End()
{
    ended = true;
    // Last added, first ended. Each component leaves the list before its End runs, so it is no
    // longer found there.
    while (!components.empty())
    {
        Component& component = *components.back();
        components.pop_back();
        component.End();
    }
    for (std::size_t i = 0; i < childPoses.size(); ++i)
        Child(int(i)).End();
    // Comes last, so handles to this object still work while its components and children end.
    EndLife();
}
}
