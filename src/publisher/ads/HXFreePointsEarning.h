#pragma once

#include "Ad.h"
#include "HXSemafor.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <set>

class AdServices;
class AdSequenceReader;

/// What earns the player something: rewarded videos and offer walls. Here every video counts as watched at once, and nothing
/// is shown.
class HXFreePointsEarning : public engine::Component
{
public:
    /// Answers the events of a provider.
    void AddNewProvider(const std::string& tag, IProvider& provider);

    /// Some provider has one, or may have. With caching, those with several places load more.
    bool IsAnyVideoAdAvailable(const std::string& variant, bool isCaching);
    void ShowVideoForCoin(const std::string& variant);

    void ShowOfferWall(const std::string& variant);
    /// Asks all providers of the sequence; the sum comes when the last one has answered. Those that are yet to start are asked then.
    void GetOfferWallPoints(const std::string& variant);

    bool IsDisplayed() const { return isDisplayed; } ///< an offer wall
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
    std::shared_ptr<Ad> actualVideo;      ///< none is ever shown
    std::shared_ptr<Ad> actualOfferwall;  ///< asked for, not yet on the screen
    HXSemafor offerWallGetPointHXSemafor; ///< answers that are still to come
    int offerWallGetPoints = noPoints;
    std::set<std::string> unaskedWalls;   ///< tags
    int maxCachedAllowed = defaultCached; ///< by one question; below 3 there is no caching

    static constexpr int noPoints = -1; ///< nobody has answered yet
    static constexpr int defaultCached = 3;
};
