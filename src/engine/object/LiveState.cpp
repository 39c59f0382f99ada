/*
 * Flattens the changing values of many objects into one byte array and writes them back. Each
 * added object gets a fixed byte range, and Take and Put walk the ranges in the order of adding,
 * so a snapshot fits only the list of parts that it was taken with. Objects that have ended keep
 * their range, so the offsets of the others stay valid.
 */
#include "LiveState.h"

#include "Component.h"

namespace engine
{
LiveState::LiveState(SceneObject& object)
{
    object.Visit([this](SceneObject& part) {
        for (Component* component : part.Components())
            Add(*component);
        return false;
    });
}

void LiveState::Add(Component& component) { Add(component.ComponentType().state(), component.Life(), dynamic_cast<void*>(&component)); }

void LiveState::AddPose(SceneObject& object)
{
    // Static, because the parts keep a pointer to the table.
    static const StateTable table = [] {
        StateTable made;
        StateFields<SceneObject>(made)
            .Blended<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition, &SceneObject::LocalRotation,
                     &SceneObject::SetLocalRotation>();
        return made;
    }();
    Add(table, object.Life(), &object);
}

void LiveState::Add(const StateTable& table, LifeRef life, void* object)
{
    if (table.size == 0)
        return;
    // The offset is the size so far: tables of 12 and 28 bytes get offsets 0 and 12, and a
    // snapshot then has 40 bytes.
    parts.push_back({life, object, &table, size});
    size += table.size;
}

void LiveState::Take(std::span<std::byte> to) const
{
    for (const Part& part : parts)
    {
        // The bytes of an ended object are left as they were in `to`.
        if (!part.life.Alive())
            continue;
        std::byte* place = to.data() + part.offset;
        for (const StateValue& value : part.table->values)
        {
            value.take(static_cast<const char*>(part.object) + value.place, place);
            place += value.size;
        }
    }
}

std::vector<std::byte> LiveState::Take() const
{
    std::vector<std::byte> taken(size);
    Take(taken);
    return taken;
}

void LiveState::Put(std::span<const std::byte> from) const { Put(from.data(), nullptr, 0); }

void LiveState::Put(std::span<const std::byte> from, std::span<const std::byte> next, float part) const
{
    Put(from.data(), next.data(), part);
}

void LiveState::Put(const std::byte* from, const std::byte* next, float part) const
{
    for (const Part& one : parts)
    {
        if (!one.life.Alive())
            continue;
        std::size_t place = one.offset;
        for (const StateValue& value : one.table->values)
        {
            value.put(static_cast<char*>(one.object) + value.place, from + place, next ? next + place : nullptr, part);
            place += value.size;
        }
    }
}
}
