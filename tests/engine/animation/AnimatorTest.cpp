/*
 * Plays small made-up clips and reads the result from the height of a door. The Animator test
 * drives states through parameters, and the ClipPlayer test plays and queues clips by name. Both
 * step the world by hand, so each expected height follows from the time passed.
 */
#include "engine/animation/Animator.h"
#include "engine/TestWorld.h"
#include "engine/animation/ClipPlayer.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
// The clip raises "door" evenly from 0 to the given height within one second and passes the mark
// "half" in the middle.
std::shared_ptr<AnimationClip> Lift(std::string name, float height, bool loop = false)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->name = std::move(name);
    clip->loop = loop;
    clip->tracks = {{.path = "door", .smooth = false, .keys = {{0, {}}, {1, {0, height, 0, 0}}}}};
    clip->marks = {{0.5f, "half"}};
    return clip;
}

class Watcher : public StateBehaviour
{
public:
    std::string seen;

protected:
    // The path includes the layer, "Base.Open", while the name of a state alone is "Open".
    void OnStateEntered(Animator&, const AnimatorMoment& moment) override { seen += moment.path == NameHash("Base.Open") ? "in " : "? "; }
    void OnStateLeft(Animator&, const AnimatorMoment&) override { seen += "out"; }
};
}

TEST(Animator, FollowsItsTransitions)
{
    auto controller = std::make_shared<AnimatorController>();
    controller->parameters = {{"IsOpen", ParameterKind::Bool}, {"Shut", ParameterKind::Trigger}};
    controller->states = {{.name = "Idle"}, {.name = "Open", .clip = Lift("open", 2)}};
    controller->transitions = {{.from = "Idle", .to = "Open", .duration = 0, .conditions = {{"IsOpen", Comparison::If}}},
                               {.to = "Idle", .duration = 0, .conditions = {{"Shut", Comparison::If}}}};
    TestWorld world;
    const Handle<SceneObject> garage = world.NewObject("garage");
    const Handle<SceneObject> door = world.NewObject("door", garage);
    // Inactive while it is put together, so that the state and the controller are set before the
    // components start.
    garage->SetActive(false);
    const Handle<Watcher> watcher = garage->Add<Watcher>();
    watcher->state = "Open";
    const Handle<Animator> animator = garage->Add<Animator>();
    animator->controller = controller;
    garage->SetActive(true);
    world.Frame(0);
    animator->SetBool("IsOpen", true);
    world.Frame(0.1f);
    EXPECT_EQ(animator->Current().name, NameHash("Open"));
    world.Frame(0.25f);
    // The frame that entered Open left the clip at its start, so 0.25 s of a rise by 2 gives 0.5.
    EXPECT_NEAR(door->LocalPosition().y, 0.5f, 1e-4f);
    // Left true, it would lead from Idle straight back to Open.
    animator->SetBool("IsOpen", false);
    animator->SetTrigger("Shut");
    world.Frame(0.1f);
    EXPECT_EQ(animator->Current().name, NameHash("Idle"));
    // The transition used the trigger up.
    EXPECT_FALSE(animator->Bool("Shut"));
    EXPECT_EQ(watcher->seen, "in out");
    animator->Play("Base.Open", 0.5f);
    // Applies the pose without passing time: half of the clip is a height of 1.
    animator->Advance(0);
    EXPECT_NEAR(door->LocalPosition().y, 1, 1e-4f);
}

TEST(ClipPlayer, PlaysFadesAndQueues)
{
    TestWorld world;
    const Handle<ClipPlayer> player = world.New<ClipPlayer>("gate");
    const Handle<SceneObject> door = world.NewObject("door", &player->Object());
    player->clips = {Lift("up", 1), Lift("higher", 3)};
    std::string marks;
    player->Marked.Add([&](const std::string& mark) { marks += mark; });
    EXPECT_FALSE(player->Play("missing"));
    EXPECT_TRUE(player->Play("up"));
    player->Queue("higher");
    world.Frame(0);
    world.Run(0.6f, 0.1f);
    EXPECT_EQ(marks, "half");
    EXPECT_NEAR(door->LocalPosition().y, 0.6f, 1e-3f);
    // 1.2 s in all: "up" ended after one second, and the queued clip took over.
    world.Run(0.6f, 0.1f);
    EXPECT_TRUE(player->IsPlaying("higher"));
    world.Run(1.2f, 0.1f);
    EXPECT_FALSE(player->IsPlaying());
    // The door stays at the last key after the clip has ended.
    EXPECT_NEAR(door->LocalPosition().y, 3, 1e-3f);
}
}
