/*
 * Tests the recorded run that drives beside the player: how it is played back, when it is visible,
 * which run is kept, and how it is read, sent and received. The tests load real missions and steer
 * them by hand: they set ElapsedTime or put the vehicle somewhere, run frames, and then look at
 * the ghost. RunOf supplies runs whose position at a given time is easy to work out. Between
 * files, server and player a run travels as the bytes of a serialized GhostRecordsTable.
 */
#include "base/records/Serializer.h"
#include "engine/data/File.h"
#include "engine/render/MeshRenderer.h"
#include "levels/Mission.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"
#include "scoring/ghosts/GhostRecorder.h"
#include "scoring/ghosts/ServerConnect.h"
#include "server/LoopbackServer.h"
#include "services/NorvelAsyncMultiplayerManager.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;
using namespace Trevalo;
using namespace NorvelGhost;
using DataManagement::Serializer;

namespace
{
// Record i lies at x = 10 * i and is reached at from + i seconds. RunOf(4) thus stands at 0, 10,
// 20 and 30 after 1, 2, 3 and 4 seconds, and its time is 5.
std::shared_ptr<GhostRecordsTable> RunOf(int records, float from = 1)
{
    GhostRecordsTable::Records data;
    for (int i = 0; i < records; ++i)
    {
        data.push_back(std::make_shared<GhostRecord>(Vector3{float(i) * 10, 0, 0}, Quaternion(), from + float(i)));
        data.back()->AddWheel(Quaternion::Euler(float(i) * 10, 0, 0));
        data.back()->AddWheel({});
    }
    return std::make_shared<GhostRecordsTable>(records, data, from + float(records));
}
}

TEST(Ghost, StandsWhereTheRunWasAtEachMoment)
{
    Mission mission("level04");
    const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
    ASSERT_TRUE(ghost);
    // Without a lead the ghost follows the clock alone, not the player's place.
    ghost->leadsBy = 0;
    int ended = 0;
    ghost->PlaybackEnded.Add([&] { ++ended; });
    ghost->LoadGhostData(RunOf(4));
    ghost->Play();
    mission.Start();
    struct Case
    {
        float time;
        float x;
        int ended;
    };
    // Between records the place is interpolated: 1.5 s is halfway from 0 to 10. Before the first
    // record and after the last one the ghost stands still. The end is told once, at the last
    // record, until the clock goes back. After 2.5 s the run plays again, so 5 s ends it a second
    // time.
    for (const Case& c :
         {Case{0, 0, 0}, Case{1.5f, 5, 0}, Case{3, 20, 0}, Case{4, 30, 1}, Case{9, 30, 1}, Case{2.5f, 15, 1}, Case{5, 30, 2}})
    {
        mission.Game().ElapsedTime = c.time;
        // The frame is so short that it hardly moves the clock away from the time just set.
        mission.world.Frame(0.001f);
        EXPECT_NEAR(ghost->Position().x, c.x, 0.05f) << c.time;
        EXPECT_EQ(ended, c.ended) << c.time;
    }
    const std::shared_ptr<GhostRecordsTable> goesOn = RunOf(4);
    // The time is now shorter than the records, which go on to 4 s. At 3 s the end has been told,
    // yet the ghost stands at 20, where it was at 3 s, and not at 15, where it was at 2.5 s.
    goesOn->Time = 2.5f;
    ghost->LoadGhostData(goesOn);
    mission.Game().ElapsedTime = 1;
    mission.world.Frame(0.001f);
    mission.Game().ElapsedTime = 3;
    mission.world.Frame(0.001f);
    EXPECT_EQ(ended, 3);
    EXPECT_NEAR(ghost->Position().x, 20, 0.05f);
    // A single record leaves nothing to interpolate. The ghost stands at it, and the log says that
    // it stopped.
    ghost->LoadGhostData(RunOf(1));
    mission.world.Frame();
    EXPECT_EQ(ghost->Position().x, 0);
    EXPECT_TRUE(mission.world.log->Has("warning: -----> GHOST STOPPED <-----"));
}

TEST(Ghost, ARivalStaysNearThePlayerAndIsFirstOnlyWhenHisTimeIsOver)
{
    struct Case
    {
        const char* what;
        float elapsed, reached, time;
    };
    // The rival's whole run takes 30. A player who is already at 15 after 8 s finds him at 15.8,
    // just ahead. If the player arrives after 25 s, the rival is held at 29.5, short of his goal.
    // After 31 s he may be past it, at 30.3.
    for (const Case& c :
         {Case{"the player is fast", 8, 15, 15.8f}, Case{"as fast as the rival", 15, 14, 15}, Case{"he hesitates", 13, 10, 11.3f},
          Case{"he stands still", 25, 10, 21}, Case{"he arrives in time", 25, 30, 29.5f}, Case{"he comes too late", 31, 29, 30.3f}})
        EXPECT_NEAR(RivalTime(c.elapsed, c.reached, 30), c.time, 0.01f) << c.what;
}

TEST(Ghost, ThatOfLevel04DrivesFromTheStartToTheGoal)
{
    Mission mission("level04");
    const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
    // The lines below take the first and the last record, so a missing or empty run has to end the
    // test here.
    ASSERT_TRUE(ghost && !ghost->Records().empty());
    EXPECT_LT(Distance(ghost->Records().front()->Position(), mission.Game().Vehicle->Position()), 1);
    EXPECT_LT(Distance(ghost->Records().back()->Position(), mission.Game().FinishMonitor->Position()), 25);
    EXPECT_LT(ghost->loadedGhostData->Time, mission.Game().BestTime);
    mission.Start();
    mission.Wait(5);
    EXPECT_EQ(ghost->state, GhostPlayer::State::play);
    EXPECT_GT(Distance(ghost->Position(), mission.Game().Vehicle->Position()), 10); // the ghost drives, the player only rolls
}

TEST(Ghost, OneThatLeadsIsSeenAheadOfThePlayerHoweverSlowHeIs)
{
    Mission mission("level04");
    const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
    // Inactive parts are included, as the ghost may be hidden at the moment of the search.
    const Handle<MeshRenderer> part = ghost->FindAllBelow<MeshRenderer>(Including::Inactive).front();
    mission.Wait(1);
    EXPECT_TRUE(part->IsActiveAndEnabled()) << "before he drives";
    mission.Start();
    // The player is put down at three places and doesn't drive on. In 8 seconds the ghost must
    // settle at its lead before him, although the clock alone would carry it further.
    for (const Vector3& place : {Vector3{-29, 0.1f, 66.1f}, Vector3{-10, 0.1f, 67}, Vector3{37.5f, 0.1f, 45.5f}})
    {
        mission.Put(place, 90);
        mission.Wait(8);
        EXPECT_NEAR(Distance(ghost->Position(), mission.Game().Vehicle->Position()), ghost->leadsBy, 0.5f) << ToText(place);
        EXPECT_TRUE(part->IsActiveAndEnabled()) << ToText(place);
    }
}

TEST(Ghost, IsSeenOnlyWhereItHidesNeitherThePlayerNorTheGoal)
{
    Mission mission("level04");
    const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
    const std::vector<Handle<MeshRenderer>> parts = ghost->FindAllBelow<MeshRenderer>(Including::Inactive);
    ASSERT_FALSE(parts.empty());
    ghost->leadsBy = 0;
    const Vector3 start = mission.Game().Vehicle->Position();
    const auto run = RunOf(4);
    // Moves the run to the player's start, so that it begins right on top of him and ends 30 to
    // the side.
    for (const auto& record : run->Data)
    {
        record->BodyPosition_x += start.x;
        record->BodyPosition_z = start.z;
    }
    ghost->LoadGhostData(run);
    mission.Start();
    struct Case
    {
        const char* what;
        float time;
        bool isSeen;
    };
    // At 0.5 s the ghost is still at its first record, over the player, and at 3 s it is 20 away.
    // It may be seen on arrival but not 4 s later. The last two cases turn the clock back, so
    // hiding must not be final.
    for (const Case& c :
         {Case{"over the player", 0.5f, false}, Case{"ahead", 3, true}, Case{"just arrived", 4, true},
          Case{"arrived a while ago", 8, false}, Case{"turned back to the start", 0.5f, false}, Case{"ahead again", 3, true}})
    {
        // Forty frames, about two thirds of a second, let the visibility settle. Place and time
        // are set again before each frame, because the running game changes both.
        for (int frame = 0; frame < 40; ++frame)
        {
            mission.Put(start, 0);
            mission.Game().ElapsedTime = c.time;
            mission.world.Frame(1 / 60.0f);
        }
        EXPECT_EQ(parts.front()->IsActiveAndEnabled(), c.isSeen) << c.what;
    }
    mission.Game().PlayEndGameAnimation();
    mission.Wait(0.5f);
    // The ghost was visible in the last case, so it is the end of the game that hides it.
    EXPECT_FALSE(parts.front()->IsActiveAndEnabled()) << "the result is shown";
}

TEST(Ghost, NoDamagedFileDoesHarm)
{
    Mission mission("level04");
    const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
    const std::vector<std::byte> good = Serializer::Serialize(*RunOf(20));
    // The fixed seed damages the same bytes on each run of the test.
    std::mt19937 chance(3);
    int readable = 0;
    for (int i = 0; i < 300; ++i)
    {
        std::vector<std::byte> bad = good;
        // A third of the files is cut off, perhaps down to nothing. In the others one to five
        // bytes get a random value.
        if (i % 3 == 0)
            bad.resize(chance() % bad.size());
        else
            for (int change = 0; change < 1 + i % 5; ++change)
                bad[chance() % bad.size()] = std::byte(chance());
        const auto table = Serializer::Deserialize<GhostRecordsTable>(bad);
        readable += bool(table);
        // The table is null if the bytes couldn't be read, and the player has to accept that too.
        ghost->LoadGhostData(table);
        // Times from 0 to 24 lie before, within and after the run, whose records go from 1 to 20
        // s.
        mission.Game().ElapsedTime = float(i % 25);
        mission.world.Frame();
        // This fails for NaN as well, since a comparison with NaN is false.
        EXPECT_LT(Length(ghost->Position()), 1e6f);
    }
    // Some damaged files must still be readable, or the player would have been tested with null
    // alone.
    EXPECT_GT(readable, 0);
    const auto many = RunOf(3);
    // The stated count is far too high. The records that exist decide.
    many->Count = 1000000;
    EXPECT_EQ(many->Playable().size(), 3u);
    // An infinite value makes its own wheel unusable but not the other one.
    many->Data[0]->WheelsRotations_x[1] = std::numeric_limits<float>::infinity();
    EXPECT_TRUE(many->Data[0]->Wheel(0) && !many->Data[0]->Wheel(1));
    // One missing record in the middle makes the whole run unplayable.
    many->Data[1] = nullptr;
    EXPECT_TRUE(many->Playable().empty());
}

TEST(Ghost, TheBestRunIsKeptWithoutWhatWasTakenBack)
{
    Mission mission("level03");
    GhostManager& ghosts = *GhostManager::Instance();
    int saved = 0;
    ghosts.GhostSaved.Add([&] { ++saved; });
    struct Case
    {
        float time;
        int saved;
    };
    // The run from 8 s beats the one from 20 s and is saved. The one from 15 s is slower than
    // that, so the number stays at 2.
    for (const Case& c : {Case{20, 1}, Case{8, 2}, Case{15, 2}})
    {
        mission.Start();
        mission.Game().ElapsedTime = c.time;
        mission.Put({-97, 0.1f, -57}, 180);
        mission.Wait(1);
        mission.Put({100, 0.1f, 11.5f}, 90); // where it went wrong
        mission.Wait(1);
        GameStateRecorder& recorder = *mission.world.Only<GameStateRecorder>();
        recorder.StartRewind();
        // The first place was held from c.time on, and the wrong one from a second later. Half a
        // second after c.time is thus before the mistake, and what came later is taken back.
        recorder.SetTime(c.time + 0.5f);
        recorder.StopRewind(StopRewindMethod::Regular);
        mission.Put({-49.5f, 0.1f, -72}, 180);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8));
        mission.world.Frame();
        EXPECT_EQ(saved, c.saved) << c.time;
        mission.Game().RestartLevel();
        mission.Load();
        mission.world.Frame();
    }
    const std::optional<std::vector<std::byte>> file =
        ReadBytes(GhostManager::docsPath() + "ghost_Normal_Marvoss_ClassicAmerican_level03.bin");
    ASSERT_TRUE(file);
    const auto table = Serializer::Deserialize<GhostRecordsTable>(*file);
    ASSERT_TRUE(table);
    // Makes sure that the loop below has something to check.
    EXPECT_GE(table->Playable().size(), 5u);
    for (const auto& record : table->Playable())
        EXPECT_LT(record->BodyPosition_x, 0) << "at " << record->FrameTime << " s it is in the abandoned future";
}

TEST(Ghost, IsSentOnlyWhereTheSettingsNameASafeServer)
{
    Mission mission("level03");
    LoopbackServer server;
    server.Set("/FileUpload.php", {"thanks"});
    std::string told;
    const Handle<SceneObject> listener = mission.world.NewObject("listener");
    // The events are static, but the handlers refer to local variables. Bound to the listener's
    // life, they go when it goes.
    ServerConnect::DataUploaded.AddOwned(listener->Life(), [&](const std::string& answer) { told = answer; });
    ServerConnect::FailedWhenConnectingWithServer.AddOwned(listener->Life(), [&](const std::string&) { told = "failed"; });
    const std::vector<std::byte> run = Serializer::Serialize(*RunOf(20));
    struct Case
    {
        std::string server, told;
    };
    // The first two settings must lead to no answer at all. At the third address the test server
    // has no page set up, so the upload fails, and at the last one the upload page is found.
    for (const Case& c :
         {Case{"", ""}, {"http://ghosts.example.org", ""}, {server.Address("/nobody"), "failed"}, {server.Address(""), "thanks"}})
    {
        told.clear();
        Hubrex::Instance()->platformHubrex->LocalParameters["ghostServerUrl"] = c.server;
        GhostManager::Instance()->Save(run, ".bin", true);
        // Where silence is expected, 20 short frames have to do. Otherwise the loop ends with the
        // answer, or after 2000 frames without one. The sleep gives the transfer real time.
        for (int i = 0; i < (c.told.empty() ? 20 : 2000) && told.empty(); ++i)
        {
            mission.world.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(told, c.told) << c.server;
    }
    // The failed upload also reached the server, so these are the third and fourth case.
    ASSERT_EQ(server.Requests().size(), 2u);
    const std::string sent = server.Requests().back();
    EXPECT_NE(sent.find("level upload"), std::string::npos);
    // The text is built with its length, because the run's bytes may contain zeros.
    EXPECT_NE(sent.find({reinterpret_cast<const char*>(run.data()), run.size()}), std::string::npos);
    ServerConnect::UploadFile(GhostManager::docsPath(), "no such run", ".bin", "application/bin");
    mission.world.Frame();
    EXPECT_EQ(told, "failed") << "a file that can't be read";
    // An unreadable file is reported without a request to the server.
    EXPECT_EQ(server.Requests().size(), 2u);
}

TEST(Multiplayer, AChallengeLoadsWhatThePlayerCouldChooseAsWell)
{
    using PluginAgents::NorvelAsyncMultiplayer::NorvelAsyncMultiplayerManager;
    Mission mission("level04");
    // Taken before the first challenge, so it is the number of records in the level's own run.
    const std::size_t own = GhostManager::Instance()->ghostCar->Records().size();
    NorvelAsyncMultiplayerManager& matches = NorvelAsyncMultiplayerManager::Instance();
    const auto run = Serializer::Serialize(*RunOf(20));
    std::vector<std::byte> huge = run;
    // One byte more than is accepted.
    huge.resize(NorvelAsyncMultiplayerManager::mostAdditionalData + 1);
    struct Case
    {
        const char *category, *level;
        const std::vector<std::byte>* run;
        std::size_t records;
    };
    // A category names a mode and a level. A path in place of the level, or an unknown mode,
    // leaves level04 with its own run. With a run that is too large the level opens all the same,
    // but without the sent run: level02 then has no records, and level04 has its own. The order
    // matters, as each case starts from the mission the previous one left.
    for (const Case& c : {Case{"Marvoss_../../secret", "level04", &run, own},
                          {"Nobody_level03", "level04", &run, own},
                          {"Marvoss_level04", "level04", &run, 20},
                          {"Marvoss_level02", "level02", &huge, 0},
                          {"Marvoss_level04", "level04", &huge, own}})
    {
        matches.PlayChallenge(
            {.primaryData = std::to_string(int(VehicleType::ClassicAmerican)) + ":7", .additionalData = *c.run, .category = c.category});
        // Two seconds of game time for the level to load.
        for (int i = 0; i < 120; ++i)
            mission.world.Frame(1 / 60.0f);
        const MenuWindow& loading = *MenuManager::Instance().GetMenu("Loading");
        // The loading window must be closed after a refused challenge too.
        EXPECT_FALSE(loading.IsOpenOrOpening()) << c.category;
        EXPECT_EQ(GameManager::Instance()->CurrentLevelSettings->LevelName, c.level);
        // The ghost is looked up again after each challenge, and a level without one counts as 0
        // records.
        const Handle<GhostPlayer> ghost = GhostManager::Instance()->ghostCar;
        EXPECT_EQ(ghost ? ghost->Records().size() : 0, c.records) << c.category;
    }
}
