#pragma once

#include "engine/input/InputSource.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/Vehicle.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Trevalo
{
/// The route of level01: along the main street, and round its bend.
inline const std::vector<engine::Vector3> wayOfLevel01{{-178, 0, -7.4f}, {-55, 0, -6.5f}, {-43, 0, -3.5f}, {-10, 0, 7.8f}};

/// Drives the player's vehicle along a route with a gamepad, slower in bends, and stops at its end.
class ScriptedDriver
{
public:
    std::vector<engine::Vector3> way;
    float cruise = 11; ///< metres per second
    bool stopsAtEnd = true;
    bool backwards = false;
    bool hasArrived = false; ///< has reached the end of the route, where it stops
    float left = 0;          ///< metres to the end of the route
    float bendSpeed = 3.5f;  ///< metres per second in a bend of 45 degrees
    float sight = 0.4f;      ///< look-ahead in seconds; boats need more, since they react late
    float foresight = 0;     ///< seconds of turning to anticipate, for late reactions

    virtual ~ScriptedDriver() = default;
    explicit ScriptedDriver(engine::InputSource& input) : input(input) { input.NextPads().assign(1, {.name = "Pad"}); }

    /// Call once per frame.
    virtual void Drive(Vehicle& vehicle)
    {
        const engine::SceneObject& car = vehicle.Object();
        const engine::Vector3 here = car.Position();
        const float speed = vehicle.Velocity();
        left = Advance(here);
        const engine::Vector3 ahead = car.DirectionToLocal(PointAhead(here, 2.5f + speed * sight) - here);
        const float goesOn = foresight * vehicle.Rigidbody()->AngularVelocity().y;
        const float turn = std::atan2(ahead.x, std::abs(ahead.z)) + (backwards ? goesOn : -goesOn);

        float wanted = std::min({cruise, SpeedForBends(here), FastestNow(vehicle)});
        if (backwards)
            wanted = std::min(wanted, 3.0f);
        if (stopsAtEnd)
            wanted = std::min(wanted, std::sqrt(2 * 2.2f * std::max(0.0f, left - 0.25f - speed * foresight)));
        hasArrived = stopsAtEnd && left < 0.3f;
        engine::Pad& pad = input.NextPads()[0];
        pad.leftX = std::clamp(turn * 2.2f, -1.0f, 1.0f);
        float& gas = backwards ? pad.leftTrigger : pad.rightTrigger;
        float& brake = backwards ? pad.rightTrigger : pad.leftTrigger;
        gas = !hasArrived && speed < wanted ? std::clamp((wanted - speed) * 0.5f, 0.15f, 1.0f) : 0;
        // At a standstill the brake would reverse, so it is released just before.
        brake = (hasArrived || speed > wanted + 0.4f) && speed > 0.6f ? std::clamp((speed - wanted) * 0.5f, 0.2f, 1.0f) : 0;
    }
    void Take(std::vector<engine::Vector3> another)
    {
        way = std::move(another);
        next = 0;
        hasArrived = false;
    }
    void LetGo() { input.NextPads()[0] = {.name = "Pad"}; }

protected:
    /// Speed limit in metres per second for any obstacle ahead.
    virtual float FastestNow(const Vehicle&) const { return 100; }
    /// The point on the route this many metres ahead.
    engine::Vector3 PointAhead(engine::Vector3 from, float distance) const
    {
        // Starts at the nearest point of the current section.
        if (next > 0)
        {
            const engine::Vector3 along = engine::Normalized(way[next] - way[next - 1]);
            from = way[next - 1] + along * engine::Dot(from - way[next - 1], along);
        }
        std::size_t to = next;
        while (to + 1 < way.size() && Flat(from, way[to]) < distance)
        {
            distance -= Flat(from, way[to]);
            from = way[to++];
        }
        return from + engine::Normalized(way[to] - from) * distance; // goes straight on beyond the end
    }

    engine::InputSource& input;
    std::size_t next = 0; ///< index of the next route point

private:
    static float Flat(const engine::Vector3& a, const engine::Vector3& b) { return std::hypot(a.x - b.x, a.z - b.z); }

    /// Skips route points that lie behind, and returns the metres to the end.
    float Advance(const engine::Vector3& here)
    {
        while (next + 1 < way.size() && (Flat(here, way[next]) < 5 || Flat(here, way[next + 1]) < Flat(way[next], way[next + 1])))
            ++next;
        if (next + 1 == way.size() && next > 0)
        {
            const engine::Vector3 last = engine::Normalized(way[next] - way[next - 1]);
            return engine::Dot(way[next] - here, last);
        }
        float left = Flat(here, way[next]);
        for (std::size_t i = next; i + 1 < way.size(); ++i)
            left += Flat(way[i], way[i + 1]);
        return left;
    }

    /// The highest speed from which the vehicle can still brake for every bend ahead.
    float SpeedForBends(const engine::Vector3& here) const
    {
        float fastest = 100;
        float distance = Flat(here, way[next]);
        for (std::size_t i = next; i + 1 < way.size(); distance += Flat(way[i], way[i + 1]), ++i)
        {
            const engine::Vector3 before = way[i] - (i > 0 ? way[i - 1] : here);
            const float bend = engine::Angle(before, way[i + 1] - way[i]) / 45;
            const float there = bendSpeed / std::max(0.05f, bend);
            fastest = std::min(fastest, std::sqrt(there * there + 2 * 3 * std::max(0.0f, distance - 3)));
        }
        return fastest;
    }
};
}
