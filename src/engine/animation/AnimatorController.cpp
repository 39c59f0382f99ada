/*
 * Describes the parts of an animation state machine to the engine's field system and finds states
 * by hash. Each Describe function hands over its enumerators or member pointers as template
 * arguments, and a constant at namespace scope sets up the loader during static initialization.
 * FindState turns a hash into an index in the state list.
 */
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
    names.Add<ParameterKind::Float, ParameterKind::Int, ParameterKind::Bool, ParameterKind::Trigger>();
}

void Describe(Names<Comparison>& names)
{
    names.Add<Comparison::If, Comparison::IfNot, Comparison::Greater, Comparison::Less, Comparison::Equals, Comparison::NotEqual>();
}

void AnimatorParameter::Describe(Fields<AnimatorParameter>& fields)
{
    fields.Add<&AnimatorParameter::name, &AnimatorParameter::kind, &AnimatorParameter::value>();
}

void AnimatorCondition::Describe(Fields<AnimatorCondition>& fields)
{
    fields.Add<&AnimatorCondition::parameter, &AnimatorCondition::comparison, &AnimatorCondition::threshold>();
}

void AnimatorTransition::Describe(Fields<AnimatorTransition>& fields)
{
    fields.Add<&AnimatorTransition::from, &AnimatorTransition::to, &AnimatorTransition::duration, &AnimatorTransition::exitTime,
               &AnimatorTransition::conditions>();
}

void AnimatorState::Describe(Fields<AnimatorState>& fields)
{
    fields.Add<&AnimatorState::name, &AnimatorState::clip, &AnimatorState::speed, &AnimatorState::speedParameter>();
}

void AnimatorController::Describe(Fields<AnimatorController>& fields)
{
    fields
        .Add<&AnimatorController::layer, &AnimatorController::parameters, &AnimatorController::states, &AnimatorController::transitions>();
}

int AnimatorController::FindState(std::uint32_t hash) const
{
    // Both forms are hashed anew on every call, so either finds the state: with the layer "Base",
    // the hashes of "Idle" and "Base.Idle" give the same index. The first match wins if names
    // repeat.
    for (std::size_t i = 0; i < states.size(); ++i)
        if (NameHash(states[i].name) == hash || NameHash(layer + "." + states[i].name) == hash)
            return int(i);
    return -1;
}
}
