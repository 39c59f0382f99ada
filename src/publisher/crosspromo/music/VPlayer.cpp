/*
 * Puts one radio in front of two players, the music service and the player of promoted songs.
 * Commands go to the promoted song while one is playing or paused, otherwise to the service. Songs
 * that start or resume in either player pass through `CountSong`, which decides whether the next
 * call of `Next` turns to a promoted song. When a song of the service ends by itself, the service
 * goes on alone. The provider at the end creates both players and connects them here.
 */
#include "VPlayer.h"

#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/NorvelExtension.h"

#include <algorithm>

namespace HX
{
VPlayer& VPlayer::Instance() { return engine::World::Current().Get<VPlayer>(); }

void VPlayer::Initialize(engine::Handle<MusicService> musicService, engine::Handle<VPlayerCrosspromo> promotion)
{
    service = musicService;
    crosspromo = promotion;
    crosspromoAvailablePlaylists = NorvelExtension::StringExtensions::Split(HubrexBase::GetParameter("VALINTA_CP_RADIOS"), ";");
    service->LoadingStartedEvent.AddOwned(Life(), [this] { LoadingStartEvent.Raise(); });
    service->LoadingEndedEvent.AddOwned(Life(), [this] { LoadingEndEvent.Raise(); });
    service->PlaybackStartedEvent.AddOwned(Life(), [this](Text song, Text artist) { PlaybackStarted(song, artist); });
    service->PlaybackResumedEvent.AddOwned(Life(), [this] { PlaybackResumed(); });
    service->PlaybackStoppedEvent.AddOwned(Life(), [this] { PlaybackStoppedEvent.Raise(); });
    service->ErrorEvent.AddOwned(Life(), [this](Text error) { ErrorEvent.Raise(error); });
    // The service raises this from its `OnStart`. A listener added after that would miss it, and
    // `available` would stay false.
    service->CatalogueReadyEvent.AddOwned(Life(), [this] { CatalogueReady(); });
    crosspromo->CpPlaybackStartedEvent.AddOwned(Life(), [this](Text song, Text artist) { PlaybackStarted(song, artist); });
    crosspromo->CpPlaybackResumedEvent.AddOwned(Life(), [this] { PlaybackResumed(); });
    crosspromo->CpAdditionalSongInfoEvent.AddOwned(Life(),
                                                   [this](const Links& links, const Picture& picture) { AdditionalInfo(links, picture); });
    // `Playing` is already false by then, so `Play` goes to the service, which `Next` had stopped
    // and which now begins its next song.
    crosspromo->CpPlaybackEndedEvent.AddOwned(Life(), [this] { Play(); });
}

void VPlayer::Play()
{
    // `PauseCrosspromo` toggles, so `Paused` is checked first; otherwise a second `Play` would
    // pause the song.
    if (!crosspromo->Playing)
        service->Play();
    else if (crosspromo->Paused)
        crosspromo->PauseCrosspromo();
}

void VPlayer::Pause()
{
    if (!crosspromo->Playing)
        service->Pause();
    else if (!crosspromo->Paused)
        crosspromo->PauseCrosspromo();
}

void VPlayer::Stop() { crosspromo->Playing ? crosspromo->StopCrosspromo() : service->Stop(); }

void VPlayer::Next()
{
    // A promoted song that is due but not loaded misses its turn. With a frequency of 3 it is due
    // at count 3; the service's next song makes that 4, and the next chance comes at 6.
    if (crosspromoNext && crosspromo->IsNextReady())
    {
        // Also moves the service on by one song, so that it doesn't repeat the interrupted one
        // afterwards.
        service->Stop();
        crosspromo->PlayCrosspromo();
        return;
    }
    if (!crosspromo->Playing)
        return service->Skip();
    crosspromo->StopCrosspromo();
    service->Play();
}

void VPlayer::ChangePlaylist(const MusicPlaylist& playlist)
{
    if (crosspromo->Playing)
        crosspromo->StopCrosspromo();
    // Set before the service plays, because the start of the song leads to `CountSong`, which
    // looks up this title.
    currentPlaylist = playlist;
    service->Play(playlist.title);
}

/// Counts the songs of the service and the promoted ones together. A resumed song subtracts one.
void VPlayer::CountSong(int change)
{
    const bool isPromotional = std::ranges::find(crosspromoAvailablePlaylists, currentPlaylist.title) != crosspromoAvailablePlaylists.end();
    // Songs in other playlists leave the count as it is, so it continues when the player returns
    // to a promotional one.
    songCounter += isPromotional ? change : 0;
    crosspromoNext = isPromotional && crosspromo->CheckCrosspromo(songCounter);
}

void VPlayer::PlaybackStarted(Text song, Text artist)
{
    currentSongName = song;
    currentArtistName = artist;
    // Details of a promoted song arrive after its start. Without this reset, a song of the service
    // would show those of the promoted song before it.
    currentAdditionalLinks.reset();
    currentBannerTex = nullptr;
    CountSong(1);
    PlaybackStartedEvent.Raise(song, artist);
}

void VPlayer::PlaybackResumed()
{
    CountSong(-1);
    PlaybackResumedEvent.Raise(currentSongName, currentArtistName);
    if (currentAdditionalLinks && currentBannerTex)
        AdditionalInfoEvent.Raise(*currentAdditionalLinks, currentBannerTex);
}

void VPlayer::AdditionalInfo(const Links& links, const Picture& picture)
{
    currentAdditionalLinks = links;
    currentBannerTex = picture;
    AdditionalInfoEvent.Raise(links, picture);
}

void VPlayer::CatalogueReady()
{
    Playlists = service->Playlists();
    PlaylistReadyEvent.Raise();
    available = true;
    // `CountSong` needs a title even if the player never chooses a playlist.
    if (const MusicPlaylist* playlist = service->CurrentPlaylist())
        currentPlaylist = *playlist;
}
}

namespace
{
const engine::Registered<VPlayerProvider> registered;
}

void VPlayerProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>&)
{
    engine::World& world = engine::World::Current();
    if (!consent || HubrexBase::IsInReview() || world.Find<MusicService>())
        return;
    Object().SetParent(&parent);
    if (AvailableLocalization(HubrexBase::GetParameter("Valinta_AvailableLocalizations")))
        HX::VPlayer::Instance().Initialize(world.New<MusicService>("VPlayer", &Object()), Object().Add<VPlayerCrosspromo>());
    IsProviderEnable = true;
}

bool VPlayerProvider::AvailableLocalization(const std::string& localizations)
{
    const std::vector<std::string> all = NorvelExtension::StringExtensions::Split(localizations, ";");
    // Whole entries are compared: "DE;FR" allows a device that reports FR, but not one that
    // reports F. An empty parameter allows no device.
    return !localizations.empty() && std::ranges::find(all, HubrexBase::GetDeviceLocalization()) != all.end();
}
