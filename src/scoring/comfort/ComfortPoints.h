#pragma once

#include "DrivingRules.h"
#include "engine/animation/KeyCurve.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"
#include "vehicles/CameraType.h"

namespace Trevalo
{
class BusStop;
}

namespace Trevalo::Scoring
{
/// How content the passengers are. A run begins with some points; good driving earns more, every fault costs some, and at the minimum the
/// mission is lost. Only missions that rate the passengers' comfort have this component.
class ComfortPoints : public engine::Component
{
public:
    enum class ComfortPointsType
    {
        Doors = 0,
        Crossroad = 1,
        Speed = 2,
        Sign = 3,
        Braking = 4,
        Crash = 5,
        Waypoint = 6,
        Seatbelt = 7,
        Blinkers = 8,
        DoubleLine = 9,
        HeadLights = 10,
        Wipers = 11,
    };

    /// True when passengers start to get off, false afterwards. Meanwhile the HUD makes room.
    static inline engine::Event<bool> StopShown;

    float startPoints = 500;
    float minPoints = 0;
    float maxPoints = 1000;

    // Points that each kind earns, and those that it costs.
    engine::Vector2 doorsPoints{40, -40};
    engine::Vector2 crossroadPoints{40, -40};
    engine::Vector2 speedPoints{5, -40};
    engine::Vector2 signPoints{40, -40};
    engine::Vector2 waypointPoints{40, -10}; ///< the cost is for each second late
    engine::Vector2 seatbeltPoints{40, -40};
    engine::Vector2 blinkersPoints{40, -40};
    engine::Vector2 headLightsPoints{40, -40};
    engine::Vector2 wipersPoints{40, -40};
    float crashPoints = -40;
    float doubleLinePoints = -40;
    float brakingPoints = -40;

    // Seconds, and km/h for speeds.
    float nextPenalityTimeForSpeed = 5;
    float nextRewardTimeForSpeed = 5;
    float allowedSpeedExced = 5;
    float allowedTimeForExceededSpeed = 1;
    float defaultSpeedLimit = 90; ///< away from the roads that have a limit
    float nextPenalityTimeForSeatbelt = 5;
    float nextPenalityTimeForHeadlights = 10;
    float nextPenalityTimeForDoubleLine = 5;
    float nextPenalityTimeForCrash = 2;
    bool trackBraking = false;
    engine::KeyCurve brakeTimeAllowed; ///< seconds, by the speed
    float safeBrakingSpeed = 2;
    float nextPenalityTimeForBrake = 2;
    bool contantCurveTimeCalculate = false; ///< the allowed time follows the speed during braking

    // Of the run.
    float currentPoints = 0;
    float CurrentBrakingValue = 0; ///< fraction of the allowed braking time that is used up
    bool SeatbeltBonusGranted = false;
    bool HeadLightsBonusGranted = false;
    bool WipersBonusGranted = false;
    bool DoorsOpened = false;

    static void Describe(engine::Fields<ComfortPoints>& fields);
    /// None in missions that don't rate comfort.
    static engine::Handle<ComfortPoints> Instance() { return engine::World::Current().Find<ComfortPoints>(); }

    void IncreasePoints(ComfortPointsType type, float multipler = 1);
    void DecreasePoints(ComfortPointsType type, float multipler = 1);
    void Judge(ComfortPointsType type, Traffic_v2::Verdict verdict);

    /// Opens or closes the doors. Opening them at a stop lets the passengers off.
    void ChangeDoors();
    /// Closes the doors, and takes points for driving off with them open.
    void ForceDoorsShut();
    static void ShowDoorButton(bool isShown);

protected:
    void OnCreate() override;
    void OnDestroy() override { EndBusStop(); }

private:
    struct Kind;
    static const Kind kinds[];
    static const Kind& KindOf(ComfortPointsType type);

    void HandleVehicleLoaded();
    void HandleCrash(const engine::Contact& contact);
    void Change(const Kind& kind, float amount);
    void Show(const char* text, const engine::Color& color, float seconds);
    engine::Routine ShowBusStop(engine::Handle<BusStop> stop);
    void GoOnFromBusStop();
    void EndBusStop();
    static void EndRide();
    void LookAtStop(bool isShown);

    Traffic_v2::Interval crashes;
    CameraType stopView{}; ///< view in which the player reached the stop
    bool looksAtStop = false;
    int shownMessage = -1;
};
void Describe(engine::Names<ComfortPoints::ComfortPointsType>& names);
}
