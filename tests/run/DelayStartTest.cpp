/*
 * Plays the countdown at the start of a mission and writes down once a second what the player sees
 * and whether the car may drive. The whole course is then compared as one string, so a lamp, a
 * number or the release of the car at the wrong second shows up.
 */
#include "run/DelayStart.h"

#include "engine/sprite/TextSprite.h"
#include "run/MissionRun.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/car/Car.h"
#include "vehicles/car/TestCar.h"
#include "vehicles/wheeled/TouchScreenCarController.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(DelayStart, CountsDownAndLetsTheCarGo)
{
    TestCar test;
    TestWorld& world = test.world;
    test.car->Add<TouchScreenCarController>();
    const Handle<Car> car = test.car->Add<Car>();
    const Handle<GameManager> game = world.New<MissionRun>();
    game->SetEnabled(false); // it would load a level
    game->Vehicle = car;
    VehicleSettingsManager::Instance().CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();

    const Handle<SceneObject> object = world.NewObject("start");
    // Kept inactive until the number and the lamps are assigned, so that the countdown does not
    // wake up half set up.
    object->SetActive(false);
    const Handle<DelayStart> start = object->Add<DelayStart>();
    start->number = world.New<TextSprite>("number");
    for (int i = 0; i < 3; ++i)
        start->RedLights.push_back(world.NewObject("red"));
    start->GreenLights = {nullptr, world.NewObject("green")};
    object->SetActive(true);

    const auto lights = [&] {
        std::string all = start->number->Text() + ":";
        for (const Handle<SceneObject>& lamp : start->RedLights)
            all += lamp->IsActive() ? "r" : "-";
        return all + (start->GreenLights[1]->IsActive() ? "g" : "-") + (car->CanDrive() ? " go" : " wait");
    };
    game->VehicleLoaded.Raise();
    game->LevelLoaded.Raise();
    // Half a second of offset puts each sample between two changes of the countdown.
    world.Run(0.5f);
    std::string story;
    for (int second = 0; second < 6; ++second)
    {
        story += lights() + ", ";
        if (second == 2)
        {
            // The next sample must still read 1; had these three seconds counted, the story would
            // skip to its end.
            GameTime().SetScale(0); // a pause holds it
            world.Run(3);
            GameTime().SetScale(1);
        }
        world.Run(1);
    }
    EXPECT_EQ(story, ":rrr- wait, 3:rr-- wait, 2:r--- wait, 1:---- wait, GO!:---g go, :---g go, ");
}
