#pragma once

#include "CarefulDriver.h"
#include "scoring/comfort/BusStop.h"
#include "scoring/comfort/ChangeDoorCommand.h"
#include "scoring/comfort/ComfortPoints.h"
#include "traffic/Sign.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <optional>

namespace Trevalo
{
/// How the driver treats passengers.
struct Habits
{
    bool wearsBelt = true;
    bool heedsLights = true;
    bool heedsSigns = true;
    std::size_t turnsShown = 100; ///< number of turns for which the indicator is used, from the first one on
    float speed = 8;              ///< metres per second
};

/// When passengers judge the driving, obeys the traffic rules and uses the dashboard's buttons with the gamepad.
class Chauffeur : public CarefulDriver
{
public:
    using CarefulDriver::CarefulDriver;
    Habits habits;

    void Drive(Vehicle& vehicle) override
    {
        if (!Scoring::ComfortPoints::Instance())
            return CarefulDriver::Drive(vehicle);
        cruise = habits.speed;
        heedsLights = habits.heedsLights;
        if (vehicle.Velocity() < 0.005f)
            for (const engine::Handle<SignStop>& sign : engine::World::Current().FindAll<SignStop>())
                if (engine::Distance(StopBefore(*sign), vehicle.Position()) < 2)
                    heeded = sign;
        MindTheDashboard(*vehicle.Get<WheeledVehicle>());
        if (!habits.wearsBelt || vehicle.Get<WheeledVehicle>()->Seatbelts)
            CarefulDriver::Drive(vehicle);
    }

protected:
    float FastestNow(const Vehicle& vehicle) const override
    {
        const engine::Handle<Scoring::ComfortPoints> passengers = Scoring::ComfortPoints::Instance();
        if (!passengers)
            return CarefulDriver::FastestNow(vehicle);
        float free = 100;
        const auto stopAt = [&](const engine::Vector3& place) {
            const engine::Vector3 way = vehicle.Object().DirectionToLocal(place - vehicle.Position());
            if (std::abs(way.x) < 4 && way.z > -2 && way.z < 40)
                free = std::min(free, std::max(0.0f, way.z));
        };
        for (const engine::Handle<BusStop>& stop : engine::World::Current().FindAll<BusStop>())
            if ((!stop->IsVisited && stop->IsActiveWaypoint()) || passengers->DoorsOpened)
                stopAt(stop->Position());
        if (habits.heedsSigns)
            for (const engine::Handle<SignStop>& sign : engine::World::Current().FindAll<SignStop>())
                if (sign != heeded && engine::Dot(sign->Object().Forward(), vehicle.Object().Forward()) > 0.7f)
                    stopAt(StopBefore(*sign));
        return std::min(CarefulDriver::FastestNow(vehicle), std::sqrt(2 * 1.5f * std::max(0.0f, free - 0.3f)));
    }

private:
    /// Position of the vehicle's centre when it stands at the stop line.
    static engine::Vector3 StopBefore(const SignStop& sign) { return sign.Position() - sign.Object().Forward() * 3.5f; }

    /// Holds a button for a moment, then waits for another before the next one.
    void MindTheDashboard(const WheeledVehicle& car)
    {
        constexpr int wait = 30;
        if (framesLeft > 0)
            --framesLeft;
        else if (const std::optional<engine::Pad> button = NextButton(car))
        {
            pressed = *button;
            framesLeft = wait + 4;
        }
        const engine::Pad& thumb = framesLeft > wait ? pressed : engine::Pad();
        engine::Pad& pad = input.NextPads()[0];
        pad.held = thumb.held;
        pad.dpadY = thumb.dpadY;
    }
    std::optional<engine::Pad> NextButton(const WheeledVehicle& car)
    {
        if (habits.wearsBelt && !car.Seatbelts)
            return engine::Pad{.held = 1 << int(engine::PadButton::Back)};
        if (engine::World::Current().Find<ChangeDoorCommand>())
            return engine::Pad{.held = 1 << int(engine::PadButton::X)};
        const float turn = turnsSeen < habits.turnsShown && !car.LeftBlinkers && !car.RightBlinkers ? TurnAhead(car) : 0;
        if (turn == 0)
            return {};
        ++turnsSeen;
        return engine::Pad{.dpadY = turn}; // up means right
    }
    /// 1 for a right turn just ahead, −1 for a left one, otherwise 0.
    float TurnAhead(const WheeledVehicle& car) const
    {
        const engine::Vector3 there = PointAhead(car.Position(), 24) - PointAhead(car.Position(), 20);
        const engine::Vector3 turned = car.Object().DirectionToLocal(there);
        return std::abs(turned.x) < turned.z * 1.5f ? 0 : engine::Sign(turned.x);
    }

    engine::Handle<SignStop> heeded;
    engine::Pad pressed; ///< pad state with the current button held
    int framesLeft = 20; ///< until the next look at the dashboard
    std::size_t turnsSeen = 0;
};
}
