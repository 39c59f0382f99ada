#pragma once

#include <string>
#include <vector>

enum class HXProviderType
{
    utility = 1,
    ad,
    mix,
};

/// What is known of an ad network or service before it is started.
struct HXProvider
{
    std::string tag;
    std::string className;
    HXProviderType type = HXProviderType::utility;
    std::vector<std::string> keys; ///< names of the parameters that it needs
    bool useInMediation = false;
    bool enableAds = true;
    bool enableVideo = true;
    bool enableBanners = true;
};
