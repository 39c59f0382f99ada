/*
 * Shows a count on a label, either at once or with two routines that run side by side: one scales
 * the text, the other steps the number. The member count takes the new value before either starts,
 * so the final state can be shown at any moment.
 */
#include "DisplayItemCount.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/math/Approach.h"
#include "ui/tweens/Tween.h"
#include "ui/widgets/Label.h"

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
const Registered<DisplayItemCount> registered;
constexpr float beatTime = 0.15f;
}

void DisplayItemCount::Describe(Fields<DisplayItemCount>& fields)
{
    fields.Add<&DisplayItemCount::label, &DisplayItemCount::animate, &DisplayItemCount::baseAnimationtime, &DisplayItemCount::scaleFactor,
               &DisplayItemCount::displayFormat>();
}

void DisplayItemCount::OnCreate()
{
    if (!label)
        label = Get<Label>();
    // The resting scale, to which Beat and ShowNow both return.
    baseTextScale = label->Object().LocalScale();
}

/// When the window closes during the animation, jumps to the final value.
void DisplayItemCount::OnDisable()
{
    if (label)
        ShowNow();
}

void DisplayItemCount::ShowNow()
{
    label->Object().SetLocalScale(baseTextScale);
    SetLabelText(ToText(count));
}

void DisplayItemCount::SetLabelText(const std::string& text)
{
    label->SetText(displayFormat.empty() ? text : Format(displayFormat, {text}));
}

void DisplayItemCount::SetCount(int value)
{
    const int before = std::exchange(count, value);
    if (!animate || !IsActiveAndEnabled())
        return ShowNow();
    // With a factor of 1.25, a rise from 3 to 5 scales the text by 1.25 and a fall by 0.8. An
    // equal value counts as a fall.
    const float size = value > before ? scaleFactor : 1 / scaleFactor;
    StartRoutine(Beat({baseTextScale.x * size, baseTextScale.y * size, baseTextScale.z}), "beat");
    StartRoutine(CountTo(before, value), "count");
}

Routine DisplayItemCount::Beat(Vector3 target)
{
    SceneObject& text = label->Object();
    const float start = GameTime().RealNow();
    // Scales during the first 0.15 seconds only, then holds that size until baseAnimationtime is
    // over.
    for (float elapsed = 0; elapsed < baseAnimationtime; elapsed = GameTime().RealNow() - start)
    {
        if (elapsed < beatTime)
            text.SetLocalScale(Lerp(text.LocalScale(), target, elapsed / beatTime));
        co_await NextFrame();
    }
    text.SetLocalScale(baseTextScale);
}

Routine DisplayItemCount::CountTo(int from, int to)
{
    return Tween(TimeMode::RealTime, baseAnimationtime, [=, this, shown = from](float part) mutable {
        // Each step starts from the number shown last, not from the first one, so the count runs
        // ahead of a straight line: from 0 to 100, a part of 0.5 shows 50, and a following 0.75
        // shows 87.
        shown = int(Lerp(double(shown), double(to), part));
        SetLabelText(ToText(shown));
    });
}
}
