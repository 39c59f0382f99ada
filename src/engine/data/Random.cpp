/*
 * Turns a 32-bit seed into a repeatable series: Next advances the state, and Int, Unit and Range
 * scale what it returns.
 */
#include "Random.h"

#include "engine/math/Approach.h"

#include <random>

namespace engine
{
RandomSource::RandomSource() : RandomSource(std::random_device{}()) {}

RandomSource::RandomSource(std::uint32_t seed) { SetSeed(seed); }

void RandomSource::SetSeed(std::uint32_t value)
{
    seed = value;
    state = value;
    Next();
}

/// PCG32: small, fast, and the same on every machine, unlike the standard library's distributions.
std::uint32_t RandomSource::Next()
{
    state = state * 6364136223846793005u + 1442695040888963407u;
    const std::uint32_t mixed = std::uint32_t(((state >> 18) ^ state) >> 27);
    const std::uint32_t turn = std::uint32_t(state >> 59);
    return mixed >> turn | mixed << (-turn & 31);
}

int RandomSource::Int(int a, int b)
{
    // The span is taken in 64 bits because b - a can overflow int. With a = 10, b = 14 and
    // 0x80000000 from Next, 4 * 0x80000000 >> 32 is 2, which gives 12.
    return b <= a ? a : int(a + std::int64_t(std::uint64_t(Next()) * std::uint64_t(std::int64_t(b) - a) >> 32));
}

float RandomSource::Unit() { return float(Next() >> 8) * 0x1p-24f; }

// Dividing by 0xffffff, the largest 24-bit value, lets the factor reach exactly 1, unlike in Unit.
float RandomSource::Range(float a, float b) { return LerpUnclamped(a, b, float(Next() >> 8) / float(0xffffff)); }
}
