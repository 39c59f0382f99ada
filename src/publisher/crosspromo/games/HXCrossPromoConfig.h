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

/// The list of games to promote, as sent by the publisher's server. In a damaged document, everything before the damage counts; after a
/// damaged game, the rest of its campaign is skipped.
struct HXCrossPromoConfig
{
    /// Reads the text for a screen of this size, in pixels.
    HXCrossPromoConfig(const std::string& text, engine::Vector2 screen);

    std::string error;                                     ///< empty when all of it was read
    std::map<std::string, HXCrossPromoCampaign> campaigns; ///< by location
    std::optional<std::string> cross;                      ///< address of the close button's picture
    std::optional<std::string> interstitialKeywordsSequence;
    std::optional<std::string> videoKeywordsSequence;
    std::optional<std::string> bannerKeywordsSequence;
    std::vector<HXCrossPromoMusicData> radioTracks;
    std::optional<std::vector<HXCrossPromoPlayableData>> playableAds_inter;
    std::optional<std::vector<HXCrossPromoPlayableData>> playableAds_video;
    HX::Utils::StringUtils::Dictionary configOverride; ///< new values for remote parameters of the SDK

private:
    void Read(const engine::Json& document);
    void ReadCampaign(const engine::Json& campaign);
    HXCrossPromoCampaign::App ReadApplication(const engine::Json& fields);
    void ReadExtras(const engine::Json& extras, HXCrossPromoApplication& app);
    std::optional<HXCrossPromoCreative> ReadCreative(const engine::Json& fields) const;

    const engine::Vector2 screen;
    std::string domain;  ///< prefix for the addresses of pictures
    std::string tracker; ///< prefix for the tracking links
};

/// Chooses an address by `draw`, a random number from 0 to 100. Empty if the chances add up to less than that.
std::string PickPlayable(const std::vector<HXCrossPromoPlayableData>& playables, float draw);
