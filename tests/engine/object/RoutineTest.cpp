/*
 * Checks when coroutines started on a component go on, by having their stages append characters to
 * one shared string that is compared afterwards. On an active object StartRoutine runs a routine
 * up to its first wait at once, and the frames of the test world then take it further. OnUpdate
 * adds "|", so the text also shows on which side of the update a stage fell. Reading the string
 * empties it, so an expectation covers just what came since the last one.
 */
#include "engine/TestWorld.h"
#include "engine/data/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace engine
{
namespace
{
std::string noted;

/// What was noted since the last call.
std::string Noted() { return std::exchange(noted, {}); }

class Actor : public Component
{
public:
    bool open = false;
    RunningRoutine running;

    Routine Frames()
    {
        noted += "a";
        co_await NextFrame();
        noted += "b";
        co_await EndOfFrame();
        noted += "c";
        co_await PhysicsStep();
        noted += "d";
    }
    Routine Times(float game, float real)
    {
        co_await GameSeconds(game);
        noted += "g";
        co_await RealSeconds(real);
        noted += "r";
    }
    Routine Inner()
    {
        noted += "(";
        co_await EndOfFrame();
        noted += ")";
    }
    Routine Outer()
    {
        // Inner starts in place, so "(" is noted before StartRoutine returns, and "o" follows ")"
        // without another frame.
        co_await Inner();
        noted += "o";
        co_await Until([this] { return open; });
        noted += "u";
    }
    Routine WaitsFor(RunningRoutine other)
    {
        co_await other;
        noted += "w";
    }
    Routine Throws()
    {
        co_await NextFrame();
        throw std::runtime_error("lost");
    }
    Routine Catches()
    {
        try
        {
            co_await Throws();
        }
        catch (const std::runtime_error&)
        {
            noted += "caught";
        }
    }
    Routine StopsItself()
    {
        noted += "1";
        co_await NextFrame();
        // Stop does not cut in here: the code runs on to the next co_await, so "2" is noted and
        // "3" is not.
        running.Stop();
        noted += "2";
        co_await NextFrame();
        noted += "3";
    }
    Routine Forever()
    {
        for (;;)
        {
            noted += ".";
            co_await NextFrame();
        }
    }

protected:
    void OnUpdate() override { noted += "|"; }
};
}

TEST(Routine, GoesOnInTheRightPhase)
{
    TestWorld world;
    world.Frame();
    const Handle<Actor> actor = world.New<Actor>("actor");
    actor->StartRoutine(actor->Frames());
    EXPECT_EQ(Noted(), "a");
    world.Frame();
    EXPECT_EQ(Noted(), "|bc");
    // The physics step comes before the update in a frame, hence "d" in front of "|".
    world.Frame();
    EXPECT_EQ(Noted(), "d|");
}

TEST(Routine, GameSecondsStandStillRealOnesDoNot)
{
    TestWorld world;
    const Handle<Actor> actor = world.New<Actor>("actor");
    actor->SetEnabled(false); // routines of a disabled component go on
    actor->StartRoutine(actor->Times(0.1f, 0.1f));
    world.Clock().SetScale(0);
    world.Run(1);
    EXPECT_EQ(Noted(), "");
    world.Clock().SetScale(1);
    world.Run(0.12f);
    EXPECT_EQ(Noted(), "g");
    world.Clock().SetScale(0);
    world.Run(0.12f);
    EXPECT_EQ(Noted(), "r");
    // Even waits of zero give way until the next frame, but both then end within that one.
    actor->StartRoutine(actor->Times(0, 0));
    EXPECT_EQ(Noted(), "");
    world.Frame();
    EXPECT_EQ(Noted(), "gr");
}

TEST(Routine, AwaitsOthers)
{
    TestWorld world;
    const Handle<Actor> actor = world.New<Actor>("actor");
    const RunningRoutine outer = actor->StartRoutine(actor->Outer());
    actor->StartRoutine(actor->WaitsFor(outer));
    EXPECT_EQ(Noted(), "(");
    world.Frame();
    EXPECT_EQ(Noted(), "|)o");
    world.Frame();
    // The condition was still false in the last frame. Now "u" ends the outer routine, and the one
    // awaiting it goes on in the same frame.
    actor->open = true;
    world.Frame();
    EXPECT_EQ(Noted(), "||uw");
    EXPECT_FALSE(outer.IsRunning());
}

TEST(Routine, ErrorsReachTheAwaitingOneOrTheLog)
{
    TestWorld world;
    const Handle<Actor> actor = world.New<Actor>("actor");
    std::string logged;
    const int listening = Log().Listen([&](const std::string& message, const std::string&, LogType) { logged += message; });
    actor->StartRoutine(actor->Catches());
    // Nobody awaits this one, so its error goes to the log and does not come out of Frame.
    actor->StartRoutine(actor->Throws());
    world.Frame();
    Log().StopListening(listening);
    EXPECT_EQ(Noted(), "|caught");
    EXPECT_EQ(logged, "lost");
}

TEST(Routine, Stops)
{
    TestWorld world;
    const Handle<Actor> actor = world.New<Actor>("actor");
    actor->running = actor->StartRoutine(actor->StopsItself());
    world.Frame();
    world.Frame();
    EXPECT_EQ(Noted(), "1|2|");
    actor->StartRoutine(actor->Forever(), "dots");
    const RunningRoutine second = actor->StartRoutine(actor->Forever(), "dots"); // replaces the first one
    world.Frame();
    EXPECT_EQ(Noted(), "..|.");
    actor->Object().SetActive(false);
    EXPECT_FALSE(second.IsRunning());
    // Started on an inactive object, this never notes a dot, and activating the object brings back
    // neither it nor the stopped one.
    actor->StartRoutine(actor->Forever());
    actor->Object().SetActive(true);
    world.Frame();
    EXPECT_EQ(Noted(), "|");
}

TEST(Routine, CallsLaterAndAgain)
{
    TestWorld world;
    const Handle<Actor> actor = world.New<Actor>("actor");
    actor->SetEnabled(false);
    actor->After(0.1f, [] { noted += "x"; });
    RunningRoutine again = actor->Repeat(0.05f, 0.1f, [] { noted += "y"; });
    // y is due at 0.05, 0.15 and 0.25, x at 0.1; the next y would come at 0.35, after this run.
    world.Run(0.32f);
    again.Stop();
    world.Run(0.3f);
    EXPECT_EQ(Noted(), "yxyy");
}
}
