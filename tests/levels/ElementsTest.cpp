/*
 * Sends one of each placeable element through the serializer and the level loader, then lets signs
 * be hit and a child reset its transform. The first test compares what stands in the world with
 * what was in the level as serialized bytes, keyed by element path, and then takes away one
 * parameter at a time to see which elements are dropped. The sign tests need physics to run, so
 * they move a body or vehicle, let time pass and judge the sign by its up vector.
 */
#include "Mission.h"
#include "base/records/Serializer.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "levels/things/Obstacle.h"
#include "levels/things/SceneBehaviours.h"
#include "mission/level/LevelDataManager.h"
#include "mission/level/LevelElementManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Levels;
using DataManagement::Serializer;

namespace
{
/// One of each element that a level can hold besides vehicles, with the values of its template.
std::shared_ptr<PlacedElements> OneOfEach()
{
    auto all = std::make_shared<PlacedElements>();
    for (const char* folder : {"Emergency", "Finish", "Ghosts", "Guidance", "Hazard", "Hint", "Pickups", "PointOfInterest", "Props",
                               "Rules", "Search", "Story", "Waypoint"})
        for (const std::string& name : Resources().Names(std::string("Prefabs/PerLevel/") + folder + "/"))
        {
            const std::string path = std::string(folder) + "/" + name;
            const Handle<SceneObject> object = Template::Copy("Prefabs/PerLevel/" + path);
            // Prefabs in these folders that carry no LevelElement are passed over and get no
            // entry.
            if (const Handle<LevelElement> element = object->Get<LevelElement>())
            {
                // The size is read before this element is added, so the first stands at x = 0, the
                // second at 20 and the third at 40.
                object->SetPosition({float(all->size()) * 20, 30, 500});
                (*all)[path] = std::make_shared<std::vector<std::shared_ptr<LevelElementSerializable>>>(1, element->ElementSerializable());
            }
            // Copies go at once, elements or not, so that none is still in the world when the
            // level is loaded and counted.
            object->DestroyNow();
        }
    return all;
}

// Serializes every element that has a path. Bytes can be compared without an equality operator for
// the elements. Two elements with one path would share an entry, so callers place one of each.
std::map<std::string, std::vector<std::byte>> Placed()
{
    std::map<std::string, std::vector<std::byte>> found;
    for (const Handle<LevelElement>& element : LevelElementManager::Instance().Elements())
        if (!element->elementPath.empty())
            found[element->elementPath] = Serializer::Serialize(*element->ElementSerializable());
    return found;
}
}

TEST(Elements, ComeBackFromALevelsFileAsTheyWere)
{
    Mission mission("level03");
    LevelData level;
    level.Elements = OneOfEach();
    // Guards against a test that passes because hardly any prefab was found.
    EXPECT_GT(level.Elements->size(), 40u);
    // Captures by reference, so each call loads whatever level.Elements holds at that moment.
    const auto load = [&] { LevelDataManager::Instance().LoadLevel(Serializer::Deserialize<LevelData>(Serializer::Serialize(level))); };
    load();
    const auto whole = Placed();
    // Has to stop the test on failure, since whole.at(path) below throws for a missing path.
    ASSERT_EQ(whole.size(), level.Elements->size());
    for (const auto& [path, entries] : *level.Elements)
        EXPECT_EQ(whole.at(path), Serializer::Serialize(*entries->front())) << path;

    int required = 0;
    // The loop below replaces level.Elements, which would destroy the map it walks over. This copy
    // keeps the entries alive.
    const PlacedElements all = *level.Elements;
    for (const auto& [path, entries] : all)
        for (const auto& [key, value] : ElementParameters(*entries->front()->ElementParameters))
        {
            // Beside an intact element, which has to stay.
            level.Elements = std::make_shared<PlacedElements>();
            (*level.Elements)["Props/Ramp"] = all.find("Props/Ramp")->second;
            const auto entry = std::make_shared<LevelElementSerializable>(*entries->front());
            // Copying the entry copies only the pointer to its parameters. Without a map of its
            // own, the erase below would also change the intact entry in all.
            entry->ElementParameters = std::make_shared<ElementParameters>(*entry->ElementParameters);
            entry->ElementParameters->erase(key);
            (*level.Elements)[path] = std::make_shared<std::vector<std::shared_ptr<LevelElementSerializable>>>(1, entry);
            load();
            const auto left = Placed();
            // When path is the ramp itself, the incomplete entry has replaced the intact one, so a
            // ramp must also do without each of its values.
            EXPECT_TRUE(left.contains("Props/Ramp")) << "without a value of " << path;
            const bool isLeftOut = !left.contains(path);
            required += isLeftOut;
            // Holds both ways: an element that is dropped has to be logged, and one that stays
            // must not be.
            EXPECT_EQ(isLeftOut, std::ranges::any_of(mission.world.log->lines,
                                                     [&](const std::string& line) {
                                                         return line.starts_with("error: The element " + path + " is left out");
                                                     }))
                << path;
            // A line left here would be found again in the next round for the same path.
            mission.world.log->lines.clear();
        }
    // If nothing were ever dropped or logged, the comparison above would still hold; this rules
    // that out.
    EXPECT_GT(required, 20);
}

TEST(ResetTransformAtStart, LeavesTheTurnAndSizeOfItsParent)
{
    TestWorld world;
    const Handle<SceneObject> parent = world.NewObject("parent");
    // Position, turn and size all differ from the defaults, so a child that merely inherited them
    // would fail each of the three checks.
    parent->SetPose({3, 4, 5}, Quaternion::Euler(0, 90, 0));
    parent->SetLocalScale({2, 2, 2});
    const SceneObject& marks = world.New<ResetTransformAtStart>("marks", parent)->Object();
    world.Frame();
    EXPECT_TRUE(Near(marks.Position(), {}) && Near(marks.EulerAngles(), {}) && Near(marks.Scale(), {1, 1, 1}));
    // The child may not reach its world pose by leaving its parent.
    EXPECT_EQ(marks.Parent(), parent);
}

TEST(Sign, FallsToTheSideThatItIsPushedTo)
{
    for (const float way : {1.0f, -1.0f})
    {
        TestWorld world;
        const Handle<SceneObject> sign = Template::Copy("Prefabs/PerLevel/Props/Sign");
        const Handle<SceneObject> vehicle = world.NewObject("vehicle");
        vehicle->SetLayer(Layers::Current().Index("Vehicle"));
        // Starts 2 m to one side at 6 m/s, so it reaches x = 0 after a third of a second, within
        // the 0.4 s that follow.
        vehicle->SetPosition({-2 * way, 1, 0});
        vehicle->Add<BoxCollider>();
        const Handle<RigidBody> body = vehicle->Add<RigidBody>();
        // There is no ground in this world that would hold it up.
        body->SetUsesGravity(false);
        body->SetVelocity({6 * way, 0, 0});
        world.Run(0.4f);
        EXPECT_TRUE(sign->Get<AudioSource>()->IsPlaying());
        world.Run(1);
        const SceneObject& post = *sign->Children().front();
        // The factor lets one check serve both directions: pushed towards -x, an up vector with x
        // near -1 gives about 1.
        EXPECT_GT(post.Up().x * way, 0.95f);
        // No frame runs before the next check, so the post has to stand up within this call.
        sign->Get<AnimatedObstacle>()->SetHasFallen(false);
        EXPECT_GT(post.Up().y, 0.99f) << "it still lies there, before it was hit";
    }
}

namespace
{
Handle<SceneObject> AtTheRoadside()
{
    return World::Current().Find("signs")->FindChild("limit, Station Street: Ring Road north to School Lane");
}
}

TEST(Sign, AtTheRoadsideBendsAwayFromWhoBacksIntoIt)
{
    Mission mission("level02");
    mission.SendCarsHome();
    mission.Start();
    const Handle<SceneObject> sign = AtTheRoadside();
    // The vehicle stands 4 m on the +x side and reverses towards -x, so a sign that bends away has
    // a negative x in its up vector.
    mission.Put(sign->Position() + Vector3{4, 0.1f, 0}, 90);
    mission.world.input->Hold(Key::Down);
    // 0.95 is a lean of about 18 degrees. The next check, 0.5, allows up to 60, so the sign is
    // caught while it bends and before it lies flat.
    ASSERT_TRUE(mission.RunUntil([&] { return sign->Up().y < 0.95f; }, 5));
    EXPECT_GT(sign->Up().y, 0.5f) << "it is only touched";
    EXPECT_LT(sign->Up().x, -0.3f);
}

TEST(Sign, AtTheRoadsideStandsWhereNoTrailerIs)
{
    Mission mission("level38");
    mission.SendCarsHome();
    mission.Start();
    const Handle<SceneObject> sign = AtTheRoadside();
    for (const auto& [ahead, yaw] : {std::pair{9.0f, 160.0f}, {10.1f, 90.0f}}) // beside a turned trailer, and just behind a straight one
    {
        // The trailer is swung only after the vehicle has been put in place, and half a second
        // then passes in which a wrong contact would tilt the sign.
        mission.Put(sign->Position() + Vector3{ahead, 0.1f, 0}, 90);
        mission.SwingTrailer(yaw);
        mission.Wait(0.5f);
        EXPECT_GT(sign->Up().y, 0.99f) << yaw;
    }
}
