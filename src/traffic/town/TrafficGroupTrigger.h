#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Traffic_v2
{
/// Lets the cars of a route start when the player drives into it, once.
class TrafficGroupTrigger : public Levels::LevelElement
{
public:
    int trafficGroupID = -777; ///< index of the route; the default matches none
    bool wasVisited = false;

    static void Describe(engine::Fields<TrafficGroupTrigger>& fields);

    void ResetObjectState() override;

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    void OnTriggerEnter(engine::Collider& collider) override;
};
}
