/*
 * Evaluates a curve by cubic Hermite interpolation between sorted keys. Add keeps the order that
 * At's binary search relies on.
 */
#include "Curve.h"

#include <algorithm>

namespace engine
{
Curve::Curve(std::initializer_list<Key> list)
{
    for (const Key& key : list)
        Add(key);
}

Curve Curve::Line(float x0, float value0, float x1, float value1)
{
    // Two points at the same x get slope 0 and form a step.
    const float slope = x1 == x0 ? 0 : (value1 - value0) / (x1 - x0);
    return {{x0, value0, slope, slope}, {x1, value1, slope, slope}};
}

void Curve::Add(const Key& key)
{
    const auto after = [](const Key& a, const Key& b) { return a.x < b.x; };
    // A key with an x already present goes after the earlier ones.
    keys.insert(std::upper_bound(keys.begin(), keys.end(), key, after), key);
}

float Curve::At(float x) const
{
    if (keys.empty())
        return 0;
    // Finds the first key beyond x, so of several keys at the same x the last one counts, and
    // width below is never zero.
    const auto next = std::upper_bound(keys.begin(), keys.end(), x, [](float at, const Key& key) { return at < key.x; });
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;
    const Key& a = next[-1];
    const Key& b = *next;
    const float width = b.x - a.x;
    const float t = (x - a.x) / width;
    const float t2 = t * t, t3 = t2 * t;
    // Slopes are per unit of x, while t runs from 0 to 1, hence the factor width.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * width * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * width * b.in;
}
}
