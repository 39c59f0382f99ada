#pragma once

#include "ClipPose.h"
#include "engine/object/Component.h"

namespace engine
{
/// Snapshot of a ClipPlayer: the clip that plays or has ended.
struct ClipMoment
{
    int clip = -1;  ///< index in ClipPlayer::clips; −1: none
    float time = 0; ///< seconds
    int next = -1;  ///< index of the queued clip; −1: none
    bool isOver = false;
};

/// Interpolates the time while both snapshots are in the same clip.
constexpr ClipMoment Blend(const ClipMoment& from, const ClipMoment& to, float part)
{
    const bool goesOn = from.clip == to.clip && from.time < to.time;
    return {from.clip, goesOn ? Lerp(from.time, to.time, part) : from.time, from.next, from.isOver};
}

/// Plays clips by name on its object.
class ClipPlayer : public Component
{
public:
    static constexpr int updateOrder = -1000; ///< before components that adjust the pose

    std::vector<std::shared_ptr<AnimationClip>> clips;
    std::shared_ptr<AnimationClip> playOnStart;
    Event<const std::string&> Marked; ///< playback has passed the mark of this name

    static void Describe(Fields<ClipPlayer>& fields);
    static void DescribeState(StateFields<ClipPlayer>& state) { state.Blended<&ClipPlayer::Current, &ClipPlayer::PutBack>(); }

    /// False if there is no such clip. Doesn't restart a clip that is already playing.
    bool Play(std::string_view name) { return CrossFade(name, 0); }
    bool CrossFade(std::string_view name, float seconds = 0.2f);
    /// Plays the clip once the current one has ended.
    void Queue(std::string_view name) { queue.push_back(std::string(name)); }
    void Stop();
    void Stop(std::string_view name);
    bool HasClip(std::string_view name) const { return Find(name) != nullptr; }
    bool IsPlaying() const { return current.pose.Clip(); }
    bool IsPlaying(std::string_view name) const { return IsPlaying() && current.pose.Clip()->name == name; }
    /// Puts the object into the clip's pose at this time.
    void Sample(std::string_view name, float time);
    /// 1 is the clip's normal speed; negative values play it backwards.
    void SetSpeed(std::string_view name, float speed) { speeds[std::string(name)] = speed; }
    float Time() const { return current.time; }
    void SetTime(float seconds) { current.time = seconds; }
    ClipMoment Current() const;
    void PutBack(const ClipMoment& moment);

protected:
    void OnStart() override;
    void OnAnimate() override;

private:
    struct Playing
    {
        ClipPose pose;
        float time = 0;
    };
    std::shared_ptr<AnimationClip> Find(std::string_view name) const;
    int IndexOf(std::string_view name) const;
    bool Advance(Playing& playing, float seconds);

    Playing current, fading;
    int ended = -1; ///< index of the clip that has ended and left the object in its last pose; −1: none
    float fadeTime = 0;
    float faded = 0;
    std::vector<std::string> queue;
    std::map<std::string, float, std::less<>> speeds;
};
}
