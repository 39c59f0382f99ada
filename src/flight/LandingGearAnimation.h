/*
 * Lets other code switch the landing gear without holding a reference to it: the static method
 * finds the component, and the member method of nearly the same name does the work.
 */
#pragma once

#include "engine/object/Component.h"

namespace engine
{
class ClipPlayer;
}

namespace Trevalo
{
enum class LandingGearState
{
    isShow = 0,
    isHide = 1,
};

/// Retracts and extends an aircraft's landing gear.
class LandingGearAnimation : public engine::Component
{
public:
    engine::Handle<engine::ClipPlayer> LandingGearAnim;

    static void Describe(engine::Fields<LandingGearAnimation>& fields);
    static void ShowHideLandingGear(LandingGearState state);

    void showHideLandingGear(LandingGearState state);
    void ConcordAnim_dziub1() const { Play("dziub1"); }
    void ConcordAnim_dziub2() const { Play("dziub2"); }

private:
    void Play(const char* clip) const;

    // Begins as shown, so a first request for isShow plays nothing.
    LandingGearState landingGearState = LandingGearState::isShow;
};
}
