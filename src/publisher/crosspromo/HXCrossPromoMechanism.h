#pragma once

#include "HXCrossPromoObject.h"
#include "base/util/StringUtils.h"
#include "engine/object/World.h"
#include "publisher/common/Providers.h"
#include "publisher/crosspromo/games/HXCrossPromoCampaign.h"

#include <map>

class HXPictureRequest;

/// Promotes the publisher's other games: reads their list from the server, chooses the next game, downloads its picture, and shows it or
/// caches it for later. A location is the name of a campaign; the SDK uses "DEFAULT".
class HXCrossPromoMechanism : public engine::Component, public IFirstAd
{
public:
    using Text = const std::string&;
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using App = HXCrossPromoCampaign::App;

    /// Events for the creatives of one kind. Each passes the location.
    struct Outcomes
    {
        engine::Event<Text> FinnishedEvent; ///< the player has closed or clicked it
        engine::Event<Text> FailEvent;      ///< none could be shown
        engine::Event<Text> ClickedEvent;   ///< clicked, but stays on screen
        engine::Event<Text> HideEvent;
        engine::Event<Text> CacheFinnishedEvent;
        engine::Event<Text> CacheFailEvent;
    };

    static inline engine::Event<const Dictionary&> ConfigUpdateEvent; ///< remote parameters that the list overrides
    static inline engine::Event<> InterstitialWillShowEvent;          ///< for the one at the start of the game

    HXCrossPromoMechanism();
    ~HXCrossPromoMechanism() override;
    static engine::Handle<HXCrossPromoMechanism> Instance() { return engine::World::Current().Find<HXCrossPromoMechanism>(); }

    // The list from the server
    engine::Event<> CrossPromoInitSuccessEvent;
    engine::Event<> CrossPromoAfterInitEvent; ///< the list has been read, or has failed to load
    bool IsAfterInitialization = false;
    /// Downloads the list, at once or after the current download.
    void RefreshConfig(Text address);
    static std::string Address(); ///< empty if there is none
    engine::DateTime LastRefreshTime() const { return lastRefreshTime; }

    // The first picture or video, right after the start
    std::string firstVideoAppId;
    void InitFirstAd(bool blockAllAds);
    void FirstVideoWatched() { FirstInterstitialOn = false; }

    Outcomes Interstitial;
    Outcomes Banner;
    Outcomes ScreenAd;
    engine::Event<> TouchesDisableEvent; ///< raised once for every requested interstitial, before its outcome

    bool IsCachedInterstitial(Text location) const;
    void CacheInterstitial(Text location, Text variant);
    void ShowInterstitial(Text location, bool isFirstAd = false);

    bool IsCachedBanner(Text location) const;
    void CacheBanner(Text location);
    void ShowBanner(Text location);
    void HideBanner();
    void ShowScreenAd(Text location);
    void HideScreenAd();

    /// The next game with such a video, if there is one, and the video. The caller plays it.
    std::optional<HXShownCreative> NextVideo(HXCrossPromoCreativeType type);
    /// Whether a creative that was chosen earlier may still be shown: the latest list has its game, and the player doesn't.
    bool CanShow(const HXShownCreative& creative) const;

    engine::Handle<HXCrossPromoObject> crossPromoObj;

protected:
    void OnCreate() override;

private:
    struct Kind;
    enum class Purpose
    {
        Show,
        Keep,
        Replace, ///< the banner on screen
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
    std::unique_ptr<HXPictureRequest> firstPicture; ///< saved at an earlier start
    engine::DateTime lastRefreshTime;
    bool afterFirstConfig = false;
    bool isFirstInit = true;
    bool refreshAgain = false;
    int bannerRequest = 0; ///< number of the latest request; older ones are ignored
    bool isBannerUnderWay = false;
};
