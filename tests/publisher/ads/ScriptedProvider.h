/*
 * Lets tests run the ad SDK with networks that do what they are told. AdWorld starts the SDK and
 * applies a configuration; ScriptedProvider::Make then puts a provider into its registry, so an
 * AdWorld has to exist first. Calls to a provider and the SDK's own events end up in the one AdLog
 * of the current world, in the order they happen.
 */
#pragma once

#include "engine/TestWorld.h"
#include "engine/data/Number.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/ads/adapters/ProviderBase.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

/// A log of events: "12.0 TJ shows GAME_START".
struct AdLog
{
    std::string text;

    static AdLog& Current() { return engine::World::Current().Get<AdLog>(); }
    static void Add(const std::string& line) { Current().text += engine::ToText(engine::GameTime().RealNow(), 1) + " " + line + "\n"; }
    /// Everything logged since the last call.
    static std::string Take() { return std::exchange(Current().text, {}); }
};

/// An ad network that answers as the test says, and logs its calls.
class ScriptedProvider :
    public ProviderBase,
    public IAdsProvider,
    public ICachedInterstitial,
    public IBannerProvider,
    public IOfferWallProvider
{
public:
    std::string tag;
    bool shows = true;
    bool isCached = true;
    bool hasBanner = true;

    static engine::Handle<ScriptedProvider> Make(const std::string& tag, bool shows = true)
    {
        const engine::Handle<AdServices> ads = Hubrex::Instance()->platformHubrex->ads;
        const engine::Handle<ScriptedProvider> provider = engine::World::Current().New<ScriptedProvider>(tag, &ads->Object());
        // Set before Add, since the provider can be asked before Make returns, and the log then
        // already needs the tag.
        provider->tag = tag;
        provider->shows = shows;
        ads->providers->ExcludeProvider(tag); // may replace a real provider, such as the one for the publisher's other games
        ads->providers->Add(tag, provider);
        return provider;
    }

    float failsAfter = 0; ///< seconds; 0: never

    bool ShowAd(const std::string& variant) override
    {
        // The failure is scheduled before the answer is given, so it comes after a refusal as
        // well.
        if (failsAfter > 0)
            After(failsAfter, [this] { AdFailEvent.Raise(); });
        return IsAdShowed = Note(shows ? "shows" : "refuses", variant, shows);
    }
    bool ShowMoreGames(const std::string& variant) override { return Note("shows more games", variant, shows); }
    // Leaves isCached alone, so a provider made to be empty stays so however often it loads.
    void CacheInterstitial(const std::string& variant) override { Note("loads", variant, true); }
    bool IsInterstitialCached() override { return isCached; }
    bool ShowBanner(BannerPosition) override { return Note(hasBanner ? "has a strip" : "has no strip", "", hasBanner); }
    bool HideBanner() override
    {
        Note("hides its strip", "", true);
        BannerHideEvent.Raise();
        return true;
    }
    void ShowOfferWall() override { Note("opens its wall", "", true); }
    // The answer is left to the test, which raises one of the two events for points.
    void GetOfferWallPoints() override { Note("counts", "", true); }

private:
    bool Note(const std::string& what, const std::string& variant, bool answer) const
    {
        AdLog::Add(tag + " " + what + (variant.empty() ? "" : " " + variant));
        return answer;
    }
};

/// The SDK with this configuration, and a log of its events.
class AdWorld : public engine::TestWorld
{
public:
    explicit AdWorld(const Hubrex::Dictionary& config)
    {
        Hubrex::StartHubrex();
        // Frames of length 0 keep the game clock still, so the log starts at 0.5 however long the
        // wait was.
        while (!Hubrex::IsHubrexReady()) // no server answers, which takes some real time to notice
            Frame(0);
        Run(0.5f);
        Hubrex::Instance()->platformHubrex->UpdateConfiguration(config);
        // Keeps the pointer alone, so the text has to outlive the subscription, as a literal does.
        const auto note = [](const char* line) { return [=] { AdLog::Add(line); }; };
        subscriptions.push_back({&HubrexEvents::EndOfAdEvent, HubrexEvents::EndOfAdEvent.Add(note("the ad ended"))});
        subscriptions.push_back({&HubrexEvents::AdFailEvent, HubrexEvents::AdFailEvent.Add(note("no ad"))});
        subscriptions.push_back(
            {&HubrexEvents::FailToGetOfferWallPointsEvent, HubrexEvents::FailToGetOfferWallPointsEvent.Add(note("no points"))});
        points = HubrexEvents::GetAllOfferWallPointsEvent.Add([](int sum) { AdLog::Add(engine::ToText(sum) + " points"); });
    }
    // The events don't belong to this world and outlive it. A handler left behind would log the
    // next world's events a second time.
    ~AdWorld()
    {
        for (const auto& [event, subscription] : subscriptions)
            event->Remove(subscription);
        HubrexEvents::GetAllOfferWallPointsEvent.Remove(points);
    }

private:
    // Events without arguments share this list; the one for points carries a sum and needs its own
    // field.
    std::vector<std::pair<engine::Event<>*, engine::Subscription>> subscriptions;
    engine::Subscription points;
};
