#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// Makes its label show the number of the level.
class SetLevelName : public engine::Component
{
public:
    /// "7" for "level07", "12" for "level12_2"; a name without a number as it is.
    static std::string NumberOf(const std::string& levelName);

protected:
    void OnStart() override;
};
}
