#pragma once

#include "AnimationClip.h"
#include "engine/object/Handle.h"
#include "engine/object/SceneObject.h"

namespace engine
{
/// A clip bound to the parts of one object. Parts that it lacks are left out.
class ClipPose
{
public:
    ClipPose() = default;
    ClipPose(std::shared_ptr<const AnimationClip> clip, SceneObject& root);

    const AnimationClip* Clip() const { return clip.get(); }
    /// Puts all parts where the clip has them; with a weight below 1 only that far from where they are.
    void Apply(float time, float weight = 1) const;

private:
    struct Binding
    {
        const AnimationTrack* track;
        Handle<SceneObject> part;
        Handle<Component> component;
        const Field* field;
    };
    std::shared_ptr<const AnimationClip> clip;
    std::vector<Binding> bindings;
};
}
