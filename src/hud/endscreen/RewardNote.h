#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// Text such as "+15 found on the way, 80 more with 3 stars". Empty when there is nothing to tell.
std::string TextOfReward(int found, int left);

/// Shows below the end screen's reward how many coins were found on the way, and how many more three stars would earn.
class RewardNote : public engine::Component
{
protected:
    void OnCreate() override;
};
}
