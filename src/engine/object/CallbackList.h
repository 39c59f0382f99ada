#pragma once

#include <cstdint>
#include <vector>

namespace engine
{
class Component;

/// The active components that have one callback, in the order in which they are called. Those that leave during a walk
/// are skipped; those that come are called from the next walk on.
class CallbackList
{
public:
    void Add(Component& component, std::int64_t order);
    void Remove(Component& component, std::int64_t order);

    /// Puts the newcomers in their places.
    void Settle();
    std::size_t Count() const { return entries.size(); }
    Component* At(std::size_t index) const { return entries[index].component; }

private:
    struct Entry
    {
        std::int64_t order;
        Component* component;
    };
    std::vector<Entry> entries;
    std::vector<Entry> newcomers;
    int holes = 0;
};
}
