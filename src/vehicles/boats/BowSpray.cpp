/*
 * Sets the rate of its particle system by the forward speed of the boat above it in the hierarchy.
 */
#include "BowSpray.h"

#include "BoatController.h"
#include "WaterSurface.h"
#include "engine/math/Approach.h"
#include "engine/render/ParticleSystem.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BowSpray> registered;
}

void BowSpray::Describe(Fields<BowSpray>& fields)
{
    fields.Add<&BowSpray::slowest, &BowSpray::fastest, &BowSpray::rate, &BowSpray::isDust>();
}

void BowSpray::OnCreate()
{
    drops = Get<ParticleSystem>();
    boat = FindAbove<BoatController>();
}

void BowSpray::OnUpdate()
{
    // Without a boat, or on the wrong ground, the speed counts as 0.
    const bool rises = boat && (isDust ? SandHeight(Position()) > 0 : boat->IsAfloat());
    const float speed = rises ? boat->ForwardVelo() : 0;
    // With the defaults, 9 m/s is halfway and gives 22.5 drops per second.
    drops->rate = rate * InverseLerp(slowest, fastest, speed);
}
}
