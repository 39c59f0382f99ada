// General recorders for objects of a scene. Only scenes and templates refer to these classes.
#include "IntervalFrameRecorder.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/RigidBody.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// For boats, and for anything that can be knocked over.
class RigidbodyStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        LiveState state(Object()), body;
        body.Add(*Get<RigidBody>());
        if (state.Size() == body.Size()) // nothing but the body changes
            RestWith(*Get<RigidBody>());
        Frames(std::move(state));
    }
};

class AudioSourceStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Changes<&AudioSource::volume, &AudioSource::pitch>(*Get<AudioSource>()); }
};

/// For animated objects. With recordTransform, their position and rotation are recorded too.
class AnimatorStateRecorder : public IntervalFrameRecorder
{
public:
    bool recordTransform = false;

    static void Describe(Fields<AnimatorStateRecorder>& fields)
    {
        fields.Base<IntervalFrameRecorder>().Add<&AnimatorStateRecorder::recordTransform>();
    }

protected:
    void ListValues() override
    {
        LiveState state;
        state.Add(*Get<Animator>());
        if (recordTransform)
            state.AddPose(Object());
        Frames(std::move(state));
    }
};

class ClipPlayerStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        LiveState state;
        state.Add(*Get<ClipPlayer>());
        Frames(std::move(state));
    }
};

const Registered<RigidbodyStateRecorder, AudioSourceStateRecorder, AnimatorStateRecorder, ClipPlayerStateRecorder> registered;
}
}
