/*
 * Behaviours for animator states that write parameters of the animator when a state begins, runs
 * or ends. Their settings are just the names of the parameters; the values stay in the animator,
 * where other states can read them.
 */
#include "engine/animation/Animator.h"
#include "engine/data/Random.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Raises parameters to 1 during the first second of its state.
class UpdateParam : public StateBehaviour
{
public:
    std::vector<std::string> floatParamsToUpdate;

    static void Describe(Fields<UpdateParam>& fields) { fields.Base<StateBehaviour>().Add<&UpdateParam::floatParamsToUpdate>(); }

protected:
    void OnStateUpdated(Animator& animator, const AnimatorMoment&) override
    {
        // Adds the frame time to the present value, so a parameter at 0 needs one second and one
        // at 0.4 needs 0.6 seconds. It then stays at 1. The rise doesn't start over by itself:
        // something has to set the parameter back, as RestetParams can.
        for (const std::string& name : floatParamsToUpdate)
            animator.SetFloat(name, std::clamp(animator.Float(name) + GameTime().Delta(), 0.0f, 1.0f));
    }
};

enum class ParamTypes
{
    Bool = 0,
    Int = 1,
    Float = 2,
    Trigger = 3,
};
void Describe(Names<ParamTypes>& names) { names.Add<ParamTypes::Bool, ParamTypes::Int, ParamTypes::Float, ParamTypes::Trigger>(); }

// An entry in the list of RestetParams, which reads the type just to pass over triggers.
struct AnimatorParams
{
    std::string paramName;
    ParamTypes paramType = ParamTypes::Bool;

    static void Describe(Fields<AnimatorParams>& fields) { fields.Add<&AnimatorParams::paramName, &AnimatorParams::paramType>(); }
};

/// Resets parameters when its state begins, except triggers.
class RestetParams : public StateBehaviour
{
public:
    std::vector<AnimatorParams> paramsToReset;

    static void Describe(Fields<RestetParams>& fields) { fields.Base<StateBehaviour>().Add<&RestetParams::paramsToReset>(); }

protected:
    void OnStateEntered(Animator& animator, const AnimatorMoment&) override
    {
        for (const AnimatorParams& parameter : paramsToReset)
            if (parameter.paramType != ParamTypes::Trigger)
                animator.SetFloat(parameter.paramName, 0);
    }
};

/// Sets a parameter to a random number from 0 to 1 when its state begins, so that not all characters do the same.
class AnimatorRandom : public StateBehaviour
{
public:
    std::string outputParameterName;

    static void Describe(Fields<AnimatorRandom>& fields) { fields.Base<StateBehaviour>().Add<&AnimatorRandom::outputParameterName>(); }

protected:
    // Drawn again at each entry, and kept by the animator after the state has ended.
    void OnStateEntered(Animator& animator, const AnimatorMoment&) override { animator.SetFloat(outputParameterName, Random().Unit()); }
};

/// Stores the normalised time at which its state ended.
class SetAnimTimeOnExit : public StateBehaviour
{
public:
    std::string paramName = "animNormalizedTime";

    static void Describe(Fields<SetAnimTimeOnExit>& fields) { fields.Base<StateBehaviour>().Add<&SetAnimTimeOnExit::paramName>(); }

protected:
    // Written on leaving, so that a later state can read how far this one got.
    void OnStateLeft(Animator& animator, const AnimatorMoment& moment) override { animator.SetFloat(paramName, moment.normalizedTime); }
};

// The types are in an unnamed namespace, so no other source file can name them; the engine gets to
// know them through these registrations.
const Registered<AnimatorRandom> random;
const Registered<SetAnimTimeOnExit> timeOnExit;
const Registered<UpdateParam> updated;
const Registered<RestetParams> reset;
}
}
