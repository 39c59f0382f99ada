/*
 * Finds layers by name and changes which of them touch.
 */
#include "Layers.h"

#include "engine/object/World.h"

#include <algorithm>

namespace engine
{
Layers& Layers::Current() { return World::Current().Get<Layers>(); }

int Layers::Index(std::string_view name) const
{
    const auto found = std::find(names.begin(), names.end(), name);
    // Layers without a name hold an empty string, so an empty name could otherwise match one of
    // them.
    return found == names.end() || name.empty() ? -1 : int(found - names.begin());
}

LayerMask Layers::Mask(std::initializer_list<std::string_view> wanted) const
{
    LayerMask mask = 0;
    for (const std::string_view name : wanted)
        if (const int layer = Index(name); layer >= 0)
            mask |= 1u << layer;
    return mask;
}

void Layers::SetTouch(int a, int b, bool value)
{
    // Both directions are written to keep the table symmetric: for 2 and 5, bit 5 of entry 2 and
    // bit 2 of entry 5.
    for (const auto& [from, to] : {std::pair{a, b}, {b, a}})
        touching.at(from) = value ? touching.at(from) | 1u << to : touching.at(from) & ~(1u << to);
}
}
