#pragma once

#include "HXCrossPromoObject.h"
#include "base/util/StringUtils.h"
#include "engine/object/World.h"
#include "publisher/common/Providers.h"
#include "publisher/crosspromo/games/HXCrossPromoCampaign.h"

#include <map>

class HXPictureRequest;

/// Shows the publisher's other games: reads what the server says about them, chooses the next one, fetches its picture and shows
/// it, or keeps it for later. A location is the name of a campaign; the SDK asks for "DEFAULT".
class HXCrossPromoMechanism : public engine::Component, public IFirstAd
{
public:
    using Text = const std::string&;
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using App = HXCrossPromoCampaign::App;

    /// What became of the creatives of one kind.
    struct Outcomes
    {
        engine::Event<Text> FinnishedEvent; ///< the player has closed or tapped it; the location
        engine::Event<Text> FailEvent;      ///< none could be shown
        engine::Event<Text> ClickedEvent;   ///< it stays
        engine::Event<Text> HideEvent;
        engine::Event<Text> CacheFinnishedEvent;
        engine::Event<Text> CacheFailEvent;
    };

    static inline engine::Event<const Dictionary&> ConfigUpdateEvent; ///< parameters that the document overrides
    static inline engine::Event<> InterstitialWillShowEvent;          ///< one at the start of the game

    HXCrossPromoMechanism();
    ~HXCrossPromoMechanism() override;
    static engine::Handle<HXCrossPromoMechanism> Instance() { return engine::World::Current().Find<HXCrossPromoMechanism>(); }

    // The document
    engine::Event<> CrossPromoInitSuccessEvent;
    engine::Event<> CrossPromoAfterInitEvent; ///< it was read, or could not be
    bool IsAfterInitialization = false;
    /// Asks for it, at once or when what is under way has ended.
    void RefreshConfig(Text address);
    static std::string Address(); ///< empty: it has none
    engine::DateTime LastRefreshTime() const { return lastRefreshTime; }

    // The first picture or video, right after the start
    std::string firstVideoAppId;
    void InitFirstAd(bool blockAllAds);
    void FirstVideoWatched() { FirstInterstitialOn = false; }

    Outcomes Interstitial;
    Outcomes Banner;
    Outcomes ScreenAd;
    engine::Event<> TouchesDisableEvent; ///< once for every interstitial that was asked for, before its outcome

    bool IsCachedInterstitial(Text location) const;
    void CacheInterstitial(Text location, Text variant);
    void ShowInterstitial(Text location, bool isFirstAd = false);

    bool IsCachedBanner(Text location) const;
    void CacheBanner(Text location);
    void ShowBanner(Text location);
    void HideBanner();
    void ShowScreenAd(Text location);
    void HideScreenAd();

    /// The next game with such a video, and the video; none when there is none. Playing it is up to who asks.
    std::optional<HXShownCreative> NextVideo(HXCrossPromoCreativeType type);

    engine::Handle<HXCrossPromoObject> crossPromoObj;

protected:
    void OnCreate() override;

private:
    struct Kind;
    enum class Purpose
    {
        Show,
        Keep,
        Replace, ///< a strip on the screen
    };
    static const Kind interstitialKind, bannerKind, screenAdKind;

    engine::Routine GetConfig(std::string address, bool initialConfig);
    void ParseCrossPromoConfig(Text text, bool initialConfig);
    void SetAfterInitialization();
    engine::Routine DownloadRedCross(std::string address);
    void ShowFirstAd();
    void ShowVideoOnStart();

    const HXShownCreative* FindCached(const Kind& kind, Text location) const;
    std::optional<HXShownCreative> Next(HXCrossPromoCreativeType type, Text location, Text lastAppId = {});
    void Cache(const Kind& kind, Text location, Text variant);
    static void CountRequest(const Kind& kind, const HXShownCreative& creative, Text variant);
    void Fetch(const Kind& kind, const HXShownCreative& creative, Purpose purpose, Text variant);
    engine::Routine DownloadCreative(const Kind* kind, HXShownCreative creative, Purpose purpose, int request);
    void Display(const Kind& kind, const HXShownCreative& creative, bool reload);
    void Fail(const Kind& kind, Text location);
    void OnEnd(const HXShownCreative& creative, engine::Event<Text> Outcomes::* outcome);
    void OnClick(const HXShownCreative& creative);
    static const Kind& KindOf(const HXShownCreative& creative);

    std::map<std::string, HXCrossPromoCampaign> campaigns;
    HXCrossPromoKeywords keywords;
    std::map<std::string, HXShownCreative> cachedTexture;
    std::unique_ptr<HXPictureRequest> firstPicture; ///< kept from the last start
    engine::DateTime lastRefreshTime;
    bool afterFirstConfig = false;
    bool isFirstInit = true;
    bool refreshAgain = false;
    int bannerRequest = 0; ///< the latest; older ones aren't wanted any more
    bool isBannerUnderWay = false;
};
