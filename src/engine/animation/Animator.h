#pragma once

#include "AnimatorController.h"
#include "ClipPose.h"
#include "engine/object/Component.h"

namespace engine
{
class StateBehaviour;

/// Snapshot of an animator's state machine. Names and paths are hashes; see NameHash.
struct AnimatorMoment
{
    std::uint32_t name = 0;
    std::uint32_t path = 0;
    float normalizedTime = 0; ///< in lengths of the clip; goes on past 1

    // Only during a cross-fade from another state:
    std::uint32_t fadingPath = 0; ///< 0: no cross-fade
    float fadingTime = 0;         ///< seconds into the old state's clip
    float fade = 0;               ///< length of the cross-fade, seconds
    float faded = 0;
};

/// Interpolates the times while both snapshots are in the same state.
constexpr AnimatorMoment Blend(const AnimatorMoment& from, const AnimatorMoment& to, float part)
{
    const bool goesOn = from.path == to.path && from.normalizedTime < to.normalizedTime;
    AnimatorMoment moment = from;
    if (goesOn)
        moment.normalizedTime = Lerp(from.normalizedTime, to.normalizedTime, part);
    if (goesOn && from.faded < to.faded)
        moment.faded = Lerp(from.faded, to.faded, part);
    return moment;
}

/// Animates a model: plays the states of a controller on its object. Parameters that the controller lacks can still be set and read.
class Animator : public Component
{
public:
    static constexpr int updateOrder = -1000; ///< before components that adjust the pose

    std::shared_ptr<AnimatorController> controller;
    float speed = 1;

    static void Describe(Fields<Animator>& fields);
    static void DescribeState(StateFields<Animator>& state) { state.Blended<&Animator::Current, &Animator::PutBack>(); }

    void SetBool(std::string_view name, bool value) { SetFloat(name, value); }
    void SetInt(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetFloat(std::string_view name, float value) { SetFloat(NameHash(name), value); }
    void SetFloat(std::uint32_t nameHash, float value) { values[nameHash] = value; }
    void SetTrigger(std::string_view name) { SetFloat(name, 1); }
    bool Bool(std::string_view name) const { return Float(name) != 0; }
    int Int(std::string_view name) const { return int(Float(name)); }
    float Float(std::string_view name) const { return Float(NameHash(name)); }
    float Float(std::uint32_t nameHash) const;

    AnimatorMoment Current() const;
    /// Takes a state's name or full path; ignores unknown ones.
    void Play(std::string_view state, float normalizedTime = 0) { Play(NameHash(state), normalizedTime); }
    void Play(std::uint32_t stateHash, float normalizedTime = 0);
    /// Restores a snapshot. StateBehaviours are only called if this changes the state.
    void PutBack(const AnimatorMoment& moment);
    /// Advances by hand, regardless of the time scale.
    void Advance(float seconds);
    bool IsInitialized() const { return state >= 0; }
    std::vector<std::shared_ptr<AnimationClip>> Clips() const;

protected:
    void OnCreate() override;
    void OnAnimate() override;

private:
    void Enter(int next, float normalizedTime, float fade);
    bool Allows(const AnimatorTransition& transition) const;
    void FollowTransitions();
    void TellBehaviours(void (StateBehaviour::*call)(Animator&, const AnimatorMoment&));

    std::map<std::uint32_t, float> values;
    int state = -1;
    float time = 0; ///< in lengths of the clip
    ClipPose pose;
    ClipPose fading;
    int fadingState = -1;
    float fadingTime = 0; ///< seconds into the old state's clip
    float fade = 0;
    float faded = 0;
};

/// Base of components that sit beside an Animator and react to its states.
class StateBehaviour : public Component
{
public:
    std::string state; ///< name of the state to react to; empty: every state

    static void Describe(Fields<StateBehaviour>& fields);

protected:
    friend class Animator;
    virtual void OnStateEntered(Animator&, const AnimatorMoment&) {}
    virtual void OnStateUpdated(Animator&, const AnimatorMoment&) {}
    virtual void OnStateLeft(Animator&, const AnimatorMoment&) {}
};
}
