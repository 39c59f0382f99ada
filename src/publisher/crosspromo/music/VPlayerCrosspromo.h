#pragma once

#include "HXCrossPromoMusic.h"

namespace engine
{
class AudioClip;
class AudioSource;
class Texture;
}

/// Plays songs that the publisher promotes, one at a time, between those of a music service. The next one is preloaded.
class VPlayerCrosspromo : public engine::Component
{
public:
    using Text = const std::string&;
    using Links = std::map<std::string, std::string>;
    using Picture = std::shared_ptr<engine::Texture>;

    engine::Event<Text, Text> CpPlaybackStartedEvent; ///< song and artist
    engine::Event<> CpPlaybackResumedEvent;
    engine::Event<const Links&, const Picture&> CpAdditionalSongInfoEvent;
    engine::Event<> CpPlaybackEndedEvent;

    bool Playing = false; ///< also while it is paused
    bool Paused = false;

    /// Whether a promoted song is due after this many songs.
    bool CheckCrosspromo(int songCounter) const;
    bool IsNextReady() const { return bool(audioClip); }
    void PlayCrosspromo();
    void StopCrosspromo();
    void PauseCrosspromo(); ///< or resumes

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine LoadNextAudio(std::string url);
    engine::Routine LoadNextBanner(std::string url);
    void LoadNext();

    int crosspromoFrequency = 0; ///< 0: never
    std::vector<HXCrossPromoMusicData> crosspromoPlaylist;
    engine::Handle<engine::AudioSource> audioSource;
    std::shared_ptr<engine::AudioClip> audioClip;
    std::size_t currentCrosspromoId = 0;
    Picture banner;
};
