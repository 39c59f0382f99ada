#include "ClipPlayer.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
const Registered<ClipPlayer> registered;
}

void ClipPlayer::Describe(Fields<ClipPlayer>& fields) { fields.Add<&ClipPlayer::clips, &ClipPlayer::playOnStart>(); }

std::shared_ptr<AnimationClip> ClipPlayer::Find(std::string_view name) const
{
    for (const std::shared_ptr<AnimationClip>& clip : clips)
        if (clip && clip->name == name)
            return clip;
    return nullptr;
}

void ClipPlayer::OnStart()
{
    if (playOnStart)
        Play(playOnStart->name);
}

bool ClipPlayer::CrossFade(std::string_view name, float seconds)
{
    const std::shared_ptr<AnimationClip> clip = Find(name);
    if (!clip)
        return false;
    if (IsPlaying(name))
        return true;
    fading = std::exchange(current, {});
    fadeTime = fading.pose.Clip() ? seconds : 0;
    faded = 0;
    current.pose = ClipPose(clip, Object());
    const auto speed = speeds.find(name);
    if (speed != speeds.end() && speed->second < 0)
        current.time = clip->length;
    return true;
}

void ClipPlayer::Stop()
{
    current = fading = {};
    queue.clear();
}

void ClipPlayer::Stop(std::string_view name)
{
    if (IsPlaying(name))
        Stop();
}

void ClipPlayer::Sample(std::string_view name, float time)
{
    if (const std::shared_ptr<AnimationClip> clip = Find(name))
        ClipPose(clip, Object()).Apply(time);
}

/// False once the clip is over.
bool ClipPlayer::Advance(Playing& playing, float seconds)
{
    const AnimationClip& clip = *playing.pose.Clip();
    const auto speed = speeds.find(clip.name);
    const float from = playing.time;
    playing.time += seconds * (speed == speeds.end() ? 1 : speed->second);
    const float to = playing.time;
    const bool over = to > clip.length || to < 0;
    if (over)
        playing.time = clip.loop ? to - std::floor(to / clip.length) * clip.length : std::clamp(to, 0.0f, clip.length);
    for (const AnimationMark& mark : clip.marks)
        if ((mark.time >= from && mark.time < to) || (over && clip.loop && mark.time < playing.time))
            Marked.Raise(mark.name);
    return clip.loop || !over;
}

void ClipPlayer::OnAnimate()
{
    if (!IsPlaying())
        return;
    const float seconds = GameTime().Delta();
    faded += seconds;
    if (fading.pose.Clip() && faded < fadeTime)
    {
        Advance(fading, seconds);
        fading.pose.Apply(fading.time);
    }
    else
        fading = {};
    const bool goesOn = Advance(current, seconds);
    if (!IsPlaying())
        return;
    current.pose.Apply(current.time, fading.pose.Clip() ? faded / fadeTime : 1);
    if (goesOn)
        return;
    current = {};
    if (!queue.empty())
    {
        const std::string next = queue.front();
        queue.erase(queue.begin());
        Play(next);
    }
}
}
