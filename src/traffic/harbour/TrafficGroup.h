#pragma once

#include "TrafficPoint.h"

namespace Trevalo::Traffic
{
enum class DrivingDirection
{
    Ordered = 0,
    Inversed = 1, ///< from the last point to the first
};
void Describe(engine::Names<DrivingDirection>& names);

/// A chain of points that cars follow.
class TrafficGroup : public Levels::NestedLevelElement
{
public:
    enum class TrafficGroupType
    {
        RegularStart = 0,
        TriggeredStart = 1, ///< its cars wait for the player
    };
    /// What becomes of a car at the end.
    enum class RespawnMode
    {
        OneShotStay = 0,
        OneShotDespawn = 1,
        Continuous = 2, ///< it starts again at the beginning
    };

    bool isClosed = false; ///< the last point leads to the first
    Traffic::DrivingDirection drivingDirection = Traffic::DrivingDirection::Ordered;
    TrafficGroupType groupType = TrafficGroupType::RegularStart;
    RespawnMode respawnMode = RespawnMode::OneShotStay;
    int id = -1;                                      ///< used by its points to refer to it
    std::vector<engine::Handle<TrafficPoint>> Points; ///< in their order; set by the manager

    static void Describe(engine::Fields<TrafficGroup>& fields);

    /// Created on first use.
    const std::string& ElementGUID();
    /// Where a car starts again.
    engine::Handle<TrafficPoint> FirstPoint() const
    {
        return drivingDirection == Traffic::DrivingDirection::Ordered ? Points.front() : Points.back();
    }
    /// Orders its points and links each with the next one.
    void Link(std::vector<engine::Handle<TrafficPoint>> points);

protected:
    void OnStart() override;
    void OnDestroy() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    std::string elementGuid;
};
void Describe(engine::Names<TrafficGroup::TrafficGroupType>& names);
void Describe(engine::Names<TrafficGroup::RespawnMode>& names);
}
