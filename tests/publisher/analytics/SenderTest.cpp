/*
 * Drives the event sender against a loopback server whose answers each test sets, while the world
 * is stepped frame by frame. Events go into a persistent queue, the sender posts them to /bulk,
 * and the answer decides what leaves the queue and how long the next request waits. Results are
 * read from the paths the server was asked for, the number of queued events, and the text kept in
 * the preferences under the queue's name. The fixture starts Hubrex, and a test that needs a
 * sender calls Begin itself.
 */
#include "publisher/analytics/client/Sender.h"
#include "engine/Slower.h"

#include "PlayedServer.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

using engine::Json;
using engine::LoopbackServer;
using Sevrin::Storage::PersistentCommandQueue;

namespace Trevalo
{
namespace
{
Json Command(int number)
{
    Json command = Json::Object();
    command.Set("name", "crm/events");
    command.Set("data", number);
    return command;
}

/// The menu, a country where no consent is needed, and a server whose answers the test sets.
class SenderTest : public PlayedServer
{
protected:
    // The country answer and the configuration come before StartHubrex, because the wait for
    // consent readiness at the end depends on them. The world is built directly, without the
    // loading scene that Start() goes through.
    SenderTest()
    {
        server.Set("/country", {R"({"country": "US"})"});
        engine::TestContent::Use(
            {{"Hubrex/Editor/editorConfig.xml", "<plist><dict><key>countryUrl</key><string>" + server.Address("/country") +
                                                    "</string><key>isLandscape</key><true/><key>xmlUpdateInterval_hours</key><real>2</real>"
                                                    "<key>appId</key><string>a</string><key>xmlUrl</key><string/></dict></plist>"}});
        world = std::make_unique<engine::World>();
        Hubrex::StartHubrex();
        EXPECT_TRUE(Until([] { return HXLocalizationManager::IsReadyForConsent(); }, 5));
    }
    // The sender belongs to the current world, so a test that replaces the world has to call this
    // again.
    void Begin() { world->New<Sevrin::Sender::Sender>()->Start(server.Address(""), queue); }
    // Counts over the server's whole life, restarts of the world included, so tests compare it
    // with a running total.
    int Sent() const { return int(std::ranges::count(server.Asked(), "/bulk")); }

    LoopbackServer server;
    std::shared_ptr<PersistentCommandQueue> queue = std::make_shared<PersistentCommandQueue>("events");
};
}

TEST_F(SenderTest, FailuresLoseNothingAndAreFollowedByLongerAndLongerWaits)
{
    for (int i = 0; i < 3; ++i)
        queue->Enqueue(Command(i));
    server.Set("/bulk", {"", "500 Internal Server Error"});
    Begin();
    // None of these has an error status, yet each must count as a failure: a page that is not
    // JSON, a success that arrives incomplete, and a well-formed refusal.
    const LoopbackServer::Answer bad[] = {
        {"<html>Log in first</html>"}, {.body = R"({"success": true})", .missing = 5}, {R"({"success": false})"}};
    float last = engine::GameTime().RealNow();
    for (int failures = 1; failures <= 4; ++failures)
    {
        ASSERT_TRUE(Until([&] { return Sent() == failures; }, 20));
        // For the second request the gap must exceed DelayAfterFailures(1) - 0.1, about 4.63
        // seconds of game time.
        const float now = engine::GameTime().RealNow();
        if (failures > 1) // the delay also includes the time of the last answer
            EXPECT_GT(now - last, Sevrin::Sender::DelayAfterFailures(failures - 1) - 0.1f);
        last = now;
        if (failures < 4)
            server.Set("/bulk", bad[failures - 1]);
    }
    EXPECT_EQ(queue->ElementCount(), 3u);

    // The fifth request stays open, neither answered nor failed. Wait(30) runs 1500 frames, far
    // longer than the first waits between retries.
    server.Set("/bulk", {.isSilent = true});
    ASSERT_TRUE(Until([&] { return Sent() == 5; }, 20));
    Wait(30);
    EXPECT_EQ(Sent(), 5) << "no second question while the first one waits";
    EXPECT_EQ(queue->ElementCount(), 3u);
    world.reset(); // the player quits
    engine::Services::Current().http = nullptr;
    world = std::make_unique<engine::World>();
    Hubrex::StartHubrex();
    // A new queue of the same name reads what was stored, so the three events must have outlived
    // the old world.
    queue = std::make_shared<PersistentCommandQueue>("events");
    EXPECT_EQ(queue->ElementCount(), 3u);
    // Two results for three events: the first is done, the second has to be sent again, and the
    // third leaves the queue although no result names it.
    server.Set("/bulk", {R"({"success": true, "results": [{"status": "ok"}, {"status": "RETRY"}]})"});
    Begin();
    EXPECT_TRUE(Until([&] { return queue->ElementCount() == 1; }, 20));
    EXPECT_EQ((*queue)[0], Command(1).Write());

    struct Case
    {
        int failures;
        float seconds;
    };
    // The values up to 24 failures fit 3 to the power of the square root of failures + 1: 3 give
    // 3^2 = 9, 8 give 3^3 = 27, 24 give 3^5 = 243. From 41 on the wait stays at 1197.
    for (const Case& c :
         {Case{0, 3}, Case{1, 4.73f}, Case{2, 6.7f}, Case{3, 9}, Case{8, 27}, Case{24, 243}, Case{41, 1197}, Case{1000, 1197}})
        EXPECT_NEAR(Sevrin::Sender::DelayAfterFailures(c.failures), c.seconds, 0.01f) << c.failures;
}

TEST_F(SenderTest, ManyEventsLeaveWithoutAHitchAndCostNothingDuringPlay)
{
    const auto microseconds = [](auto work) {
        const auto used = [] { // CPU time of this thread only: other tests may be running
            timespec time;
            clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
            return double(time.tv_sec) * 1e6 + double(time.tv_nsec) * 1e-3;
        };
        const double begin = used();
        work();
        return used() - begin;
    };
    const std::string filling(550, 'x'); // makes the event as long as a real one
    const auto add = [&](int count) {
        for (int i = 0; i < count; ++i)
        {
            Json command = Command(0);
            command.Set("filling", filling);
            queue->Enqueue(command);
        }
    };
    Begin();
    // A busy machine may slow some rounds down; a fault in the code slows all of them. In microseconds; a frame has 16,667.
    double addingOne = 1e9, longestFrame = 1e9;
    const auto isQuick = [&] { return addingOne < 30 * engine::slower && longestFrame < 10000 * engine::slower; };
    for (int round = 0; round < 5 && !isQuick(); ++round)
    {
        Hubrex::SetGameState(HXGameState::gameplay);
        server.Set("/bulk", {"", "500 Internal Server Error"});
        // During gameplay the stored text must not change, since writing hundreds of events would
        // cost frame time. They are stored on the return to the main menu.
        const std::string stored = engine::Preferences().Text("events");
        add(600);
        Frame();
        EXPECT_EQ(engine::Preferences().Text("events"), stored);
        addingOne = std::min(addingOne, microseconds([&] { add(100); }) / 100);
        EXPECT_EQ(queue->ElementCount(), 700u);

        Hubrex::SetGameState(HXGameState::main_menu);
        std::vector<double> frames{microseconds([&] { Frame(); })};
        EXPECT_EQ(Json::Parse(engine::Preferences().Text("events")).Size(), 700u) << "what a mission has queued is kept when it is left";
        server.Set("/bulk", {R"({"success": true})"});
        // The condition itself runs and times a frame before it looks at the queue. The queue must
        // end empty, or the next round would not count 700.
        ASSERT_TRUE(Until([&] { return frames.push_back(microseconds([&] { Frame(); })), queue->ElementCount() == 0; }, 60));
        longestFrame = std::min(longestFrame, std::ranges::max(frames));
    }
    EXPECT_TRUE(isQuick()) << addingOne << " for one event, " << longestFrame << " for the longest frame";
}

TEST_F(SenderTest, AnInstallationIsToldOnceThereIsAServerForIt)
{
    const auto isTold = [&] {
        return std::ranges::any_of(server.Asked(), [](const std::string& path) { return path.starts_with("/trackcp/installed"); });
    };
    Wait(1);
    // The parameter is written directly, so the change event has to be raised by hand.
    Hubrex::Instance()->platformHubrex->LocalParameters["HX_AD_TRACKER_URL"] = server.Address("");
    PlatformHubrex::ConfigurationWasChangedEvent.Raise();
    EXPECT_TRUE(Until(isTold, 5));
}

TEST_F(SenderTest, AStoredQueueIsReadAsFarAsItMayReach)
{
    // The expected 3 fits the first long text, the 1 and the second long text, about 400,000
    // characters. The third would make 600,000, and reading ends there: the short 2 behind it is
    // not taken either.
    const std::string half(200'000, 'x');
    engine::Preferences().SetText("events", "[\"" + half + "\",1,\"" + half + "\",\"" + half + "\",2]");
    EXPECT_EQ(PersistentCommandQueue("events").ElementCount(), 3u);
    // An object, a cut array and a bare number give an empty queue instead of an error.
    for (const char* damaged : {"", "{}", "[1,", "7"})
    {
        engine::Preferences().SetText("events", damaged);
        EXPECT_EQ(PersistentCommandQueue("events").ElementCount(), 0u) << damaged;
    }
}
}
