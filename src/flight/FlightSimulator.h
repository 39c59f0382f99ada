#pragma once

#include "AirplaneMotion.h"
#include "FlightManager.h"
#include "PropellerSound.h"
#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// An aircraft that the player flies from the runway through rings and back. It flies where its nose points, at a speed set by its thrust,
/// which lags behind the throttle. At low speed it sinks.
class FlightSimulator : public Vehicle, public ReturningAircraft
{
public:
    enum class SteeringType
    {
        buttons = 0, ///< the stick on the screen, keys or a pad
        tilt = 1,
    };

    bool freeRotation = false;                 ///< it may loop and roll
    bool airplaneHaveASingleBackWheel = false; ///< a taildragger, which needs help to lift its tail
    float maxLandingSpeed = 0.6f;              ///< as a share of full speed: touching down faster is a crash
    int maxRollRotationAngle = 90;             ///< degrees; the controls stop adding roll at 0.7 of this
    int maxPitchRotationAngle = 90;
    float speedMultiplier = 1;
    float takeOffStrength = 1;
    float yawRotationSpeed = 1; ///< turn rate when banked
    float pitchAxisSpeedPRO = 2;
    float rollAxisSpeedPRO = 2;
    float takeoffSpeed = 0.4f;      ///< as a share of full speed
    float straightensOnLand = 0.5f; ///< rate per second at which it straightens up on the ground once the stick is released
    float bankOnLand = 90; ///< degrees of bank allowed at ground level, more with each metre of altitude: a wing could strike the runway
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
    /// Target position, own rotation, and whether it stands on the ground.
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
    bool isFlying = false; ///< has risen since it last stood on its wheels; coming down from a mere hop doesn't count as a landing
    bool levelStartInAir = false;
    bool isRespawing = false;
    int numOfWheelsOnLand = 0;
    int touchingWheels = 0; ///< counted in the current physics step

    float dt = 0;
    float altitude = 0;
    float sensitivityPower = 1;
    float speedMultiplierTemp = 500000; ///< full thrust
    float speedRelativeToMax = 0;
    float speedTo = 0;       ///< target thrust
    float relativeSpeed = 0; ///< current thrust
    float throttleVal = 0;
    float vRot = 0; ///< target pitch and bank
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
