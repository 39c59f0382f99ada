#pragma once

#include "AnimationClip.h"

#include <cstdint>
#include <string_view>

namespace engine
{
/// The number that stands for a name: of a parameter, a state ("Idle") or a state's full path ("Base.Idle").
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
    Trigger, ///< a bool that the transition it allows takes back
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
    float exitTime = -1;                       ///< not before so many loops of the state; −1: at any time
    std::vector<AnimatorCondition> conditions; ///< all of them
    static void Describe(Fields<AnimatorTransition>& fields);
};

struct AnimatorState
{
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    float speed = 1;
    std::string speedParameter; ///< a float that the speed is multiplied with
    static void Describe(Fields<AnimatorState>& fields);
};

/// A state machine over clips. The first state is where it begins.
class AnimatorController
{
public:
    std::string layer = "Base";
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;
    static void Describe(Fields<AnimatorController>& fields);

    /// By name, full path or the hash of either; −1 when there is none.
    int FindState(std::uint32_t hash) const;
};
}
