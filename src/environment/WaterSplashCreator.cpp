/*
 * Copies the splash template once at start, at this object's position and as its child.
 */
#include "WaterSplashCreator.h"

#include "engine/scene/Template.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterSplashCreator> registered;
}

void WaterSplashCreator::OnStart()
{
    Template::Copy("Prefabs/ParticleAnimations/Water Surface Splash", {.position = Position(), .parent = &Object()});
}
}
