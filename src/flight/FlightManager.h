#pragma once

#include "ReturningAircraft.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"
#include "engine/scene/Layers.h"

#include <memory>

namespace engine
{
class AudioSource;
class Camera;
class Template;
}

namespace Trevalo
{
class FlightFinishMonitor;
class FlightSimulator;
enum class CrashHandlingResult;

/// How closely the controls follow a real aircraft's.
enum class FlightSimulatorTypes
{
    casual1 = 0,
    casual2 = 1,
    pro = 2,
};

/// Connects a level's aircraft with its controls and the mission: starts it on the runway or in the air, and takes the player back to the
/// last ring after a crash.
class FlightManager : public engine::Component
{
public:
    FlightSimulatorTypes flightSimulatorType = FlightSimulatorTypes::casual2;
    float explosionParticleAnimationTime = 3; ///< seconds
    std::shared_ptr<engine::Template> explosion;
    engine::Handle<engine::AudioSource> explosionSound;
    engine::Handle<engine::SceneObject> landingPlaceMarker; ///< where to fly after the last ring
    engine::LayerMask wheelsLayer = 0;
    engine::LayerMask landingAreaLayer = 0;
    engine::Handle<engine::SceneObject> arrow_north; ///< needles of the HUD; any of them may be missing
    engine::Handle<engine::SceneObject> arrow_compass_rot_bone;
    engine::Handle<engine::SceneObject> arrow_speedMeter;

    static inline engine::Event<float> SpeedRangeSet;     ///< end of the speed meters' scale, in km/h
    static inline engine::Event<int> SteeringTypeChanged; ///< raised with every choice that the player makes

    engine::Event<bool> InvertInput;
    engine::Event<bool> BreakButtonPressedEvent;    ///< true: pressed; false: released
    engine::Event<float, bool> SetThrottleValEvent; ///< the throttle, and whether the level starts in the air

    // Written by the aircraft and its controls.
    engine::Handle<FlightSimulator> flightSim;  ///< null for other kinds of aircraft
    engine::Handle<ReturningAircraft> aircraft; ///< the player's airplane of either kind; null for a helicopter
    engine::Handle<FlightFinishMonitor> finishMonitor;
    engine::Handle<engine::Camera> CarCamera; ///< follows the aircraft
    float axisHorizontal = 0;                 ///< −1 to 1
    float axisVertical = 0;
    int numberOfVisitedWaypoints = 0;
    bool joystickIsInUse = false;

    static constexpr float aboveRing = 20; ///< metres above a ring's centre: the point to fly to, and to respawn at

    static void Describe(engine::Fields<FlightManager>& fields);
    /// Null in levels without aircraft.
    static engine::Handle<FlightManager> Instance() { return engine::World::Current().Find<FlightManager>(); }

    const AirplaneData& SavedAirplaneData() const { return savedAirplaneData; }
    void SaveAirplaneData(const AirplaneData& data) { savedAirplaneData = data; }
    /// Accelerometer reading for level flight. Saved with the settings.
    const engine::Vector3& AccelerometerDefault() const { return accelerometerDefault; }
    void SetAccelerometerDefault(const engine::Vector3& value);
    /// 0 standing to 1 at full thrust.
    float airplane_speedRelativeToMax() const;
    bool IsInputModeInvert() const { return isInputModeInvert; }
    /// Inverts the pitch if the player has chosen that. The on-screen stick does so itself.
    float AsPlayerWants(float pitch) const { return isInputModeInvert && !joystickIsInUse ? -pitch : pitch; }
    void SetInvertInputMode(bool invert);

    void StartLevelInAir() { StartRoutine(StartInAir(), "start"); }
    void StartLevelOnLand() { SetThrottleValEvent.Raise(0, false); }
    void FinishLevelWithSuccess();
    void PlaneExplosion(const engine::Vector3& position);
    void AnotherGo_airplane();

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void LoadAccelerometerDefault();
    void HandleLevelLoaded();
    void HandleWaypointVisited();
    void HandleRouteTurnedBack();
    void SaveLastRing();
    void HandleShouldGameEnd(CrashHandlingResult result);
    engine::Routine StartInAir();
    engine::Routine EndExplosion(engine::Handle<engine::SceneObject> shown);
    engine::Routine Respawn();

    AirplaneData savedAirplaneData;
    engine::Vector3 accelerometerDefault{0, -0.5f, -0.5f};
    bool isInputModeInvert = false;
};
void Describe(engine::Names<FlightSimulatorTypes>& names);
}
