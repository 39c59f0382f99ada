#include "AnimatorController.h"

#include "engine/object/Fields.h"
#include "engine/scene/DescribedLoader.h"

namespace engine
{
namespace
{
const DescribedLoader<AnimatorController> loader;
}

void Describe(Names<ParameterKind>& names)
{
    names.Add("Float", ParameterKind::Float)
        .Add("Int", ParameterKind::Int)
        .Add("Bool", ParameterKind::Bool)
        .Add("Trigger", ParameterKind::Trigger);
}

void Describe(Names<Comparison>& names)
{
    names.Add("If", Comparison::If)
        .Add("IfNot", Comparison::IfNot)
        .Add("Greater", Comparison::Greater)
        .Add("Less", Comparison::Less)
        .Add("Equals", Comparison::Equals)
        .Add("NotEqual", Comparison::NotEqual);
}

void AnimatorParameter::Describe(Fields<AnimatorParameter>& fields)
{
    fields.Add("name", &AnimatorParameter::name).Add("kind", &AnimatorParameter::kind).Add("value", &AnimatorParameter::value);
}

void AnimatorCondition::Describe(Fields<AnimatorCondition>& fields)
{
    fields.Add("parameter", &AnimatorCondition::parameter)
        .Add("comparison", &AnimatorCondition::comparison)
        .Add("threshold", &AnimatorCondition::threshold);
}

void AnimatorTransition::Describe(Fields<AnimatorTransition>& fields)
{
    fields.Add("from", &AnimatorTransition::from)
        .Add("to", &AnimatorTransition::to)
        .Add("duration", &AnimatorTransition::duration)
        .Add("exitTime", &AnimatorTransition::exitTime)
        .Add("conditions", &AnimatorTransition::conditions);
}

void AnimatorState::Describe(Fields<AnimatorState>& fields)
{
    fields.Add("name", &AnimatorState::name)
        .Add("clip", &AnimatorState::clip)
        .Add("speed", &AnimatorState::speed)
        .Add("speedParameter", &AnimatorState::speedParameter);
}

void AnimatorController::Describe(Fields<AnimatorController>& fields)
{
    fields.Add("layer", &AnimatorController::layer)
        .Add("parameters", &AnimatorController::parameters)
        .Add("states", &AnimatorController::states)
        .Add("transitions", &AnimatorController::transitions);
}

int AnimatorController::FindState(std::uint32_t hash) const
{
    for (std::size_t i = 0; i < states.size(); ++i)
        if (NameHash(states[i].name) == hash || NameHash(layer + "." + states[i].name) == hash)
            return int(i);
    return -1;
}
}
