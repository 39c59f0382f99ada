#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// Picks a text for a value: the value selects a set, from which one text is chosen at random.
class ConditionalText : public engine::Component
{
public:
    using TextSet = std::vector<std::string>;

    virtual const std::vector<TextSet>& Texts() const = 0;
    virtual std::string GetText(float value) const { return GetRandomText(Texts().at(std::size_t(ConditionSelector(value)))); }
    virtual std::string GetRandomText(const TextSet& texts) const;
    virtual int ConditionSelector(float input) const = 0;
};
}
