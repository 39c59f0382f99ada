#pragma once

#include "HXCrossPromoCampaign.h"
#include "base/util/StringUtils.h"
#include "engine/data/Json.h"
#include "engine/math/Vector2.h"

/// A song that the music service promotes.
struct HXCrossPromoMusicData
{
    std::optional<std::string> songUrl;
    std::string title;
    std::string artist;
    std::string album;
    std::map<std::string, std::string> additionalLinks;
    std::string bannerUrl;
};

struct HXCrossPromoPlayableData
{
    float chance = 0; ///< per cent
    std::string playableURL;
};

/// What the publisher's server says about the games to promote. Of a damaged document counts what stands before the damage; a
/// damaged game takes the rest of its campaign with it.
struct HXCrossPromoConfig
{
    /// For a screen of this size, in pixels.
    HXCrossPromoConfig(const std::string& text, engine::Vector2 screen);

    std::string error;                                     ///< empty when all of it was read
    std::map<std::string, HXCrossPromoCampaign> campaigns; ///< by the place where they show
    std::optional<std::string> cross;                      ///< where the picture of the close button is
    std::optional<std::string> interstitialKeywordsSequence;
    std::optional<std::string> videoKeywordsSequence;
    std::optional<std::string> bannerKeywordsSequence;
    std::vector<HXCrossPromoMusicData> radioTracks;
    std::optional<std::vector<HXCrossPromoPlayableData>> playableAds_inter;
    std::optional<std::vector<HXCrossPromoPlayableData>> playableAds_video;
    HX::Utils::StringUtils::Dictionary configOverride; ///< of the SDK's own parameters

private:
    void Read(const engine::Json& document);
    void ReadCampaign(const engine::Json& campaign);
    HXCrossPromoCampaign::App ReadApplication(const engine::Json& fields);
    void ReadExtras(const engine::Json& extras, HXCrossPromoApplication& app);
    std::optional<HXCrossPromoCreative> ReadCreative(const engine::Json& fields) const;

    const engine::Vector2 screen;
    std::string domain;  ///< stands before the addresses of pictures
    std::string tracker; ///< stands before those of the tracking links
};

/// "" when the chances leave it open. `draw`: 0 to 100.
std::string PickPlayable(const std::vector<HXCrossPromoPlayableData>& playables, float draw);
