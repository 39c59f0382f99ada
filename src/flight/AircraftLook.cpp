/*
 * Adjusts how an aircraft looks from its current state, every frame. Propeller and activateTrails
 * read speed and trails from the FlyScript and treat a missing one as standing still without
 * trails, while WignAnim follows the player's throttle.
 */
#include "AircraftLook.h"

#include "FlyScript.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/math/Approach.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Propeller, WignAnim, activateTrails> registered;
}

void Propeller::Describe(Fields<Propeller>& fields)
{
    fields.Add<&Propeller::invert, &Propeller::SlowPropeller, &Propeller::FastPropeller1, &Propeller::FastPropeller2,
               &Propeller::FastPropeller3>();
}

void Propeller::OnLateUpdate()
{
    const Handle<FlyScript> aircraft = FlyScript::Instance();
    const float rotSpeed = aircraft ? aircraft->SpeedAirPlane() : 0;
    const auto show = [](const Handle<SceneObject>& blades, bool shown) {
        if (blades)
            blades->Get<Renderer>()->SetEnabled(shown); // not SetActive: the hub itself may be one of them, and has to keep running
    };
    show(SlowPropeller, rotSpeed < 20);
    // The fast blades add up: at 150 the first two are shown, from 200 all three. Only the slow
    // ones are replaced.
    show(FastPropeller1, rotSpeed >= 20);
    show(FastPropeller2, rotSpeed >= 100);
    show(FastPropeller3, rotSpeed >= 200);
    // Slow blades turn by ten times the speed per frame, 190 at 19. From 20 on the blurred ones
    // need only a tenth, so the turn drops to 2.
    const float turn = rotSpeed >= 20 ? rotSpeed * 0.1f : rotSpeed > 1 ? rotSpeed * 10 : 0;
    Object().Turn({0, 0, invert ? -turn : turn});
}

void WignAnim::Describe(Fields<WignAnim>& fields) { fields.Add<&WignAnim::maxSpeedAnim, &WignAnim::animName>(); }

void WignAnim::OnEnable()
{
    anim = Get<ClipPlayer>();
    if (anim && !anim->IsPlaying())
        anim->CrossFade(animName, 0.2f);
}

void WignAnim::OnUpdate()
{
    const float throttle = PlayerInput::Instance().Throttle();
    // Rises gradually towards twice the throttle, but falls back to 0.5 at once when the throttle
    // is 0.1 or less.
    animSpeed = throttle > 0.1f ? Lerp(animSpeed, 2 * throttle, GameTime().Delta() * 0.5f) : 0.5f;
    // Full throttle aims at 2, so the default limit of 1.2 cuts it off. The limit must not be
    // below 0.5, which std::clamp requires.
    animSpeed = std::clamp(animSpeed, 0.5f, maxSpeedAnim);
    if (anim)
        anim->SetSpeed(animName, animSpeed);
}

void activateTrails::OnUpdate()
{
    const Handle<FlyScript> aircraft = FlyScript::Instance();
    // Inactive emitters are set too, so they have the right state when they become active.
    for (const Handle<ParticleSystem>& emitter : FindAllBelow<ParticleSystem>(Including::Inactive))
        emitter->emits = aircraft && aircraft->WingTrails();
}
}
