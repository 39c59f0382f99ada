#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// What the reward leaves open: "+15 found on the way, 80 more with 3 stars". Empty when there is nothing to tell.
std::string TextOfReward(int found, int left);

/// Says below the end screen's reward which coins were found besides, and what more stars would bring.
class RewardNote : public engine::Component
{
protected:
    void OnCreate() override;
};
}
