#pragma once

#include "ui/input/ConditionalText.h"

namespace Trevalo
{
/// Comments on the time of a run. So far every time counts as a good one.
class TimeComments : public ConditionalText
{
public:
    const std::vector<TextSet>& Texts() const override;
    int ConditionSelector(float) const override { return 0; }
};

/// Comments on the points of a run.
class TotalComments : public ConditionalText
{
public:
    using ConditionalText::GetText;

    const std::vector<TextSet>& Texts() const override;
    int ConditionSelector(float) const override { return 6; }
    /// Never praises a run without a star, always praises one with three, and never scolds a player who has won.
    static int ConditionSelector(float points, int stars);
    std::string GetText(float points, int stars) const { return GetRandomText(Texts()[std::size_t(ConditionSelector(points, stars))]); }
};
}
