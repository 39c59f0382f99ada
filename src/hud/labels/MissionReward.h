#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows on its text how many coins the mission is worth.
class MissionReward : public engine::Component
{
protected:
    void OnCreate() override;
};
}
