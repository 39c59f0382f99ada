#pragma once

#include "CountUntil.h"

#include <sstream>
#include <utility>
#include <vector>

namespace Trevalo
{
/// The history of a value: when it changed, and to what. Times are game time in seconds; changes have to be added in order.
template <class T>
class ValueChangeTracker
{
public:
    struct ValueChange
    {
        float atTime;
        T toValue;
    };

    ValueChangeTracker() = default;
    explicit ValueChangeTracker(T startValue) { AddChange(0, std::move(startValue)); }

    void AddChange(float atTime, T toValue) { valueChanges.push_back({atTime, std::move(toValue)}); }

    /// Before the first change: the type's default.
    T GetValue(float time) const
    {
        const int known = Until(time);
        return known > 0 ? valueChanges[known - 1].toValue : T{};
    }

    /// Forgets later changes.
    void RemoveToTime(float toTime) { valueChanges.resize(Until(toTime), ValueChange{}); }

    /// Forgets changes that a rewind can't reach any more. Keeps the first value, and the one in effect at this time.
    void ForgetBefore(float time)
    {
        const int old = Until(time) - 1;
        if (old > 16 && old * 4 > int(valueChanges.size())) // now and then, not with every change
            valueChanges.erase(valueChanges.begin() + 1, valueChanges.begin() + old);
    }

    int Count() const { return int(valueChanges.size()); }

    std::string ToString() const
    {
        std::ostringstream text;
        text << "[IntStateChanges, Count = " << valueChanges.size() << "]:\n";
        for (std::size_t i = 0; i < valueChanges.size(); ++i)
            text << i << ". atTime " << valueChanges[i].atTime << " toValue " << valueChanges[i].toValue << "\n";
        return std::move(text).str();
    }

private:
    int Until(float time) const
    {
        return CountUntil(int(valueChanges.size()), time, [this](int i) { return valueChanges[i].atTime; });
    }

    std::vector<ValueChange> valueChanges;
};
}
