/*
 * Keeps frames sorted by time in a ring addressed by age, index 0 being the oldest, so searches
 * and cuts needn't care where the ring wraps.
 */
#include "FrameRing.h"

#include "CountUntil.h"

namespace Trevalo
{
int FrameRing::Until(float time) const
{
    return CountUntil(count, time, [this](int i) { return At(i).time; });
}

std::span<std::byte> FrameRing::Add(float time, bool begins)
{
    // A full ring reuses its oldest slot: with capacity 3 and oldest 0, oldest becomes 1, and
    // index 2 maps to slot 0.
    if (count == Capacity())
        oldest = Slot(1);
    else
        ++count;
    const int slot = Slot(count - 1);
    times[slot] = {time, begins};
    return {bytes.data() + slot * size, size};
}

FrameRing::Place FrameRing::Find(float time) const
{
    if (count == 0)
        return {};
    const int at = std::max(Until(time) - 1, 0);
    Place place{.frame = Bytes(at)};
    if (at + 1 == count || At(at + 1).begins)
        return place;
    const float from = At(at).time, to = At(at + 1).time;
    place.next = Bytes(at + 1);
    place.progress = to > from ? std::clamp((time - from) / (to - from), 0.0f, 1.0f) : 0;
    return place;
}

void FrameRing::RemoveToTime(float time) { count = Until(time); }
}
