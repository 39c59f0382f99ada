/*
 * Plays the animation by setting containers, one or more for each type in use, to a time read from
 * the clock. InitStartValues records the pose and colours, InitAnimations builds the containers
 * from them for the current direction, and AnimationPlayer advances them frame by frame until the
 * time is over, then finishes, loops or turns back. Starting and resuming both go through
 * StartAnimationTasklet, so one routine at a time drives the object.
 */
#include "StageObjectAnimation.h"

#include "engine/sprite/TextSprite.h"
#include "ui/layout/BoundsObject.h"

namespace Trevalo
{
namespace
{
const engine::Registered<StageObjectAnimation> registered;
}

void Describe(engine::Names<AnimationWrapMode>& names)
{
    names.Add<AnimationWrapMode::None, AnimationWrapMode::Loop, AnimationWrapMode::PingPong>();
}

void Describe(engine::Names<ActionOnAwake>& names) { names.Add<ActionOnAwake::None, ActionOnAwake::Play, ActionOnAwake::Rewind>(); }

void StageObjectAnimation::Describe(engine::Fields<StageObjectAnimation>& fields)
{
    using S = StageObjectAnimation;
    fields.Add<&S::animationTime, &S::animationStartTime, &S::startDelay, &S::wrapMode, &S::actionOnAwake, &S::boundsObject, &S::sprites,
               &S::spriteFonts, &S::timeMode, &S::animationData, &S::sceneIconId>();
}

void StageObjectAnimation::OnCreate()
{
    if (!startValuesInitialized)
        InitStartValues();
}

void StageObjectAnimation::OnStart()
{
    if (actionOnAwake == ActionOnAwake::Play)
        Play();
    else if (actionOnAwake == ActionOnAwake::Rewind)
        Rewind();
}

void StageObjectAnimation::InitStartValues()
{
    isPlaying = false;
    startPosition = Position();
    startLocalPosition = Object().LocalPosition();
    startLocalScale = Object().LocalScale();
    startLocalRotation = Object().LocalEulerAngles();
    // Empty entries go before the colours are read, because startColor and startFontColor are
    // matched to these lists by index.
    std::erase(sprites, nullptr);
    std::erase(spriteFonts, nullptr);
    startColor.clear();
    for (const auto& sprite : sprites)
        startColor.push_back(sprite->Color());
    startFontColor.clear();
    for (const auto& font : spriteFonts)
        startFontColor.push_back({font->Color(), font->BottomColor()});
    startValuesInitialized = true;
}

bool StageObjectAnimation::IsTypeDefined(AnimationType animationType) const
{
    return std::size_t(animationType) < animationData.size() && animationData[std::size_t(animationType)].isUsed;
}

AnimationData* StageObjectAnimation::GetDataOfType(AnimationType animationType)
{
    return IsTypeDefined(animationType) ? &animationData[std::size_t(animationType)] : nullptr;
}

bool StageObjectAnimation::SetAnimationTime(float targetTime)
{
    bool over = true;
    // MoveTo stands before `&& over` so that it runs for every container; the other way round, the
    // first unfinished one would keep the rest from moving. Without containers the result is true.
    for (const auto& animation : animations)
        over = !animation->MoveTo(targetTime) && over;
    return over;
}

void StageObjectAnimation::Show(bool reversed, float time)
{
    // The direction must be set first, because the containers are built with their ends already
    // swapped.
    isReversed = reversed;
    InitAnimations();
    SetAnimationTime(time);
    currentTime = time;
}

void StageObjectAnimation::Play(float startTime)
{
    isReversed = false;
    StartAnimationTasklet(startTime);
}

void StageObjectAnimation::PlayReverse(float startTime)
{
    isReversed = true;
    StartAnimationTasklet(startTime);
}

void StageObjectAnimation::Stop()
{
    player.Stop();
    isPlaying = isPaused = false;
    AnimationStopped.Raise(*this);
}

void StageObjectAnimation::Complete()
{
    if (!isPlaying || isPaused)
        return;
    player.Stop();
    isPlaying = false;
    // Keeps the direction of the playback, so a reversed one lands on its "from" values.
    Show(isReversed, animationTime);
}

void StageObjectAnimation::Pause()
{
    if (isPaused)
        return;
    player.Stop();
    isPaused = true;
}

void StageObjectAnimation::UnPause()
{
    if (!isPaused)
        return;
    isPaused = false;
    StartAnimationTasklet(currentTime);
}

void StageObjectAnimation::StartAnimationTasklet(float startTime)
{
    if (!Object().IsActive())
        return;
    player.Stop(); // otherwise the previous playback would continue, and raise AnimationFinished again
    isPlaying = true;
    InitAnimations();
    player = StartRoutine(AnimationPlayer(startTime));
}

engine::Routine StageObjectAnimation::AnimationPlayer(float startTime)
{
    // A copy, because PingPong flips its sign and the field must keep the setting.
    float speed = Speed;
    float reference = Clock();
    // Puts the object in the starting pose before the delay, not after it.
    SetAnimationTime(startTime);
    if (startDelay > 0)
    {
        while (Clock() - reference < startDelay)
            co_await engine::NextFrame();
        // Adding the delay, rather than reading the clock again, keeps the time by which the last
        // frame overran it: a delay of 0.5 noticed at 0.52 starts the playback at 0.02.
        reference += startDelay;
    }
    for (;;)
    {
        // With an animationTime of 0.5 and speed -1, 0.2 seconds give passed = -0.2 and a time of
        // 0.3. At speed 0 the time stays where it was.
        const float passed = (startTime + Clock() - reference) * speed;
        if (speed != 0)
            currentTime = speed > 0 ? passed : animationTime + passed;
        const bool over = SetAnimationTime(currentTime);
        // Waiting before the check leaves the last pose on screen for a frame before a loop
        // rewinds or the event is raised.
        co_await engine::NextFrame();
        if (!over)
            continue;
        // The requested start time counts for the first round only.
        startTime = 0;
        if (wrapMode == AnimationWrapMode::PingPong)
            speed = -speed;
        else if (wrapMode == AnimationWrapMode::Loop)
            Show(false, 0);
        else
            break;
        reference = Clock();
    }
    // Cleared before the event, so that a handler that starts a new playback doesn't have its
    // state overwritten afterwards.
    isPlaying = false;
    currentTime = Clock() - reference;
    AnimationFinished.Raise(*this);
}
}
