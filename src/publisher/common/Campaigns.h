#pragma once

#include "base/util/StringUtils.h"

/// Device properties that the campaign rules check.
struct CampaignDevice
{
    int memoryMb = 0;
    std::string typeText; ///< the platform's name for it
    std::string typeName; ///< the SDK's name for it
    std::string localization;
};

/// The next configuration file, as named by the current one.
struct Campaign
{
    std::string name;
    bool isAddress = false; ///< otherwise a file in the folder of campaigns
};

/// Chooses the configuration's campaign for this device: by tier first, then by memory, device type and location. None if the chain of
/// files ends here.
std::optional<Campaign> ChooseCampaign(const HX::Utils::StringUtils::Dictionary& config, const CampaignDevice& device);
