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
/// Tells what a part of an aircraft is when it touches something.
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

/// An aircraft that forgives: turns by itself when it banks, sinks when it slows down, and stands firmly on the runway. A plain
/// vehicle beside it takes it through the mission.
class FlyScript : public engine::Component, public ReturningAircraft
{
public:
    float steeringSensitivity = 1;
    float speedMultiple = 2000000; ///< full thrust
    int maxSpeed = 3;
    int roadLayer = 9;
    float landingSpeed = 170;                          ///< as shown; faster is a crash
    float shownSpeed = 2;                              ///< for each metre a second
    float trailHeight = 150;                           ///< metres; from there on hard turns leave white trails behind the wings
    float trailSpeed = 138;                            ///< metres a second
    engine::Handle<engine::TextSprite> speedIndicator; ///< these three may be missing
    engine::Handle<engine::TextSprite> altitudeIndicator;
    engine::Handle<engine::SceneObject> arrowPP; ///< to the next ring
    engine::Handle<engine::SceneObject> look;    ///< what is seen of it
    engine::Handle<engine::SceneObject> centerOfMass;

    static inline engine::Event<> breakButtonEvent;

    static void Describe(engine::Fields<FlyScript>& fields);
    static void DescribeState(engine::StateFields<FlyScript>& state);
    static engine::Handle<FlyScript> Instance();

    float SpeedAirPlane() const { return speedAirPlane; } ///< as shown
    bool WingTrails() const { return wingTrails; }
    void BreakAirplane();
    static bool IsOnWheels(const engine::Contact& contact);
    /// One wheel on the runway and slow enough is a landing; everything else is none.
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
    bool isFlying = false; ///< it has risen since it last stood on its wheels: who only hops doesn't touch down
    bool offersBrake = false;
    bool isCrashed = false;
    bool isRespawning = false;
    engine::Vector3 startPosition;
    engine::Quaternion startRotation;
};
}
