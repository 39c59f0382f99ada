/*
 * Takes the state of an object and its child as bytes at two moments, then puts back one of them
 * or a blend of both. Which fields take part, and whether they blend, is told by each component's
 * DescribeState.
 */
#include "engine/TestWorld.h"
#include "engine/object/LiveState.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
namespace
{
// Comes first among SpringTide's bases and has data of its own, so a field of Tide written at the
// whole object's address would land in here.
struct Listener
{
    virtual ~Listener() = default;
    int heard = 0;
};

class Tide : public Component
{
public:
    float height = 0;

    // A stepped field keeps the earlier moment's value during a blend, as a count has no halves.
    static void DescribeState(StateFields<Tide>& state) { state.Blended<&Tide::height>().Stepped<&Tide::turns>(); }
    int Turns() const { return turns; }
    void Turn() { ++turns; }

private:
    int turns = 0;
};

class SpringTide : public Listener, public Tide // its Tide base has an address of its own
{
public:
    bool moon = false;

    static void DescribeState(StateFields<SpringTide>& state) { state.Base<Tide>().Stepped<&SpringTide::moon>(); }
};
}

TEST(State, ComesBackAndBlendsBetweenTwoMoments)
{
    TestWorld world;
    const Handle<SceneObject> object = world.NewObject("sea");
    const Handle<SpringTide> tide = object->Add<SpringTide>();
    const Handle<RigidBody> body = world.New<RigidBody>("boat", object);
    const LiveState state(*object);

    const std::vector<std::byte> before = state.Take();
    tide->height = 4;
    tide->Turn();
    tide->moon = true;
    body->SetPosition({8, 0, 0});
    body->SetVelocity({0, 2, 0});
    const std::vector<std::byte> after = state.Take();

    state.Put(before);
    EXPECT_EQ(tide->height, 0);
    EXPECT_EQ(tide->Turns(), 0);
    EXPECT_EQ(body->Position(), Vector3());

    state.Put(before, after, 0.25f);
    // 0 + 0.25 * (4 - 0); the boat likewise goes a quarter of the way to 8.
    EXPECT_EQ(tide->height, 1);
    EXPECT_EQ(tide->Turns(), 0);
    EXPECT_FALSE(tide->moon);
    EXPECT_EQ(body->Position(), Vector3(2, 0, 0));

    body->DestroyNow(); // destroyed components are skipped
    state.Put(after);
    EXPECT_EQ(tide->Turns(), 1);
    EXPECT_TRUE(tide->moon);
}
}
