#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows how many coins the player can still earn in the mission.
class MissionReward : public engine::Component
{
public:
    std::string nothingLeft = "won"; ///< shown instead of 0

    static void Describe(engine::Fields<MissionReward>& fields);

protected:
    void OnCreate() override;
};
}
