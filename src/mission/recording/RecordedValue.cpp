/*
 * Records continuous state into a ring of frames, and restores it by interpolating between the two
 * frames around a time.
 */
#include "RecordedValue.h"

#include <cmath>

namespace Trevalo
{
RecordedFrames::RecordedFrames(engine::LiveState state, float bufferLength, float interval, std::function<bool()> isThere)
    : state(std::move(state)), frames(int(std::ceil(bufferLength / interval)), this->state.Size()), interval(interval),
      isThere(std::move(isThere))
{
}

void RecordedFrames::Seed()
{
    frames.Clear();
    wasThere = false;
}

void RecordedFrames::Record(float time, bool always)
{
    // Seed, Jump and absence leave wasThere false, which marks the next frame as a beginning.
    const bool appears = !std::exchange(wasThere, isThere());
    if (wasThere && (always || appears || std::exchange(hasChanged, false) || frames.Count() == 0 || time >= frames.LastTime() + interval))
        state.Take(frames.Add(time, appears));
}

void RecordedFrames::Hold(float time)
{
    hasChanged = true;
    // Repeats the last frame at the end of a rest. If a body rests from 5 to 9 s, a rewind to 7
    // finds equal frames on both sides, and the body doesn't creep.
    if (wasThere && frames.Count() > 0 && time > frames.LastTime())
    {
        const std::span<const std::byte> last = frames.Find(frames.LastTime()).frame;
        std::ranges::copy(last, frames.Add(time, false).begin());
    }
}

void RecordedFrames::Restore(float time)
{
    if (!isThere())
        return;
    const FrameRing::Place place = frames.Find(time);
    if (place.next.empty())
    {
        if (!place.frame.empty())
            state.Put(place.frame);
    }
    else
        state.Put(place.frame, place.next, place.progress);
}

void RecordedFrames::Cut(float time)
{
    frames.RemoveToTime(time);
    wasThere = isThere();
}
}
