/*
 * Plays the songs of one playlist in turn on a single audio source. `Begin` loads and starts the
 * song at the current position, and `OnUpdate` skips to the next when the source has gone quiet,
 * so the list starts again after its last song. `state` tells a pause or stop from a song that has
 * ended.
 */
#include "MusicService.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"

namespace
{
const engine::Registered<MusicService> registered;
}

void MusicService::OnCreate()
{
    source = Object().Add<engine::AudioSource>();
    source->is3D = false;
}

void MusicService::OnStart()
{
    const MusicSong menu{"The yard at six", "Trevalo", "Audio/Music/menu"}, game{"Blue light", "Trevalo", "Audio/Music/game"},
        end{"All well", "Trevalo", "Audio/Music/end"};
    playlists = {{"On duty", {game, end}}, {"Off duty", {menu, game, end}}};
    // Raised only once the lists are filled, since listeners read `Playlists()` in response.
    CatalogueReadyEvent.Raise();
}

void MusicService::Begin()
{
    const MusicSong& next = playlists[playlist].songs[song];
    LoadingStartedEvent.Raise();
    source->clip = engine::Resources().Load<engine::AudioClip>(next.path);
    LoadingEndedEvent.Raise();
    if (!source->clip)
    {
        // A later `Play` then begins with the song after the missing one. Only the index moves, so
        // `next` below still names the missing song.
        state = State::Stopped;
        GoToNextSong();
        return ErrorEvent.Raise("There is no " + next.path);
    }
    source->Resume();
    source->Play();
    state = State::Playing;
    PlaybackStartedEvent.Raise(next.name, next.artist);
}

void MusicService::Play()
{
    if (playlists.empty() || state == State::Playing)
        return;
    if (state == State::Stopped)
        return Begin();
    source->Resume();
    state = State::Playing;
    PlaybackResumedEvent.Raise();
}

void MusicService::Play(const std::string& title)
{
    for (std::size_t i = 0; i < playlists.size(); ++i)
        if (playlists[i].title == title)
        {
            playlist = i;
            song = 0;
            Begin();
        }
}

void MusicService::Pause()
{
    if (state != State::Playing)
        return;
    source->Pause();
    state = State::Paused;
}

void MusicService::Stop()
{
    if (state == State::Stopped)
        return;
    source->Stop();
    state = State::Stopped;
    GoToNextSong();
    PlaybackStoppedEvent.Raise();
}

void MusicService::Skip()
{
    if (playlists.empty())
        return;
    // `Stop` and a failed load have already moved on; moving again here would leave out a song.
    if (state != State::Stopped)
        GoToNextSong();
    Begin();
}

void MusicService::GoToNextSong() { song = (song + 1) % playlists[playlist].songs.size(); }

void MusicService::OnUpdate()
{
    // A paused source is quiet too, so the state must be checked as well.
    if (state == State::Playing && !source->IsPlaying())
        Skip();
}
