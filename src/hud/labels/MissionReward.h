#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows on its text how many coins the mission still has to give.
class MissionReward : public engine::Component
{
protected:
    void OnCreate() override;
};
}
