#pragma once

#include <cstdint>

namespace engine
{
/// A random number generator. Game systems that must be reproducible own one; all others share engine::Random().
class RandomSource
{
public:
    RandomSource();
    explicit RandomSource(std::uint32_t seed);

    std::uint32_t Seed() const { return seed; }
    void SetSeed(std::uint32_t value);

    /// From a up to, but not including, b; a if that range is empty.
    int Int(int a, int b);
    /// 0 up to, but not including, 1.
    float Unit();
    /// Both ends are included.
    float Range(float a, float b);

private:
    std::uint32_t Next();

    std::uint32_t seed = 0;
    std::uint64_t state = 0;
};

RandomSource& Random();
}
