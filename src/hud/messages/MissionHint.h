#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Tells at the start of a flight how to fly.
class MissionHint : public engine::Component
{
protected:
    void OnCreate() override;
};
}
