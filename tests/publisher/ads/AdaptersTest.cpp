/*
 * Runs ad providers inside a test world and compares, as short texts, what they answer and which
 * events they raise. Network creates a provider by its class name, listens to the interfaces it
 * implements and logs each event; Ask runs one operation and returns the answer together with that
 * log. One test goes through many providers without their libraries, the others feed the events of
 * a library or binding by hand. Consent is given in the constructor, before Start initialises the
 * provider.
 */
#include "engine/TestWorld.h"
#include "engine/object/World.h"
#include "publisher/ads/adapters/FANProvider.h"
#include "publisher/ads/adapters/TapjoyProvider.h"
#include "publisher/ads/adapters/TaplighProvider.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

#include <gtest/gtest.h>

namespace
{
using Text = const std::string&;

/// Logs all events of a provider, and calls each operation that it offers.
struct Network
{
    // The listeners hold this object's address, so a Network must stay where it was made and must
    // not be copied. The name has to be that of a registered type, as the result of Find is used
    // at once.
    explicit Network(const std::string& className)
        : provider(engine::World::Current().NewObject(className)->Add(*engine::Type::Find(className)))
    {
        const auto listen = [this](auto& event, const char* name) { event.Add([=, this] { told += std::string(" ") + name; }); };
        // A cast that yields null means that the provider lacks this interface, and its events are
        // simply not listened to.
        if (auto* ads = As<IAdsProvider>())
            listen(ads->AdFailEvent, "ad-fail"), listen(ads->EndOfAdEvent, "ad-end");
        if (auto* banners = As<IBannerProvider>())
            listen(banners->BannerHideEvent, "strip-gone"), listen(banners->BannerIsNotShownEvent, "strip-fail");
        if (auto* videos = As<IVideoAds>())
            listen(videos->FailWhileWathchingVideoEvent, "video-fail"), listen(videos->VideoWatchedWithSuccessEvent, "watched"),
                listen(videos->VideoWatchingCaneceledEvent, "video-left");
        if (auto* ads = As<IInterstitialTracking>())
            listen(ads->GetInterstitialRequestEvent, "ad-request"), listen(ads->InterstitialCachedSuccessfulEvent, "ad-loaded"),
                listen(ads->InterstitialDisplayEvent, "ad-seen");
        if (auto* videos = As<IVideoTracking>())
            listen(videos->GetVideoRequestEvent, "video-request"), listen(videos->VideoCachedSuccessfulEvent, "video-loaded"),
                listen(videos->VideoCachedFailEvent, "video-missing"), listen(videos->VideoDisplayEvent, "video-seen");
        if (auto* consent = As<IConsent>())
            consent->SetConsent(true);
    }
    template <class T>
    T* As() const
    {
        return dynamic_cast<T*>(provider);
    }
    void Start() { As<IProvider>()->Initialize(Hubrex::Instance()->Object(), {"a", "b", "c"}); }

    /// Calls the operation. "|" separates the events during the call from those at the end of the frame.
    std::string Ask(const std::function<bool()>& operation)
    {
        // Drops what was raised since the last call, so events from operations outside Ask don't
        // appear in the next text.
        told.clear();
        const bool answer = operation();
        told += " |";
        // Runs what the provider has put off. "yes ad-request | ad-fail" thus reads: the request
        // was raised during the call, which returned true, and the failure came at the end of the
        // frame.
        engine::World::Current().Routines().RunEndOfFrame();
        return (answer ? "yes" : "no") + told;
    }

    engine::Component* provider;
    std::string told;
};

template <class T>
std::string AskIf(Network& network, auto ask)
{
    // "-" marks an interface that isn't offered, unlike "no", which is an answer.
    T* offered = network.As<T>();
    return offered ? network.Ask([&] { return ask(*offered); }) : "-";
}
}

TEST(AdNetworks, AnswerWithoutTheirLibraries)
{
    engine::TestWorld world;
    Hubrex::StartHubrex();
    // Set before any provider is started, with each key serving as its own value.
    for (const char* id : {"fan_banner_id", "fan_interstital_id"})
        Hubrex::Instance()->platformHubrex->LocalParameters[id] = id;
    struct Case
    {
        const char* provider;
        const char* ad;
        const char* secondAd;
        const char* strip;
        const char* video;
        const char* loadedVideo;
    };
    // The columns follow the order of the calls below, and that order matters: a second ad is
    // asked of the same provider, which is why "ad-request" appears only in the first column.
    for (const Case& c : {
             Case{"TapjoyProvider", "no ad-request |", "no |", "-", "no | video-fail", "no |"},
             Case{"FANProvider", "yes ad-request | ad-fail", "yes | ad-fail", "yes |", "yes |", "yes |"},
             Case{"TaplighProvider", "no ad-request |", "no |", "-", "no |", "no video-request |"},
             Case{"SupersonicProvider", "yes |", "yes |", "yes |", "-", "-"},
             Case{"KeltoAdsProvider", "-", "-", "-", "no | video-fail", "no |"},
             Case{"HXUAProvider", "-", "-", "-", "no | video-fail", "no |"},
             Case{"AppOnboardProvider", "-", "-", "-", "yes | video-fail", "yes video-request video-loaded |"},
             Case{"DFPProvider", "-", "-", "-", "-", "-"},
             Case{"EmptyAdProvider", "yes | ad-end", "yes | ad-end", "yes |", "-", "-"},
         })
    {
        Network network(c.provider);
        network.Start();
        const auto ad = [](IAdsProvider& ads) { return ads.ShowAd("X"); };
        EXPECT_EQ(AskIf<IAdsProvider>(network, ad), c.ad) << c.provider;
        EXPECT_EQ(AskIf<IAdsProvider>(network, ad), c.secondAd) << c.provider;
        EXPECT_EQ(AskIf<IBannerProvider>(network, [](auto& strips) { return strips.ShowBanner({}); }), c.strip) << c.provider;
        const auto isThere = [](IVideoAds& videos) { return videos.IsVideoAvailable(); };
        // The result of showing is dropped; the answer is whether a video is available afterwards.
        EXPECT_EQ(AskIf<IVideoAds>(network, [&](auto& v) { return v.ShowVideoForCoin("X"), isThere(v); }), c.video) << c.provider;
        EXPECT_EQ(AskIf<IVideoAds>(network, [&](auto& v) { return v.CacheVideo("X"), isThere(v); }), c.loadedVideo) << c.provider;
    }
}

namespace
{
/// Has every kind of ad ready.
class FullLibrary : public TapjoyLibrary
{
public:
    bool IsConnected() const override { return true; }
    void RequestContent(Text placement) override
    {
        // Both events are raised within the call itself, so loading is complete before the request
        // returns.
        RequestSucceeded.Raise(placement);
        ContentReady.Raise(placement);
    }
    void ShowContent(Text placement) override { ContentShown.Raise(placement); }
    bool IsContentReady(Text) const override { return true; }
    bool IsContentAvailable(Text) const override { return true; }
};
}

TEST(AdNetworks, TapjoyShowsWhatItHasLoaded)
{
    engine::TestWorld world;
    Hubrex::StartHubrex();
    Network network("TapjoyProvider");
    TapjoyProvider& provider = *network.As<TapjoyProvider>();
    const auto library = std::make_shared<FullLibrary>();
    // Swapped in before Start, so that the provider is initialised with this library.
    provider.library = library;
    network.Start();
    const auto show = [&] { return provider.ShowAd("X"); };
    // The first call finds nothing loaded and answers no, but it sets off the request. Only the
    // second call shows the ad.
    EXPECT_EQ(network.Ask(show), "no ad-request ad-loaded |");
    EXPECT_EQ(network.Ask(show), "yes ad-seen |");
    EXPECT_EQ(network.Ask([&] { return library->ContentDismissed.Raise("ad_unit"), true; }), "yes ad-end |");

    // The library raises the same event in both rounds. The time since the video appeared decides:
    // after 0.5 s it counts as failed, after 30 s as watched. Either way the next video is loaded
    // at once.
    for (const auto& [seconds, result] : {std::pair{0.5f, "yes video-fail video-loaded |"}, {30.f, "yes watched video-loaded |"}})
    {
        provider.CacheVideo("X");
        EXPECT_EQ(network.Ask([&] { return provider.ShowVideoForCoin("X"), true; }), "yes video-seen |");
        world.Run(seconds);
        EXPECT_EQ(network.Ask([&] { return library->VideoComplete.Raise(), true; }), result) << seconds << " s";
    }
}

TEST(AdNetworks, TaplighTellsWhatItsBindingTells)
{
    engine::TestWorld world;
    Hubrex::StartHubrex();
    Network network("TaplighProvider");
    network.Start();
    TaplighProvider& provider = *network.As<TaplighProvider>();
    const auto show = [&] { return provider.ShowAd("X"); };
    // The answer is whether a video is there, so "no" beside an interstitial event says nothing
    // about that ad.
    const auto tell = [&](const engine::Event<>& event) { return network.Ask([&] { return event.Raise(), provider.IsVideoAvailable(); }); };
    // Sets off the request that the next line answers; the refusal itself is not checked here.
    network.Ask(show);
    EXPECT_EQ(tell(provider.binding->InterstitialLoadSucceeded), "no ad-loaded |");
    EXPECT_EQ(network.Ask(show), "yes |");
    EXPECT_EQ(tell(provider.binding->InterstitialClosed), "no ad-end |");
    EXPECT_EQ(tell(provider.binding->VideoLoadSucceeded), "yes video-loaded |");
    EXPECT_EQ(tell(provider.binding->VideoFinished), "yes watched |");
}
