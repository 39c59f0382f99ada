/*
 * Pins down how an event calls its handlers: in the order they were added, from the list as it
 * stood when Raise began, with errors going straight to the caller. The handlers write to a
 * string, a sum or a flag, so one expected value shows who was called and when.
 */
#include "engine/TestWorld.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace engine
{
namespace
{
struct Hearer
{
    std::string& log;
    void Hear(int n) { log += std::to_string(n); }
};

class Listener : public Component
{
public:
    Event<int>* source = nullptr;
    int heard = 0;
    void Begin() { On(*source, &Listener::HandleIt); }
    void HandleIt(int n) { heard += n; }
};
}

TEST(Event, TellsInOrderAndFromASnapshot)
{
    std::string log;
    Event<int> event;
    event.Add([&] { log += "a"; });
    Subscription second;
    // Runs second in each round, so it changes the list while Raise walks it. In round 1 the third
    // handler is removed but still heard, and the new one has to wait: "abc". Round 2 then adds
    // "abd".
    event.Add([&](int n) {
        log += "b";
        event.Remove(second);
        if (n == 1)
            event.Add([&] { log += "d"; });
    });
    second = event.Add([&] { log += "c"; });
    event.Raise(1);
    EXPECT_EQ(log, "abc");
    event.Raise(2);
    EXPECT_EQ(log, "abcabd");
}

TEST(Event, TheSameHandlerTwiceLeavesOnceAtATime)
{
    std::string log;
    Hearer hearer{log};
    Event<int> event;
    event.Add(&hearer, &Hearer::Hear);
    event.Add(&hearer, &Hearer::Hear);
    event.Raise(1);
    event.Remove(&hearer, &Hearer::Hear);
    event.Raise(2);
    // One registration is left here; the second Remove finds nothing and must do no harm.
    event.Remove(&hearer, &Hearer::Hear);
    event.Remove(&hearer, &Hearer::Hear);
    event.Raise(3);
    EXPECT_EQ(log, "112");
    EXPECT_TRUE(event.IsEmpty());
}

TEST(Event, SubscriptionsEndWithTheirComponent)
{
    TestWorld world;
    const Handle<Listener> first = world.New<Listener>("first");
    const Handle<Listener> second = world.New<Listener>("second");
    auto event = std::make_unique<Event<int>>();
    event->Add([&](int n) {
        if (n == 2)
            second->Object().DestroyNow();
    });
    first->source = second->source = event.get();
    first->Begin();
    second->Begin();
    event->Raise(1);
    event->Raise(2); // the second one dies before its turn
    event->Raise(4);
    EXPECT_EQ(first->heard, 7);
    // The event goes first, so destroying its listener afterwards must not reach into it.
    event.reset();
    first->Object().DestroyNow();
}

TEST(Event, AnErrorReachesTheRaiser)
{
    Event<> event;
    bool reached = false;
    event.Add([] { throw std::runtime_error("no"); });
    event.Add([&] { reached = true; });
    EXPECT_THROW(event.Raise(), std::runtime_error);
    EXPECT_FALSE(reached);
}

TEST(Event, OnceMeansOnceAlsoWhenRaisedFromWithin)
{
    Event<> event;
    int count = 0;
    event.AddOwned({}, [] {}); // a dead owner is skipped
    const Living owner;
    event.AddOwned(
        owner.Life(),
        [&] {
            // The entry has to be used up before this call, or the inner Raise would count again
            // and never end.
            ++count;
            event.Raise();
        },
        true);
    event.Raise();
    event.Raise();
    EXPECT_EQ(count, 1);
}
}
