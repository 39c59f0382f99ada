/*
 * Checks what a car's sound controller plays for its engine, gears, reversing, skids and crashes.
 * The Car fixture gives the controller silent clips named after their use, and tests find sources
 * by these names. What counts is the volume of sources that are playing, or the identity of their
 * voices where a restart must be noticed.
 */
#include "vehicles/wheeled/SoundController.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Contact.h"
#include "hud/endscreen/EndGameAnimation.h"
#include "mission/performance/DevicePerformance.h"
#include "vehicles/car/TestCar.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;
using namespace Trevalo;

namespace
{
std::shared_ptr<AudioClip> Second(const char* name)
{
    auto clip = std::make_shared<AudioClip>();
    clip->name = name;
    // As many samples as the rate, all zero: one second for a single channel.
    clip->samples.resize(std::size_t(clip->rate));
    return clip;
}

struct Car : TestCar
{
    struct Sounds : SoundController
    {
        using SoundController::OnContactBegin;
    };

    Handle<EndGameAnimation> end = world.New<EndGameAnimation>();
    // The base class has already made the world and the car when these initialisers run.
    Handle<Sounds> sounds = car->Add<Sounds>();

    Car()
    {
        sounds->engineThrottle = Second("pull");
        sounds->engineNoThrottle = Second("coast");
        sounds->engineStart = Second("start");
        sounds->engineStop = Second("stop");
        sounds->reverseSound = Second("beep");
        sounds->skid = Second("skid");
        sounds->crashHiSpeed = Second("hard");
        sounds->crashLowSpeed = Second("soft");
        sounds->scrapeNoise = Second("scrape");
        sounds->shiftTrigger = Second("shift");
        dynamics->SetController("axis");
        // The clips must be set before this first frame, in which the controller begins its work.
        world.Frame();
    }
    std::vector<Handle<AudioSource>> Of(std::string_view clip)
    {
        std::vector<Handle<AudioSource>> found = car->FindAllBelow<AudioSource>();
        // Sources without a clip are dropped first, before the name is read.
        std::erase_if(found, [&](const Handle<AudioSource>& source) { return !source->clip || source->clip->name != clip; });
        return found;
    }
    /// Total volume of the sources that play the clip.
    float Volume(std::string_view clip)
    {
        float sum = 0;
        for (const Handle<AudioSource>& source : Of(clip))
            sum += source->IsPlaying() ? source->volume : 0;
        return sum;
    }
};
}

TEST(SoundController, TheEngineSoundsByRevsAndThrottle)
{
    Car car;
    const auto step = [&](float rpm, float throttle) {
        // Both are switched off, so that they don't overwrite the revs and throttle set here.
        car.drivetrain->SetEnabled(false);
        car.dynamics->carController->SetEnabled(false);
        car.drivetrain->maxRPM = 6000;
        car.drivetrain->rpm = rpm;
        car.drivetrain->throttle = throttle;
        car.world.Frame();
    };
    struct Case
    {
        float rpm, throttle, scale, pull, coast, pitch;
    };
    // The expected pitch is 0.5 + rpm / 6000 × scale: 3000 at full speed and 6000 at half speed
    // both give 1. Volumes follow the same product, so 0.42 falls to 0.21 at half speed.
    for (const Case& c :
         {Case{0, 0, 1, 0, 0, 0.5f}, {6000, 1, 1, 0.42f, 0, 1.5f}, {3000, 0, 1, 0.035f, 0.175f, 1}, {6000, 1, 0.5f, 0.21f, 0, 1}})
    {
        GameTime().SetScale(c.scale);
        step(c.rpm, c.throttle);
        car.world.Frame(); // at half speed, only every other frame has a physics step
        EXPECT_NEAR(car.Volume("pull"), c.pull, 1e-5f) << c.rpm;
        EXPECT_NEAR(car.Volume("coast"), c.coast, 1e-5f) << c.rpm;
        EXPECT_NEAR(car.Of("pull").front()->pitch, c.pitch, 1e-5f) << c.rpm;
    }
}

TEST(SoundController, DrivingOffBackingAndStoppingAreHeard)
{
    Car car;
    EXPECT_EQ(car.Volume("start"), 1);
    car.Hold(Key::Up);
    // Until() gives the time that passed, so less than the limit means that it happened.
    EXPECT_LT(car.Until(5, [&] { return car.Volume("shift") > 0; }), 5);
    EXPECT_LT(car.Until(5, [&] { return car.Volume("pull") > 0.3f; }), 5);
    car.Release(Key::Up);
    car.Hold(Key::Down);
    // Takes longer, as the car has to brake from its drive before it backs up.
    EXPECT_LT(car.Until(20, [&] { return car.Volume("beep") > 0; }), 20);
    EXPECT_LT(car.Speed(), 1);
    car.Release(Key::Down);
    car.Hold(Key::Up);
    EXPECT_LT(car.Until(5, [&] { return car.Volume("beep") == 0; }), 5);
    car.end->AnimationFinished.Raise();
    car.world.Run(0.5f);
    EXPECT_EQ(car.Volume("stop"), 1);
    car.sounds->Finish();
    // Half a second has passed since the first stop. A second one that began the clip again would
    // put the position back to 0.
    EXPECT_GT(car.Of("stop").front()->PlayPosition(), 0.4f) << "it stops twice";
    EXPECT_EQ(car.Volume("pull") + car.Volume("coast"), 0);
}

TEST(SoundController, ATruckThatBacksUpBeginsToBeepOnce)
{
    TestCar truck(0, "vehicles/truck");
    const auto beep = truck.car->Get<SoundController>()->reverseSound;
    // Each start of the clip has a voice with its own number, so a beep that began again would add
    // a second one.
    std::set<std::uint64_t> voices;
    truck.Hold(Key::Down);
    truck.Until(5, [&] {
        for (const Handle<AudioSource>& source : truck.car->FindAllBelow<AudioSource>())
            if (source->clip == beep && source->IsPlaying())
                voices.insert(source->Voices().front().number);
        // Never satisfied, so that the truck is watched for the full five seconds.
        return false;
    });
    EXPECT_LT(truck.Speed(), -5);
    EXPECT_EQ(voices.size(), 1u);
}

TEST(SoundController, ACrashSoundsByItsStrength)
{
    struct Case
    {
        float speed;
        const char* layer;
        float hard, soft;
    };
    // The soft sound grows with speed, 0.07 for each m/s: 0.7 at 10 and 0.35 at 5. The hard one
    // joins in only at the higher speed. A contact of the car's wheel layer makes no sound.
    for (const Case& c : {Case{10, "Default", 0.75f, 0.7f}, {5, "Default", 0, 0.35f}, {10, "Wheel", 0, 0}})
    {
        // A new car for each case, so no earlier crash is still sounding.
        Car car;
        const Handle<BoxCollider> own = car.world.New<BoxCollider>();
        own->Object().SetLayer(Layers::Current().Index(c.layer));
        Contact wall{.relativeVelocity = {0, 0, -c.speed}, .pointCount = 1};
        wall.points[0] = {.normal = {0, 0, -1}, .own = own};
        car.sounds->OnContactBegin(wall);
        EXPECT_EQ(car.Volume("hard"), c.hard) << c.speed;
        EXPECT_EQ(car.Volume("soft"), c.soft) << c.speed;
        car.world.Get<AudioMixer>().SetPaused(true); // as the game does after a crash
        car.world.Frame();
        // A voice that isn't held plays on while the mixer is paused.
        for (const Voice& voice : car.Of("soft").front()->Voices())
            EXPECT_FALSE(voice.held) << "it rings out";
    }
}

TEST(SoundController, SlowMachinesDoWithoutTyres)
{
    using enum Performance::DevicePerformanceClass;
    Car car;
    // Returning to Fast must bring all four skid sources back after Medium has removed them.
    for (const auto& [machine, sources] : {std::pair(Fast, 4u), {Medium, 0u}, {Fast, 4u}})
    {
        Performance::DevicePerformance::Instance().SetPerformanceClass(machine);
        car.world.Frame();
        EXPECT_EQ(car.Of("skid").size(), sources);
    }
}
