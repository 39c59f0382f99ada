/*
 * Plays a playlist through the music player with a promotion frequency of 3 and checks when the
 * promoted song is slipped in. A local server supplies the promoted song, handlers write each
 * player event into one string, and that string is compared with the expected story. The later
 * steps check when the promoted song's Playing flag is cleared: by Next and by a change of
 * playlist, but not by a pause.
 */
#include "engine/TestWorld.h"
#include "publisher/crosspromo/music/VPlayer.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "server/LoopbackServer.h"

#include <gtest/gtest.h>

#include <thread>

TEST(VPlayer, APromotedSongFollowsEveryThird)
{
    // Declared before the world, so it is destroyed after it and can serve requests until the end.
    engine::LoopbackServer server(engine::ContentFolderPath() + "/server/promotion");
    engine::TestWorld world;
    PlatformHubrex& platform = *Hubrex::Instance()->platformHubrex;
    platform.LocalParameters["VALINTA_CP_RADIOS"] = "On duty";
    platform.LocalParameters["VALINTA_CP_FREQUENCY"] = "3";
    platform.LocalParameters["Valinta_AvailableLocalizations"] = "de;";
    HXCrossPromoMusicDataCollection::Add({{.songUrl = server.Address("/green_wave.wav"), .title = "Green wave", .artist = "The Cones"}});

    const engine::Handle<VPlayerProvider> provider = world.New<VPlayerProvider>("music");
    provider->SetConsent(true);
    provider->Initialize(platform.Object(), {});
    HX::VPlayer& player = HX::VPlayer::Instance();
    std::string songs;
    const engine::Living listener;
    player.LoadingEndEvent.AddOwned(listener.Life(), [&] { songs += "loaded "; });
    player.PlaybackStartedEvent.AddOwned(listener.Life(), [&](const std::string& song, const std::string&) { songs += song + ", "; });
    player.PlaybackResumedEvent.AddOwned(listener.Life(),
                                         [&](const std::string& song, const std::string&) { songs += "again " + song + ", "; });
    world.Frame();
    EXPECT_TRUE(player.Available());
    // Gives the song at least five seconds to load. Running out isn't reported here but shows up
    // as a missing "Green wave" below.
    for (int i = 0; i < 5000 && !provider->Get<VPlayerCrosspromo>()->IsNextReady(); ++i)
    {
        world.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    player.ChangePlaylist(player.Playlists.front());
    player.Next();
    player.Next();
    player.Pause();
    player.Play(); // resuming a song takes it off the count again
    player.Next();
    player.Next();
    player.Play(); // it is already playing
    // The count runs 1, 2, 3, back to 2 on resuming, then 3 with "All well", so the promoted song
    // is next.
    EXPECT_EQ(songs, "loaded Blue light, loaded All well, loaded Blue light, again Blue light, loaded All well, Green wave, ");
    player.Pause();
    world.Run(1);
    EXPECT_TRUE(provider->Get<VPlayerCrosspromo>()->Playing) << "a paused song hasn't ended";
    songs.clear();
    player.Next();
    EXPECT_FALSE(provider->Get<VPlayerCrosspromo>()->Playing);
    player.Stop();
    player.Play();
    EXPECT_EQ(songs, "loaded Blue light, loaded All well, ") << "none comes again at once";
    provider->Get<VPlayerCrosspromo>()->Playing = true;
    player.ChangePlaylist(player.Playlists.back());
    EXPECT_FALSE(provider->Get<VPlayerCrosspromo>()->Playing) << "one song at a time";
}
