/*
 * Holds and releases keys at planned times, by checking which of them fall within the current
 * frame.
 */
#include "KeyPlan.h"

#include "engine/input/InputSource.h"

using namespace engine;

namespace Yard
{
namespace
{
const Registered<KeyPlan> registered;
}

void KeyPlan::Press::Describe(Fields<Press>& fields)
{
    fields.Add("key", &Press::key).Add("from", &Press::from).Add("to", &Press::to);
}

void KeyPlan::Describe(Fields<KeyPlan>& fields) { fields.Add("presses", &KeyPlan::presses); }

void KeyPlan::OnUpdate()
{
    const float now = GameTime().Now();
    const float before = now - GameTime().Delta();
    // A frame from 1.0 to 1.1 s includes 1.1 but not 1.0, which belongs to the frame before.
    const auto passed = [&](float time) { return time > before && time <= now; };
    for (const Press& press : presses)
    {
        if (passed(press.from))
            Input().Hold(press.key);
        // Not an else: a press shorter than a frame begins and ends in the same update.
        if (passed(press.to))
            Input().Release(press.key);
    }
}
}
