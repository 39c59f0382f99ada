/*
 * Keeps one promoted song loaded ahead of its turn. `LoadNext` fetches the clip and banner at the
 * current position; `PlayCrosspromo` uses them, moves the position on and starts loading the
 * following song at once. `OnUpdate` notices when a song has ended and raises an event, which
 * `StopCrosspromo` doesn't do.
 */
#include "VPlayerCrosspromo.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Number.h"
#include "engine/net/Download.h"
#include "engine/net/HttpRequest.h"
#include "engine/render/Texture.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/XmlLoader.h"

namespace
{
const engine::Registered<VPlayerCrosspromo> registered;
}

void VPlayerCrosspromo::OnStart()
{
    // Text that isn't a number gives 0, which turns promoted songs off.
    crosspromoFrequency = engine::ParseInt(HubrexBase::GetParameter("VALINTA_CP_FREQUENCY")).value_or(0);
    audioSource = Object().Add<engine::AudioSource>();
    audioSource->is3D = false;
    // A copy, so songs added to the collection later don't get in here.
    crosspromoPlaylist = HXCrossPromoMusicDataCollection::Instance().musicData;
    LoadNext();
}

void VPlayerCrosspromo::LoadNext()
{
    // Until the new download arrives, `IsNextReady` must be false, or the previous song would be
    // played again.
    audioClip = nullptr;
    banner = nullptr;
    if (crosspromoPlaylist.empty())
        return;
    const HXCrossPromoMusicData& next = crosspromoPlaylist[currentCrosspromoId];
    StartRoutine(LoadNextAudio(next.songUrl.value_or("")), "audio");
    StartRoutine(LoadNextBanner(next.bannerUrl), "banner");
}

engine::Routine VPlayerCrosspromo::LoadNextAudio(std::string url)
{
    const std::shared_ptr<engine::HttpRequest> request = engine::Download(url, engine::DownloadKind::Song, XmlLoader::Timeout());
    co_await engine::Answer(request);
    if (request->Error().empty())
        audioClip = engine::AudioClip::KeepPacked(request->Body());
}

engine::Routine VPlayerCrosspromo::LoadNextBanner(std::string url) { banner = co_await engine::PictureFrom(url, XmlLoader::Timeout()); }

bool VPlayerCrosspromo::CheckCrosspromo(int songCounter) const
{
    // With a frequency of 3, a song is due at 3 and 6, but not at 0. The zero check also keeps the
    // remainder from dividing by zero.
    return songCounter != 0 && crosspromoFrequency != 0 && songCounter % crosspromoFrequency == 0;
}

void VPlayerCrosspromo::PlayCrosspromo()
{
    if (!audioClip)
        return;
    audioSource->clip = audioClip;
    audioSource->Resume();
    audioSource->Play();
    Playing = true;
    Paused = false;
    // Copied first, because the position moves on and `LoadNext` clears `banner` before the events
    // are raised.
    const HXCrossPromoMusicData song = crosspromoPlaylist[currentCrosspromoId];
    const Picture picture = banner;
    currentCrosspromoId = (currentCrosspromoId + 1) % crosspromoPlaylist.size();
    LoadNext();
    // The start comes before the details, since `VPlayer` clears the old details when a song
    // starts.
    CpPlaybackStartedEvent.Raise(song.title, song.artist);
    CpAdditionalSongInfoEvent.Raise(song.additionalLinks, picture);
}

void VPlayerCrosspromo::StopCrosspromo()
{
    Playing = Paused = false;
    audioSource->Stop();
}

void VPlayerCrosspromo::PauseCrosspromo()
{
    Paused = !Paused;
    if (Paused)
        return audioSource->Pause();
    audioSource->Resume();
    CpPlaybackResumedEvent.Raise();
}

void VPlayerCrosspromo::OnUpdate()
{
    if (!Playing || Paused || audioSource->IsPlaying())
        return;
    // Cleared before the event, because `VPlayer::Play` answers it and would otherwise not turn to
    // the service.
    Playing = false;
    CpPlaybackEndedEvent.Raise();
}
