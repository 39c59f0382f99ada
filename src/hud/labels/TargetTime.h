#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes its label show the target time of the level, as "1:15.50".
class TargetTime : public engine::Component
{
protected:
    void OnCreate() override;
};
}
