#pragma once

#include "TrafficCrossroad.h"

namespace engine
{
class Renderer;
}

namespace Trevalo::Traffic
{
struct TrafficLightCarInfo
{
    engine::Handle<TrafficCarBehaviour> car;
    int pathNo = 0;
    DirectionOnCrossroad dir = DirectionOnCrossroad::straight;
    bool entered = false;
};

/// A junction where two paths have green in turn. Before it changes, it waits until the junction is empty, and gives cars that turn left a
/// phase of their own.
class TrafficLightCrossroad : public Levels::NestedLevelElement
{
public:
    /// Has no effect; kept for the scenery files.
    enum class LightChangeType
    {
        timer = 0,
        timer2 = 1,
        counter = 2,
        allCarsFromGreen = 3,
    };
    enum class State
    {
        Normal = 0,
        WaitForEmpty = 1,
        Left = 2,
        WaitForLeft = 3,
        Orange = 4,
    };
    using Lamps = std::vector<engine::Handle<engine::Renderer>>;

    LightChangeType type = LightChangeType::timer;
    Lamps path1green, path1orange, path1red, path2green, path2orange, path2red;
    std::vector<engine::Handle<engine::SceneObject>> transToSave; ///< entries whose places are saved in the scenery's file
    float path1time = 12;                                         ///< seconds of green
    float path2time = 12;
    float switchTime = 3;
    float minGreenLightTime = 3; ///< this and the next two have no effect
    int path1counter = 5;
    int path2counter = 5;
    std::vector<engine::Handle<TrafficLightCrossroadHelper>> crossroadHelpers;

    State state = State::Normal;
    int activePath = 0;                                  ///< that has green; 0 before the first one
    std::vector<TrafficLightCarInfo> carOnCrossroadInfo; ///< cars that have asked to enter and not left yet, in order of arrival

    static void Describe(engine::Fields<TrafficLightCrossroad>& fields);
    static void DescribeState(engine::StateFields<TrafficLightCrossroad>& state);

    /// Remembers the car. True when it may drive on.
    bool Ask(TrafficCarBehaviour& car, int pathNo, DirectionOnCrossroad direction);
    void RemoveCarInfo(TrafficCarBehaviour& car);
    void ResetObjectState() override { Init(); }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    void Init();
    bool MayEnter(int pathNo, DirectionOnCrossroad direction) const;
    bool CarsDriveOnCrossroads() const;
    bool AnyCarOnActivePathTurningLeft() const;
    float GreenTime() const { return activePath == 1 ? path1time : path2time; }
    void NextState();
    void SwitchState(State newState, float seconds);
    void UpdateTrafficLightsOnScene();

    float timeLeft = 0; ///< seconds until the next state, or until the next check for an empty junction
};
void Describe(engine::Names<TrafficLightCrossroad::LightChangeType>& names);
}
