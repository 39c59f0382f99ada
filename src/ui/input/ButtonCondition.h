#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of conditions that must hold before a ConditionalButton accepts a release.
class ButtonCondition : public engine::Component
{
public:
    int conditionPriority = 0; ///< lower ones are tried first

    static void Describe(engine::Fields<ButtonCondition>& fields);

    virtual bool IsFullfiled() = 0;
};

/// A condition that can be asked to become true, and reports the result later.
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
