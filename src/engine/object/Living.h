#pragma once

#include <cstdint>

namespace engine
{
/// Tells whether something still exists, also when its memory is long gone. Trivial to copy, a few ns to ask.
class LifeRef
{
public:
    LifeRef() = default; ///< never alive

    bool Alive() const { return *count == born; }

private:
    friend class Living;
    static constexpr std::uint32_t nobody = 1;

    const std::uint32_t* count = &nobody;
    std::uint32_t born = 0;
};

/// Base of everything that a Handle can point to.
class Living
{
public:
    Living();
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;
    virtual ~Living();

    LifeRef Life() const { return life; }

protected:
    /// From here on all handles are empty, while the memory stays for who still runs in it.
    void EndLife();

private:
    LifeRef life;
};
}
