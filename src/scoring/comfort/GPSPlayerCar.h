#pragma once

#include "DrivingRules.h"
#include "engine/object/Component.h"
#include "engine/physics/TouchedColliders.h"
#include "mission/recording/Settling.h"

namespace Trevalo
{
class Axles;
class GameManager;
class TouchScreenCarController;
class WheeledVehicle;
}

namespace Trevalo::Scoring
{
class ComfortPoints;
}

namespace Trevalo::Traffic_v2
{
class TrafficGPS;

/// Checks the player's driving against the traffic rules, and changes the comfort points accordingly.
class GPSPlayerCar : public engine::Component
{
public:
    /// The side by which a vehicle with this heading leaves the crossing.
    static CrossroadSide SideTowards(const TrafficCrossing& crossing, const engine::Vector3& heading);

    void JudgeBraking();
    void JudgeDriving();

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& zone) override;
    void OnTriggerExit(engine::Collider& zone) override;

private:
    /// A drive over a crossing. Kept until the vehicle is its own length away from it.
    struct Passage
    {
        engine::Handle<TrafficCrossing> crossing;
        CrossroadSide entered{};
        std::optional<bool> onRed; ///< unknown without lights, and after a rewind
        bool isJudged = false;
    };
    void JudgePassage();
    void TellOfLights();
    float Speed() const; ///< km/h
    bool IsOnDoubleLine() const;

    engine::Handle<GameManager> game;
    engine::Handle<TrafficGPS> gps;
    engine::Handle<WheeledVehicle> car;
    engine::Handle<TouchScreenCarController> controller;
    engine::Handle<Axles> axles;
    engine::Handle<Scoring::ComfortPoints> comfort;
    engine::TouchedColliders crossroad;
    std::optional<Passage> passage;
    float leftAt = 0; ///< mission time at which the vehicle left the crossing
    engine::Vector3 leftFrom;
    Verdict lights{};     ///< verdict about the traffic lights of the last crossing
    float lightsAt = 0;   ///< mission time at which the player is told
    float lastUpdate = 0; ///< mission time
    Settling settling;
    SpeedJudge speeding;
    BrakeJudge braking;
    Interval seatbelt;
    Interval headlights;
    Interval doubleLine;
    int crossroadLayer = 0;
    int doubleLineLayer = 0;
};
}
