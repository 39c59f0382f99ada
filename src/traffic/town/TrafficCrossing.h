#pragma once

#include "LightCycle.h"
#include "RightOfWay.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <array>

namespace engine
{
class Renderer;
}

namespace Trevalo
{
enum class RecorderState;
}

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;

enum class PavementConnectionType
{
    None = 0,
    Simple = 1,
    FourSide = 2,
};
void Describe(engine::Names<PavementConnectionType>& names);

/// Where streets meet: its lights, the cars that wait before it, and those that it has let in.
class TrafficCrossing : public engine::Component
{
public:
    using Car = engine::Handle<TrafficCarBehaviour>;
    using Lanes = std::vector<engine::Handle<TrafficLineGroup>>;

    enum class LightState
    {
        Red = 0,
        Green = 1,
        Yellow = 2,
        YellowAndRed = 3,
    };

    engine::Handle<engine::SceneObject> bottomLights, rightLights, topLights, leftLights;
    bool allwaysGreen = false;               ///< it has no lights
    engine::Vector2 connectionRange{10, 10}; ///< metres across and along, for U-turns
    Lanes leftSideIncomming, rightSideIncomming, topSideIncomming, bottomSideIncomming;
    Lanes leftSideOutgoing, rightSideOutgoing, topSideOutgoing, bottomSideOutgoing;
    PavementConnectionType pavementConnectionType = PavementConnectionType::None;

    std::array<LightState, 4> lightsStates{}; ///< by side

    static void Describe(engine::Fields<TrafficCrossing>& fields);

    /// True without lights, or if the player is too far away to see them: then cars drive as if there were none.
    bool AllwaysGreen() const;
    bool IsGreen(CrossroadSide side) const { return AllwaysGreen() || lightsStates[int(side)] == LightState::Green; }
    const Lanes& IncommingGroups(CrossroadSide side) const;
    const Lanes& OutgoingGroups(CrossroadSide side) const;
    engine::Color GetLightColor(int side) const;

    /// Called by a car at the end of its lane. True: it is on the crossing now; false: it is queued, and will be called.
    bool IsCrossroadFree(TrafficLineGroup& group, TrafficCarBehaviour& car);
    void RemoveCarFromCrossRoad(TrafficCarBehaviour& car);
    void RemoveCarFromWaiting(TrafficCarBehaviour& car);
    void Clear();

    /// Whether no car drives over the zebra crossing on that side, or is about to. Without lights all waiting cars are about to; at lights
    /// only overdue ones are, or an endless flow of pedestrians would hold them for ever.
    bool IsWalkFree(CrossroadSide side) const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    using CarsByLane = std::array<std::vector<std::vector<Car>>, 4>;
    using Lamps = std::array<std::vector<engine::Handle<engine::Renderer>>, 4>;

    void CacheLights(CrossroadSide side, const engine::Handle<engine::SceneObject>& lights);
    void UpdateCrossing();
    void SetLightStates(bool bottomAndTop, LightState color);
    void UpdateLightObjects();

    bool CanDrive(TrafficCarBehaviour& car, int line, CrossroadSide side, bool isAsking);
    /// Whether somebody is on the zebra crossing of that side or of the target's, or overtakes there on the wrong side.
    bool IsWayTaken(CrossroadSide side, const engine::Handle<TrafficLineGroup>& target) const;
    bool IsUsedToOvertake(CrossroadSide side) const;
    bool CheckIfOutgointGroupIsFree(int line, CrossroadSide side, const engine::Handle<TrafficLineGroup>& target) const;
    Car CarAt(const std::optional<CarPlace>& place) const;
    CrossingView View() const;
    void AddCarToQueue(TrafficCarBehaviour& car, int line, CrossroadSide side);
    void AddCarToCrossRoad(TrafficCarBehaviour& car, int line, CrossroadSide side);
    void LetIn(TrafficCarBehaviour& car, int line, CrossroadSide side);
    void NotifyWaitingCars(CrossroadSide side);
    void NotifyWaitingCarsGoRight(CrossroadSide side);
    bool IsOverdue(const TrafficCarBehaviour& car) const;
    std::optional<CarPlace> LongestWaiting() const;
    void BreakDeadlock();
    void OnStopRewind(RecorderState state);
    /// Rebuilds the queues from what the cars themselves know.
    void FindCars();

    Lamps redLights, yellowLights, greenLights;
    std::array<Lanes, 4> walks; ///< paths over the zebra crossings, by side
    CarsByLane carQueue;
    CarsByLane carsOnCrossroad;
    engine::Vector3 crossingPosition;
    LightMoment currentMode; ///< phase that the lights show
    bool notify = false;     ///< the next green calls the waiting cars
    int timeOffset = 0;
    int framesCount = 0;
};
}
