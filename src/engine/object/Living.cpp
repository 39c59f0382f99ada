#include "Living.h"

#include <memory>
#include <vector>

namespace engine
{
namespace
{
/// Counters whose memory is never freed, since a handle may read its counter at any time.
struct Counters
{
    static constexpr int blockSize = 4096;
    std::vector<std::unique_ptr<std::uint32_t[]>> blocks;
    std::vector<std::uint32_t*> free;

    std::uint32_t* Take()
    {
        if (free.empty())
        {
            blocks.push_back(std::make_unique<std::uint32_t[]>(blockSize));
            for (int i = blockSize; i-- > 0;)
                free.push_back(&blocks.back()[i]);
        }
        std::uint32_t* counter = free.back();
        free.pop_back();
        return counter;
    }
};

Counters& All()
{
    static Counters& counters = *new Counters; // outlives every static object with handles
    return counters;
}
}

Living::Living()
{
    std::uint32_t* counter = All().Take();
    *counter += 1; // 0 is reserved for empty references
    life.count = counter;
    life.born = *counter;
}

Living::~Living() { EndLife(); }

void Living::EndLife()
{
    if (!life.Alive())
        return;
    std::uint32_t* counter = const_cast<std::uint32_t*>(life.count);
    *counter += 1;
    All().free.push_back(counter);
}
}
