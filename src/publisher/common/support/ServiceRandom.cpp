/*
 * Gets a separate random stream from the current world, constructed with the seed of
 * engine::Random().
 */
#include "ServiceRandom.h"

#include "engine/object/World.h"

namespace
{
struct OwnStream : engine::RandomSource
{
    OwnStream() : RandomSource(engine::Random().Seed()) {}
};
}

engine::RandomSource& ServiceRandom() { return engine::World::Current().Get<OwnStream>(); }
