#pragma once

#include "engine/object/World.h"
#include "publisher/crosspromo/games/HXCrossPromoConfig.h"

/// All songs promoted since the start of the program.
struct HXCrossPromoMusicDataCollection
{
    std::vector<HXCrossPromoMusicData> musicData;

    static HXCrossPromoMusicDataCollection& Instance() { return engine::World::Current().Get<HXCrossPromoMusicDataCollection>(); }
    static void Add(const std::vector<HXCrossPromoMusicData>& songs)
    {
        std::vector<HXCrossPromoMusicData>& all = Instance().musicData;
        all.insert(all.end(), songs.begin(), songs.end());
    }
};

/// The playable ads of the latest list that has any.
struct HXCrossPromoPlayableDataCollection
{
    using Playables = std::vector<HXCrossPromoPlayableData>;
    Playables playableAds_inter;
    Playables playableAds_video;

    static HXCrossPromoPlayableDataCollection& Instance() { return engine::World::Current().Get<HXCrossPromoPlayableDataCollection>(); }
    static void Set(const std::optional<Playables>& inter, const std::optional<Playables>& video)
    {
        Instance().playableAds_inter = inter.value_or(Instance().playableAds_inter);
        Instance().playableAds_video = video.value_or(Instance().playableAds_video);
    }
    /// Choose an ad at random, by the ads' chances.
    static std::string getPlayableAdURL_inter();
    static std::string getPlayableAdURL_video();
};
