#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows on its text how many coins the mission still has to give.
class MissionReward : public engine::Component
{
public:
    std::string nothingLeft = "won"; ///< in place of a zero

    static void Describe(engine::Fields<MissionReward>& fields);

protected:
    void OnCreate() override;
};
}
