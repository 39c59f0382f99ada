/*
 * Moves vehicles over different surfaces and checks the dust and tracks of their wheels, then
 * raises collisions by hand to check the sparks. The material sits on the ground's collider, so
 * exchanging it changes the surface under a car in the middle of a test. The sparks need no
 * driving: a bare object with a Vehicle raises the contacts, and the world runs only to let time
 * pass between them.
 */
#include "TestCar.h"
#include "engine/data/ResourceStore.h"
#include "engine/physics/Contact.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/render/ParticleSystem.h"
#include "vehicles/Skidmarks.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleEffectsManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(VehicleEffects, DustRisesWhereSandIsRolledOn)
{
    TestCar car(0, "vehicles/quad");
    const auto dust = [&](const char* kind) {
        // Counts the particles alive at this moment, so old dust must have faded before the number
        // is 0 again.
        return int(car.car->FindBelow("wheelRL")->FindChild(kind)->Get<ParticleSystem>()->Particles().size());
    };
    car.world.Find("ground")->Get<BoxCollider>()->material = Resources().Load<SurfaceMaterial>("surfaces/sand");
    car.world.Run(2);
    EXPECT_EQ(dust("sand"), 0); // the car is standing
    car.Hold(Key::Up);
    car.world.Run(4);
    EXPECT_GT(dust("sand"), 5);
    // At ordinary gravity, 15 m/s upwards gives a flight of about 3 s, so the car is still in the
    // air after the 2 s that follow.
    car.body->SetVelocity(car.body->Velocity() + Vector3::Up() * 15);
    car.world.Run(2);
    EXPECT_EQ(dust("sand"), 0); // the car is in the air
    car.world.Find("ground")->Get<BoxCollider>()->material = Resources().Load<SurfaceMaterial>("surfaces/grass");
    car.world.Run(4);
    EXPECT_EQ(dust("sand"), 0);
    EXPECT_GT(dust("grass"), 0);
}

TEST(VehicleEffects, WheelsThatRollLeaveTracksOnSoftGroundAlone)
{
    struct Case
    {
        const char* ground;
        bool hasTracks;
    };
    for (const Case& c : {Case{"asphalt", false}, Case{"grass", true}, Case{"sand", true}, Case{"ice", false}})
    {
        TestCar car(0, "vehicles/classic");
        car.world.Find("ground")->Get<BoxCollider>()->material = Resources().Load<SurfaceMaterial>(std::string("surfaces/") + c.ground);
        car.world.Run(1);
        const int before = car.world.Only<Skidmarks>()->Count();
        // A push of 3 m/s without any key makes the wheels roll rather than spin.
        car.body->SetVelocity(car.body->Velocity() + car.body->Rotation() * Vector3::Forward() * 3);
        car.world.Run(1);
        EXPECT_EQ(car.world.Only<Skidmarks>()->Count() > before, c.hasTracks) << c.ground;
    }
}

TEST(VehicleEffects, SparksFlyOnceForAPlaceAndMoment)
{
    TestWorld world;
    const Handle<SceneObject> object = world.NewObject("car");
    // The object stays inactive until its parts are connected and playsOnStart is off. A system
    // that started by itself would be counted as sparks below.
    object->SetActive(false);
    const Handle<Vehicle> vehicle = object->Add<Vehicle>();
    object->Add<RigidBody>();
    const Handle<VehicleEffectsManager> effects = object->Add<VehicleEffectsManager>();
    effects->vehicle = vehicle;
    for (int i = 0; i < 4; ++i)
        effects->collisionEffect.push_back(world.New<ParticleSystem>("sparks", object));
    for (const Handle<ParticleSystem>& each : effects->collisionEffect)
        each->playsOnStart = false;
    object->SetActive(true);

    struct Case
    {
        float wait, place;
        int shown;
    };
    // The second contact is 0.3 away after 0.1 s and adds nothing. The third is 0.5 from the first
    // and counts as a new place. The fourth is back at the first place, but 0.35 s after it, and
    // counts as a new moment.
    for (const Case& c : {Case{0, 0, 1}, Case{0.1f, 0.3f, 1}, Case{0, 0.5f, 2}, Case{0.25f, 0, 3}})
    {
        world.Run(c.wait);
        Contact contact;
        contact.pointCount = 1;
        contact.points[0].point = {c.place, 0, 0};
        vehicle->VehicleCollision.Raise(contact);
        EXPECT_EQ(std::ranges::count_if(effects->collisionEffect, [](const auto& each) { return each->IsPlaying(); }), c.shown) << c.place;
    }
}
