#pragma once

#include "LevelElement.h"

namespace Trevalo::Levels
{
/// What the parking precision bar shows.
class IParkingPoint
{
public:
    virtual ~IParkingPoint() = default;
    virtual float RequiredPrecision() const = 0; ///< 0 to 1
    virtual float ParkingPrecision() const = 0;  ///< 0 to 1
    virtual bool IsInFinishZone() const = 0;
};

/// The goal of a mission. Checks in every frame whether the player has reached it, and then raises FinishGame once.
class GameFinishMonitor : public LevelElement
{
public:
    engine::Event<> FinishGame; ///< the mission is won

    /// Whether the recorded run is a solid vehicle to follow, not a translucent rival.
    virtual bool FollowsGhost() const { return false; }
    virtual bool AcceptsAnyAngle() const { return false; } ///< whether the vehicle may stand in the goal either way round
    virtual bool Moves() const { return false; }
    /// If the vehicle stands partly in the goal or beside it, a hint which way to drive; otherwise empty.
    virtual std::string WayIn() const { return ""; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

    virtual bool CanEndGame() = 0;
    virtual void EndGame() { OnFinishGame(); }
    /// Whether the mission is won or lost. The goal's markings stay unchanged from then on, although the vehicle is removed behind the
    /// result.
    static bool IsDecided();
    void OnFinishGame() { FinishGame.Raise(); }

private:
    bool finishTriggered = false;
};
}
