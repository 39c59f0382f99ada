#pragma once

#include "engine/object/Component.h"

#include <map>
#include <memory>

namespace engine
{
class AudioSource;
class Texture;
}

struct MusicSong
{
    std::string name;
    std::string artist;
    std::string path; ///< resource path
};
struct MusicPlaylist
{
    std::string title;
    std::vector<MusicSong> songs;
};

/// Plays the game's own music like a radio. Its catalogue is ready a frame after its start.
class MusicService : public engine::Component
{
public:
    engine::Event<> LoadingStartedEvent;
    engine::Event<> LoadingEndedEvent;                                          ///< whether or not the song was found
    engine::Event<const std::string&, const std::string&> PlaybackStartedEvent; ///< song and artist
    engine::Event<> PlaybackResumedEvent;
    engine::Event<> PlaybackStoppedEvent;
    engine::Event<const std::string&> ErrorEvent;
    engine::Event<> CatalogueReadyEvent;

    const std::vector<MusicPlaylist>& Playlists() const { return playlists; }
    const MusicPlaylist* CurrentPlaylist() const { return playlists.empty() ? nullptr : &playlists[playlist]; }

    /// Resumes a paused song. After a stop, plays the next one.
    void Play();
    void Play(const std::string& title);
    void Pause();
    void Stop();
    void Skip();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State
    {
        Stopped,
        Playing,
        Paused,
    };
    void Begin();
    void GoToNextSong();

    std::vector<MusicPlaylist> playlists;
    engine::Handle<engine::AudioSource> source;
    std::size_t playlist = 0;
    std::size_t song = 0;
    State state = State::Stopped;
};
