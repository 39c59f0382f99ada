#include "engine/animation/Animator.h"
#include "engine/data/Random.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Lets parameters rise to 1 within a second of its state.
class UpdateParam : public StateBehaviour
{
public:
    std::vector<std::string> floatParamsToUpdate;

    static void Describe(Fields<UpdateParam>& fields) { fields.Base<StateBehaviour>().Add<&UpdateParam::floatParamsToUpdate>(); }

protected:
    void OnStateUpdated(Animator& animator, const AnimatorMoment&) override
    {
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

struct AnimatorParams
{
    std::string paramName;
    ParamTypes paramType = ParamTypes::Bool;

    static void Describe(Fields<AnimatorParams>& fields) { fields.Add<&AnimatorParams::paramName, &AnimatorParams::paramType>(); }
};

/// Sets parameters back when its state begins; triggers stay.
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

/// A number from 0 to 1 for its state, so that not all do the same.
class AnimatorRandom : public StateBehaviour
{
public:
    std::string outputParameterName;

    static void Describe(Fields<AnimatorRandom>& fields) { fields.Base<StateBehaviour>().Add<&AnimatorRandom::outputParameterName>(); }

protected:
    void OnStateEntered(Animator& animator, const AnimatorMoment&) override { animator.SetFloat(outputParameterName, Random().Unit()); }
};

/// Keeps how far its state had come when it ended.
class SetAnimTimeOnExit : public StateBehaviour
{
public:
    std::string paramName = "animNormalizedTime";

    static void Describe(Fields<SetAnimTimeOnExit>& fields) { fields.Base<StateBehaviour>().Add<&SetAnimTimeOnExit::paramName>(); }

protected:
    void OnStateLeft(Animator& animator, const AnimatorMoment& moment) override { animator.SetFloat(paramName, moment.normalizedTime); }
};

const Registered<AnimatorRandom> random;
const Registered<SetAnimTimeOnExit> timeOnExit;
const Registered<UpdateParam> updated;
const Registered<RestetParams> reset;
}
}
