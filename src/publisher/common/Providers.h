#pragma once

#include "engine/object/EnumNames.h"
#include "engine/object/Event.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// Interfaces of ad networks and other services. A provider is a component that implements IProvider and one interface for each service it
/// offers, so callers don't need its class. Where a request returns a bool, false means that nothing happened and no event follows. A
/// variant names the ad sequence that the request comes from.
class IProvider
{
public:
    virtual ~IProvider() = default;
    /// `ids` are the values of the parameters that the provider's record names. Returns at once; events come later.
    virtual void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) = 0;

    bool IsProviderEnable = true; ///< for full-screen ads and offer walls
    bool TracksItself = false;    ///< reports its ads to HXAdTracker itself, so no other code may
    std::string PluginVersion;
    engine::Event<> FalseBackFromBackgroundEvent; ///< the next return to the game comes from an ad and doesn't count
};

/// Full-screen ads, and a window with the publisher's other games.
class IAdsProvider
{
public:
    virtual ~IAdsProvider() = default;
    /// True if an ad is being shown: EndOfAdEvent or AdFailEvent follows.
    virtual bool ShowAd(const std::string& variant) = 0;
    virtual bool ShowMoreGames(const std::string& variant) = 0;

    bool IsAdShowed = false;
    engine::Event<> AdFailEvent;
    engine::Event<> EndOfAdEvent;
    engine::Event<> EndOfMoreGamesEvent;
};

/// Full-screen ads that can be preloaded.
class ICachedInterstitial
{
public:
    virtual ~ICachedInterstitial() = default;
    virtual void CacheInterstitial(const std::string& variant) = 0;
    virtual bool IsInterstitialCached() = 0;
};

class ILocationAdsProvider
{
public:
    virtual ~ILocationAdsProvider() = default;
    virtual bool ShowAdWithLocation(const std::string& location) = 0;
    virtual bool ShowMoreGamesWithLocation(const std::string& location) = 0;
};

class IKillShowedAd
{
public:
    virtual ~IKillShowedAd() = default;
    virtual void KillShowedAd() = 0;
};

enum class BannerPosition
{
    bottom_left,
    bottom_center,
    bottom_right,
    up_left,
    up_center,
    up_right,
};

class IBannerProvider
{
public:
    virtual ~IBannerProvider() = default;
    virtual bool ShowBanner(BannerPosition position) = 0;
    virtual bool HideBanner() = 0;

    bool IsBannerShowed = false;
    bool IsBannerEnable = true;
    engine::Event<const std::string&> ClickOnBannerEvent; ///< the provider's name
    engine::Event<> BannerHideEvent;                      ///< the banner has left the screen, on request or by itself
    engine::Event<> BannerIsNotShownEvent;
};

class ILocationBannersProvider
{
public:
    virtual ~ILocationBannersProvider() = default;
    virtual bool ShowBannerWithLocation(const std::string& location, BannerPosition position) = 0;
};

/// Ads that share their place with others. Percentages are from 0 to 1.
class IPercentageAds
{
public:
    virtual ~IPercentageAds() = default;
    virtual bool ShowPercentageBanner(float percentage, BannerPosition position) = 0;
    virtual bool ShowPercentageAd(float percentage) = 0;
    virtual bool ShowPercentageMoreGames(float percentage) = 0;
};

enum class HXVideoAvailability
{
    instant,
    after_cache,
    impossible_to_verify, ///< never asked for a video
};

/// Rewarded videos. Each ShowVideoForCoin ends with exactly one of the three events.
class IVideoAds
{
public:
    virtual ~IVideoAds() = default;
    virtual HXVideoAvailability Availability() const = 0;
    virtual bool IsVideoAvailable() = 0;
    virtual void CacheVideo(const std::string& variant) = 0;
    virtual void ShowVideoForCoin(const std::string& variant) = 0;

    bool IsVideoEnable = true;
    engine::Event<int> VideoWatchedWithSuccessEvent; ///< the network's reward, in points
    engine::Event<> FailWhileWathchingVideoEvent;
    engine::Event<> VideoWatchingCaneceledEvent;
};

/// Videos by named placement.
class IVideoLocation
{
public:
    virtual ~IVideoLocation() = default;
    virtual bool IsVideoAvailable(const std::string& placement) = 0;
    virtual void CacheVideo(const std::string& variant, const std::string& placement) = 0;
    virtual void ShowVideoForCoin(const std::string& variant, const std::string& placement) = 0;
};

class IManyPlacementsVideo
{
public:
    virtual ~IManyPlacementsVideo() = default;
    virtual bool AreAllPlacementCached() = 0;
};

/// Lists of tasks that earn points. Each GetOfferWallPoints is answered by exactly one of the last two events.
class IOfferWallProvider
{
public:
    virtual ~IOfferWallProvider() = default;
    virtual void ShowOfferWall() = 0;
    virtual void GetOfferWallPoints() = 0;

    engine::Event<> EndOfOfferWallEvent;
    engine::Event<> OfferwallDisplayEvent;
    engine::Event<> FailWhileOfferWallEvent;
    engine::Event<int> EarnOfferWallRewardEvent;
    engine::Event<int, const std::string&> GetOfferWallPointsEvent; ///< points, tag
    engine::Event<> FailToGetOfferWallPointsEvent;
};

/// A provider that may cover the screen, during which no touch should reach the game.
class ITouchesDisablingPossible
{
public:
    virtual ~ITouchesDisablingPossible() = default;
    engine::Event<> TouchesEnableEvent;
    engine::Event<> TouchesDisableEvent;
};

// Events for the ad tracker. The first text is the provider's tag, the second one the variant.

class IInterstitialTracking
{
public:
    virtual ~IInterstitialTracking() = default;
    engine::Event<const std::string&, const std::string&> GetInterstitialRequestEvent;
    engine::Event<const std::string&> InterstitialCachedSuccessfulEvent;
    engine::Event<const std::string&> InterstitialCachedFailEvent;
    engine::Event<const std::string&> InterstitialClickedEvent;
    engine::Event<const std::string&> InterstitialDisplayEvent;
};

class IVideoTracking
{
public:
    virtual ~IVideoTracking() = default;
    engine::Event<const std::string&, const std::string&> GetVideoRequestEvent;
    engine::Event<const std::string&> VideoCachedSuccessfulEvent;
    engine::Event<const std::string&> VideoCachedFailEvent;
    engine::Event<const std::string&> VideoClickEvent;
    engine::Event<const std::string&> VideoDisplayEvent;
};

/// The publisher's own ad that appears by itself, right after the start.
class IFirstAd
{
public:
    virtual ~IFirstAd() = default;
    bool FirstInterstitialOn = false;
    bool CancelFail = false; ///< the first ad has failed, which isn't to be reported
};

/// Receives the player's consent: once before the provider starts, then with every change.
class IConsent
{
public:
    virtual ~IConsent() = default;
    virtual void SetConsent(bool given) = 0;
    virtual void ChangeConsent(bool given) = 0;
};

/// A provider that can also be started for its statistics only.
class IProviderTracking
{
public:
    virtual ~IProviderTracking() = default;
    virtual void InitializeTracking(engine::SceneObject& parent, const std::vector<std::string>& ids) = 0;
};
