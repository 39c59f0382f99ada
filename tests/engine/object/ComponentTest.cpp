/*
 * Checks the life of components: when their callbacks run, how they are found, copied and
 * destroyed, and how objects keep their pose. Diary writes each callback into a shared list, and
 * the tests compare that list after every action. Creating, enabling and disabling take effect
 * within the call, while start and the updates wait for a frame.
 */
#include "engine/TestWorld.h"
#include "engine/data/Log.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <stdexcept>

namespace engine
{
namespace
{
// Shared by all tests in this file, so the fixture empties it before each one.
std::vector<std::string> steps;

// Hands over the steps and empties the list, so that the next check sees only what came after.
std::vector<std::string> Take() { return std::exchange(steps, {}); }
using Steps = std::vector<std::string>;

/// Records the callbacks that it receives.
class Diary : public Component
{
public:
    std::function<void()> duringCreate;

protected:
    void Note(const std::string& what) { steps.push_back(Object().Name() + " " + what); }
    void OnCreate() override
    {
        Note("create");
        if (duringCreate)
            duringCreate();
    }
    void OnEnable() override { Note("enable"); }
    // Tells a component that was switched off itself from one whose object became inactive.
    void OnDisable() override { Note(Object().IsActive() ? "disable" : "disable, inactive"); }
    void OnDestroy() override { Note("destroy"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("step"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnGui() override { Note("gui"); }
};

class Early : public Diary
{
public:
    // Smaller numbers come first.
    static constexpr int updateOrder = -10;
};

class Idle : public Component
{
};

class ComponentTest : public testing::Test
{
protected:
    void SetUp() override { steps.clear(); }
    TestWorld world;
};
}

TEST_F(ComponentTest, LivesInOrder)
{
    world.Frame();
    const Handle<SceneObject> a = world.NewObject("a");
    const Handle<Diary> diary = a->Add<Diary>();
    EXPECT_EQ(Take(), (Steps{"a create", "a enable"}));
    world.Frame();
    EXPECT_EQ(Take(), (Steps{"a start", "a step", "a update", "a late", "a gui"}));
    diary->SetEnabled(false);
    // Adds no step, since the component is switched off.
    world.Frame();
    diary->SetEnabled(true);
    EXPECT_EQ(Take(), (Steps{"a disable", "a enable"}));
    a->SetActive(false);
    EXPECT_EQ(Take(), (Steps{"a disable, inactive"}));
    // Takes effect only in the next frame, so the handle still holds until then. There is no
    // second "disable", because the object is already inactive.
    a->Destroy();
    EXPECT_TRUE(diary);
    world.Frame();
    EXPECT_EQ(Take(), (Steps{"a destroy"}));
    EXPECT_FALSE(diary);
    // Using an empty handle throws instead of reaching into freed memory.
    EXPECT_THROW(diary->IsEnabled(), std::runtime_error);
}

TEST_F(ComponentTest, IsNotCreatedBeforeItsObjectIsActive)
{
    const Handle<SceneObject> a = world.NewObject("a");
    a->SetActive(false);
    a->Add<Diary>()->SetEnabled(false);
    // What was never created isn't told of its destruction either.
    a->DestroyNow();
    const Handle<SceneObject> b = world.NewObject("b");
    b->SetActive(false);
    b->Add<Diary>()->SetEnabled(false);
    EXPECT_EQ(Take(), Steps{});
    // Creation is made up for now, but the component is still switched off, so "enable" doesn't
    // follow.
    b->SetActive(true);
    EXPECT_EQ(Take(), (Steps{"b create"}));
}

TEST_F(ComponentTest, OrderNumbersComeBeforeAge)
{
    world.New<Diary>("old");
    world.New<Early>("young");
    Take();
    world.Frame();
    // The order number counts within each phase: all starts come before the first update.
    EXPECT_EQ(Take(), (Steps{"young start", "old start", "young update", "old update", "young late", "old late", "young gui", "old gui"}));
}

TEST_F(ComponentTest, ErrorsAreLoggedAndTheFrameGoesOn)
{
    struct Fails : Component
    {
        void OnUpdate() override { throw std::runtime_error("broken"); }
    };
    std::vector<std::string> lines;
    const int listening = Log().Listen([&](const std::string& message, const std::string&, LogType type) {
        if (type == LogType::Exception)
            lines.push_back(message);
    });
    // Made before the diary, so that its error comes first in the frame and would stop the diary's
    // update if it weren't caught.
    world.New<Fails>("x");
    world.New<Diary>("after");
    Take();
    world.Frame();
    // The listener refers to a local variable and must not outlive it.
    Log().StopListening(listening);
    EXPECT_EQ(lines, Steps{"broken"});
    EXPECT_EQ(steps.at(0), "after start");
    EXPECT_NE(std::find(steps.begin(), steps.end(), "after update"), steps.end());
}

TEST_F(ComponentTest, MayDestroyItselfWhileItIsMade)
{
    struct Brief : Component
    {
        // Ends the component in the middle of its creation, so OnEnable must not follow and New
        // returns an empty handle.
        void OnCreate() override { DestroyNow(); }
        void OnEnable() override { steps.push_back("enabled"); }
    };
    EXPECT_FALSE(world.New<Brief>("brief"));
    EXPECT_FALSE(world.Find<Brief>());
    EXPECT_EQ(Take(), Steps{});
}

TEST_F(ComponentTest, FindsByNameTagAndAnyBase)
{
    const Handle<SceneObject> parent = world.NewObject("parent");
    const Handle<SceneObject> child = world.NewObject("child", parent);
    child->SetTag("Goal");
    const Handle<Early> early = child->Add<Early>();
    EXPECT_EQ(world.Find("child"), child);
    EXPECT_EQ(world.FindTag("Goal"), child);
    // A search for the base class finds the derived one.
    EXPECT_EQ(world.Find<Diary>(), early);
    EXPECT_EQ(parent->FindBelow<Early>(), early);
    // The search upwards begins with the component's own object.
    EXPECT_EQ(early->FindAbove<Diary>(), early);
    // Makes the child inactive, too, and hides it from searches that don't ask for inactive
    // objects.
    parent->SetActive(false);
    EXPECT_FALSE(world.Find<Diary>());
    EXPECT_EQ(world.Find<Diary>(Including::Inactive), early);
    parent->DestroyNow();
    EXPECT_FALSE(world.Find<Diary>(Including::Inactive));
}

namespace
{
class Axle : public Component
{
public:
    Handle<SceneObject> wheel;
    std::vector<Handle<Component>> friends;
    float width = 1;
    // Names the fields that a copy takes over, including the handles that may have to point
    // elsewhere.
    static void Describe(Fields<Axle>& fields) { fields.Add<&Axle::wheel, &Axle::friends, &Axle::width>(); }
};
}

TEST_F(ComponentTest, CopyPointsToItsOwnParts)
{
    const Handle<SceneObject> car = world.NewObject("car");
    const Handle<SceneObject> wheel = world.NewObject("wheel", car);
    const Handle<SceneObject> outside = world.NewObject("outside");
    const Handle<Axle> axle = car->Add<Axle>();
    axle->wheel = wheel;
    // One handle leads out of the car and one back to the axle itself, so the copy has to treat
    // them differently.
    axle->friends = {outside->Add<Idle>(), axle};
    axle->width = 2;
    const Handle<SceneObject> copy = car->Copy({.position = Vector3{1, 2, 3}, .name = "second"});
    const Handle<Axle> copied = copy->Get<Axle>();
    EXPECT_EQ(copied->wheel, copy->FindChild("wheel"));
    // What lies outside the copied object stays shared; what lies inside is replaced by its
    // counterpart in the copy.
    EXPECT_EQ(copied->friends[0], axle->friends[0]);
    EXPECT_EQ(copied->friends[1], copied);
    EXPECT_EQ(copied->width, 2);
    EXPECT_EQ(copy->Position(), (Vector3{1, 2, 3}));
    EXPECT_EQ(copy->Name(), "second");
}

TEST_F(ComponentTest, KeepsTheWorldPoseUnderANewParent)
{
    const Handle<SceneObject> parent = world.NewObject("parent");
    parent->SetPosition({10, 0, 0});
    parent->SetEulerAngles({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    const Handle<SceneObject> child = world.NewObject("child");
    child->SetPosition({1, 2, 3});
    // The local values must change to make up for the parent's shift, turn and scale; the local
    // scale, for example, becomes 0.5 under a parent of 2.
    child->SetParent(parent);
    EXPECT_LT(Distance(child->Position(), {1, 2, 3}), 1e-5f);
    EXPECT_LT(Distance(child->Scale(), Vector3::One()), 1e-5f);
    EXPECT_LT(Angle(child->Rotation(), {}), 0.01f);
    parent->SetPosition({11, 0, 0});
    // From now on the child follows: the parent moved by 1 along x, so x goes from 1 to 2.
    EXPECT_LT(Distance(child->Position(), {2, 2, 3}), 1e-5f);
}
}
