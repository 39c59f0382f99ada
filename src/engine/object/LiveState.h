#pragma once

#include "Handle.h"
#include "State.h"

#include <span>

namespace engine
{
class Component;
class SceneObject;

/// Takes snapshots of the state of some components, as their classes list it in DescribeState, and restores them. A snapshot is a flat
/// array of bytes.
class LiveState
{
public:
    LiveState() = default;
    /// Covers the components that the object and everything below it have now.
    explicit LiveState(SceneObject& object);

    void Add(Component& component);
    void AddPose(SceneObject& object);        ///< local position and rotation
    std::size_t Size() const { return size; } ///< bytes per snapshot

    void Take(std::span<std::byte> to) const;
    std::vector<std::byte> Take() const;
    void Put(std::span<const std::byte> from) const;
    /// Interpolates between two snapshots.
    void Put(std::span<const std::byte> from, std::span<const std::byte> next, float part) const;

private:
    void Put(const std::byte* from, const std::byte* next, float part) const;

    void Add(const StateTable& table, LifeRef life, void* object);

    struct Part
    {
        LifeRef life;
        void* object; ///< the whole object, as its most derived class
        const StateTable* table;
        std::size_t offset;
    };
    std::vector<Part> parts;
    std::size_t size = 0;
};
}
