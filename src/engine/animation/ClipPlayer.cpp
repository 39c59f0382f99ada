/*
 * Plays clips by name, with cross-fades and a queue. CrossFade moves the current clip to the
 * fading slot and binds the new one; OnAnimate then advances both, applies the old pose first and
 * blends the new one over it. When a clip that doesn't loop ends, its index is kept and the next
 * queued name starts. Current and PutBack translate this state to and from indices in the clip
 * list.
 */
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

int ClipPlayer::IndexOf(std::string_view name) const
{
    const auto found = std::ranges::find_if(clips, [&](const auto& clip) { return clip && clip->name == name; });
    return found == clips.end() ? -1 : int(found - clips.begin());
}

ClipMoment ClipPlayer::Current() const
{
    if (!IsPlaying())
        return ended < 0 ? ClipMoment() : ClipMoment{.clip = ended, .time = clips[std::size_t(ended)]->length, .isOver = true};
    return {IndexOf(current.pose.Clip()->name), current.time, queue.empty() ? -1 : IndexOf(queue.front())};
}

void ClipPlayer::PutBack(const ClipMoment& moment)
{
    // Also drops the queue and any cross-fade, so the restored clip plays at full weight.
    Stop();
    if (moment.clip < 0)
        return;
    const ClipPose pose(clips[std::size_t(moment.clip)], Object());
    pose.Apply(moment.time);
    if (moment.isOver)
        ended = moment.clip;
    else
        current = {pose, moment.time};
    if (moment.next >= 0)
        Queue(clips[std::size_t(moment.next)]->name);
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
    ended = -1;
    fadeTime = fading.pose.Clip() ? seconds : 0;
    faded = 0;
    current.pose = ClipPose(clip, Object());
    // A clip that plays backwards starts at its end; one that doesn't loop would otherwise be over
    // at once.
    const auto speed = speeds.find(name);
    if (speed != speeds.end() && speed->second < 0)
        current.time = clip->length;
    return true;
}

void ClipPlayer::Stop()
{
    current = fading = {};
    ended = -1;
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
    // In a looping clip of length 2, 2.5 wraps to 0.5 and −0.5 to 1.5.
    if (over)
        playing.time = clip.loop ? to - std::floor(to / clip.length) * clip.length : std::clamp(to, 0.0f, clip.length);
    // A step from 1.9 to 2.1 in a looping clip of length 2 raises the marks from 1.9 on and those
    // before 0.1. A mark exactly at 0.1 is left to the next step, so it isn't raised twice.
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
    // A listener of Marked may have stopped playback during Advance.
    if (!IsPlaying())
        return;
    current.pose.Apply(current.time, fading.pose.Clip() ? faded / fadeTime : 1);
    if (goesOn)
        return;
    // Empties current first, so that a queued clip of the same name starts anew instead of
    // counting as already playing.
    ended = IndexOf(std::exchange(current, {}).pose.Clip()->name);
    if (!queue.empty())
    {
        // Copied, because erasing destroys the string that Play would view.
        const std::string next = queue.front();
        queue.erase(queue.begin());
        Play(next);
    }
}
}
