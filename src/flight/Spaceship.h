#pragma once

#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// A nozzle. Its forward axis points where the exhaust goes.
class Thruster : public engine::Component
{
public:
    enum class ThrusterType
    {
        Forward = 0,
        Brakes = 1,
        Horizontal = 2,
        Vertical = 3,
    };
    float maxForce = 0;
    ThrusterType type = ThrusterType::Forward;

    static void Describe(engine::Fields<Thruster>& fields);
};
void Describe(engine::Names<Thruster::ThrusterType>& names);

struct SpaceshipInput
{
    float throttle = 0;
    float brakes = 0;
    float spinAngle = 0;
    float verticalTurn = 0;
    float horizontalTurn = 0;
};

class SpaceshipController : public engine::Component
{
public:
    virtual SpaceshipInput GetInput() const = 0;
};

/// Reads the player's input.
class TouchSpaceshipController : public SpaceshipController
{
public:
    SpaceshipInput GetInput() const override;
};

/// Moved by nothing but its thrusters.
class Spaceship : public Vehicle
{
public:
    enum class ThrustersType
    {
        AtPosition = 0, ///< each pushes where it stands
        Relative = 1,   ///< all push at the centre of mass
        Simple = 2,     ///< they change the velocity directly
    };
    ThrustersType type = ThrustersType::AtPosition;
    engine::Handle<engine::SceneObject> centerOfMass;

    static void Describe(engine::Fields<Spaceship>& fields);

    const std::vector<engine::Handle<Thruster>>& Thrusters() const { return thrusters; }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;

private:
    float InputOf(const Thruster& thruster) const;
    void Push(const Thruster& thruster, float share);
    void Turn(const Thruster& thruster, float share);

    std::vector<engine::Handle<Thruster>> thrusters;
    engine::Handle<SpaceshipController> controller;
    SpaceshipInput input;
};
void Describe(engine::Names<Spaceship::ThrustersType>& names);
}
