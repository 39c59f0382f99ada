#pragma once

#include "ui/input/ConditionalText.h"

namespace Trevalo
{
/// What is said about the time of a run. So far every time is a good one.
class TimeComments : public ConditionalText
{
public:
    const std::vector<TextSet>& Texts() const override;
    int ConditionSelector(float) const override { return 0; }
};

/// What is said about the points of a run.
class TotalComments : public ConditionalText
{
public:
    using ConditionalText::GetText;

    const std::vector<TextSet>& Texts() const override;
    int ConditionSelector(float) const override { return 6; }
    /// Without a star no points earn a praise, and with all of them few points do. Who has won is never told off.
    static int ConditionSelector(float points, int stars);
    std::string GetText(float points, int stars) const { return GetRandomText(Texts()[std::size_t(ConditionSelector(points, stars))]); }
};
}
