/*
 * Holds a colour as four floats and does arithmetic on it by channel, without clamping. The
 * operators treat opacity like the other channels, so scaling a colour also scales its alpha.
 */
#pragma once

namespace engine
{
/// An sRGB colour with opacity, 0 to 1; higher values are allowed.
struct Color
{
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// From 0xRRGGBB.
    static constexpr Color Hex(unsigned rgb, float alpha = 1)
    {
        // Hex(0xFF8000) gives 1, about 0.502 and 0; bits above the lowest 24 are masked away.
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
    constexpr bool operator==(const Color&) const = default;
};

constexpr bool Near(const Color& x, const Color& y)
{
    // The limit is a distance of 0.00001, far below one 8-bit step of about 0.0039.
    const Color d = x - y;
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
}
}
