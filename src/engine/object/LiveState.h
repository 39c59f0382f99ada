#pragma once

#include "Handle.h"
#include "State.h"

#include <span>

namespace engine
{
class Component;
class SceneObject;

/// What changes in some components, as their classes list it in DescribeState: taken as flat bytes, and put back.
class LiveState
{
public:
    LiveState() = default;
    /// Of the object and all below it, as they are now.
    explicit LiveState(SceneObject& object);

    void Add(Component& component);
    void AddPose(SceneObject& object);        ///< below its parent
    std::size_t Size() const { return size; } ///< bytes that a moment needs

    void Take(std::span<std::byte> to) const;
    std::vector<std::byte> Take() const;
    void Put(std::span<const std::byte> from) const;
    /// Between two moments, `part` of the way.
    void Put(std::span<const std::byte> from, std::span<const std::byte> next, float part) const;

private:
    void Put(const std::byte* from, const std::byte* next, float part) const;

    void Add(const StateTable& table, LifeRef life, void* object);

    struct Part
    {
        LifeRef life;
        void* object; ///< as its own class
        const StateTable* table;
        std::size_t offset;
    };
    std::vector<Part> parts;
    std::size_t size = 0;
};
}
