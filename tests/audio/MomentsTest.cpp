/*
 * Runs real missions and scenes, brings about an event by a key or by setting the game's state,
 * and listens for the sound that belongs to it. Hears() lets the mission run until the sound is
 * heard or the time is up. A check that expects silence therefore uses up its whole time, and the
 * order of checks within a test matters. Most tests first make sure of silence, so that a sound
 * heard later comes from the event.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/ResourceStore.h"
#include "mission/comics/AnimationManager.h"
#include "navigation/WaypointManager.h"
#include "scoring/comfort/ComfortPoints.h"
#include "traffic/BusyTown.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/SoundController.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

// Checks at which moments the game's missions and scenes play their sounds.
namespace
{
bool IsHeard(const World& world, std::string_view sound)
{
    const auto clip = Resources().Load<AudioClip>(sound);
    for (const Handle<AudioSource>& source : world.FindAll<AudioSource>())
        for (const Voice& voice : source->Voices())
            if (voice.clip == clip && source->volume > 0.1f)
                return true;
    return false;
}

/// Whether the sound is heard within this many seconds from now.
bool Hears(Mission& mission, std::string_view sound, float seconds = 1.5f)
{
    return mission.RunUntil([&] { return IsHeard(mission.world, sound); }, seconds);
}
}

TEST(Moments, PatientsHearIndicatorsBeltAndDoors)
{
    Mission mission("level18");
    mission.Start();
    for (const auto& [key, sound] : {std::pair(Key::Z, "sounds/blinker"), {Key::B, "sounds/lock"}})
    {
        EXPECT_FALSE(Hears(mission, sound));
        mission.world.input->Hold(key);
        mission.Wait(0.1f);
        mission.world.input->Release(key);
        EXPECT_TRUE(Hears(mission, sound)) << sound;
    }
    // The belt has just used the same sound as the doors, so it gets time to end.
    mission.Wait(1);
    bool& areOpen = Scoring::ComfortPoints::Instance()->DoorsOpened;
    areOpen = true;
    // Opening the doors sounds only the lock; the door itself is heard when they close.
    EXPECT_TRUE(Hears(mission, "sounds/lock"));
    EXPECT_FALSE(Hears(mission, "sounds/door"));
    areOpen = false;
    EXPECT_TRUE(Hears(mission, "sounds/door"));
}

TEST(Moments, OneHearsWhatPatientsMind)
{
    Mission mission("level18");
    mission.Start();
    Scoring::ComfortPoints& comfort = *Scoring::ComfortPoints::Instance();
    comfort.currentPoints = 600;
    EXPECT_FALSE(Hears(mission, "sounds/warning"));
    comfort.DecreasePoints(Scoring::ComfortPoints::ComfortPointsType::Crash);
    EXPECT_TRUE(Hears(mission, "sounds/warning", 0.1f));
    // Points rise from about 600 to 900 for a star, then fall to 100, which loses one.
    for (const auto& [points, sound] : {std::pair(900.0f, "Audio/Sound/GUI/star1"), {100.0f, "sounds/star-lost"}})
    {
        EXPECT_FALSE(Hears(mission, sound, 0.1f)) << sound;
        comfort.currentPoints = points;
        EXPECT_TRUE(Hears(mission, sound, 0.1f)) << sound;
    }
}

TEST(Moments, TyresSoundLouderAndHigherTheFasterTheyAre)
{
    Mission mission("level03");
    mission.Start();
    const AudioSource& tyres = *mission.Game().Vehicle->Object().FindChild("audio")->Get<AudioSource>();
    mission.world.input->Hold(Key::Up);
    mission.Wait(1);
    // Copies, because the reference shows the source's present values.
    const float pitch = tyres.pitch, volume = tyres.volume;
    mission.Wait(1);
    EXPECT_GT(tyres.pitch, pitch);
    EXPECT_GT(tyres.volume, volume);
}

TEST(Moments, AReachedStepAndThePicturesOfItsComicAreHeard)
{
    Mission mission("level05");
    mission.Start();
    mission.Wait(1.1f);
    Levels::AnimationManager::Instance()->PlayAnimation();
    EXPECT_TRUE(Hears(mission, "Audio/Sound/GUI/bong", 0.1f));
    EXPECT_TRUE(Hears(mission, "sounds/card"));
}

TEST(Moments, OneHearsHowTheMissionGoes)
{
    Mission mission("level26");
    mission.Start();
    EXPECT_FALSE(Hears(mission, "sounds/reached"));
    Waypoints::WaypointManager::Instance()->ActiveWaypoint->VisitWaypoint();
    EXPECT_TRUE(Hears(mission, "sounds/reached", 0.1f));

    GameManager& game = mission.Game();
    // With a best time of 60 s, the clock is set to 59: silence until 59.5, then the sound by
    // 60.5.
    for (const auto& [time, sound] : {std::pair(game.BestTime, "sounds/star-lost"), {game.TimeLimit - 10, "sounds/tick"}})
    {
        game.ElapsedTime = time - 1;
        EXPECT_FALSE(Hears(mission, sound, 0.5f)) << sound;
        EXPECT_TRUE(Hears(mission, sound, 1)) << sound;
    }
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Starting to rewind is silent; only moving through time makes the sound.
    EXPECT_FALSE(Hears(mission, "sounds/winding"));
    EXPECT_TRUE(
        mission.RunUntil([&] { return recorder.SetTime(game.ElapsedTime - 0.1f), IsHeard(mission.world, "sounds/winding"); }, 0.5f));
}

TEST(Moments, ABoatThatStrikesTheQuayIsHeard)
{
    Mission mission("level21");
    mission.Start();
    mission.world.input->Hold(Key::Up);
    // Allows 25 s, since the boat has to cross the water first.
    EXPECT_TRUE(Hears(mission, "sounds/hull", 25));
    EXPECT_NE(mission.hit, "");
}

TEST(Moments, PeopleCryOutInAFlood)
{
    Mission mission("level29");
    mission.Start();
    EXPECT_TRUE(Hears(mission, "sounds/wind"));
    // Any of the three cries will do.
    const auto cries = [&] {
        return IsHeard(mission.world, "sounds/cries-1") || IsHeard(mission.world, "sounds/cries-2") ||
               IsHeard(mission.world, "sounds/cries-3");
    };
    EXPECT_FALSE(mission.RunUntil(cries, 1));
    // Jumps to 80 % of the time limit, when people begin to cry out.
    mission.Game().ElapsedTime = mission.Game().TimeLimit * 0.8f;
    EXPECT_TRUE(mission.RunUntil(cries, 1));
}

TEST(Moments, TrafficIsHeardAsItPasses)
{
    BusyTown town;
    EXPECT_TRUE(Hears(town, "sounds/rolling", 10));
}

TEST(Moments, OnlyTheDrivenVehicleOfTheYardSounds)
{
    TestWorld world;
    world.Get<InputSystem>();
    Scenes().Load("yard");
    // Lists the cars whose own engine clip is playing. A second sounding car would lengthen the
    // text and fail the comparison.
    const auto sounding = [&] {
        std::string names;
        for (const Handle<SoundController>& car : world.FindAll<SoundController>())
            for (const Handle<AudioSource>& source : car->FindAllBelow<AudioSource>())
                if (source->IsPlaying() && source->clip == car->engineThrottle)
                    names += car->Object().Name() + " ";
        return names;
    };
    world.Run(1);
    for (const char* driven : {"classic ", "patrol ", "ambulance "})
    {
        EXPECT_EQ(sounding(), driven);
        // Held for a single frame, so each round moves on by one car.
        world.input->Hold(Key::Tab);
        world.Frame();
        world.input->Release(Key::Tab);
        world.Run(0.5f);
    }
}

TEST(Moments, OnlyWhoCantSeeBehindBeepsThere)
{
    TestWorld world;
    world.Get<InputSystem>();
    Scenes().Load("yard");
    world.Frame();
    std::string names;
    for (const Handle<SoundController>& car : world.FindAll<SoundController>())
        if (car->reverseSound)
            names += car->Object().Name() + " ";
    // Compares the whole list, so a car that gains or loses its beep shows up here.
    EXPECT_EQ(names, "ambulance fire_engine ladder_truck truck ");
}
