#pragma once

#include <initializer_list>
#include <vector>

namespace engine
{
/// A value over x: smooth between its keys, constant outside them.
class Curve
{
public:
    struct Key
    {
        float x = 0;
        float value = 0;
        float in = 0;  ///< slope on the way to it
        float out = 0; ///< slope on the way on

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    Curve(std::initializer_list<Key> keys);
    /// Straight from one point to the other.
    static Curve Line(float x0, float value0, float x1, float value1);

    /// Keeps the keys in order of x.
    void Add(const Key& key);
    const std::vector<Key>& Keys() const { return keys; }
    float At(float x) const;

private:
    std::vector<Key> keys;
};
}
