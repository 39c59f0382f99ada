#pragma once

#include "Ease.h"
#include "TimeMode.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"

namespace engine
{
class SceneObject;
class SpritePlane;
class TextSprite;
}

namespace AnimationContainers
{
using Trevalo::Ease;

/// Tweens one property of one target from a start by a change.
class AnimationContainer
{
public:
    float startTime = 0; ///< on its own clock
    float animationTime;
    Ease ease;
    engine::Handle<engine::SceneObject> transform;
    TimeMode timeMode = TimeMode::RealTime;

    virtual ~AnimationContainer() = default;

    float CurrentTime() const { return Now(timeMode); }

    /// Sets the property for this time. Returns false outside the duration, where it takes exactly the start or end value.
    virtual bool MoveTo(float elapsedTime) = 0;
    virtual bool MoveNext() { return MoveTo(CurrentTime() - startTime); }
    virtual void Start() { startTime = CurrentTime(); }
    virtual void Reset()
    {
        startTime = CurrentTime();
        MoveTo(0);
    }

protected:
    AnimationContainer(engine::Handle<engine::SceneObject> transform, float animationTime, Ease ease)
        : animationTime(animationTime), ease(ease), transform(transform)
    {
    }
};

/// Tweens a vector; derived classes set the property.
class VectorAnimation : public AnimationContainer
{
public:
    VectorAnimation(engine::Handle<engine::SceneObject> transform, const engine::Vector3& from, const engine::Vector3& to,
                    float animationTime, Ease ease)
        : AnimationContainer(transform, animationTime, ease), change(to - from), from(from)
    {
    }
    bool MoveTo(float elapsedTime) override;

protected:
    virtual void Set(const engine::Vector3& value) = 0;

private:
    engine::Vector3 change;
    engine::Vector3 from;
};

class MoveAnimation : public VectorAnimation
{
public:
    using VectorAnimation::VectorAnimation;

protected:
    void Set(const engine::Vector3& value) override;
};

/// Interpolates each Euler angle on its own: from 0 to 350 degrees it turns the long way.
class RotationAnimation : public VectorAnimation
{
public:
    using VectorAnimation::VectorAnimation;

protected:
    void Set(const engine::Vector3& value) override;
};

class ScaleAnimation : public VectorAnimation
{
public:
    using VectorAnimation::VectorAnimation;

protected:
    void Set(const engine::Vector3& value) override;
};

class exSpriteColorAnimation : public AnimationContainer
{
public:
    exSpriteColorAnimation(engine::Handle<engine::SpritePlane> sprite, const engine::Color& colorFrom, const engine::Color& colorTo,
                           float animationTime, Ease ease);
    bool MoveTo(float elapsedTime) override;

private:
    engine::Color change;
    engine::Color colorFrom;
    engine::Handle<engine::SpritePlane> sprite;
};

/// The top and the bottom colour of a text.
class exFontColorAnimation : public AnimationContainer
{
public:
    exFontColorAnimation(engine::Handle<engine::TextSprite> spriteFont, const engine::Color& colorFromTop,
                         const engine::Color& colorFromBot, const engine::Color& colorToTop, const engine::Color& colorToBot,
                         float animationTime, Ease ease);
    bool MoveTo(float elapsedTime) override;

private:
    engine::Color changeTop, changeBot;
    engine::Color colorFromTop, colorFromBot;
    engine::Handle<engine::TextSprite> spriteFont;
};
}

namespace AnimationContainersHXGUI
{
using AnimationContainerHXGUI = AnimationContainers::AnimationContainer;
using AnimationContainers::MoveAnimation;
using AnimationContainers::RotationAnimation;
using AnimationContainers::ScaleAnimation;
using AnimationContainers::TimeMode;
}
