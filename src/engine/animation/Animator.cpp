/*
 * Plays the states of a controller on an object, one at a time, with a fade from the previous one.
 * OnAnimate calls Advance, which moves the time on, follows at most one transition, tells the
 * behaviours and then applies the poses. Every change of state goes through Enter, which moves the
 * running pose into the fading one. Time is counted in clip lengths, so 1 is the end of the first
 * pass, whatever the clip's length.
 */
#include "Animator.h"

#include "engine/object/Guard.h"

#include <cmath>

namespace engine
{
namespace
{
const Registered<Animator> registered;

// For a clip of 4 seconds, 2.25 loops give second 1 if it loops, and otherwise its end at second
// 4.
float ClipTime(const AnimationClip& clip, float loops)
{
    return (clip.loop ? loops - std::floor(loops) : std::min(loops, 1.0f)) * clip.length;
}
}

void Animator::Describe(Fields<Animator>& fields) { fields.Add<&Animator::controller, &Animator::speed>(); }

void StateBehaviour::Describe(Fields<StateBehaviour>& fields) { fields.Add<&StateBehaviour::state>(); }

void Animator::OnCreate()
{
    if (!controller || controller->states.empty())
        return;
    // Values already present are kept; the controller's defaults only fill the gaps.
    for (const AnimatorParameter& parameter : controller->parameters)
        values.try_emplace(NameHash(parameter.name), parameter.value);
    Enter(0, 0, 0);
}

float Animator::Float(std::uint32_t nameHash) const
{
    const auto at = values.find(nameHash);
    // A parameter that is not known reads as 0.
    return at == values.end() ? 0 : at->second;
}

AnimatorMoment Animator::Current() const
{
    if (state < 0)
        return {};
    // The path hash covers layer and state name, while the name hash covers the state alone.
    // FindState is given either kind.
    const auto path = [this](int index) { return NameHash(controller->layer + "." + controller->states[index].name); };
    AnimatorMoment moment{NameHash(controller->states[state].name), path(state), time};
    if (fading.Clip())
    {
        moment.fadingPath = path(fadingState);
        moment.fadingTime = fadingTime;
        moment.fade = fade;
        moment.faded = faded;
    }
    return moment;
}

std::vector<std::shared_ptr<AnimationClip>> Animator::Clips() const
{
    std::vector<std::shared_ptr<AnimationClip>> clips;
    if (controller)
        for (const AnimatorState& each : controller->states)
            if (each.clip)
                clips.push_back(each.clip);
    return clips;
}

void Animator::Play(std::uint32_t stateHash, float normalizedTime)
{
    const int next = controller ? controller->FindState(stateHash) : -1;
    if (next >= 0)
        Enter(next, normalizedTime, 0);
}

// Restores a moment taken with Current. If the state is already playing, only its time is set, so
// behaviours aren't told that it was left and entered.
void Animator::PutBack(const AnimatorMoment& moment)
{
    if (Current().path == moment.path)
        time = moment.normalizedTime;
    else
        Play(moment.path, moment.normalizedTime);
    // Drops any fade that was running or that Play has just left behind, before the recorded one
    // is rebuilt.
    fading = {};
    fadingState = controller && moment.fadingPath != 0 ? controller->FindState(moment.fadingPath) : -1;
    if (fadingState < 0)
        return;
    fading = ClipPose(controller->states[fadingState].clip, Object());
    fadingTime = moment.fadingTime;
    fade = moment.fade;
    faded = moment.faded;
}

void Animator::TellBehaviours(void (StateBehaviour::*call)(Animator&, const AnimatorMoment&))
{
    // Taken once, before the calls, so all behaviours get the same moment even if one of them
    // changes the state.
    const AnimatorMoment moment = Current();
    for (const Handle<StateBehaviour>& behaviour : Object().GetAll<StateBehaviour>())
        if (behaviour && (behaviour->state.empty() || NameHash(behaviour->state) == moment.name))
            Guard(*behaviour, [&] { (behaviour.Get()->*call)(*this, moment); });
}

void Animator::Enter(int next, float normalizedTime, float fadeSeconds)
{
    // Told before anything changes, so that the moment still describes the state being left. The
    // first Enter has none to leave.
    if (state >= 0)
        TellBehaviours(&StateBehaviour::OnStateLeft);
    // Leaves the pose empty, which it stays if the next state has no clip. A fade still in
    // progress is dropped.
    fading = std::exchange(pose, {});
    fadingState = state;
    // The old clip is frozen at the time it had reached; it doesn't play on during the fade.
    fadingTime = fading.Clip() ? ClipTime(*fading.Clip(), time) : 0;
    fade = fading.Clip() ? fadeSeconds : 0;
    faded = 0;
    state = next;
    time = normalizedTime;
    if (controller->states[state].clip)
        pose = ClipPose(controller->states[state].clip, Object());
    TellBehaviours(&StateBehaviour::OnStateEntered);
}

bool Animator::Allows(const AnimatorTransition& transition) const
{
    if (time < transition.exitTime)
        return false;
    for (const AnimatorCondition& condition : transition.conditions)
    {
        const float value = Float(condition.parameter);
        const float threshold = condition.threshold;
        const bool met = condition.comparison == Comparison::If        ? value != 0
                         : condition.comparison == Comparison::IfNot   ? value == 0
                         : condition.comparison == Comparison::Greater ? value > threshold
                         : condition.comparison == Comparison::Less    ? value < threshold
                         : condition.comparison == Comparison::Equals  ? value == threshold
                                                                       : value != threshold;
        if (!met)
            return false;
    }
    // With no conditions, an exit time of 0 or more is needed; a negative one means there is none.
    // All conditions must hold, not just one.
    return !transition.conditions.empty() || transition.exitTime >= 0;
}

void Animator::FollowTransitions()
{
    const std::string& here = controller->states[state].name;
    for (const AnimatorTransition& transition : controller->transitions)
    {
        // An empty source matches any state, but a transition into the current state is skipped.
        // The first one allowed wins, so their order matters.
        if ((!transition.from.empty() && transition.from != here) || transition.to == here || !Allows(transition))
            continue;
        const int next = controller->FindState(NameHash(transition.to));
        if (next < 0)
            continue;
        // Uses up the triggers of the chosen transition, so that one pull causes one change. This
        // comes before Enter, whose behaviours then already see them cleared.
        for (const AnimatorCondition& condition : transition.conditions)
            for (const AnimatorParameter& parameter : controller->parameters)
                if (parameter.name == condition.parameter && parameter.kind == ParameterKind::Trigger)
                    SetFloat(parameter.name, 0);
        return Enter(next, 0, transition.duration);
    }
}

void Animator::OnAnimate() { Advance(GameTime().Delta()); }

void Animator::Advance(float seconds)
{
    if (state < 0)
        return;
    const AnimatorState& now = controller->states[state];
    const float rate = speed * now.speed * (now.speedParameter.empty() ? 1 : Float(now.speedParameter));
    const float length = now.clip && now.clip->length > 0 ? now.clip->length : 1;
    // Half a second at rate 1 adds 0.25 for a clip of 2 seconds. States without a clip count in
    // seconds. A negative rate stops at 0.
    time = std::max(0.0f, time + seconds * rate / length);
    FollowTransitions();
    // After a transition this reaches the new state, which is thus entered and updated in the same
    // step.
    TellBehaviours(&StateBehaviour::OnStateUpdated);
    // The step that starts a fade already counts: 0.05 seconds into a fade of 0.2, the new pose
    // has a weight of 0.25.
    faded += seconds;
    // Ends a fade of length 0 before the division below.
    if (faded >= fade)
        fading = {};
    if (fading.Clip())
        fading.Apply(fadingTime);
    // Applied second, so that it is blended over the fading pose.
    if (pose.Clip())
        pose.Apply(ClipTime(*pose.Clip(), time), fading.Clip() ? faded / fade : 1);
}
}
