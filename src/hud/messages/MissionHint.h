#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Tells at the start of a mission what there is to do, and in the first one how to drive.
class MissionHint : public engine::Component
{
protected:
    void OnCreate() override;
};
}
