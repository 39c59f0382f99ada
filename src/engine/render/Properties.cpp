/*
 * Stores shader values by property name and turns names into small numbers. A PropertyId looks its
 * name up once in a table shared by the whole program; after that, Properties compares numbers in
 * a linear search over its entries. Setters go through Make, which adds a missing entry, and raise
 * the version so that readers can notice a change.
 */
#include "Properties.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace engine
{
namespace
{
struct PropertyNames
{
    std::deque<std::string> all; ///< a deque never moves its elements: the map's keys point to them
    std::unordered_map<std::string_view, int> numbers;
};

PropertyNames& Known()
{
    // Built on first use, so IDs made during static initialisation find it ready.
    static PropertyNames names;
    return names;
}
}

PropertyId::PropertyId(std::string_view name)
{
    PropertyNames& names = Known();
    if (const auto found = names.numbers.find(name); found != names.numbers.end())
    {
        index = found->second;
        return;
    }
    // Taken before the name is appended: the first name gets 0, which is also its place in the
    // deque.
    index = int(names.all.size());
    names.numbers.emplace(names.all.emplace_back(name), index);
}

const std::string& PropertyId::Name() const { return Known().all[std::size_t(index)]; }

const Properties::Entry* Properties::Find(PropertyId id) const
{
    const auto found = std::ranges::find(entries, id, &Entry::id);
    return found == entries.end() ? nullptr : &*found;
}

Properties::Entry& Properties::Make(PropertyId id)
{
    const auto found = std::ranges::find(entries, id, &Entry::id);
    // The reference holds until the next entry is added or all are cleared.
    return found == entries.end() ? entries.emplace_back(Entry{id, std::shared_ptr<Texture>()}) : *found;
}

void Properties::Set(PropertyId id, Value value)
{
    Entry& entry = Make(id);
    if (entry.value == value)
        return;
    // Offset and scale stay as they were.
    entry.value = std::move(value);
    ++version;
}

void Properties::SetTextureOffset(PropertyId id, Vector2 offset)
{
    Make(id).offset = offset;
    ++version;
}

void Properties::SetTextureScale(PropertyId id, Vector2 scale)
{
    Make(id).scale = scale;
    ++version;
}

void Properties::Clear()
{
    entries.clear();
    // The version goes on counting instead of restarting, so an old number can't match again.
    ++version;
}
}
