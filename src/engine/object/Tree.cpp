/*
 * Builds, copies and frees object trees outside the world and hands them over to it. A copy takes
 * two passes that share a map from originals to copies: CopyShape makes the objects and
 * components, then CopyFields fills in the fields and points references at the copies. The tree
 * owns its roots and what hangs below them until Enter gives them away.
 */
#include "Tree.h"

#include "World.h"

#include <utility>

namespace engine
{
namespace
{
/// Redirects every reference in a value that points to a copied object or component to the copy.
void Redirect(const ValueType& type, void* value, const std::unordered_map<const Living*, Living*>& copies)
{
    switch (type.kind)
    {
    case ValueKind::Reference:
        if (const auto copy = copies.find(type.living(value)); copy != copies.end())
            type.refer(value, copy->second);
        break;
    case ValueKind::List:
        // Kinds before List hold no references, so this test relies on the order of ValueKind.
        // Lists of bool have no item addresses and are skipped.
        if (type.at && type.element().kind >= ValueKind::List)
            for (std::size_t i = 0; i < type.count(value); ++i)
                Redirect(type.element(), type.at(value, i), copies);
        break;
    case ValueKind::Map: type.visit(value, [&](const void*, void* item) { Redirect(type.element(), item, copies); }); break;
    case ValueKind::Record:
        for (const Field& field : type.fields().fields)
            if (field.type->kind >= ValueKind::List)
                field.Write(value, [&](void* member) { Redirect(*field.type, member, copies); });
        break;
    default: break;
    }
}
}

Tree& Tree::operator=(Tree&& o) noexcept
{
    // The old roots pass to the other tree, whose destructor frees them.
    std::swap(roots, o.roots);
    return *this;
}

Tree::~Tree() { Free(); }

void Tree::Free()
{
    const auto free = [](auto& self, SceneObject* object) -> void {
        for (Transform* child : object->childPoses)
            self(self, static_cast<SceneObject*>(child));
        for (Component* component : object->components)
            delete component;
        delete object;
    };
    for (SceneObject* root : std::exchange(roots, {}))
        free(free, root);
}

SceneObject& Tree::Add(std::string name, SceneObject* parent)
{
    SceneObject* object = new SceneObject;
    object->name = std::move(name);
    if (parent)
        object->AttachTo(parent, false);
    else
        roots.push_back(object);
    return *object;
}

SceneObject& Tree::CopyShape(const SceneObject& original, SceneObject* parent, Copies& copies)
{
    SceneObject& copy = Add(original.name, parent);
    copies[&original] = &copy;
    copy.tag = original.tag;
    copy.layer = original.layer;
    copy.activeSelf = original.activeSelf;
    copy.SetLocalPosition(original.LocalPosition());
    copy.SetLocalRotation(original.LocalRotation());
    copy.SetLocalScale(original.LocalScale());
    for (const Component* component : original.components)
        if (Component* made = copy.Add(*component->type))
        {
            made->enabled = component->enabled;
            copies[component] = made;
        }
    for (int i = 0; i < original.ChildCount(); ++i)
        CopyShape(original.Child(i), &copy, copies);
    return copy;
}

void Tree::CopyFields(const Copies& copies)
{
    // The map also holds scene objects, which CopyShape has finished; the cast leaves just the
    // components.
    for (const auto& [original, copy] : copies)
        if (const Component* from = dynamic_cast<const Component*>(original))
        {
            Component* to = static_cast<Component*>(copy);
            // Casting to void gives the start of the most derived object, wherever Component lies
            // within it.
            const void* source = dynamic_cast<const void*>(from);
            void* target = dynamic_cast<void*>(to);
            for (const Field& field : from->type->fields().fields)
                field.Read(source, [&](const void* value) {
                    field.Write(target, [&](void* place) {
                        // Brings the original's references along, which Redirect then corrects.
                        // Targets outside the copied set stay as they are, and a shared pointer
                        // leads to the same target as the original's.
                        field.type->copy(place, value);
                        Redirect(*field.type, place, copies);
                    });
                });
        }
}

SceneObject& Tree::AddCopy(const SceneObject& original, SceneObject* parent)
{
    Copies copies;
    SceneObject& copy = CopyShape(original, parent, copies);
    CopyFields(copies);
    return copy;
}

void Tree::AddCopy(const Tree& original, SceneObject* parent)
{
    // One map for all roots, so that references from one root's subtree into another's are
    // redirected too.
    Copies copies;
    for (const SceneObject* root : original.roots)
        CopyShape(*root, parent, copies);
    CopyFields(copies);
}

void Tree::Enter(World& world)
{
    const std::vector<SceneObject*> entering = std::exchange(roots, {});
    for (SceneObject* root : entering)
    {
        // A root that has been given a parent in the meantime is no root of the world, but its
        // subtree still has to enter.
        if (!root->parentPose)
            world.AddRoot(*root);
        root->Visit([&](SceneObject& object) {
            object.world = &world;
            for (Component* component : object.components)
                world.Enter(*component);
            return false;
        });
    }
    // Waits until the loop is done; within it, the objects of later roots would have no world yet.
    SceneObject::UpdateActive(entering);
}
}
