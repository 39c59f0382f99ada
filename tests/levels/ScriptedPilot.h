/*
 * Flies missions through the first gamepad, working out sticks and triggers anew on each call from
 * the vehicle's position and motion. The public Fly sends vehicles with a HeliController to Hover
 * and others to the private Fly; both head for aim if it is set, else for the active waypoint, and
 * land once all are visited. In the air with pro controls, PullRound replaces the stick values
 * that Fly has just set. The pad keeps its last values between calls, so Fly has to be called
 * steadily.
 */
#pragma once

#include "Mission.h"
#include "flight/AirplaneMotion.h"
#include "flight/FlightManager.h"
#include "flight/HeliController.h"
#include "navigation/WaypointManager.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace Trevalo
{
/// Flies with a gamepad: to the next ring, and to a landing after the last one.
class ScriptedPilot
{
public:
    std::optional<engine::Vector3> aim; ///< flies there instead

    explicit ScriptedPilot(Mission& mission) : mission(mission) { mission.world.input->NextPads().assign(1, {.name = "Pad"}); }

    void Fly()
    {
        if (const engine::Handle<Vehicle> vehicle = mission.Game().Vehicle)
            vehicle->Get<HeliController>() ? Hover(*vehicle) : Fly(*vehicle);
    }

protected:
    Mission& mission;

private:
    void Fly(Vehicle& vehicle)
    {
        // Altitude counts from y = 2, and speed is a share of 61, so 0.45 below means a velocity
        // of about 27.
        const float altitude = vehicle.Position().y - 2, speed = vehicle.Velocity() / 61;
        const bool isOnLand = altitude < 0.6f;
        const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
        const bool lands = !aim && route.VisitedAll();
        const engine::Vector3 here = vehicle.Position();
        const bool isShort = here.z < -290; // before the runway begins
        // Steering is slow near the ground, so a landing aims far ahead to touch down in the middle of the runway and parallel to it.
        const float ahead = std::max(90.0f, vehicle.Velocity() * 3);
        // The landing target moves along with the aircraft and is never reached; it only sets a
        // line along x = 0 and a height.
        const engine::Vector3 target = aim     ? *aim
                                       : lands ? engine::Vector3{0, isShort ? 18.0f : 1.0f, here.z + ahead}
                                               : route.ActiveWaypoint->Position() + engine::Vector3::Up() * 2;
        const engine::Vector3 way = target - here;
        const engine::Vector3 angles = vehicle.Object().EulerAngles();
        const float turn = TurnTo(vehicle, way);
        const float least = !lands && !aim && altitude < 15 ? 8.0f : -90.0f; // or it would skim the sea to a distant ring
        // A landing uses a fixed 90 instead of the distance, so the angle depends on the height
        // alone: 9 too high gives about -5.7 degrees.
        const float climb = std::max(least, std::atan2(way.y, lands ? 90 : std::hypot(way.x, way.z)) * 57.3f);
        const float pitch = -SignedAngle(angles.x); // positive with the nose up

        engine::Pad& pad = mission.world.input->NextPads()[0];
        const bool standsShort = isOnLand && speed < 0.05f; // has stopped before the goal
        // A landing still short of the runway gets 0.42, but full power below 6, or it would come
        // down too early.
        pad.rightTrigger = !lands || (isShort && altitude < 6) ? 1.0f : isShort || standsShort ? 0.42f : 0.0f;
        pad.leftTrigger = lands && isOnLand ? 1.0f : 0.0f;
        const bool mayTurn = altitude > 8 || lands;
        const float turning = vehicle.Rigidbody()->AngularVelocity().y * 57.3f;
        const bool tooNear = !lands && std::hypot(way.x, way.z) < 220 && std::abs(turn) > 45; // to turn towards it: flies away first
        // Subtracting the turning rate eases the stick before the heading is reached: 30 degrees
        // to go at 10 degrees a second gives (30 - 9) / 28 = 0.75.
        pad.leftX = mayTurn && !tooNear ? std::clamp((turn - turning * 0.9f) / (lands ? 8 : 28), -0.8f, 0.8f) : 0;
        // Negative raises the nose: a pitch of 5 with a wanted climb of 15 gives -0.5. Sharp turns
        // pull a little more.
        pad.leftY = std::clamp((pitch - std::clamp(climb, -20.0f, 22.0f)) / 20 - (std::abs(turn) > 20 ? 0.12f : 0), -1.0f, 1.0f);
        const FlightManager& flight = *FlightManager::Instance();
        if (!lands && isOnLand)
            pad.leftY = speed > 0.45f ? -1.0f : 0.0f;
        else if (!isOnLand && flight.flightSimulatorType == FlightSimulatorTypes::pro)
        {
            if (!lands && vehicle.Velocity() > 70)
                pad.rightTrigger = 0.5f;
            const float mostBank = altitude > 30 ? 105 : altitude > 8 ? 30 : 8;
            PullRound(vehicle, mayTurn && !tooNear ? turn - turning * 0.6f : 0, std::clamp(climb, -20.0f, 22.0f) - pitch, mostBank);
        }
        // Comes last, so that it also turns round what PullRound has set.
        if (flight.IsInputModeInvert())
            pad.leftY = -pad.leftY;
    }

    /// For the pro controls, where the stick rotates the aircraft directly: banks steeply, then pulls.
    void PullRound(Vehicle& vehicle, float aside, float up, float mostBank)
    {
        const float bank = -SignedAngle(vehicle.Object().EulerAngles().z), upright = std::cos(bank / 57.3f);
        const float rolling = -vehicle.Object().DirectionToLocal(vehicle.Rigidbody()->AngularVelocity()).z * 57.3f;
        const bool turns = std::abs(aside) > 6;
        // The bank is steeper when the nose should go down: 70 degrees for up = 10, 105 for up =
        // -10. Small corrections bank five degrees for each degree aside.
        const float wanted = turns ? engine::Sign(aside) * std::clamp(90 - 2 * up, 60.0f, 105.0f) : aside * 5;
        engine::Pad& pad = mission.world.input->NextPads()[0];
        pad.leftX = std::clamp((std::clamp(wanted, -mostBank, mostBank) - bank - rolling / 4) / 20, -1.0f, 1.0f);
        // Pulls round only when banked to the right side by more than about 53 degrees, where the
        // cosine falls below 0.6. Otherwise it corrects the pitch, less the steeper the bank, and
        // the other way when upside down.
        pad.leftY = turns && bank * aside > 0 && upright < 0.6f ? -std::min(1.0f, std::abs(aside) / 20)
                                                                : std::clamp(-up * upright / 15, -1.0f, 1.0f);
    }

    /// A helicopter moves to the side to which it leans.
    void Hover(Vehicle& vehicle)
    {
        const Waypoints::WaypointManager& route = *Waypoints::WaypointManager::Instance();
        const bool lands = !aim && route.VisitedAll();
        const engine::Vector3 target = aim ? *aim : lands ? mission.Game().FinishMonitor->Position() : route.ActiveWaypoint->Position();
        const engine::Vector3 way = target - vehicle.Position();
        const float away = std::hypot(way.x, way.z), turn = TurnTo(vehicle, way);
        const engine::RigidBody& body = *vehicle.Rigidbody();
        const engine::Vector3 speed = vehicle.Object().DirectionToLocal(body.Velocity());
        // Turns on the spot until the target is within 30 degrees, then slows down from 30 metres
        // on: 10 metres away it wants 4.
        const float wanted = std::abs(turn) < 30 ? std::min(12.0f, away * 0.4f) : 0;
        // Stays 15 above the landing place until it is within 2 metres sideways, and only then
        // descends.
        const float climb = way.y + (lands && away > 2 ? 15.0f : 0.0f) - body.Velocity().y;

        const auto fully = [](float amount, float least) { return std::abs(amount) < least ? 0 : engine::Sign(amount); };
        engine::Pad& pad = mission.world.input->NextPads()[0];
        pad.rightX = fully(turn - body.AngularVelocity().y * 57.3f * 0.5f, 6);
        pad.rightY = fully(climb, 1);
        pad.leftY = std::clamp((wanted - speed.z) / 4, -1.0f, 1.0f);
        pad.leftX = std::clamp(-speed.x / 4, -1.0f, 1.0f);
    }

    static float TurnTo(const Vehicle& vehicle, const engine::Vector3& way)
    {
        // Zero degrees is along z and 90 along x. The difference takes the short way round: from
        // 350 to 10 it is 20, not -340.
        return engine::DeltaAngle(vehicle.Object().EulerAngles().y, std::atan2(way.x, way.z) * 57.3f);
    }
};
}
