#include "AnimationClip.h"

#include "engine/math/Approach.h"
#include "engine/object/Fields.h"
#include "engine/scene/DescribedLoader.h"

#include <algorithm>

namespace engine
{
namespace
{
const DescribedLoader<AnimationClip> loader;
}

void Describe(Names<TrackTarget>& names)
{
    names.Add("Position", TrackTarget::Position)
        .Add("Rotation", TrackTarget::Rotation)
        .Add("Scale", TrackTarget::Scale)
        .Add("Active", TrackTarget::Active)
        .Add("Field", TrackTarget::Field);
}

void AnimationKey::Describe(Fields<AnimationKey>& fields)
{
    fields.Add("time", &AnimationKey::time).Add("value", &AnimationKey::value);
}

void AnimationTrack::Describe(Fields<AnimationTrack>& fields)
{
    fields.Add("path", &AnimationTrack::path)
        .Add("target", &AnimationTrack::target)
        .Add("component", &AnimationTrack::component)
        .Add("field", &AnimationTrack::field)
        .Add("smooth", &AnimationTrack::smooth)
        .Add("keys", &AnimationTrack::keys);
}

void AnimationMark::Describe(Fields<AnimationMark>& fields)
{
    fields.Add("time", &AnimationMark::time).Add("name", &AnimationMark::name);
}

void AnimationClip::Describe(Fields<AnimationClip>& fields)
{
    fields.Add("name", &AnimationClip::name)
        .Add("length", &AnimationClip::length)
        .Add("loop", &AnimationClip::loop)
        .Add("tracks", &AnimationClip::tracks)
        .Add("marks", &AnimationClip::marks);
}

Vector4 AnimationTrack::At(float time) const
{
    if (keys.empty())
        return {};
    const auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const AnimationKey& key) { return t < key.time; });
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;
    const Vector4& a = next[-1].value;
    const Vector4& b = next->value;
    float t = (time - next[-1].time) / (next->time - next[-1].time);
    if (smooth)
        t = t * t * (3 - 2 * t);
    if (target == TrackTarget::Rotation)
        return {LerpAngle(a.x, b.x, t), LerpAngle(a.y, b.y, t), LerpAngle(a.z, b.z, t), 0};
    return a + (b - a) * t;
}
}
