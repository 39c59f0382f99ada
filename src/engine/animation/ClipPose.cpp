/*
 * Binds the tracks of a clip to the parts and component fields of one object and writes their
 * values there. The constructor looks up paths and names once, so that Apply only has to evaluate
 * the bound tracks at a given time and blend the results into the present values. The weight has
 * no effect on the active flag, which switches at 0.5.
 */
#include "ClipPose.h"

#include "engine/math/Approach.h"

namespace engine
{
namespace
{
/// How many floats a value of this kind has; 0 if it can't be animated.
int FloatCount(ValueKind kind)
{
    switch (kind)
    {
    case ValueKind::Float: return 1;
    case ValueKind::Vector2: return 2;
    case ValueKind::Vector3: return 3;
    case ValueKind::Vector4:
    case ValueKind::Color: return 4;
    default: return 0;
    }
}

Vector3 Xyz(const Vector4& v) { return {v.x, v.y, v.z}; }
}

ClipPose::ClipPose(std::shared_ptr<const AnimationClip> newClip, SceneObject& root) : clip(std::move(newClip))
{
    for (const AnimationTrack& track : clip->tracks)
    {
        const Handle<SceneObject> part = root.FindPath(track.path);
        if (!part)
            continue;
        // Points into the clip's own track list, which the shared pointer keeps alive; that list
        // mustn't change while the pose is in use.
        Binding binding{&track, part, {}, nullptr};
        if (track.target == TrackTarget::Field)
        {
            // Without a break, the last of several components of this type is bound.
            for (Component* component : part->Components())
                if (component->ComponentType().name == track.component)
                    binding.component = component;
            binding.field = binding.component ? binding.component->ComponentType().fields().Find(track.field) : nullptr;
            if (!binding.field || FloatCount(binding.field->type->kind) == 0)
                continue;
        }
        bindings.push_back(binding);
    }
}

void ClipPose::Apply(float time, float weight) const
{
    for (const Binding& binding : bindings)
    {
        if (!binding.part)
            continue;
        const Vector4 value = binding.track->At(time);
        SceneObject& part = *binding.part;
        switch (binding.track->target)
        {
        case TrackTarget::Position: part.SetLocalPosition(Lerp(part.LocalPosition(), Xyz(value), weight)); break;
        case TrackTarget::Rotation: part.SetLocalRotation(Slerp(part.LocalRotation(), Quaternion::Euler(Xyz(value)), weight)); break;
        case TrackTarget::Scale: part.SetLocalScale(Lerp(part.LocalScale(), Xyz(value), weight)); break;
        case TrackTarget::Active: part.SetActive(value.x > 0.5f); break;
        case TrackTarget::Field:
            // The cast to void* gives the address of the whole object, whichever base the handle
            // points to.
            if (binding.component)
                binding.field->Write(dynamic_cast<void*>(binding.component.Get()), [&](void* place) {
                    // A Vector2 takes only x and y. With a weight of 0.25, a number that is 2
                    // moves to 2.5 if the track says 4.
                    const float parts[] = {value.x, value.y, value.z, value.w};
                    for (int i = 0; i < FloatCount(binding.field->type->kind); ++i)
                    {
                        float& number = static_cast<float*>(place)[i];
                        number = Lerp(number, parts[i], weight);
                    }
                });
            break;
        }
    }
}
}
