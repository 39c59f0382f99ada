#pragma once

#include "MusicService.h"
#include "VPlayerCrosspromo.h"
#include "publisher/ads/adapters/ProviderBase.h"

namespace HX
{
/// Plays music like a radio: the service's songs and, in some of its playlists, now and then one that the publisher promotes.
class VPlayer : public engine::Living
{
public:
    using Text = const std::string&;
    using Links = VPlayerCrosspromo::Links;
    using Picture = VPlayerCrosspromo::Picture;

    static VPlayer& Instance();

    engine::Event<> LoadingStartEvent;
    engine::Event<> LoadingEndEvent;
    engine::Event<> AdStartedEvent; ///< for services with ads between their songs; this one has none
    engine::Event<> AdFinishedEvent;
    engine::Event<Text, Text> PlaybackStartedEvent; ///< song and artist
    engine::Event<Text, Text> PlaybackResumedEvent;
    engine::Event<> PlaybackStoppedEvent;
    engine::Event<const Links&, const Picture&> AdditionalInfoEvent;
    engine::Event<Text> ErrorEvent;
    engine::Event<> PlaylistReadyEvent;

    std::vector<MusicPlaylist> Playlists;
    bool Available() const { return available; }
    const MusicPlaylist& CurrentPlaylist() const { return currentPlaylist; }

    void Initialize(engine::Handle<MusicService> musicService, engine::Handle<VPlayerCrosspromo> promotion);
    void Play();
    void Pause();
    void Stop();
    void Next();
    void ChangePlaylist(const MusicPlaylist& playlist);

private:
    void PlaybackStarted(Text song, Text artist);
    void PlaybackResumed();
    void AdditionalInfo(const Links& links, const Picture& picture);
    void CatalogueReady();
    void CountSong(int change);

    engine::Handle<MusicService> service;
    engine::Handle<VPlayerCrosspromo> crosspromo;
    std::vector<std::string> crosspromoAvailablePlaylists;
    MusicPlaylist currentPlaylist;
    std::string currentSongName;
    std::string currentArtistName;
    std::optional<Links> currentAdditionalLinks;
    Picture currentBannerTex;
    int songCounter = 0;
    bool crosspromoNext = false;
    bool available = false;
};
}

/// Starts the music once, if the player has consented and the configuration allows it in this country.
class VPlayerProvider : public ProviderBase, public IConsent
{
public:
    VPlayerProvider() { IsProviderEnable = false; }
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    static bool AvailableLocalization(const std::string& localizations);

    void SetConsent(bool value) override { consent = value; }
    void ChangeConsent(bool) override {}

private:
    bool consent = false;
};
