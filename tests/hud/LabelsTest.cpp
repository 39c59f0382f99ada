/*
 * Checks what the labels of the HUD make of numbers and names. Plain functions are called with
 * tables of cases, most of which lie at a limit or differ from their neighbors in one respect. The
 * labels that need a game are built in a TestHud: the test fills in the fields of the game, raises
 * LevelLoaded where the label depends on it, and reads the text, color or rotation.
 */
#include "TestHud.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/Sprite.h"
#include "hud/labels/Comments.h"
#include "hud/labels/RemainingTime.h"
#include "hud/labels/SetLevelName.h"
#include "hud/labels/SpeedMeter.h"
#include "hud/labels/TargetTime.h"
#include "levels/LevelName.h"
#include "mission/level/LevelData.h"
#include "vehicles/Vehicle.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(SetLevelName, ShowsTheNumberIfThereIsOne)
{
    struct Case
    {
        const char *name, *shown;
    };
    // Leading zeros go, and so does what follows an underscore. If the digits are followed by a
    // letter or there are none, the whole name comes back.
    for (const Case& c :
         {Case{"level05", "5"}, Case{"level12_2", "12"}, Case{"level5b", "level5b"}, Case{"bonus", "bonus"}, Case{"levelx", "levelx"}})
        EXPECT_EQ(SetLevelName::NumberOf(c.name), c.shown);
}

TEST(MissionTitle, SaysToPlayersWhatTheyPlay)
{
    struct Case
    {
        const char *name, *title;
    };
    for (const Case& c :
         {Case{"level05", "Mission 5"}, Case{"level12_2", "Mission 12"}, Case{"flight01", "Flight 1"}, Case{"parking", "parking"}})
        EXPECT_EQ(MissionTitle(c.name), c.title);
}

TEST(TotalComments, PraiseGoesByStarsToo)
{
    struct Case
    {
        float points;
        int stars, row;
    };
    // Points and stars both count. At three stars, 6000 points give row 0 and 5999 give row 1.
    // With 915 points three stars still give row 1, while 999 points with one star give row 4 and
    // without a star row 6.
    for (const Case& c : {Case{9000, 1, 0}, Case{6000, 3, 0}, Case{5999, 3, 1}, Case{3000, 2, 3}, Case{1000, 1, 4}, Case{999, 1, 4},
                          Case{5500, 0, 5}, Case{999, 0, 6}, Case{915, 3, 1}, Case{620, 2, 4}})
        EXPECT_EQ(TotalComments::ConditionSelector(c.points, c.stars), c.row) << c.points << " points, " << c.stars << " stars";
}

TEST(ClockFormater, IsReadAsAClock)
{
    struct Case
    {
        float seconds;
        const char* text;
    };
    // Fractions are cut off, not rounded: 64.9 s are 1:04.
    for (const Case& c : {Case{0, "0:00"}, Case{9, "0:09"}, Case{64.9f, "1:04"}, Case{600, "10:00"}})
        EXPECT_EQ(TextUtils::ClockFormater(c.seconds), c.text);
}

TEST(TargetTime, IsThatOfTheLevel)
{
    TestHud hud;
    const Handle<TargetTime> target = hud.Text<TargetTime>();
    hud.game->CurrentLevelSettings = std::make_shared<Levels::LevelSettings>();
    hud.game->CurrentLevelSettings->TargetTime = 75.5f;
    hud.game->LevelLoaded.Raise();
    // Unlike the clock, the target shows hundredths: 75.5 s are 1:15.50.
    EXPECT_EQ(target->Get<Label>()->Text(), "1:15.50");
}

TEST(RemainingTime, RunsDownBesideThatOfTheNextStarAndEndsInRed)
{
    TestHud hud;
    const Handle<SceneObject> object = hud.NewObject("left");
    // Inactive until all the parts that the label refers to have been set.
    object->SetActive(false);
    const Handle<TextSprite> digits = object->Add<TextSprite>();
    const Handle<RemainingTime> time = object->Add<RemainingTime>();
    time->target = hud.New<TextSprite>("target");
    time->caption = hud.New<TextSprite>("caption");
    time->sign = hud.New<Sprite>("sign");
    time->bar = hud.New<Frame>("bar");
    time->urgentColor = {1, 0, 0, 1};
    object->SetActive(true);
    hud.game->BestTime = 30;
    hud.game->TimeLimit = 90;
    hud.game->IsLevelLoaded = true;
    hud.game->LevelLoaded.Raise();
    struct Case
    {
        float passed;
        const char *text, *star;
        bool isRed;
    };
    // Remaining time is rounded up: after 79.5 of 90 s, 10.5 s are left and shown as 0:11. Red
    // begins at 10 s, and below zero the text stays 0:00. After 35 s the best time of 30 s is
    // missed, and two stars are left for 25 s, until 60 s. That case comes last to show that the
    // red goes away again.
    for (const Case& c :
         {Case{0, "1:30", "3 stars 0:30", false}, Case{79.5f, "0:11", "1 star 0:11", false}, Case{80, "0:10", "1 star 0:10", true},
          Case{91, "0:00", "1 star 0:00", true}, Case{35, "0:55", "2 stars 0:25", false}})
    {
        hud.game->ElapsedTime = c.passed;
        hud.Frame();
        EXPECT_EQ(digits->Text(), c.text);
        EXPECT_EQ(time->caption->Text() + " " + time->target->Text(), c.star);
        EXPECT_EQ(digits->Color() == time->urgentColor, c.isRed) << c.passed;
    }
}

TEST(SpeedMeter, TurnsItsNeedleByHalfATurn)
{
    TestHud hud;
    const Handle<Vehicle> vehicle = hud.New<Vehicle>("vehicle");
    // Disabled, so that the vehicle doesn't change the speed set by the test.
    vehicle->SetEnabled(false);
    hud.game->Vehicle = vehicle;
    const Handle<SpeedMeter> meter = hud.New<SpeedMeter>("meter");
    meter->diskArrow = hud.NewObject("needle");
    meter->speedValue = hud.New<TextSprite>("value");
    struct Case
    {
        float speed;
        const char* text;
        float angle;
    };
    // The needle turns by 1.5 degrees per unit of speed: 60.5 gives 90.75. For 150.5 that would be
    // 225.75, so it stops at 180, while the digits go on.
    for (const Case& c : {Case{0, "0", 0}, Case{60.5f, "60", 90.75f}, Case{150.5f, "150", 180}})
    {
        // The cases are in the unit that is displayed; dividing by unitToKm gives the velocity of
        // the vehicle.
        vehicle->SetVelocity(c.speed / GameManager::Instance()->unitToKm);
        hud.Run(3);
        EXPECT_EQ(meter->speedValue->Text(), c.text);
        // Compares the rotations themselves, since half a turn may be expressed as 180 or as -180
        // degrees.
        EXPECT_NEAR(Angle(meter->diskArrow->LocalRotation(), Quaternion::Euler(0, 0, -c.angle)), 0, 0.1f) << c.speed;
    }
}
