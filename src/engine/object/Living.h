#pragma once

#include <cstdint>

namespace engine
{
/// Tells whether an object still exists, even after its memory was freed. Trivial to copy; a check takes a few ns.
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
    /// Empties all handles to this object now, while code that still runs in it can go on using its memory.
    void EndLife();

private:
    LifeRef life;
};
}
