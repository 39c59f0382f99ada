/*
 * Works out the value of an animation track at a given time, and lists the members of clips,
 * tracks, keys and marks for the engine's field descriptions. Evaluation finds the two keys around
 * the time and blends them.
 */
#include "AnimationClip.h"

#include "engine/math/Approach.h"
#include "engine/object/Fields.h"
#include "engine/scene/DescribedLoader.h"

#include <algorithm>

namespace engine
{
namespace
{
// Not used by name here; it exists for what its construction sets up.
const DescribedLoader<AnimationClip> loader;
}

void Describe(Names<TrackTarget>& names)
{
    names.Add<TrackTarget::Position, TrackTarget::Rotation, TrackTarget::Scale, TrackTarget::Active, TrackTarget::Field>();
}

void AnimationKey::Describe(Fields<AnimationKey>& fields) { fields.Add<&AnimationKey::time, &AnimationKey::value>(); }

void AnimationTrack::Describe(Fields<AnimationTrack>& fields)
{
    fields.Add<&AnimationTrack::path, &AnimationTrack::target, &AnimationTrack::component, &AnimationTrack::field, &AnimationTrack::smooth,
               &AnimationTrack::keys>();
}

void AnimationMark::Describe(Fields<AnimationMark>& fields) { fields.Add<&AnimationMark::time, &AnimationMark::name>(); }

void AnimationClip::Describe(Fields<AnimationClip>& fields)
{
    fields.Add<&AnimationClip::name, &AnimationClip::length, &AnimationClip::loop, &AnimationClip::tracks, &AnimationClip::marks>();
}

Vector4 AnimationTrack::At(float time) const
{
    if (keys.empty())
        return {};
    // Needs keys sorted by time. Finds the first key later than the given time; of several keys at
    // the same time, the last one counts, which allows jumps.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const AnimationKey& key) { return t < key.time; });
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;
    const Vector4& a = next[-1].value;
    const Vector4& b = next->value;
    // The next key is strictly later, so this never divides by zero. Keys at 1 and 3 give 0.25 at
    // time 1.5, which smoothing turns into 0.15625.
    float t = (time - next[-1].time) / (next->time - next[-1].time);
    if (smooth)
        t = t * t * (3 - 2 * t);
    // Plain blending from 350 to 10 degrees would pass through 180.
    if (target == TrackTarget::Rotation)
        return {LerpAngle(a.x, b.x, t), LerpAngle(a.y, b.y, t), LerpAngle(a.z, b.z, t), 0};
    return a + (b - a) * t;
}
}
