/*
 * Computes tween values in three steps: elapsed time becomes a fraction of the duration, the
 * fraction becomes progress along a curve, and the start gets that share of the change added. An
 * Ease number splits into a family and one of four forms, most of which are built from the
 * family's In and Out. The family list, the name list and the Ease enum must therefore keep the
 * same order.
 */
#include "Equations.h"

#include <cmath>
#include <string>

namespace Trevalo
{
namespace
{
constexpr float pi = 3.1415927f;
constexpr float overshoot = 1.70158f;

enum class Family
{
    // The power families come first because In derives their exponent from the position: Quad is 0
    // + 2, Quint is 3 + 2.
    Quad,
    Cubic,
    Quart,
    Quint,
    Sine,
    Expo,
    Circ,
    Elastic,
    Back,
    Bounce,
};
constexpr const char* familyNames[] = {"Quad", "Cubic", "Quart", "Quint", "Sine", "Expo", "Circ", "Elastic", "Back", "Bounce"};

float Power(float u, int exponent)
{
    float result = u;
    for (int i = 1; i < exponent; ++i)
        result *= u;
    return result;
}

/// Oscillation of the elastic curves; the period is a fraction of the duration.
float Swing(float u, float period) { return std::sin((u - period / 4) * 2 * pi / period); }

// Four parabolas joined end to end; offset and lift place the vertex of the later ones. At u = 1
// the last gives 7.5625 * (0.125 / 2.75)² + 0.984375 = 1.
float Bounce(float u)
{
    if (u < 1 / 2.75f)
        return 7.5625f * u * u;
    const float offset = u < 2 / 2.75f ? 1.5f : u < 2.5f / 2.75f ? 2.25f : 2.625f;
    const float lift = u < 2 / 2.75f ? 0.75f : u < 2.5f / 2.75f ? 0.9375f : 0.984375f;
    u -= offset / 2.75f;
    return 7.5625f * u * u + lift;
}

/// All curves run from 0 to 1 here.
float In(Family family, float u)
{
    switch (family)
    {
    case Family::Sine: return 1 - std::cos(u * pi / 2);
    case Family::Expo: return u == 0 ? 0 : std::exp2(10 * (u - 1)) - 0.001f;
    case Family::Circ: return 1 - std::sqrt(1 - u * u);
    // Both ends are returned as they are, because the oscillation isn't exactly 0 at u = 0.
    case Family::Elastic: return u == 0 || u == 1 ? u : -std::exp2(10 * (u - 1)) * Swing(u - 1, 0.3f);
    case Family::Back: return u * u * ((overshoot + 1) * u - overshoot);
    case Family::Bounce: return 1 - Bounce(1 - u);
    default: return Power(u, int(family) + 2);
    }
}

float Out(Family family, float u)
{
    switch (family)
    {
    case Family::Sine: return std::sin(u * pi / 2);
    // Without the special case the curve would end slightly above 1, at about 1.00002.
    case Family::Expo: return u == 1 ? 1 : 1.001f * (1 - std::exp2(-10 * u));
    case Family::Elastic: return u == 0 || u == 1 ? u : std::exp2(-10 * u) * Swing(u, 0.3f) + 1;
    case Family::Bounce: return Bounce(u);
    // The other families mirror In: Quad at 0.25 gives 1 - 0.75² = 0.4375.
    default: return 1 - In(family, 1 - u);
    }
}

float InOut(Family family, float u)
{
    const float v = u * 2;
    switch (family)
    {
    case Family::Sine: return (1 - std::cos(pi * u)) / 2;
    case Family::Expo:
        if (u == 0 || u == 1)
            return u;
        return v < 1 ? std::exp2(10 * (v - 1)) / 2 - 0.0005f : 1.0005f * (2 - std::exp2(-10 * (v - 1))) / 2;
    case Family::Elastic:
        if (u == 0 || v == 2)
            return u;
        return v < 1 ? -std::exp2(10 * (v - 1)) * Swing(v - 1, 0.45f) / 2 : std::exp2(-10 * (v - 1)) * Swing(v - 1, 0.45f) / 2 + 1;
    case Family::Back:
    {
        // The overshoot is enlarged here, so Back can't be put together from In and Out like the
        // default case.
        constexpr float s = overshoot * 1.525f;
        const float w = v - 2;
        return v < 1 ? v * v * ((s + 1) * v - s) / 2 : (w * w * ((s + 1) * w + s) + 2) / 2;
    }
    // In fills the first half and Out the second. Quad at 0.75 has v = 1.5, so Out(0.5) = 0.75 and
    // the result is 0.875.
    default: return v < 1 ? In(family, v) / 2 : (Out(family, v - 1) + 1) / 2;
    }
}

// Quad at 0.25 gives Out(0.5) / 2 = 0.375; both halves meet at 0.5.
float OutIn(Family family, float u) { return u < 0.5f ? Out(family, u * 2) / 2 : In(family, u * 2 - 1) / 2 + 0.5f; }

// Ten families of four forms follow Linear, so 40 is the last curve. A new family must raise this
// limit.
bool IsCurve(Ease ease) { return int(ease) >= 0 && int(ease) <= 40; }

/// Progress of the change after a fraction `u` of the duration.
float Progress(float u, Ease ease)
{
    if (ease == Ease::Linear)
        return u;
    const Family family = Family((int(ease) - 1) / 4);
    switch ((int(ease) - 1) % 4)
    {
    case 0: return In(family, u);
    case 1: return Out(family, u);
    case 2: return InOut(family, u);
    default: return OutIn(family, u);
    }
}

float Part(float t, float d) { return d > 0 ? t / d : 1; }
}

void Describe(engine::Names<Ease>& names)
{
    // Built in the order of the enum, so that an index is also the Ease number.
    static const std::vector<std::string> all = [] {
        std::vector<std::string> made{"Linear"};
        for (const char* family : familyNames)
            for (const char* form : {"EaseIn", "EaseOut", "EaseInOut", "EaseOutIn"})
                made.push_back(std::string(form) + family);
        return made;
    }();
    for (std::size_t i = 0; i < all.size(); ++i)
        names.Add(all[i], Ease(i));
}

float Equations::ChangeFloat(float t, float b, float c, float d, Ease ease)
{
    // A number that is no curve gives 0, not the start value.
    return IsCurve(ease) ? b + c * Progress(Part(t, d), ease) : 0;
}

engine::Vector3 Equations::ChangeVector(float t, const engine::Vector3& b, const engine::Vector3& c, float d, Ease ease)
{
    return IsCurve(ease) ? b + c * Progress(Part(t, d), ease) : engine::Vector3();
}

engine::Color Equations::ChangeColor(float t, const engine::Color& c1, const engine::Color& c2, float d, Ease ease)
{
    return IsCurve(ease) ? c1 + c2 * Progress(Part(t, d), ease) : engine::Color{0, 0, 0, 0};
}
}
