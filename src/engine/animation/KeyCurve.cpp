/*
 * Evaluates a piecewise linear curve by finding the first key beyond x and interpolating from the
 * key before it.
 */
#include "KeyCurve.h"

#include "engine/math/Approach.h"

#include <algorithm>

namespace engine
{
void KeyCurve::Describe(Fields<KeyCurve>& fields) { fields.Add<&KeyCurve::keys>(); }

float KeyCurve::At(float x) const
{
    if (keys.empty())
        return 0;
    // Strictly greater, so the two keys used below never share an x. Between (0, 0) and (2, 10),
    // 0.5 gives 2.5.
    const auto next = std::ranges::find_if(keys, [=](const Vector2& key) { return key.x > x; });
    if (next == keys.begin() || next == keys.end())
        return next == keys.end() ? keys.back().y : keys.front().y;
    return Lerp(next[-1].y, next->y, InverseLerp(next[-1].x, next->x, x));
}
}
