#pragma once

#include "Fixture.h"
#include "engine/physics/Collider.h"

#include <algorithm>

namespace engine
{
/// Two enabled colliders, identified by their fixtures' numbers: one that was disabled and enabled again counts as a different one.
struct Pair
{
    std::uint64_t key = 0;
    Handle<Collider> a;
    Handle<Collider> b;

    Pair() = default;
    Pair(Fixture& first, Fixture& second)
    {
        const bool ordered = first.number < second.number;
        Fixture &low = ordered ? first : second, &high = ordered ? second : first;
        key = std::uint64_t(low.number) << 32 | high.number;
        a = &low.collider;
        b = &high.collider;
    }

    /// Null once the collider is disabled or destroyed.
    Fixture* First() const { return Fixture::Find(a, std::uint32_t(key >> 32)); }
    Fixture* Second() const { return Fixture::Find(b, std::uint32_t(key)); }
};

enum class Change
{
    Begin,
    Stay,
    End,
};

/// Compares this step's pairs with the last one's, both sorted by key.
template <class P, class Use>
void ForEachChange(const std::vector<P>& last, const std::vector<P>& now, Use use)
{
    auto old = last.begin();
    for (const P& pair : now)
    {
        for (; old != last.end() && old->key < pair.key; ++old)
            use(*old, Change::End);
        const bool stays = old != last.end() && old->key == pair.key;
        use(pair, stays ? Change::Stay : Change::Begin);
        old += stays;
    }
    for (; old != last.end(); ++old)
        use(*old, Change::End);
}
}
