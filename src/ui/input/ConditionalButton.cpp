/*
 * Holds back a button's release until its conditions allow it. If they hold at the release,
 * ButtonUp goes out at once; otherwise TryFullfill walks the sorted list and stops at the first
 * unmet condition that it can ask to become true. The answer arrives as an event and resumes the
 * walk one place further on: after a success with AND, after a failure with OR. The order of the
 * list must therefore not change between request and answer.
 */
#include "ConditionalButton.h"

#include "ButtonCondition.h"
#include "engine/data/Log.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<ConditionalButton> registered;

engine::Handle<ButtonConditionAsync> AsAsync(const engine::Handle<ButtonCondition>& condition)
{
    return engine::Cast<ButtonConditionAsync>(condition.Get());
}
}

void Describe(engine::Names<ConditionFullfiledAction>& names)
{
    names.Add<ConditionFullfiledAction::NextTap, ConditionFullfiledAction::Immediate>();
}

void Describe(engine::Names<ConditionLogicMerger>& names) { names.Add<ConditionLogicMerger::AND, ConditionLogicMerger::OR>(); }

void ConditionalButton::Describe(engine::Fields<ConditionalButton>& fields)
{
    fields.Base<Button>()
        .Add<&ConditionalButton::buttonConditions, &ConditionalButton::conditionFullfiledAction, &ConditionalButton::logicMerger>();
}

void ConditionalButton::OnCreate()
{
    Button::OnCreate();
    // Comes before the test for emptiness, so a list of nothing but null entries also falls back
    // to the object's own conditions. The sort below relies on it too, as it dereferences each
    // entry.
    std::erase(buttonConditions, nullptr);
    if (buttonConditions.empty())
        buttonConditions = Object().GetAll<ButtonCondition>();
    // Stable, so equal priorities keep their order: 2, 0, 2 becomes 0 and then both 2s as they
    // were listed.
    std::ranges::stable_sort(buttonConditions, {}, [](const auto& condition) { return condition->conditionPriority; });
    for (const auto& condition : buttonConditions)
        if (const auto async = AsAsync(condition))
        {
            On(async->ConditionFullfilledEvent, &ConditionalButton::HandleConditionFullfilledEvent);
            On(async->ConditionFailedEvent, &ConditionalButton::HandleConditionFailedEvent);
        }
}

void ConditionalButton::OnButtonUp()
{
    if (AreFullfilledNow())
        Button::OnButtonUp();
    else
        TryFullfill(0);
}

bool ConditionalButton::AreFullfilledNow()
{
    // Stops at the first unmet condition; a null one doesn't stand in the way.
    if (logicMerger == ConditionLogicMerger::AND)
        return std::ranges::all_of(buttonConditions, [](const auto& condition) { return !condition || condition->IsFullfiled(); });
    bool any = false; // check every condition, even after one has held
    for (const auto& condition : buttonConditions)
        any = (condition && condition->IsFullfiled()) || any;
    // No conditions at all count as met, as they do with AND.
    return any || buttonConditions.empty();
}

// True when the walk finds the conditions met; false when it waits for an answer, or can't get any
// further.
bool ConditionalButton::TryFullfill(std::size_t index)
{
    for (; index < buttonConditions.size(); ++index)
    {
        const engine::Handle<ButtonCondition>& condition = buttonConditions[index];
        if (!condition)
            continue;
        const engine::Handle<ButtonConditionAsync> async = AsAsync(condition);
        if (logicMerger == ConditionLogicMerger::AND)
        {
            if (condition->IsFullfiled())
                continue;
            // An unmet condition that can't be asked ends the walk as well, and those after it
            // aren't tried.
            if (async)
                async->TryFulfilling();
            return false;
        }
        if (condition->IsFullfiled())
        {
            engine::Log().Info("IS FULLFILLED TRUE 1");
            return true;
        }
        engine::Log().Info("INDEX LESSER");
        // With OR, one that can't be asked is passed over, because a later one may still hold.
        if (!async)
            continue;
        async->TryFulfilling();
        engine::Log().Info("TRY FULLFILING " + async->ComponentType().fullName + ":" + std::to_string(index));
        return false;
    }
    // Past the end, AND has met no obstacle, while OR has found nothing that holds.
    return logicMerger == ConditionLogicMerger::AND;
}

std::size_t ConditionalButton::IndexOf(const ButtonConditionAsync& condition) const
{
    // A condition that isn't in the list gives the list's size, and the walk from one beyond that
    // ends at once.
    return std::size_t(
        std::ranges::find(buttonConditions, &condition, [](const auto& each) -> const ButtonCondition* { return each.Get(); }) -
        buttonConditions.begin());
}

void ConditionalButton::HandleConditionFullfilledEvent(ButtonConditionAsync& buttonCondition)
{
    // With AND, those after this one must hold too: after a success at index 1 the walk goes on at
    // 2. With OR, one is enough.
    if (logicMerger == ConditionLogicMerger::AND && !TryFullfill(IndexOf(buttonCondition) + 1))
        return;
    // Calls the base directly, so the conditions aren't checked a second time.
    if (conditionFullfiledAction == ConditionFullfiledAction::Immediate)
        Button::OnButtonUp();
}

void ConditionalButton::HandleConditionFailedEvent(ButtonConditionAsync& buttonCondition)
{
    if (logicMerger == ConditionLogicMerger::OR)
        TryFullfill(IndexOf(buttonCondition) + 1);
}
}
