/*
 * Two animator state behaviours that change parameters by name: one raises floats while its state
 * is being updated, the other sets parameters to zero once, on entry. Each walks a list from its
 * described fields, and neither keeps anything between calls, since the current values live in the
 * animator.
 */
#include "engine/animation/Animator.h"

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
        // Each value is read back from the animator, so the rise starts from whatever it holds:
        // 0.4 with a delta of 0.02 becomes 0.42. The clamp stops it at 1 and lifts a negative
        // value to 0.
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
        // The type only decides whether an entry is left out; the others all go through the same
        // call with 0.
        for (const AnimatorParams& parameter : paramsToReset)
            if (parameter.paramType != ParamTypes::Trigger)
                animator.SetFloat(parameter.paramName, 0);
    }
};

const Registered<UpdateParam> updated;
const Registered<RestetParams> reset;
}
}
