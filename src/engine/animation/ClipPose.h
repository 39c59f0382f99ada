#pragma once

#include "AnimationClip.h"
#include "engine/object/Handle.h"
#include "engine/object/SceneObject.h"

namespace engine
{
/// A clip bound to the parts of one object. Tracks of parts that the object lacks are skipped.
class ClipPose
{
public:
    ClipPose() = default;
    ClipPose(std::shared_ptr<const AnimationClip> clip, SceneObject& root);

    const AnimationClip* Clip() const { return clip.get(); }
    /// Moves all parts to the clip's pose. A weight below 1 blends it with their present pose.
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
