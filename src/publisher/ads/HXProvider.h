#pragma once

#include "engine/object/EnumNames.h"

#include <string>
#include <vector>

enum class HXProviderPriority
{
    on_start,
    on_idle,
    on_demand, ///< when somebody first asks for its tag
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

/// What is known of an ad network or service before it is started.
struct HXProvider
{
    std::string tag;
    std::string providerName; ///< for people
    std::string className;
    HXProviderPriority priority = HXProviderPriority::on_idle;
    HXProviderType type = HXProviderType::ad;
    std::vector<std::string> keys;           ///< names of the parameters that it needs
    std::vector<std::string> alternativeTag; ///< it also answers to these
    bool useInMediation = false;

    // set while the program runs
    bool enableAds = true;
    bool enableVideo = true;
    bool enableBanners = true;
    bool waitForInit = false; ///< was in line once; that happens no second time

    bool operator==(const HXProvider&) const = default;
};
