#pragma once

#include "FrameRing.h"
#include "ValueChangeTracker.h"
#include "engine/object/LiveState.h"

#include <functional>

namespace Trevalo
{
/// An entry in a recorder's list of values. Times are game time in seconds.
class RecordedValue
{
public:
    virtual ~RecordedValue() = default;

    virtual void Seed() = 0; ///< forget the recording; the current value counts from time 0
    virtual void Record(float time, bool always) = 0;
    virtual void Hold(float) {} ///< the value hasn't changed from the last record until this time
    virtual void Jump() {}      ///< no interpolation from the last record to the next
    virtual void Restore(float time) = 0;
    virtual void Cut(float time) = 0; ///< play resumes from this time: forget what came later
};

/// A discrete value, recorded when it changes.
template <class T, class Read, class Write>
class RecordedChanges : public RecordedValue
{
public:
    RecordedChanges(Read read, Write write, float bufferLength) : read(std::move(read)), write(std::move(write)), bufferLength(bufferLength)
    {
    }

    void Seed() override
    {
        last = read();
        changes = ValueChangeTracker<T>(last);
    }
    void Record(float time, bool) override
    {
        T now = read();
        if (now == last)
            return;
        last = std::move(now);
        changes.AddChange(time, last);
        changes.ForgetBefore(time - bufferLength);
    }
    void Restore(float time) override { write(changes.GetValue(time)); }
    void Cut(float time) override
    {
        changes.RemoveToTime(time);
        last = changes.GetValue(time);
    }

private:
    Read read;
    Write write;
    float bufferLength;
    ValueChangeTracker<T> changes;
    T last{};
};

/// Continuous state, recorded at intervals and interpolated in between.
class RecordedFrames : public RecordedValue
{
public:
    RecordedFrames(engine::LiveState state, float bufferLength, float interval, std::function<bool()> isThere);

    void Seed() override;
    void Record(float time, bool always) override;
    void Hold(float time) override;
    void Jump() override { wasThere = false; }
    void Restore(float time) override;
    void Cut(float time) override;

private:
    engine::LiveState state;
    FrameRing frames;
    float interval;
    std::function<bool()> isThere;
    bool wasThere = false;
    bool hasChanged = false; ///< the next value is recorded at once, however soon after the last frame
};
}
