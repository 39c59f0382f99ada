/*
 * Drives the static storage through its states against a cloud kept in memory, which the fixture
 * installs and removes. Synchronize starts the fetch, but the fake never answers, so the tests
 * play the reply themselves through HandleLoadCloud or HandleCloudSaved. Once Ready, a further
 * Synchronize writes to the device's preferences and to the cloud. Without a cloud the storage
 * goes to OfflineMode and keeps its data in the preferences.
 */
#include "base/preferences/NativeDataStorage.h"

#include "base/preferences/ICloudSave.h"
#include "engine/TestWorld.h"
#include "engine/data/Unicode.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/startup/ApplicationInitialization.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Tarvex::SDK;
using enum NativeDataStorage::SystemState;

namespace
{
struct Cloud : ICloudSave
{
    bool isSignedIn = true;
    std::string player = "Ann";
    std::string saved;
    int uploads = 0;

    bool IsSignedIn() const override { return isSignedIn; }
    std::string PlayerName() const override { return player; }
    // Stays silent, which lets a test look at the storage between request and reply.
    void LoadGame(const std::string&) override {}
    void SaveGame(const std::string&, std::span<const std::byte> bytes) override
    {
        saved = FromUtf16(bytes);
        ++uploads;
    }
    void DeleteGame(const std::string&) override { saved.clear(); }
};

class NativeDataStorageTest : public testing::Test
{
protected:
    // Members are built before this body runs, so the cloud already exists here.
    NativeDataStorageTest() { NativeDataStorage::cloudSave = cloud; }
    ~NativeDataStorageTest()
    {
        // Both are static and would outlast the test; the handler may still refer to a test's
        // local variables.
        NativeDataStorage::cloudSave = nullptr;
        NativeDataStorage::ResolveConflict = nullptr;
    }

    const std::shared_ptr<Cloud> cloud = std::make_shared<Cloud>();
    // Optional so that a test can replace the world halfway with emplace.
    std::optional<TestWorld> world{std::in_place};
};
}

TEST_F(NativeDataStorageTest, SettlesWhoseDataCount)
{
    struct Case
    {
        const char *name, *account, *device, *cloud, *result;
    };
    // The cloud's player is Ann. Bob's device data loses although its time 9 is later than 3; for
    // Ann's own data the later time wins, and a cloud without a time loses.
    for (const Case& c : {Case{"first sign-in, empty cloud", "", R"({"a":1})", "{}", "1"},
                          {"first sign-in, full cloud", "", R"({"a":1})", R"({"a":2})", "2"},
                          {"another player", "Bob", R"({"a":1,"lastSave":9})", R"({"a":2,"lastSave":3})", "2"},
                          {"newer in the cloud", "Ann", R"({"a":1,"lastSave":3})", R"({"a":2,"lastSave":9})", "2"},
                          {"newer on the device", "Ann", R"({"a":1,"lastSave":9})", R"({"a":2,"lastSave":3})", "1"},
                          {"a cloud without a time", "Ann", R"({"a":1,"lastSave":3})", R"({"a":2})", "1"},
                          {"a broken device copy", "", "[1,2", R"({"a":2})", "2"}})
    {
        SCOPED_TRACE(c.name);
        // Each case needs a fresh start: the one before it ended Ready, with an upload not yet
        // confirmed.
        world.emplace();
        Preferences().SetText("cloudsave", c.device);
        Preferences().SetText("accName", c.account);
        NativeDataStorage::Synchronize();
        EXPECT_EQ(NativeDataStorage::State(), FetchingData);
        NativeDataStorage::SetInt("a", 7); // dropped: the storage doesn't know yet to which player it belongs
        // Even the device's own value 1 is withheld until the cloud has answered.
        EXPECT_EQ(NativeDataStorage::GetString("a", "none"), "none");
        NativeDataStorage::HandleLoadCloud(ToUtf16(c.cloud));
        EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::Ready);
        EXPECT_EQ(NativeDataStorage::GetString("a"), c.result);
        NativeDataStorage::Synchronize();
        EXPECT_EQ(Json::Parse(cloud->saved)["a"].ScalarText(), c.result);
        EXPECT_EQ(Json::Parse(Preferences().Text("cloudsave"))["a"].ScalarText(), c.result);
    }
}

TEST_F(NativeDataStorageTest, AsksTheGameWhenTheCloudIsNewer)
{
    Preferences().SetText("cloudsave", R"({"a":1,"b":1,"lastSave":3})");
    Preferences().SetText("accName", "Ann");
    NativeDataStorage::Resolved answer;
    // Keeps the callback instead of answering at once, as a game would while the player decides.
    NativeDataStorage::ResolveConflict = [&](const Json&, const Json&, NativeDataStorage::Resolved resolved) { answer = resolved; };
    NativeDataStorage::Synchronize();
    NativeDataStorage::HandleLoadCloud(ToUtf16(R"({"a":2,"lastSave":9})"));
    EXPECT_EQ(NativeDataStorage::State(), FetchingData);
    // 3 is neither the device's 1 nor the cloud's 2, so it must come from this answer.
    answer(Json::Parse(R"({"a":3})"));
    EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::Ready);
    EXPECT_EQ(NativeDataStorage::GetInt("a"), 3);
}

TEST_F(NativeDataStorageTest, WorksOnTheDeviceWithoutTheCloud)
{
    NativeDataStorage::cloudSave = nullptr;
    NativeDataStorage::Synchronize();
    EXPECT_EQ(NativeDataStorage::State(), OfflineMode);
    NativeDataStorage::SetFloat("f", 2.5f);
    EXPECT_EQ(NativeDataStorage::GetFloat("f"), 2.5f);
    // The stored 2.5 isn't cut to 2 for an int; the default comes back.
    EXPECT_EQ(NativeDataStorage::GetInt("f", 4), 4);
    NativeDataStorage::Synchronize();
    EXPECT_NE(Preferences().Text("cloudsave").find("2.5"), std::string::npos);
}

TEST_F(NativeDataStorageTest, FetchesTheCloudsCopyWhenThePlayerSignsInLater)
{
    cloud->isSignedIn = false;
    Trevalo::ApplicationInitialization::InitInstance();
    world->Frame();
    EXPECT_EQ(NativeDataStorage::State(), Initializing);
    // The event suffices: the cloud's IsSignedIn still returns false here.
    Hubrex::LoginInGCSuccessfullEvent.Raise();
    EXPECT_EQ(NativeDataStorage::State(), FetchingData);
    // An empty reply ends the fetch too.
    NativeDataStorage::HandleLoadCloud({});
    Hubrex::LoginInGCFailEvent.Raise(); // a second attempt, without a network
    EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::Ready);
    Hubrex::LoginInGCSuccessfullEvent.Raise(); // and a third
    EXPECT_EQ(NativeDataStorage::State(), NativeDataStorage::SystemState::Ready) << "what the game saves now would be lost";
}

TEST_F(NativeDataStorageTest, UploadsOneAfterAnother)
{
    NativeDataStorage::Synchronize();
    NativeDataStorage::HandleLoadCloud({});
    for (int i = 1; i <= 3; ++i)
    {
        NativeDataStorage::SetInt("a", i);
        NativeDataStorage::Synchronize();
    }
    // The first upload is still unconfirmed, so the saves of 2 and 3 wait and then go out as one,
    // with the latest value.
    EXPECT_EQ(cloud->uploads, 1);
    NativeDataStorage::HandleCloudSaved();
    EXPECT_EQ(cloud->uploads, 2);
    EXPECT_EQ(Json::Parse(cloud->saved)["a"].Int(), 3);
}

TEST_F(NativeDataStorageTest, StaysOnTheDeviceWithoutACloud)
{
    NativeDataStorage::cloudSave = nullptr;
    NativeDataStorage::HandleLoginToGC();
    EXPECT_EQ(NativeDataStorage::State(), OfflineMode);
}
