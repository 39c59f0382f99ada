#pragma once

#include "engine/object/EnumNames.h"

#include <string>
#include <vector>

enum class HXProviderPriority
{
    on_start,
    on_idle,
    on_demand, ///< when its tag is first requested
    never,
};
void Describe(engine::Names<HXProviderPriority>& names);

enum class HXProviderType
{
    utility = 1,
    ad,
    mix,
};
void Describe(engine::Names<HXProviderType>& names);

/// Record of an ad network or service, known before it is started.
struct HXProvider
{
    std::string tag;
    std::string providerName; ///< readable name
    std::string className;
    HXProviderPriority priority = HXProviderPriority::on_idle;
    HXProviderType type = HXProviderType::ad;
    std::vector<std::string> keys;           ///< names of the parameters that it needs
    std::vector<std::string> alternativeTag; ///< other tags of the same provider
    bool useInMediation = false;

    // Set at run time
    bool enableAds = true;
    bool enableVideo = true;
    bool enableBanners = true;
    bool waitForInit = false; ///< has been queued for its start; only on_start providers are queued again

    bool operator==(const HXProvider&) const = default;
};
