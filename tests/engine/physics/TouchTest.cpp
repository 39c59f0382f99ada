/*
 * Checks which callbacks the physics sends when colliders begin, keep up and end a touch, both for
 * triggers and for solid contacts. Objects made by Put carry an Ear, which appends beginnings and
 * endings to one shared string and adds stays to one shared counter. A test builds its scene, then
 * calls Hear, which empties both, runs some frames and returns the string, so the expected texts
 * also fix the order of the events. Steps last 0.02 s: moving 0.1 per frame counts as a speed of
 * 5.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
/// Writes down what it hears: "me+other" for entering, "me-other" for leaving; stays are counted.
class Ear : public Component
{
public:
    static inline std::string heard;
    static inline int stays = 0;
    // Runs inside the callback, after the event is noted, so that a test can destroy or disable
    // things in the middle of a report.
    static inline std::function<void()> onEnter;
    // Kept per Ear and written only when a contact begins, so its relativeVelocity is that of the
    // impact, however long the touch then lasts.
    Contact last;

protected:
    void Note(char sign, const Collider& other) { heard += Object().Name() + sign + other.Object().Name() + " "; }
    void OnTriggerEnter(Collider& other) override
    {
        Note('+', other);
        if (onEnter)
            onEnter();
    }
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider& other) override { Note('-', other); }
    void OnContactBegin(const Contact& contact) override
    {
        last = contact;
        Note('+', *contact.collider);
        if (onEnter)
            onEnter();
    }
    void OnContactStay(const Contact&) override { ++stays; }
    void OnContactEnd(const Contact& contact) override { Note('-', *contact.collider); }
};

struct TouchTest : testing::Test
{
    TouchTest() { world.Frame(); }
    // onEnter is static and may hold references to locals of a finished test. This body runs
    // before the world member is destroyed, so no late callback can reach them.
    ~TouchTest() override { Ear::onEnter = nullptr; }

    template <class T = BoxCollider>
    Handle<T> Put(std::string name, const Vector3& at, Handle<SceneObject> parent = {})
    {
        const Handle<T> made = world.New<T>(std::move(name), parent);
        made->Object().SetLocalPosition(at);
        made->Object().template Add<Ear>();
        return made;
    }
    Handle<BoxCollider> Zone(const Vector3& at)
    {
        const Handle<BoxCollider> zone = Put("zone", at);
        zone->SetTrigger(true);
        return zone;
    }
    Handle<RigidBody> Floating(const Handle<BoxCollider>& box)
    {
        const Handle<RigidBody> body = box->Object().Add<RigidBody>();
        body->SetUsesGravity(false);
        return body;
    }
    // Every call forgets what was heard before, so a test that wants the events of several calls
    // must join the results itself.
    std::string Hear(int steps = 1)
    {
        Ear::heard.clear();
        Ear::stays = 0;
        for (int i = 0; i < steps; ++i)
            world.Frame();
        return Ear::heard;
    }

    TestWorld world;
};
}

TEST_F(TouchTest, TriggersTellOncePairAndEveryStep)
{
    Zone({});
    const Handle<BoxCollider> car = Put("car", {5, 0, 0});
    const Handle<RigidBody> body = Floating(car);
    Put("wheel", {0, 0, 0.4f}, &car->Object()); // its touches are reported to its own object and to the body's
    EXPECT_EQ(Hear(3), "");
    body->SetPosition({});
    // Two pairs give five calls. Zone and car tell each other; for zone and wheel, the wheel's own
    // object hears it and so does the car, which has the body.
    EXPECT_EQ(Hear(), "zone+car car+zone zone+wheel car+zone wheel+zone ");
    body->Sleep();
    EXPECT_EQ(Hear(10), "");
    // Those five listeners times 10 steps. A sleeping body must not stop the stays.
    EXPECT_EQ(Ear::stays, 50);
    EXPECT_TRUE(body->IsSleeping());
    body->SetPosition({0, 0, 3});
    EXPECT_EQ(Hear(), "zone-car car-zone zone-wheel car-zone wheel-zone ");
}

TEST_F(TouchTest, TriggersNoticeBodiesAtRestWhateverChanges)
{
    const Handle<BoxCollider> zone = Zone({});
    const Handle<RigidBody> body = Floating(Put("box", {2, 0, 0}));
    body->Sleep();
    struct Case
    {
        const char* what;
        std::function<void()> in, out;
    };
    // The zone reaches to x = 0.5 and the box begins at 1.5. A size of 5 reaches 2.5, a scale of 9
    // reaches 4.5, and moving the zone puts it right on the box. Nothing here touches the sleeping
    // body itself.
    for (const Case& c :
         {Case{"size", [&] { zone->SetSize({5, 1, 1}); }, [&] { zone->SetSize({1, 1, 1}); }},
          Case{"place", [&] { zone->Object().SetPosition({2, 0, 0}); }, [&] { zone->Object().SetPosition({}); }},
          Case{"scale", [&] { zone->Object().SetLocalScale({9, 1, 1}); }, [&] { zone->Object().SetLocalScale({1, 1, 1}); }}})
    {
        c.in();
        EXPECT_EQ(Hear(), "zone+box box+zone ") << c.what;
        c.out();
        EXPECT_EQ(Hear(), "zone-box box-zone ") << c.what;
    }
    zone->Object().SetPosition({2, 0, 0});
    // Uses up the entering, so that the loop starts with the box already inside.
    Hear();
    // When one of them is disabled while inside, no leaving is reported. Enabled again, it enters again.
    for (const auto& [off, on] :
         {std::pair<std::function<void()>, std::function<void()>>{[&] { zone->SetEnabled(false); }, [&] { zone->SetEnabled(true); }},
          {[&] { body->Object().SetActive(false); }, [&] { body->Object().SetActive(true); }}})
    {
        off();
        EXPECT_EQ(Hear(), "");
        on();
        EXPECT_EQ(Hear().size(), 18); // both events, in either order
    }
    // Destroying is like disabling: the box hears of no leaving.
    zone->Object().DestroyNow();
    EXPECT_EQ(Hear(), "");
    EXPECT_TRUE(body->IsSleeping() || body->Velocity() == Vector3());
}

TEST_F(TouchTest, ContactsBeginStayAndEnd)
{
    const Handle<BoxCollider> ground = Put("ground", {0, -1, 0});
    ground->SetSize({20, 2, 20});
    const Handle<SceneObject> car = world.NewObject("car");
    // The bumper's underside starts at 0.5 and the ground's top is at 0, so it falls 0.5 and lands
    // at the square root of 2 × 9.81 × 0.5, about 3.13.
    car->SetPosition({0, 1, 0});
    const Handle<Ear> ear = car->Add<Ear>();
    const Handle<RigidBody> body = car->Add<RigidBody>();
    const Handle<BoxCollider> bumper = Put("bumper", {}, car);
    EXPECT_EQ(Hear(100), "ground+bumper car+ground bumper+ground ");
    EXPECT_NEAR(ear->last.relativeVelocity.y, std::sqrt(2 * 9.81f * 0.5f), 0.25f);
    EXPECT_EQ(ear->last.collider, ground);
    // The ground has no RigidBody, so there is none to name.
    EXPECT_FALSE(ear->last.body);
    ASSERT_GT(ear->last.pointCount, 0);
    EXPECT_EQ(ear->last.points[0].own, bumper);
    EXPECT_GT(ear->last.points[0].normal.y, 0.99f);
    EXPECT_NEAR(ear->last.points[0].point.y, 0, 0.1f);
    // Seen from the ground, the object is the one with the body, though the collider that touches
    // is the bumper's.
    EXPECT_EQ(ground->Get<Ear>()->last.object, car);
    EXPECT_LT(ground->Get<Ear>()->last.points[0].normal.y, -0.99f);
    Hear(200);
    EXPECT_TRUE(body->IsSleeping());
    // Three calls per step (ground, car and bumper) times 200 steps, including those in which the
    // body already sleeps.
    EXPECT_EQ(Ear::stays, 600);
    // At 5 upwards it takes about a second to come down again, so the 0.2 s of ten steps hold only
    // the endings.
    body->SetVelocity({0, 5, 0});
    EXPECT_EQ(Hear(10), "ground-bumper car-ground bumper-ground ");
}

// Falling asleep and waking must neither end a touch nor begin it anew. The listener has a string
// of its own because Hear would clear the shared one.
TEST_F(TouchTest, ATouchLastsWhileABodyRests)
{
    struct Listener : Component
    {
        std::string heard;
        void OnContactBegin(const Contact&) override { heard += '+'; }
        void OnContactEnd(const Contact&) override { heard += '-'; }
    };
    const Handle<BoxCollider> ground = world.New<BoxCollider>("ground");
    ground->SetSize({10, 1, 10});
    const Handle<BoxCollider> box = world.New<BoxCollider>("box");
    box->Object().SetPosition({0, 1, 0});
    const Handle<RigidBody> body = box->Object().Add<RigidBody>();
    const Handle<Listener> listener = box->Object().Add<Listener>();
    world.Run(4);
    EXPECT_TRUE(body->IsAtRest());
    body->Wake();
    EXPECT_FALSE(body->IsAtRest());
    world.Run(4);
    EXPECT_EQ(listener->heard, "+");
    body->SetPosition({0, 5, 0});
    world.Frame();
    EXPECT_EQ(listener->heard, "+-");
}

TEST_F(TouchTest, KinematicBodiesPassThroughTriggersAndHitFreeOnes)
{
    const Handle<BoxCollider> line = Zone({}); // a finishing line
    line->Object().SetName("line");
    // Without any thickness: the walker, 1 deep and moving 0.1 per step, still overlaps it for
    // about ten steps and can't jump over it.
    line->SetSize({9, 9, 0});
    line->Get<Ear>()->SetEnabled(false); // still gets the callbacks
    const Handle<RigidBody> walker = Floating(Put("walker", {0, 0, -2}));
    walker->SetKinematic(true);
    const Handle<RigidBody> ball = Floating(Put("ball", {0, 0, 3}));
    std::string heard;
    for (int i = 0; i < 40; ++i)
    {
        walker->Object().Move({0, 0, 0.1f});
        heard += Hear();
    }
    EXPECT_EQ(heard, "line+walker walker+line line-walker walker-line walker+ball ball+walker ");
    EXPECT_NEAR(ball->Get<Ear>()->last.relativeVelocity.z, 5, 0.1f);
    EXPECT_GT(ball->Velocity().z, 4);

    ball->SetDetectsCollisions(false);
    ball->SetVelocity({});
    ball->SetPosition({});
    // The ball now lies on the line, but with detection off that must not count as entering.
    // Turned on again below, it enters without having moved.
    EXPECT_EQ(Hear(), "walker-ball ball-walker "); // and nothing from the line
    ball->SetDetectsCollisions(true);
    EXPECT_EQ(Hear(), "line+ball ball+line ");
}

// Destroys or disables one of those involved while the touch is being reported, once for triggers
// and once for contacts. It is enough that something is heard and that the steps after it run
// through.
TEST_F(TouchTest, AnythingMayGoInsideACall)
{
    for (const bool trigger : {true, false})
        for (int what = 0; what < 4; ++what)
        {
            const Handle<BoxCollider> a = Put("a", {}), b = Put("b", {0.5f, 0, 0}), c = Put("c", {-0.5f, 0, 0});
            a->SetTrigger(trigger);
            const Handle<RigidBody> body = Floating(a);
            Floating(b);
            // Several Ears call this in the same step, so each case first asks whether its handle
            // still holds something.
            Ear::onEnter = [&] {
                if (what == 0 && a)
                    a->Object().DestroyNow();
                if (what == 1 && b)
                    b->DestroyNow();
                if (what == 2 && body)
                    body->DestroyNow();
                if (what == 3 && a)
                    a->Object().SetActive(false);
            };
            EXPECT_NE(Hear(3), "");
            for (const Handle<BoxCollider>& box : {a, b, c})
                if (box)
                    box->Object().DestroyNow();
            // In this case only b's collider was destroyed. Its handle is empty, so the loop above
            // skipped it, and its object with the body would disturb the next round.
            if (what == 1)
                for (const Handle<RigidBody>& left : world.FindAll<RigidBody>())
                    left->Object().DestroyNow();
        }
}

TEST_F(TouchTest, LayersKeepApart)
{
    const Handle<BoxCollider> ground = Put("ground", {0, -1, 0});
    ground->SetSize({20, 2, 20});
    const Handle<BoxCollider> box = Put("box", {0, 0.5f, 0});
    const Handle<RigidBody> body = box->Object().Add<RigidBody>();
    // A part on a layer of its own passes through, the rest of the body doesn't.
    const Handle<BoxCollider> part = Put("part", {0, -0.5f, 0}, &box->Object());
    // The part spans y from -0.5 to 0.5, half of it inside the ground. If it touched, it would
    // push the body up from its resting height of 0.5.
    part->Object().SetLayer(4);
    world.Get<Layers>().SetTouch(0, 4, false);
    Hear(50);
    EXPECT_NEAR(body->Position().y, 0.5f, 0.01f);
    // Now the box itself is on the layer that misses the ground, and a second of falling takes it
    // about 4.9 down.
    box->Object().SetLayer(4);
    Hear(50);
    EXPECT_LT(body->Position().y, -1);
}
