#pragma once

#include "Button.h"

namespace Trevalo
{
class ButtonCondition;
class ButtonConditionAsync;

enum class ConditionFullfiledAction
{
    NextTap = 0,   ///< the player has to press the button again
    Immediate = 1, ///< the press that asked for it takes effect now
};
void Describe(engine::Names<ConditionFullfiledAction>& names);

enum class ConditionLogicMerger
{
    AND = 0,
    OR = 1,
};
void Describe(engine::Names<ConditionLogicMerger>& names);

/// A button whose releases count only when its conditions hold; those that can be fulfilled are asked to, one by one.
class ConditionalButton : public Button
{
public:
    std::vector<engine::Handle<ButtonCondition>> buttonConditions; ///< empty: all on its object
    ConditionFullfiledAction conditionFullfiledAction = ConditionFullfiledAction::NextTap;
    ConditionLogicMerger logicMerger = ConditionLogicMerger::AND;

    static void Describe(engine::Fields<ConditionalButton>& fields);

    bool AreFullfilledNow();
    bool TryFullfill(std::size_t index);

protected:
    void OnCreate() override;
    void OnButtonUp() override;

private:
    std::size_t IndexOf(const ButtonConditionAsync& condition) const;
    void HandleConditionFullfilledEvent(ButtonConditionAsync& buttonCondition);
    void HandleConditionFailedEvent(ButtonConditionAsync& buttonCondition);
};
}
