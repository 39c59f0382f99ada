/*
 * Turns elapsed time into property values, one container per animated target. After Start,
 * repeated MoveNext calls lead to MoveTo, which computes the eased value, writes it and tells
 * whether the time was still within the duration. The driver should go on until it gets false,
 * since that last call is the one that writes the exact end value.
 */
#include "AnimationContainer.h"

#include "Equations.h"
#include "engine/object/SceneObject.h"
#include "engine/sprite/TextSprite.h"

namespace AnimationContainers
{
using Trevalo::Equations;

namespace
{
/// Value at a time: eased within the duration, exactly the start or end value outside it.
template <class T, class Change>
T ValueAt(float t, const T& from, const T& change, float duration, Ease ease, Change curve)
{
    // With a duration of 2, a time of 2.1 gives the exact end and −0.1 the exact start, while 2
    // itself still goes through the curve.
    return t > duration ? from + change : t < 0 ? from : curve(t, from, change, duration, ease);
}

bool IsWithin(float t, float duration) { return t >= 0 && t <= duration; }
}

bool VectorAnimation::MoveTo(float elapsedTime)
{
    // Set is virtual: the derived class decides whether the vector is a position, angles or a
    // scale.
    Set(ValueAt(elapsedTime, from, change, animationTime, ease, &Equations::ChangeVector));
    return IsWithin(elapsedTime, animationTime);
}

void MoveAnimation::Set(const engine::Vector3& value) { transform->SetLocalPosition(value); }
void RotationAnimation::Set(const engine::Vector3& value) { transform->SetLocalEulerAngles(value); }
void ScaleAnimation::Set(const engine::Vector3& value) { transform->SetLocalScale(value); }

// The sprite must exist here, as its object is taken from it; later it may disappear.
exSpriteColorAnimation::exSpriteColorAnimation(engine::Handle<engine::SpritePlane> sprite, const engine::Color& colorFrom,
                                               const engine::Color& colorTo, float animationTime, Ease ease)
    : AnimationContainer(&sprite->Object(), animationTime, ease), change(colorTo - colorFrom), colorFrom(colorFrom), sprite(sprite)
{
}

bool exSpriteColorAnimation::MoveTo(float elapsedTime)
{
    // Without the sprite nothing is written, but the time is still reported, so the animation ends
    // normally.
    if (sprite)
        sprite->SetColor(ValueAt(elapsedTime, colorFrom, change, animationTime, ease, &Equations::ChangeColor));
    return IsWithin(elapsedTime, animationTime);
}

exFontColorAnimation::exFontColorAnimation(engine::Handle<engine::TextSprite> spriteFont, const engine::Color& colorFromTop,
                                           const engine::Color& colorFromBot, const engine::Color& colorToTop,
                                           const engine::Color& colorToBot, float animationTime, Ease ease)
    : AnimationContainer(&spriteFont->Object(), animationTime, ease), changeTop(colorToTop - colorFromTop),
      changeBot(colorToBot - colorFromBot), colorFromTop(colorFromTop), colorFromBot(colorFromBot), spriteFont(spriteFont)
{
}

bool exFontColorAnimation::MoveTo(float elapsedTime)
{
    if (spriteFont)
    {
        // Both colours share one time and one ease, so they arrive together.
        spriteFont->SetColor(ValueAt(elapsedTime, colorFromTop, changeTop, animationTime, ease, &Equations::ChangeColor));
        spriteFont->SetBottomColor(ValueAt(elapsedTime, colorFromBot, changeBot, animationTime, ease, &Equations::ChangeColor));
    }
    return IsWithin(elapsedTime, animationTime);
}
}
