#pragma once

#include "Ease.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"

namespace Trevalo
{
/// The value of a tween at a time: t elapsed, b the start, c the change, d the duration. The time is not clamped; a
/// duration of 0 or less is over at once.
class Equations
{
public:
    static float ChangeFloat(float t, float b, float c, float d, Ease ease);
    static engine::Vector3 ChangeVector(float t, const engine::Vector3& b, const engine::Vector3& c, float d, Ease ease);
    static engine::Color ChangeColor(float t, const engine::Color& c1, const engine::Color& c2, float d, Ease ease);

    static float EaseNone(float t, float b, float c, float d) { return ChangeFloat(t, b, c, d, Ease::Linear); }

#define TREVALO_EASE(curve)                                                                                                                \
    static float curve(float t, float b, float c, float d) { return ChangeFloat(t, b, c, d, Ease::curve); }
#define TREVALO_EASES(family)                                                                                                              \
    TREVALO_EASE(EaseIn##family) TREVALO_EASE(EaseOut##family) TREVALO_EASE(EaseInOut##family) TREVALO_EASE(EaseOutIn##family)
    TREVALO_EASES(Quad)
    TREVALO_EASES(Cubic)
    TREVALO_EASES(Quart)
    TREVALO_EASES(Quint)
    TREVALO_EASES(Sine)
    TREVALO_EASES(Expo)
    TREVALO_EASES(Circ)
    TREVALO_EASES(Elastic)
    TREVALO_EASES(Back)
    TREVALO_EASES(Bounce)
#undef TREVALO_EASES
#undef TREVALO_EASE
};

using EquationsHXGUI = Equations;
}
