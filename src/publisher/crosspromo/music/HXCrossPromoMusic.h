#pragma once

#include "engine/object/World.h"
#include "publisher/crosspromo/games/HXCrossPromoConfig.h"

/// The songs that all documents of this run have promoted.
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

/// The ads that can be played, as the last document has them.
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
    /// Any of them, by their chances.
    static std::string getPlayableAdURL_inter();
    static std::string getPlayableAdURL_video();
};
