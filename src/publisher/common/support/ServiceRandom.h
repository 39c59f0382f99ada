#pragma once

#include "engine/data/Random.h"

/// For what chooses when an answer comes from the net, so at another moment each time. From Random() it would change the
/// drive that is going on.
engine::RandomSource& ServiceRandom();
