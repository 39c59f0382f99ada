#pragma once

#include "Ad.h"
#include "HXSemafor.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <set>

class AdServices;
class AdSequenceReader;

/// Rewarded videos and offer walls. No video is ever shown here: each counts as watched at once.
class HXFreePointsEarning : public engine::Component
{
public:
    /// Subscribes to the provider's events.
    void AddNewProvider(const std::string& tag, IProvider& provider);

    /// Whether a provider has a video, or may have one. With isCaching, providers with several placements also preload videos.
    bool IsAnyVideoAdAvailable(const std::string& variant, bool isCaching);
    void ShowVideoForCoin(const std::string& variant);

    void ShowOfferWall(const std::string& variant);
    /// Asks all providers of the sequence and reports the sum after the last answer. Providers that haven't started yet are asked when they
    /// do.
    void GetOfferWallPoints(const std::string& variant);

    bool IsDisplayed() const { return isDisplayed; } ///< an offer wall is open
    const std::shared_ptr<Ad>& GetActualVideo() const { return actualVideo; }

protected:
    void OnCreate() override;

private:
    void SetConfiguration();
    IVideoAds* UsableVideo(Ad& ad);
    bool CacheVideo(const std::string& variant, const Ad& ad, IVideoAds& provider);
    IOfferWallProvider* UsableWall(const Ad& ad);

    void Answer(const engine::Event<int>& result, int points);
    void Answer(const engine::Event<>& result);
    void Ask(const std::vector<IOfferWallProvider*>& walls);
    void OnOfferWallFail();
    void OnGetOfferWallPoints(int points, const std::string& tag);
    void OnFailToGetOfferWallPoints();
    void FinishPoints();

    engine::Handle<AdServices> ads;
    bool isDisplayed = false;
    std::shared_ptr<Ad> actualVideo;      ///< always null: no video is ever shown
    std::shared_ptr<Ad> actualOfferwall;  ///< requested, not yet on screen
    HXSemafor offerWallGetPointHXSemafor; ///< counts the answers still to come
    int offerWallGetPoints = noPoints;
    std::set<std::string> unaskedWalls;   ///< tags of providers that haven't started yet
    int maxCachedAllowed = defaultCached; ///< most videos preloaded by one call; below 3: none

    static constexpr int noPoints = -1; ///< no provider has sent any yet
    static constexpr int defaultCached = 3;
};
