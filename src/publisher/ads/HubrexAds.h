#pragma once

#include "AdServices.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "publisher/common/PlatformCalls.h"

/// Variants with a fixed name.
enum class AdVariant
{
    standard,
    background,
    main_menu,
};
inline void Describe(engine::Names<AdVariant>& names) { names.Add<AdVariant::standard, AdVariant::background, AdVariant::main_menu>(); }

/// The facade's operations for ads. A variant names a sequence of the configuration.
class HubrexAds : protected PlatformCalls
{
public:
    using Text = AdServices::Text;

    // Full-screen ads; every show ends with EndOfAdEvent or AdFailEvent.
    static void ShowAdIfPossible() { To(&AdServices::ShowAdIfPossible); }
    static void ShowAdWithVariant(Text variant, bool /*alwaysShow*/ = false) { To(&AdServices::ShowAdWithVariant, engine::Upper(variant)); }
    static void ShowAdWithVariant(AdVariant variant) { ShowAdWithVariant(engine::NameOf(variant)); }
    static bool IsAdCached(Text variant) { return To(&AdServices::IsAdCached, variant); }
    static void CacheAdWithVariant(Text variant) { To(&AdServices::CacheAdWithVariant, variant); }
    static void ShowCachedAdWithVariant(Text variant) { To(&AdServices::ShowCachedAdWithVariant, variant); }
    static bool IsAdVisible() { return To(&AdServices::IsAdVisible); }
    static void BlockAllAds() { To(&AdServices::BlockAllAds); }
    static void UnlockAllAds() { To(&AdServices::UnlockAllAds); }
    static void ShowMoreGames() { To(&AdServices::ShowMoreGames); }

    // Banners
    static void ShowBanner(BannerPosition position = BannerPosition::bottom_center) { ShowBannerWithVariant("DEFAULT", position); }
    static void ShowBannerWithVariant(Text variant, BannerPosition position = BannerPosition::bottom_center)
    {
        To(&AdServices::ShowBannerWithVariant, variant, position);
    }
    static void HideBanner() { To(&AdServices::HideBanner); }
    static bool IsBannerVisible() { return To(&AdServices::IsBannerVisible); }

    // Rewarded videos and offer walls
    static bool IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching)
    {
        return To(&AdServices::IsAnyVideoAdAvaileable, variant, isVideoCaching);
    }
    static void ShowVideoForCoin(Text variant, bool /*ignoreBlockAllAds*/ = false) { To(&AdServices::ShowVideoForCoin, variant); }
    static void CacheVideo(Text variant) { To(&AdServices::CacheVideo, variant); }
    static void ShowOfferWall(Text variant) { To(&AdServices::ShowOfferWall, variant); }
    static void GetOfferWallPoints(Text variant) { To(&AdServices::GetOfferWallPoints, variant); }

    /// Starts the providers that the local key `initialize_providers_manually` holds back; without that key it does nothing.
    static void InitProvidersManually() { To(&AdServices::InitProvidersManually); }

    /// Whether an ad may appear when the player returns to the game. Saved in the preferences.
    static bool IsBackgroundAdActive() { return engine::Preferences().Int(backgroundAdActive, 1) == 1; }
    static void SetBackgroundAdActive(bool active) { engine::Preferences().SetInt(backgroundAdActive, active); }

private:
    static constexpr const char* backgroundAdActive = "HX_BACKGROUND_AD_ACTIVE";
};
