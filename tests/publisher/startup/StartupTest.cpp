/*
 * Runs the program from its "loading" scene to the menu, against a server whose answers each test
 * chooses. The fixture writes a property list with the server's address; Start then builds a
 * world, loads the scene and steps until a condition holds. A listener appends each event to one
 * text, so that a single comparison checks the whole order. Preferences and files belong to the
 * services and outlive the world, so calling Start again within a test plays a later session.
 */
#include "publisher/startup/ApplicationInitialization.h"

#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/TestContent.h"
#include "engine/TestWorld.h"
#include "engine/data/File.h"
#include "engine/scene/SceneManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "server/LoopbackServer.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;
using namespace std::chrono_literals;

namespace
{
// Null outside these tests. The service below is registered for the whole test program, so it has
// to check this first.
std::string* story = nullptr;
const StartupService first(StartupStep::Scenes, [] {
    if (story)
        *story += "services ";
});

/// Logs the events of the program's start.
struct Listener : Component
{
    void OnCreate() override
    {
        // Without this, loading the first scene would take the listener away along with the old
        // objects.
        Object().SurviveSceneLoads();
        On(ApplicationInitialization::InitializedEvent, [] { *story += "initialized "; });
        On(Hubrex::HubrexIsReadyEvent, [] { *story += "SDK "; });
        On(KeltoSceneManager::LoadSceneStarted, [](const std::string& name) { *story += "-> " + name + " "; });
        On(Scenes().SceneLoaded, [](const std::string& name) { *story += "+" + name + " "; });
    }
};

std::string PropertyList(const std::string& address, int timeout)
{
    return "<plist><dict><key>HX_DEBUG_ON</key><false/><key>isLandscape</key><true/><key>xmlUpdateInterval_hours</key><real>2</real>"
           "<key>appId</key><string>app</string><key>timeout</key><real>" +
           std::to_string(timeout) + "</real><key>xmlUrl</key><string>" + address + "/main.xml</string><key>ftp_url</key><string>" +
           address + "/</string></dict></plist>";
}

/// Runs the program from its first scene on, with a test server.
class StartupTest : public testing::Test
{
protected:
    StartupTest()
    {
        story = &events;
        UseServer(server.Address(""));
        server.Set("/main.xml", {"<config><A>main</A><ADS_CAMPAIGN>campaign.xml</ADS_CAMPAIGN></config>"});
        server.Set("/campaign.xml", {"<config><A>campaign</A><B>campaign</B></config>"});
    }
    ~StartupTest() { story = nullptr; }
    /// `timeout`: seconds that the program waits for its answers.
    static void UseServer(const std::string& address, int timeout = 10)
    {
        TestContent::Use({{"Hubrex/Editor/editorConfig.xml", PropertyList(address, timeout)}});
    }

    /// Starts the program, and runs it until the test is true, for one minute at most.
    template <class Test>
    void Start(Test until)
    {
        // Destroys the world of an earlier call before making the new one.
        world.emplace();
        world->New<Listener>("listener");
        Scenes().Load("loading");
        // A minute on the test clock is 3000 steps of 20 ms, but these may take little more than 3
        // s in real time, because each step sleeps only 1 ms.
        for (int i = 0; i < 3000 && !until(); ++i)
        {
            services.clock->Advance(20ms);
            world->Step();
            std::this_thread::sleep_for(1ms); // answers come in real time
        }
        EXPECT_TRUE(until());
    }
    // Both parts are needed, since the menu can appear while the SDK is still waiting for the
    // server.
    static bool IsReady() { return Hubrex::IsHubrexReady() && KeltoSceneManager::CurrentSceneEquals("menu"); }

    TestServices services;
    LoopbackServer server;
    std::string events;
    std::optional<World> world;
};
}

TEST_F(StartupTest, ShowsTheMenuBeforeTheServerHasAnswered)
{
    server.Set("/main.xml", {"<config/>", "200 OK", "", 100ms});
    Start(IsReady);
    // The answer is held back for 100 ms, so the menu and its two additional scenes come before
    // "SDK". The services step and the initialized event then happen a second time.
    EXPECT_EQ(events, "+loading services initialized -> menu +menu +common +garage SDK services initialized ");
    EXPECT_TRUE(Scenes().IsLoaded("common"));
    EXPECT_TRUE(Scenes().IsLoaded("garage"));
}

TEST_F(StartupTest, MergesCampaignsAndKeepsThemForADayWithoutNetwork)
{
    Start(IsReady);
    // The campaign's address is known only from the main file, hence the order.
    EXPECT_EQ(server.Asked(), (std::vector<std::string>{"/main.xml", "/campaign.xml"}));
    // Both files set "A", and the main one wins; "B" comes from the campaign alone.
    EXPECT_EQ(Hubrex::GetRemoteParameter("A"), "main");
    EXPECT_EQ(Hubrex::GetRemoteParameter("B"), "campaign");
    EXPECT_TRUE(Hubrex::IsConfigDownloaded());
    EXPECT_TRUE(Hubrex::IsFirstSession());

    // Answers without an error but isn't a configuration, so the values of the first session must
    // stay.
    server.Set("/main.xml", {"<html><body>Please log in to the hotel's network</body></html>"});
    Start(IsReady);
    EXPECT_EQ(Hubrex::GetRemoteParameter("A"), "main");
    server.Set("/main.xml", {"", "500 Internal Server Error"});
    server.Set("/campaign.xml", {"", "500 Internal Server Error"});
    Start(IsReady);
    EXPECT_EQ(Hubrex::GetRemoteParameter("B"), "campaign");
    // In the third session both requests fail. The values are still there, yet don't count as
    // downloaded.
    EXPECT_FALSE(Hubrex::IsConfigDownloaded());
    EXPECT_FALSE(Hubrex::IsFirstSession());
    EXPECT_EQ(Preferences().Int("HX_NUMBER_OF_STARTS"), 3);
}

TEST_F(StartupTest, GetsReadyWhateverTheServerDoes)
{
    // A second on the test clock is just 50 steps, with some 50 ms of sleep, so the 300 ms of the
    // "silent" case are long in comparison.
    UseServer(server.Address(""), 1);
    struct Case
    {
        const char* name;
        LoopbackServer::Answer main;
    };
    // Makes a well-formed file that is refused for its number of keys, although its "A" could be
    // read.
    std::string manyKeys;
    for (int i = 0; i < 1'000'000; ++i)
        manyKeys += "<k" + std::to_string(i) + "/>";
    for (const Case& c : {Case{"broken", {"<config><A>1"}},
                          {"no configuration", {"<html/>"}},
                          {"missing", {"", "404 Not Found"}},
                          {"silent", {"<config/>", "200 OK", "", 300ms}},
                          {"half", {.body = "<config><A>1</A></config>", .missing = 9}},
                          {"endless", {.body = std::string(100'000, ' '), .isEndless = true}},
                          {"a million keys", {"<config><A>1</A>" + manyKeys + "</config>"}},
                          {"leading to a local file", {"<config><ADS_CAMPAIGN_URL>file:///dev/zero</ADS_CAMPAIGN_URL></config>"}}})
    {
        SCOPED_TRACE(c.name);
        server.Set("/main.xml", c.main);
        Start(IsReady);
        // A faulty answer is dropped as a whole: several of these contain an "A" of 1, and even
        // that must not show up. It also proves that no case leaves values for the next.
        EXPECT_EQ(Hubrex::GetRemoteParameter("A"), "");
    }
    UseServer("http://127.0.0.1:1");
    Start(IsReady);
}

TEST_F(StartupTest, FollowsCampaignsOnlySoFar)
{
    // Each file names the next, and the chain is longer than the program may follow. Ten requests
    // are the main file and the campaigns 0 to 8.
    server.Set("/main.xml", {"<config><ADS_CAMPAIGN>0</ADS_CAMPAIGN></config>"});
    for (int i = 0; i < 30; ++i)
        server.Set("/" + std::to_string(i), {"<config><ADS_CAMPAIGN>" + std::to_string(i + 1) + "</ADS_CAMPAIGN></config>"});
    Start(IsReady);
    EXPECT_EQ(server.Asked().size(), 10u);
}

TEST_F(StartupTest, SaysWhatIsWrongWithItsSettings)
{
    struct Case
    {
        std::string list, line;
    };
    // The first list breaks off in the middle; the second can be read but lacks a required key,
    // which the log must name.
    for (const Case& c :
         {Case{"<plist><dict>", "The local property list can't be read"},
          {"<plist><dict><key>isLandscape</key><true/></dict></plist>", "Missing key or invalid value: 'xmlUpdateInterval_hours'"}})
    {
        TestContent::Use({{"Hubrex/Editor/editorConfig.xml", c.list}});
        // Wrong settings end the program, so the test waits for that and not for the menu.
        Start([&] { return world->IsQuitting(); });
        EXPECT_TRUE(std::ranges::any_of(services.log->lines, [&](const std::string& line) { return line.find(c.line) != line.npos; }))
            << c.line;
    }
}

TEST_F(StartupTest, PlaysWithoutAFolderForItsFiles)
{
    const std::string blocked = services.folder / "file";
    // An ordinary file stands where a folder would be needed, so nothing can be created below it.
    WriteFile(blocked, "in the way");
    services.files->persistentData = services.files->temporaryCache = blocked + "/data";
    services.preferences->SetInt("kept", 1);
    Start(IsReady);
    EXPECT_EQ(Hubrex::GetRemoteParameter("B"), "campaign");
    // The preference is still readable after the start, though the folder for files can't be made.
    EXPECT_EQ(Preferences().Int("kept"), 1);
}
