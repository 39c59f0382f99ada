#pragma once

#include "AnimationClip.h"

#include <cstdint>
#include <string_view>

namespace engine
{
/// Hash of a name: a parameter, a state ("Idle") or a state's full path ("Base.Idle").
constexpr std::uint32_t NameHash(std::string_view name)
{
    std::uint32_t hash = 2166136261u;
    for (const char c : name)
        hash = (hash ^ std::uint8_t(c)) * 16777619u;
    return hash;
}

enum class ParameterKind
{
    Float,
    Int,
    Bool,
    Trigger, ///< a bool that is reset when it has caused a transition
};
void Describe(Names<ParameterKind>& names);

struct AnimatorParameter
{
    std::string name;
    ParameterKind kind = ParameterKind::Float;
    float value = 0;
    static void Describe(Fields<AnimatorParameter>& fields);
};

enum class Comparison
{
    If,
    IfNot,
    Greater,
    Less,
    Equals,
    NotEqual,
};
void Describe(Names<Comparison>& names);

struct AnimatorCondition
{
    std::string parameter;
    Comparison comparison = Comparison::If;
    float threshold = 0;
    static void Describe(Fields<AnimatorCondition>& fields);
};

struct AnimatorTransition
{
    std::string from; ///< empty: from any state
    std::string to;
    float duration = 0.2f;                     ///< seconds of cross-fade
    float exitTime = -1;                       ///< earliest time, in loops of the state; −1: any time
    std::vector<AnimatorCondition> conditions; ///< all have to be met
    static void Describe(Fields<AnimatorTransition>& fields);
};

struct AnimatorState
{
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    float speed = 1;
    std::string speedParameter; ///< parameter that the speed is multiplied by
    static void Describe(Fields<AnimatorState>& fields);
};

/// State machine over animation clips. Starts in the first state.
class AnimatorController
{
public:
    std::string layer = "Base";
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;
    static void Describe(Fields<AnimatorController>& fields);

    /// Takes the hash of a name or full path. −1 if there is no such state.
    int FindState(std::uint32_t hash) const;
};
}
