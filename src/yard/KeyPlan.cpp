#include "KeyPlan.h"

#include "engine/input/InputSource.h"

using namespace engine;

namespace Yard
{
namespace
{
const Registered<KeyPlan> registered;
}

void KeyPlan::Press::Describe(Fields<Press>& fields) { fields.Add("key", &Press::key).Add("from", &Press::from).Add("to", &Press::to); }

void KeyPlan::Describe(Fields<KeyPlan>& fields) { fields.Add("presses", &KeyPlan::presses); }

void KeyPlan::OnUpdate()
{
    const float now = GameTime().Now();
    for (const Press& press : presses)
        if (now >= press.to)
            Input().Release(press.key);
    for (const Press& press : presses)
        if (now >= press.from && now < press.to)
            Input().Hold(press.key);
}
}
