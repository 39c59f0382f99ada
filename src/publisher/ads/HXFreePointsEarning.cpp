/*
 * Connects providers of videos and offer walls to the game's own events. Video results pass
 * through Answer, which restores the banner before the game hears of them. Offer wall points are
 * gathered in rounds: GetOfferWallPoints picks the walls, Ask blocks the semaphore once for each,
 * and every answer or failure unblocks it once until FinishPoints reports the total. Providers
 * missing at that time are remembered by tag and asked from AddNewProvider.
 */
#include "HXFreePointsEarning.h"

#include "AdServices.h"
#include "HXBannersMechanism.h"
#include "HXProvidersManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/common/HubrexBase.h"

using TXSDK::Utils::TXLogger;

void HXFreePointsEarning::OnCreate()
{
    ads = FindAbove<AdServices>();
    On(PlatformBase::ConfigurationWasChangedEvent, &HXFreePointsEarning::SetConfiguration);
}

void HXFreePointsEarning::SetConfiguration()
{
    // Text that is no number gives 3, the lowest value that still lets IsAnyVideoAdAvailable
    // preload; 2 turns preloading off.
    maxCachedAllowed = engine::ParseInt(HubrexBase::GetRemoteParameter("HX_MAX_VID_CACH")).value_or(defaultCached);
}

void HXFreePointsEarning::AddNewProvider(const std::string& tag, IProvider& provider)
{
    if (IVideoAds* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        On(videos->VideoWatchedWithSuccessEvent, [this](int points) {
            TXLogger::Info("OnVideoWatchSuccess");
            Answer(HubrexEvents::VideoWatchedWithSuccessEvent, points);
        });
        On(videos->VideoWatchingCaneceledEvent, [this] {
            TXLogger::Info("OnVideoWatchCancel");
            Answer(HubrexEvents::VideoWatchingCancelledEvent);
        });
        On(videos->FailWhileWathchingVideoEvent, [this] {
            TXLogger::Info("OnVideoWatchFail");
            Answer(HubrexEvents::FailWhileWathchingVideoEvent);
        });
    }
    if (IOfferWallProvider* walls = dynamic_cast<IOfferWallProvider*>(&provider))
    {
        On(walls->OfferwallDisplayEvent, [this] {
            // Taking the ad out of the field counts it once for each request, even if the display
            // event is repeated.
            if (const std::shared_ptr<Ad> shown = std::exchange(actualOfferwall, {}))
                shown->AdShowed();
            isDisplayed = true;
        });
        On(walls->EndOfOfferWallEvent, [this] { isDisplayed = false; });
        On(walls->FailWhileOfferWallEvent, &HXFreePointsEarning::OnOfferWallFail);
        On(walls->EarnOfferWallRewardEvent, [](int points) { HubrexEvents::EarnPointsByOfferWallEvent.Raise(points); });
        On(walls->GetOfferWallPointsEvent, &HXFreePointsEarning::OnGetOfferWallPoints);
        On(walls->FailToGetOfferWallPointsEvent, &HXFreePointsEarning::OnFailToGetOfferWallPoints);
        // A tag is in the set if GetOfferWallPoints wanted this provider before it was there.
        // Erasing it makes sure that the late question is put once.
        if (unaskedWalls.erase(tag))
            Ask({walls});
    }
}

// Videos

bool HXFreePointsEarning::IsAnyVideoAdAvailable(const std::string& variant, bool isCaching)
{
    AdSequences::Table& sequences = ads->sequences.videoAds;
    const auto own = sequences.find(variant);
    const auto found = own != sequences.end() ? own : sequences.find("default");
    if (found == sequences.end())
    {
        TXLogger::Info("SEQUENCE " + variant + " DONT EXIST");
        return false;
    }
    found->second.SortByPriorities();
    bool isAny = false;
    int cached = 0;
    for (int i = 0; i < found->second.Count(); ++i)
    {
        Ad& ad = *found->second.Item(i);
        IVideoAds* provider = UsableVideo(ad);
        if (!provider)
            continue;
        TXLogger::Info("VIDEO " + ad.Name + " Is Available: True");
        // Without caching the first usable provider settles the answer; with caching the loop goes
        // on, to reach the others that could preload.
        if (!isCaching)
            return true;
        isAny = true;
        // CacheVideo adds 1 only if it sent a request. With a limit of 3 and five providers ready
        // to preload, the first three are asked and the other two just skipped.
        if (maxCachedAllowed >= 3 && cached < maxCachedAllowed)
            cached += CacheVideo(variant, ad, *provider);
    }
    return isAny;
}

IVideoAds* HXFreePointsEarning::UsableVideo(Ad& ad)
{
    IVideoAds* provider = dynamic_cast<IVideoAds*>((*ads->providers)[ad.Name].Get());
    // An ad that has reached its limit is treated like a missing provider. Of the availability
    // values only impossible_to_verify excludes one, so a usable provider need not have a video
    // ready.
    const bool isUsable =
        provider && provider->IsVideoEnable && !ad.LimitReached() && provider->Availability() != HXVideoAvailability::impossible_to_verify;
    return isUsable ? provider : nullptr;
}

bool HXFreePointsEarning::CacheVideo(const std::string& variant, const Ad& ad, IVideoAds& provider)
{
    IManyPlacementsVideo* places = dynamic_cast<IManyPlacementsVideo*>(&provider);
    if (!places || HubrexBase::GetGameState() == HXGameState::gameplay || places->AreAllPlacementCached())
        return false;
    // Nothing here follows the end of the preloading, so the tracked activity is closed after 2
    // seconds whatever the result.
    ads->NoteActivity(HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::cache_video, ad.Name), 2);
    IVideoLocation* locations = ad.Location.empty() ? nullptr : dynamic_cast<IVideoLocation*>(&provider);
    locations ? locations->CacheVideo(variant, ad.Location) : provider.CacheVideo(variant);
    return true;
}

void HXFreePointsEarning::ShowVideoForCoin(const std::string&) { Answer(HubrexEvents::VideoWatchedWithSuccessEvent, 0); }

/// Before raising the event, brings back a banner that was hidden for the video.
void HXFreePointsEarning::Answer(const engine::Event<int>& result, int points)
{
    ads->banners->BannerCanBeShowed();
    result.Raise(points);
}

void HXFreePointsEarning::Answer(const engine::Event<>& result)
{
    ads->banners->BannerCanBeShowed();
    result.Raise();
}

// Offer walls

IOfferWallProvider* HXFreePointsEarning::UsableWall(const Ad& ad)
{
    const engine::Handle<IProvider> provider = (*ads->providers)[ad.Name];
    return provider && provider->IsProviderEnable ? dynamic_cast<IOfferWallProvider*>(provider.Get()) : nullptr;
}

void HXFreePointsEarning::ShowOfferWall(const std::string& variant)
{
    AdSequences::Table& sequences = ads->sequences.offerWalls;
    const auto found = sequences.find(variant);
    IOfferWallProvider* wall = nullptr;
    // The test also stores the wall it looked at. An unusable entry sets it back to null, so after
    // the search wall is set only if an entry was accepted.
    if (found != sequences.end())
        actualOfferwall = found->second.GetNextThat([&](const std::shared_ptr<Ad>& ad) { return (wall = UsableWall(*ad)); });
    if (wall)
        return wall->ShowOfferWall();
    TXLogger::Info("SEQUENCE " + variant + (found == sequences.end() ? " DONT EXIST" : " HAVE 0 OFFER WALLS"));
    HubrexEvents::FailWhileShowingOfferWallEvent.Raise();
}

void HXFreePointsEarning::OnOfferWallFail()
{
    isDisplayed = false;
    // Forgotten here so that a later display event can't count the failed ad as shown.
    actualOfferwall = {};
    HubrexEvents::FailWhileShowingOfferWallEvent.Raise();
}

void HXFreePointsEarning::GetOfferWallPoints(const std::string& variant)
{
    // A new request starts a new count and no longer waits for answers to an earlier one.
    offerWallGetPointHXSemafor = HXSemafor();
    std::vector<IOfferWallProvider*> asked;
    AdSequences::Table& sequences = ads->sequences.offerWalls;
    if (const auto found = sequences.find(variant); found != sequences.end())
        for (int i = 0; i < found->second.Count(); ++i)
        {
            // One GetNextAd for each entry takes the queue round once, so every wall of the
            // sequence gets its turn.
            const std::shared_ptr<Ad> ad = found->second.GetNextAd();
            if (IOfferWallProvider* wall = UsableWall(*ad))
                asked.push_back(wall);
            else if (!ads->providers->ContainsKey(ad->Name))
                unaskedWalls.insert(ad->Name);
        }
    else
        TXLogger::Info("SEQUENCE " + variant + " DONT EXIST");
    Ask(asked);
    if (asked.empty())
        HubrexEvents::FailToGetOfferWallPointsEvent.Raise();
}

void HXFreePointsEarning::Ask(const std::vector<IOfferWallProvider*>& walls)
{
    // The total is reset only if no answers are due. A provider that starts during a round
    // therefore adds to the same sum.
    if (!offerWallGetPointHXSemafor.IsBlocked())
        offerWallGetPoints = noPoints;
    for (std::size_t i = 0; i < walls.size(); ++i)
        offerWallGetPointHXSemafor.Block(); // block for all of them first, since one may answer at once
    for (IOfferWallProvider* wall : walls)
        wall->GetOfferWallPoints();
}

void HXFreePointsEarning::OnGetOfferWallPoints(int points, const std::string& tag)
{
    HubrexEvents::GetOfferWallPointsEvent.Raise(points, tag);
    if (offerWallGetPointHXSemafor.IsBlocked())
    {
        // The total starts at -1, so it is raised to 0 before adding: answers of 50 and 30 give
        // 80, not 79. An answer of 0 points also moves it off -1 and so counts as a success.
        offerWallGetPoints = std::max(offerWallGetPoints, 0) + points;
        FinishPoints();
    }
}

void HXFreePointsEarning::OnFailToGetOfferWallPoints()
{
    // A failure that arrives outside a round has nothing to release.
    if (offerWallGetPointHXSemafor.IsBlocked())
        FinishPoints();
}

void HXFreePointsEarning::FinishPoints()
{
    offerWallGetPointHXSemafor.Unblock();
    // If three walls answer 50, failure and 30, the first two calls stop here and the third
    // reports 80. If all three fail, the total is still -1 and the failure event is raised.
    if (offerWallGetPointHXSemafor.IsBlocked())
        return;
    if (offerWallGetPoints == noPoints)
        HubrexEvents::FailToGetOfferWallPointsEvent.Raise();
    else
        HubrexEvents::GetAllOfferWallPointsEvent.Raise(offerWallGetPoints);
}
