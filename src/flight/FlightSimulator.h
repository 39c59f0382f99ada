#pragma once

#include "AirplaneMotion.h"
#include "FlightManager.h"
#include "PropellerSound.h"
#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// An aircraft that the player flies from the runway through rings and back. It goes where its nose points, as fast as its
/// late thrust makes it; flying slowly it sinks.
class FlightSimulator : public Vehicle, public ReturningAircraft
{
public:
    enum class SteeringType
    {
        buttons = 0, ///< the stick on the screen, keys or a pad
        tilt = 1,
    };

    bool freeRotation = false;                 ///< it may loop and roll
    bool airplaneHaveASingleBackWheel = false; ///< and needs help to lift its tail
    float maxLandingSpeed = 0.6f;              ///< as a share of full speed: touching down faster is a crash
    int maxRollRotationAngle = 90;             ///< degrees; it is held at 0.7 of them
    int maxPitchRotationAngle = 90;
    float speedMultiplier = 1;
    float takeOffStrength = 1;
    float yawRotationSpeed = 1; ///< with which it turns when it banks
    float pitchAxisSpeedPRO = 2;
    float rollAxisSpeedPRO = 2;
    float takeoffSpeed = 0.4f;      ///< as a share of full speed
    float straightensOnLand = 0.5f; ///< how soon, per second, it rolls straight on once the stick is let go
    float bankOnLand = 90;          ///< degrees to which it may lean as it takes off, more with each metre: a wing may strike the runway
    engine::LayerMask altitudeCheckLayers = 0;
    PropellerSound propellerSound;
    engine::Handle<engine::SceneObject> rayPoint; ///< from which its height is measured
    engine::Handle<engine::SceneObject> airplaneVisualModel;

    static void Describe(engine::Fields<FlightSimulator>& fields);
    static void DescribeState(engine::StateFields<FlightSimulator>& state);

    /// The eighth power of what was set: all rates of the controls are divided by it.
    float SteeringSensitivity() const override { return sensitivityPower; }
    void SetSteeringSensitivity(float value) override;

    float Altitude() const; ///< metres above the ground; 0 where there is none
    float SpeedRelativeToMax() const { return speedRelativeToMax; }
    float LandingSpeed() const; ///< km/h, below which it may touch down
    bool LevelStartInAir() const { return levelStartInAir; }
    bool IsCrashed() const override { return freezeAirplane; }
    /// Where it flies to, how it lies, and whether it stands on the ground.
    AirplaneData GetAirplaneData() const;

    void ResetRotVal();
    void ManageAirplaneVisual(bool enable) override;
    void HoldForRespawn() override;
    void AnotherGo_airplane(const AirplaneData& saved) override;
    void GoAfterRespawn() override;

    void OnContactBegin(const engine::Contact& contact) override;

protected:
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnContactStay(const engine::Contact& contact) override;

private:
    void HandleWaypointVisited();
    void HandleSteeringTypeChanged(int index);
    bool IsOnWheels(const engine::Contact& contact) const;
    bool IsWheelOnLandingArea(const engine::Contact& contact) const;
    void SetCrashed(bool value);
    bool HoldStill();
    void ReadAxes();
    void TurnNeedles() const;
    void HoldStartInAir();
    void HoldWhileRespawning();
    void FeelGround();
    void HelpTail();
    void Roll();
    void Fly();
    void SteerCasual1();
    void SteerCasual2();
    void SteerPro();
    void Level();
    void LimitAttitude();
    void TurnByBank();
    void Sink();
    void Thrust();
    float Follow(float rate) const { return dt * rate / SteeringSensitivity(); }
    engine::Quaternion Rotation() const;
    void SetRotation(const engine::Quaternion& value);

    engine::Handle<FlightManager> manager;
    AirplaneState gameState = AirplaneState::onLandRespawnSpeedUp;
    SteeringType steeringType = SteeringType::buttons;

    bool waypointsVisitedAll = false;
    bool useJoy = false; ///< the stick is in use; else it levels itself
    bool isGameFinished = false;
    bool isGameStarted = false;
    bool isBreaking = false;
    bool freezeAirplane = false;
    bool onLandRespawn = false;
    bool planeIsOnLand = false;
    bool isFlying = false; ///< it has risen since it last stood on its wheels: who only hops doesn't touch down
    bool levelStartInAir = false;
    bool isRespawing = false;
    int numOfWheelsOnLand = 0;
    int touchingWheels = 0; ///< in the step that runs

    float dt = 0;
    float altitude = 0;
    float sensitivityPower = 1;
    float speedMultiplierTemp = 500000; ///< full thrust
    float speedRelativeToMax = 0;
    float speedTo = 0;       ///< thrust that it heads for,
    float relativeSpeed = 0; ///< and that it has
    float throttleVal = 0;
    float vRot = 0; ///< pitch and bank that it heads for
    float hRot = 0;
    float tempForce = 1;
    float turnVal = 0;       ///< on the ground, degrees a step
    engine::Vector3 torque;  ///< by the stick,
    engine::Vector3 torque2; ///< and by the bank
    engine::Vector3 currRot; ///< degrees, as the step began
    engine::Vector3 additionalForce;
    engine::Vector3 targetWaypoint;
    engine::Vector3 startPosition, freezePosition, respPos;
    engine::Quaternion startRotation, freezeRotation;
};
}
