/*
 * Keeps components sorted by order while a loop over them may add and remove some. Add only
 * queues, Remove leaves a null in place, and Settle applies both, so indexes stay valid until the
 * next Settle.
 */
#include "CallbackList.h"

#include <algorithm>

namespace engine
{
void CallbackList::Add(Component& component, std::int64_t order) { newcomers.push_back({order, &component}); }

void CallbackList::Remove(Component& component, std::int64_t order)
{
    for (std::size_t i = newcomers.size(); i-- > 0;)
        if (newcomers[i].component == &component)
            return void(newcomers.erase(newcomers.begin() + i));
    // Needs the same order that Add was given, as the search relies on the sorting.
    auto at = std::lower_bound(entries.begin(), entries.end(), order, [](const Entry& e, std::int64_t o) { return e.order < o; });
    while (at != entries.end() && at->component != &component)
        ++at; // only if several entries had the same order
    if (at == entries.end())
        return;
    at->component = nullptr;
    ++holes;
}

void CallbackList::Settle()
{
    if (holes > 0)
        std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
    holes = 0;
    if (newcomers.empty())
        return;
    const auto before = [](const Entry& a, const Entry& b) { return a.order < b.order; };
    std::sort(newcomers.begin(), newcomers.end(), before);
    // Entries 1, 5 and newcomers 7, 9 are already sorted once appended; a newcomer 3 makes the
    // second sort necessary.
    const bool atEnd = entries.empty() || entries.back().order < newcomers.front().order;
    entries.insert(entries.end(), newcomers.begin(), newcomers.end());
    newcomers.clear();
    if (!atEnd)
        std::sort(entries.begin(), entries.end(), before);
}
}
