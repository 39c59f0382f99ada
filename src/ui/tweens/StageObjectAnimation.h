#pragma once

#include "AnimationContainer.h"
#include "AnimationData.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class BoundsObject;

enum class AnimationWrapMode
{
    None = 0,
    Loop = 1,
    PingPong = 2,
};
void Describe(engine::Names<AnimationWrapMode>& names);

enum class ActionOnAwake
{
    None = 0,
    Play = 1,
    Rewind = 2,
};
void Describe(engine::Names<ActionOnAwake>& names);

/// Animates a GUI object between two poses: position, scale, rotation, and the colours of its sprites and texts, each with its own easing
/// curve and all over the same time. Changed settings take effect at the next playback.
class StageObjectAnimation : public engine::Component
{
public:
    using Vector3 = engine::Vector3;
    using TimeMode = AnimationContainers::TimeMode;

    float animationTime = 0.5f;
    float animationStartTime = 0;
    float startDelay = 0;
    AnimationWrapMode wrapMode = AnimationWrapMode::None;
    ActionOnAwake actionOnAwake = ActionOnAwake::None;
    engine::Handle<BoundsObject> boundsObject; ///< for the positions at the screen's edge
    std::vector<engine::Handle<engine::SpritePlane>> sprites;
    std::vector<engine::Handle<engine::TextSprite>> spriteFonts;
    TimeMode timeMode = TimeMode::RealTime;
    std::vector<AnimationData> animationData; ///< by AnimationType
    int sceneIconId = -999;                   ///< from 0 on: another game's icon may show here, on the first child

    float Speed = 1; ///< negative: plays backwards from the end

    engine::Event<StageObjectAnimation&> AnimationFinished;
    engine::Event<StageObjectAnimation&> AnimationStopped;

    static void Describe(engine::Fields<StageObjectAnimation>& fields);

    // An inactive object doesn't play.
    void Play() { Play(animationStartTime); }
    void Play(float startTime);
    void PlayReverse(float startTime = 0);

    void Rewind() { Show(false, 0); }
    void RewindReversed() { Show(true, 0); }
    void SetLastFrame() { Show(false, animationTime); }
    void SetLastFrameReversed() { Show(true, animationTime); }
    void Stop();
    void Complete(); ///< jumps to the end of a playback; no event
    void Pause();
    void UnPause();

    /// True if the time lies outside the animation.
    bool SetAnimationTime(float targetTime);
    /// Stores the current pose and colours for ends of a "Current" type.
    void InitStartValues();
    /// Null when the type is not in use.
    AnimationData* GetDataOfType(AnimationType animationType);
    bool IsTypeDefined(AnimationType animationType) const;
    bool IsDefined() const { return !animationData.empty(); }

    float CurrentTime() const { return currentTime; }
    bool IsPlaying() const { return isPlaying; }
    bool IsPaused() const { return isPaused; }
    bool StartValuesInitialized() const { return startValuesInitialized; }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    struct Colors
    {
        engine::Color top, bottom;
    };
    float Clock() const { return AnimationContainers::Now(timeMode); }
    void Show(bool reversed, float time);
    void StartAnimationTasklet(float startTime);
    engine::Routine AnimationPlayer(float startTime);

    void InitAnimations();
    void InitRotation(const AnimationData& data);
    void InitScale(const AnimationData& data);
    void InitMovement(const AnimationData& data);
    Vector3 DeterminePosition(PositionType type, const Vector3& vector, ScreenEdgePosition edge, engine::Vector2 margin, bool compensate,
                              const Vector3& origin, const Vector3& base) const;
    void InitSprites(const AnimationData& data, bool alphaOnly);
    void InitFonts(const AnimationData& data, bool alphaOnly);
    template <class Container, class Target, class Value>
    void AddContainer(Target target, const Value& from, const Value& to, Ease ease);

    Vector3 startPosition;
    Vector3 startLocalPosition;
    Vector3 startLocalScale;
    Vector3 startLocalRotation;
    std::vector<engine::Color> startColor;
    std::vector<Colors> startFontColor;
    std::vector<std::unique_ptr<AnimationContainers::AnimationContainer>> animations;
    engine::RunningRoutine player;
    float currentTime = 0;
    bool isReversed = false;
    bool isPlaying = false;
    bool isPaused = false;
    bool startValuesInitialized = false;
};
}
