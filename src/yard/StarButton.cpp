/*
 * Casts a ray through each touch and counts those that begin on its own hit box. A click updates
 * the label, plays the sound if there is one, and sets off a short swelling of the picture.
 */
#include "StarButton.h"

#include "engine/audio/AudioSource.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/TextSprite.h"

namespace Yard
{
namespace
{
const engine::Registered<StarButton> registered;

/// The camera that shows the HUD: the last one to draw.
engine::Ray HudRay(engine::Vector2 pixel) { return engine::Camera::All().back()->ScreenRay(pixel); }
}

void StarButton::Describe(engine::Fields<StarButton>& fields) { fields.Add("label", &StarButton::label); }

void StarButton::OnUpdate()
{
    for (const engine::Touch& touch : engine::Input().Touches())
    {
        // Only boxes of its own layer are tested, so those of other layers can't cover it.
        const auto hit = engine::HitBox::Cast(HudRay(touch.position), 1000, 1u << Object().Layer());
        if (touch.phase != engine::TouchPhase::Began || !hit || &hit->box->Object() != &Object())
            continue;
        label->SetText(std::to_string(++clicks));
        pop = 1;
        if (const auto sound = Get<engine::AudioSource>())
            sound->Play();
    }
    // Falls from 1 to 0 in a quarter of a second, which takes the scale from 1.25 back to 1.
    pop = engine::MoveTowards(pop, 0, GameTime().RealDelta() / 0.25f);
    Object().SetLocalScale(engine::Vector3::One() * (1 + 0.25f * pop));
}
}
