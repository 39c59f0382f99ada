#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes its label show the number of the mission, or the level's name when it has none.
class SetLevelName : public engine::Component
{
protected:
    void OnStart() override;
};
}
