#pragma once

#include <cstdint>
#include <vector>

namespace engine
{
class Component;

/// The active components that override one callback, in calling order. Components removed during a loop over the list are skipped; added
/// ones are called from the next loop on.
class CallbackList
{
public:
    void Add(Component& component, std::int64_t order);
    void Remove(Component& component, std::int64_t order);

    /// Sorts in added components and drops removed ones. Call it before a loop.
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
