#pragma once

#include "LevelElement.h"

namespace Trevalo::Levels
{
/// What the bar of the parking precision shows.
class IParkingPoint
{
public:
    virtual ~IParkingPoint() = default;
    virtual float RequiredPrecision() const = 0; ///< 0 to 1
    virtual float ParkingPrecision() const = 0;  ///< 0 to 1
    virtual bool IsInFinishZone() const = 0;
};

/// The goal of a mission. Watches until its own rule says that the player has reached it, and then tells so once.
class GameFinishMonitor : public LevelElement
{
public:
    engine::Event<> FinishGame; ///< the mission is won

    /// The recorded run is a vehicle to follow, not a rival that one sees through.
    virtual bool FollowsGhost() const { return false; }
    virtual bool AcceptsAnyAngle() const { return false; } ///< the vehicle may stand in it either way round
    virtual bool Moves() const { return false; }
    /// Tells a driver who stands half in it or beside it which way to go; empty for all others.
    virtual std::string WayIn() const { return ""; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

    virtual bool CanEndGame() = 0;
    virtual void EndGame() { OnFinishGame(); }
    /// Won or lost. What marks the goal stays as it was then, though the vehicle is taken away behind the result.
    static bool IsDecided();
    void OnFinishGame() { FinishGame.Raise(); }

private:
    bool finishTriggered = false;
};
}
