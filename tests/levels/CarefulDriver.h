#pragma once

#include "ScriptedDriver.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "navigation/guidance/TrafficGPS.h"
#include "scoring/ghosts/FollowVehicleFinish.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "vehicles/motorbike/BikeDynamics.h"

namespace Trevalo
{
/// Stops for people and cars, and at red lights if it is asked to. Keeps its distance to a vehicle that it has to follow.
class CarefulDriver : public ScriptedDriver
{
public:
    using ScriptedDriver::ScriptedDriver;
    bool heedsLights = false;
    int framesLate = 0; ///< reaction time; the driver keeps more distance for it

protected:
    float FastestNow(const Vehicle& vehicle) const override
    {
        using namespace engine;
        const SceneObject& car = vehicle.Object();
        float free = 100;
        const LayerMask others = Layers::Current().Mask({"Person", "TrafficCar"});
        Vector3 onHisWay = PointAhead(car.Position(), 15) - car.Position(); // the direction of the route, however the vehicle sways
        onHisWay.y = 0;
        const float halfWidth = vehicle.Get<BikeDynamics>() ? 0.5f : 1;
        for (const Vector3& look : {car.Forward(), backwards ? car.Forward() : Normalized(onHisWay)})
            if (const auto hit = World::Current().Get<Physics>().SphereCast({car.Position() + Vector3::Up(), look}, halfWidth, 25, others,
                                                                            Triggers::Hit))
                free = std::min(free, hit->distance - 4.5f - Unseen(vehicle));
        if (World::Current().Find<Levels::FollowVehicleFinish>())
            free = std::min(free, Distance(car.Position(), NorvelGhost::GhostManager::Instance()->ghostCar->Position()) - 17);
        if (!heedsLights)
            return FastestTo(free);
        const Handle<Traffic_v2::TrafficGPS> gps = Traffic_v2::TrafficGPS::Instance();
        if (const auto road = gps->FindClosestTrafficPoints(car.Position(), true); road && road.from->lane == road.to->lane)
        {
            const Traffic_v2::TrafficLineGroup& lane = *road.from->lane;
            const Vector3 way = lane.points.back().cachedGlobalPosition - car.Position();
            if (Dot(way, car.Forward()) > 1 && !lane.crossing->AllwaysGreen() &&
                lane.crossing->lightsStates[std::size_t(lane.incomingSide)] != Traffic_v2::TrafficCrossing::LightState::Green)
                free = std::min(free, Length(way) - 3 - Unseen(vehicle));
        }
        return FastestTo(free);
    }

private:
    /// Metres that the vehicle may cover before the driver reacts.
    float Unseen(const Vehicle& vehicle) const { return vehicle.Velocity() * 2 * float(framesLate) / 60; }
    static float FastestTo(float free) { return std::sqrt(2 * 3 * std::max(0.0f, free)); }
};
}
