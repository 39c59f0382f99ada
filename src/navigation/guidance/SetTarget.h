#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// Stands where the player is to be guided to, from the start of the mission.
class SetTargetOnVehicleLoaded : public engine::Component
{
protected:
    void OnCreate() override;
};

/// Likewise, once all places on the route are visited.
class SetTargetOnWaypointsFinish : public engine::Component
{
protected:
    void OnCreate() override;
};
}
