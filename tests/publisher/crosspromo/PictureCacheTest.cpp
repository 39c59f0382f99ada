/*
 * Runs the picture cache with real background threads, a server on the local machine and a clock
 * that the test moves. Typically a test registers a tag with an address, requests the tag, and
 * steps the world until the callback has answered or twenty seconds have passed. A restart
 * replaces the world but keeps the services and the server. Files in HXResources and the server's
 * list of requests therefore carry over, and the number of requests shows whether a picture came
 * from storage or from the network.
 */
#include "engine/TestWorld.h"
#include "engine/data/File.h"
#include "engine/render/Texture.h"
#include "engine/sprite/ClipArea.h"
#include "engine/sprite/HitBox.h"
#include "publisher/common/pictures/HXNewResourceManager.h"
#include "publisher/crosspromo/moregames/AppBanner.h"
#include "server/LoopbackServer.h"
#include "ui/input/ObserverCollider.h"

#include <gtest/gtest.h>

#include <thread>

using Cache = HXNewResourceManager;

namespace
{
class PictureCache : public testing::Test
{
protected:
    PictureCache() { Restart(); }
    ~PictureCache() override { world.reset(); }

    // The old world is destroyed before the new one is made, so two never exist side by side.
    // Stored files and the count of requests survive, as they would when a program is started
    // again.
    void Restart()
    {
        world.reset();
        world = std::make_unique<engine::World>();
        world->New<Cache>("cache");
    }
    template <class Test>
    bool Until(Test test)
    {
        // The limit counts real time, since downloads and threads don't follow the test clock,
        // which gains 20 ms a step. The test is evaluated twice a step and once more for the
        // result, so it must stay true once it has been true. A counter such as `++frames > 50`
        // needs 51 evaluations, which is 25 steps.
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
             !test() && std::chrono::steady_clock::now() < end;)
        {
            services.clock->Advance(std::chrono::milliseconds(20));
            world->Step();
            if (!test())
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return test();
    }
    /// 1 if the picture has loaded, 0 if there is none.
    int Load(const std::string& tag)
    {
        // Stays -1 if time runs out, which equals neither of the expected results. The request is
        // declared after this variable and so is destroyed before it, which matters because the
        // callback writes to it by reference.
        int answer = -1;
        const HXPictureRequest request(tag, false, [&](const Cache::Picture& picture) { answer = bool(picture); });
        Until([&] { return answer >= 0; });
        return answer;
    }

    // The services and the server are declared before the world and thus outlive it, even when
    // members are destroyed in reverse order.
    engine::TestServices services;
    engine::LoopbackServer server{engine::ContentFolderPath() + "/server/promotion"};
    std::unique_ptr<engine::World> world;
};
}

TEST_F(PictureCache, KeepsWhatItHasLoadedForDaysWithoutTheServer)
{
    Cache::AddResourceFromInternet("HXII_1", server.Address("/810200101_icon.jpg"), false);
    EXPECT_EQ(Load("HXII_1"), 1);
    int frames = 0; // stored in the background
    // Frames are counted only once the file exists, because `&&` stops at the first false part.
    // The world then takes some 25 more steps before it quits.
    Until([&] { return std::filesystem::exists(services.files->persistentData + "/HXResources/HXII_1") && ++frames > 50; });
    world->Quit();
    const std::size_t asked = server.Asked().size();
    Restart();
    // The new world is never told the address, so it can know the tag only from what was stored.
    EXPECT_TRUE(Cache::IsReourceExist("HXII_1"));
    EXPECT_EQ(Load("HXII_1"), 1);
    // An unchanged number of requests proves that the second load came from the file.
    EXPECT_EQ(server.Asked().size(), asked);
}

TEST_F(PictureCache, FetchesLostAndDamagedFilesAgain)
{
    const std::string file = services.files->persistentData + "/HXResources/game", address = server.Address("/810200101_icon.jpg");
    Cache::AddResourceFromInternet("game", address, false);
    // The first pass leaves no file behind, the second one ten bytes that can't be decoded. Each
    // forces a new download, which with the very first one makes the three requests counted at the
    // end.
    for (const char* content : {"", "no picture"})
    {
        EXPECT_EQ(Load("game"), 1);
        int frames = 0;
        EXPECT_TRUE(Until([&] { return engine::FileSize(file) > 100 && ++frames > 50; }));
        world->Quit();
        engine::DeleteFile(file);
        // An empty content stands for a lost file: it stays deleted instead of being written with
        // no bytes.
        if (*content)
            engine::WriteFile(file, content);
        Restart();
        Cache::SetAddresses({{"game", address}});
    }
    EXPECT_EQ(Load("game"), 1);
    EXPECT_EQ(server.Asked().size(), 3u);
}

TEST_F(PictureCache, WhoGivesUpBlocksNobody)
{
    const std::string icon = server.Address("/810200101_icon.jpg");
    Cache::AddResourceFromInternet("first", icon, false);
    Cache::AddResourceFromInternet("second", icon, false);
    bool hasCome = false;
    const HXPictureRequest second("second", false, [&](const Cache::Picture& picture) { hasCome = bool(picture); });
    // This request is created and destroyed within one statement, before the world takes a step.
    // The other request must get its picture all the same.
    std::make_unique<HXPictureRequest>("first", false, [](const Cache::Picture&) {}).reset();
    EXPECT_TRUE(Until([&] { return hasCome; }));
}

/// A new list of games arrives while two pictures are loading: one is on the new list, the other isn't.
TEST_F(PictureCache, ANewListForgetsNobodyWhoWaits)
{
    const std::string icon = server.Address("/810200101_icon.jpg");
    for (const char* tag : {"other", "stays", "goes"})
        Cache::AddResourceFromInternet(tag, icon, false);
    std::string told;
    const HXPictureRequest stays("stays", true, [&](const Cache::Picture& picture) { told += picture ? "stays " : "lost "; });
    const HXPictureRequest goes("goes", true, [&](const Cache::Picture& picture) { told += picture ? "came " : "gone "; });
    // The tag is registered again with the same address while its request is still waiting, and
    // that request must be answered with a picture.
    Cache::AddResourceFromInternet("stays", icon, true);
    Cache::DeleteResource("goes");
    // The text fixes the order as well: deleting "goes" answers its request with an empty picture
    // before "stays" gets a real one. A second answer in between would make the texts differ.
    EXPECT_TRUE(Until([&] { return told == "gone stays "; })) << told;
}

/// Under the sanitizers, fails if the banner writes to destroyed objects.
TEST_F(PictureCache, ABannersPictureMayComeAfterItsWindowHasClosed)
{
    const engine::Handle<engine::SceneObject> window = world->NewObject("window");
    window->Add<engine::HitBox>();
    window->Add<engine::ClipArea>();
    window->Add<Trevalo::ObserverCollider>();
    const engine::Handle<HX::MoreGames::AppBanner> banner = window->Add<HX::MoreGames::AppBanner>();
    server.Set("/late.jpg", {.isSilent = true});
    Cache::AddResourceFromInternet("late", server.Address("/late.jpg"), false);
    banner->StartBannerSequence({{.iconInResources = "late"}});
    EXPECT_TRUE(banner->IsWaiting());
    window->SetActive(false);
    world->Step();
    // The event brings the picture by its tag when the window is already inactive and the world
    // has made a step. The banner was waiting for just this tag, yet must not set itself up.
    Cache::ResourceLoadedEvent.Raise(std::make_shared<engine::Texture>(8, 8), "late");
    EXPECT_FALSE(banner->IsSetUp());
}

TEST_F(PictureCache, WhatIsNoPictureHasFailed)
{
    server.Set("/text", {.body = "no picture"});
    // A well-formed PNG of only 60,000 pixels, so that its width is what makes it fail, not
    // damaged data.
    const std::vector<std::byte> wide = engine::Texture(30'000, 2).EncodePng();
    server.Set("/wide", {.body = std::string(reinterpret_cast<const char*>(wide.data()), wide.size())});
    Cache::AddResourceFromInternet("text", server.Address("/text"), false);
    Cache::AddResourceFromInternet("wide", server.Address("/wide"), false);
    Cache::AddResourceFromInternet("missing", server.Address("/missing"), false);
    // The result has to be 0 and not -1: whoever waits is told of the failure, even for an address
    // without content or a tag that was never registered.
    EXPECT_EQ(Load("text"), 0);
    EXPECT_EQ(Load("wide"), 0);
    EXPECT_EQ(Load("missing"), 0);
    EXPECT_EQ(Load("nobody knows it"), 0);
    EXPECT_FALSE(Cache::TryGetLoadedResource("text"));
    // A packed picture is there as soon as it is asked for, with no step of the world in between.
    // While it is in use, its tag can't be given to another path; one release unloads it.
    Cache::AddResourceFromKelto("packed", "InteractiveIcons/810200101");
    EXPECT_TRUE(Cache::TryGetLoadedResource("packed"));
    EXPECT_FALSE(Cache::AddResourceFromKelto("packed", "another")) << "somebody uses it";
    Cache::ReleaseResource("packed");
    EXPECT_FALSE(Cache::IsResourceLoaded("packed"));
}

TEST_F(PictureCache, NoNameLeadsOutOfItsFolder)
{
    Cache::AddResourceFromInternet("../../outside", server.Address("/810200101_icon.jpg"), false);
    EXPECT_EQ(Load("../../outside"), 1);
    world->Quit();
    // The tag climbs two folders up, so the whole folder of the test is searched and not just the
    // place where pictures belong.
    for (const auto& file : std::filesystem::recursive_directory_iterator(services.folder / ""))
        if (file.is_regular_file())
            EXPECT_NE(file.path().string().find("HXResources"), std::string::npos) << file.path();
}

/// A picture that is shown releases its pixels, which must not disturb storing it.
TEST_F(PictureCache, StoresWhatIsShownMeanwhile)
{
    std::vector<Cache::Picture> shown;
    // The handler is tied to the life of this object, which ends before that of the vector the
    // handler fills.
    const engine::Living listener;
    Cache::ResourceLoadedEvent.AddOwned(listener.Life(),
                                        [&](const Cache::Picture& picture, const std::string&) { shown.push_back(picture); });
    for (int i = 0; i < 5; ++i)
    {
        const std::string tag = "full" + std::to_string(i), file = services.files->persistentData + "/HXResources/" + tag;
        Cache::AddResourceFromInternet(tag, server.Address("/810200101_full.jpg"), false);
        const HXPictureRequest request(tag, false, [](const Cache::Picture&) {});
        // Turn `i` needs `i + 1` pictures, since those of earlier turns stay in the vector.
        ASSERT_TRUE(Until([&] { return int(shown.size()) > i; }));
        // Lasts at least 50 ms, in steps of 100 microseconds. The world stands still meanwhile, so
        // only background work can meet the releases.
        for (int moment = 0; moment < 500; ++moment) // at some moment, the cache reads the pixels
        {
            shown.back()->Release();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        ASSERT_TRUE(Until([&] { return std::filesystem::exists(file); }));
        const std::shared_ptr<engine::Texture> stored = engine::Texture::Decode(*engine::ReadBytes(file));
        ASSERT_TRUE(stored);
        // Compares every pixel, so storing must lose nothing, and the shown picture must be able
        // to give its pixels again after being released.
        EXPECT_EQ(stored->Bytes(), shown.back()->Bytes());
    }
}

/// Pictures must be decoded and encoded in the background, however many arrive.
TEST_F(PictureCache, NeverHoldsTheGameUp)
{
    // Nobody requests a picture in this test, so they have to be loaded and stored without demand.
    Cache::SetChacheOnlyOnDemand(false);
    constexpr int count = 20;
    for (int i = 0; i < count; ++i)
        Cache::AddResourceFromInternet("full" + std::to_string(i), server.Address("/810200101_full.jpg"), false);
    // Gives processor time in seconds, of this thread or of the whole process. Time spent sleeping
    // or waiting doesn't count.
    const auto used = [](clockid_t whose) {
        timespec time;
        clock_gettime(whose, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    const double own = used(CLOCK_THREAD_CPUTIME_ID), all = used(CLOCK_PROCESS_CPUTIME_ID);
    std::vector<double> frameTimes;
    const auto isStored = [&] {
        for (int i = 0; i < count; ++i)
            if (!std::filesystem::exists(services.files->persistentData + "/HXResources/full" + std::to_string(i)))
                return false;
        return true;
    };
    for (int frames = 0; frames < 3000 && !isStored(); ++frames)
    {
        const double before = used(CLOCK_THREAD_CPUTIME_ID);
        services.clock->Advance(std::chrono::milliseconds(20));
        world->Step();
        frameTimes.push_back(used(CLOCK_THREAD_CPUTIME_ID) - before);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    EXPECT_TRUE(isStored());
    // Independent of the machine's load: frames must not contain the work on pictures. A few may be slow for other reasons.
    ASSERT_GT(frameTimes.size(), 5u);
    // Sorts the fifth-longest frame to index 4, so up to four slow frames are tolerated. The check
    // above makes sure that this index exists.
    std::ranges::nth_element(frameTimes, frameTimes.begin() + 4, std::greater());
    // What the process used, less what this thread used, is the work of the other threads. If they
    // took 2 s for 20 pictures, one picture costs 0.1 s, and the fifth-longest frame must stay
    // below 0.05 s.
    const double elsewhere = (used(CLOCK_PROCESS_CPUTIME_ID) - all) - (used(CLOCK_THREAD_CPUTIME_ID) - own);
    EXPECT_LT(frameTimes[4], elsewhere / count / 2);
}
