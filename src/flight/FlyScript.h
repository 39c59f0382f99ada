#pragma once

#include "AirplaneMotion.h"
#include "ReturningAircraft.h"
#include "vehicles/Vehicle.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Marks a collider as part of the wheels or of the airframe.
class AirPlaneDestroyCollider : public engine::Component
{
public:
    enum class ColliderTypes
    {
        wheels = 0,
        airPlane = 1,
    };
    ColliderTypes colliderType = ColliderTypes::wheels;

    static void Describe(engine::Fields<AirPlaneDestroyCollider>& fields);
};
void Describe(engine::Names<AirPlaneDestroyCollider::ColliderTypes>& names);

/// A forgiving aircraft: turns by itself when it banks, sinks when it slows down, and stands firmly on the runway. The plain Vehicle on the
/// same object connects it with the mission.
class FlyScript : public engine::Component, public ReturningAircraft
{
public:
    float steeringSensitivity = 1;
    float speedMultiple = 2000000; ///< full thrust
    int maxSpeed = 3;
    int roadLayer = 9;
    float landingSpeed = 170;                          ///< as displayed; touching down faster is a crash
    float shownSpeed = 2;                              ///< displayed speed for each m/s
    float trailHeight = 150;                           ///< metres of altitude above which hard turns leave white trails behind the wings
    float trailSpeed = 138;                            ///< metres a second
    engine::Handle<engine::TextSprite> speedIndicator; ///< these three may be missing
    engine::Handle<engine::TextSprite> altitudeIndicator;
    engine::Handle<engine::SceneObject> arrowPP; ///< to the next ring
    engine::Handle<engine::SceneObject> look;    ///< the visible model
    engine::Handle<engine::SceneObject> centerOfMass;

    static inline engine::Event<> breakButtonEvent;

    static void Describe(engine::Fields<FlyScript>& fields);
    static void DescribeState(engine::StateFields<FlyScript>& state);
    static engine::Handle<FlyScript> Instance();

    float SpeedAirPlane() const { return speedAirPlane; } ///< as displayed
    bool WingTrails() const { return wingTrails; }
    void BreakAirplane();
    static bool IsOnWheels(const engine::Contact& contact);
    /// False for a landing: wheels on the runway, slower than `landingSpeed`. True for any other contact.
    bool CanAirPlaneCrash(const engine::Contact& contact) const;
    void ExploseionAiplane(const engine::Contact& contact);

    bool IsCrashed() const override { return isCrashed; }
    void ManageAirplaneVisual(bool enable) override;
    void HoldForRespawn() override { isRespawning = true; }
    void AnotherGo_airplane(const AirplaneData& saved) override;
    void GoAfterRespawn() override { isRespawning = false; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnContactBegin(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnContactEnd(const engine::Contact& contact) override;

private:
    void HandleWaypointVisited(int index, int count) const;
    void SetCrashed(bool value) { ManageAirplaneVisual(!value); }
    void OfferBrake();
    void HoldOnGround();
    void Steer();
    void SteerInAir();
    void LevelOut();
    void Thrust();
    void Show() const;
    void RotateTowards(const engine::Vector3& angles, float mostDegrees);

    engine::Handle<engine::RigidBody> body;
    AirplaneState gameState = AirplaneState::onLandRespawnSpeedUp;
    engine::Vector3 angles; ///< at the start of the step
    float dt = 0;
    float hAxisRotZ = 0;
    float vAxisRotX = 0;
    float torque = 0;
    float relativeSpeed = 0;
    float speedTo = 0;
    float vRot = 0;
    float hRot = 0;
    float vChange = 0; ///< extra pitch down when it flies slowly
    float time2 = 0;
    float time3 = 0;
    float goBackXtime = 0;
    float turnVal = 0;
    float throttleVal = 0;
    float speedAirPlane = 0;
    bool isBreaking = false;
    bool wingTrails = false;
    bool planeIsOnLand = false;
    bool isFlying = false; ///< has risen since it last stood on its wheels; coming down from a mere hop doesn't count as a landing
    bool offersBrake = false;
    bool isCrashed = false;
    bool isRespawning = false;
    engine::Vector3 startPosition;
    engine::Quaternion startRotation;
};
}
