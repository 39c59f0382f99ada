#pragma once

#include "engine/data/Random.h"

/// For random choices at moments that depend on the network. Drawn from Random(), they would change the course of the mission, which must
/// be the same for the same seed.
engine::RandomSource& ServiceRandom();
