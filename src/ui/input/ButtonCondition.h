#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of what must hold before a ConditionalButton lets a release through.
class ButtonCondition : public engine::Component
{
public:
    int conditionPriority = 0; ///< lower ones are tried first

    static void Describe(engine::Fields<ButtonCondition>& fields);

    virtual bool IsFullfiled() = 0;
};

/// One that can be asked to become true, and reports later.
class ButtonConditionAsync : public ButtonCondition
{
public:
    engine::Event<ButtonConditionAsync&> ConditionFullfilledEvent;
    engine::Event<ButtonConditionAsync&> ConditionFailedEvent;

    virtual void TryFulfilling() = 0;

protected:
    void OnConditionFullfilled() { ConditionFullfilledEvent.Raise(*this); }
    void OnConditionFailedEvent() { ConditionFailedEvent.Raise(*this); }
};
}
