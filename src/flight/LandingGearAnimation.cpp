/*
 * Plays the clip that matches a requested gear state, on the first LandingGearAnimation found in
 * the world. Models name their clips differently, so Play passes over names that a model lacks.
 */
#include "LandingGearAnimation.h"

#include "engine/animation/ClipPlayer.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<LandingGearAnimation> registered;
}

void LandingGearAnimation::Describe(Fields<LandingGearAnimation>& fields) { fields.Add<&LandingGearAnimation::LandingGearAnim>(); }

void LandingGearAnimation::ShowHideLandingGear(LandingGearState state)
{
    if (const Handle<LandingGearAnimation> gear = World::Current().Find<LandingGearAnimation>())
        gear->showHideLandingGear(state);
}

void LandingGearAnimation::Play(const char* clip) const
{
    if (LandingGearAnim && LandingGearAnim->HasClip(clip))
        LandingGearAnim->Play(clip);
}

void LandingGearAnimation::showHideLandingGear(LandingGearState state)
{
    // The new state is stored even without an animation. Asking for the current state again plays
    // nothing, so the clip doesn't restart.
    if (std::exchange(landingGearState, state) == state || !LandingGearAnim)
        return;
    const bool hides = state == LandingGearState::isHide;
    if (LandingGearAnim->Object().Name() == "ConcordAnims")
        Play(hides ? "GearHide" : "GearShow");
    if (hides || GameManager::Instance())
        Play(hides ? "HideGear" : "ShowGear");
}
}
