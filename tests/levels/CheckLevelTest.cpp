/*
 * Feeds a table of small level texts to CheckLevel and compares both its answer and its words on
 * stderr with what the case expects. A case adds its settings and elements to a fixed JSON frame,
 * PackRecord turns the text into bytes, and these bytes are what CheckLevel judges.
 */
#include "engine/TestWorld.h"
#include "pack/Levels.h"
#include "pack/Records.h"

#include <gtest/gtest.h>

/// The build must reject a level that can't be played, and say why.
TEST(CheckLevel, RefusesWhatCantBePlayed)
{
    // Members of the "Elements" object without its braces, so that cases can join them with
    // commas. Leaving one out gives a level without a vehicle or without a goal.
    const std::string car = R"("Vehicles/Car": [{}])", goal = R"("Finish/EnterZone": [{}])", both = car + ", " + goal;
    struct Case
    {
        std::string settings, elements, fault;
    };
    // The first case is the playable level; the others differ from it in one point, so a refusal
    // can be traced to that point.
    for (const Case& c :
         {Case{R"("TargetTime": 14)", both, ""},
          {R"("TargetTime": 0)", both, "it would be over at once"},
          {R"("TargetTime": 14)", goal, "it has no vehicle"},
          {R"("TargetTime": 14)", car, "it can't be won"},
          {R"("TargetTime": 14)", both + R"(, "Props/Sign": [{"TransformValue": {"PositionValue": [20000, 0, 0]}}])", "needs a place"},
          {R"("TargetTime": 14)", both + R"(, "Hint/Tutorial": [{"ElementParameters": {"index": 99}}])", "there is no Tutorial_99"},
          {R"("TargetTime": 14)", both + R"(, "Pickups/Coin5": [{}])", "needs a \"GUID\""}})
    {
        const engine::TestWorld world;
        const std::string text =
            R"({"record": "Trevalo.Levels.LevelData", "value": {"Settings": {"LevelName": "x", "VehicleType": "ClassicAmerican", )" +
            c.settings + R"(}, "Elements": {)" + c.elements + "}}}";
        testing::internal::CaptureStderr();
        const bool isGood = CheckLevel("x", PackRecord("Levels/x.binary.json", text)->bytes);
        const std::string said = testing::internal::GetCapturedStderr();
        EXPECT_EQ(isGood, c.fault.empty()) << said;
        // A refusal for the wrong reason fails here, even though the line above is content with
        // it.
        EXPECT_NE(said.find(c.fault), std::string::npos) << c.fault << ", not: " << said;
    }
}
