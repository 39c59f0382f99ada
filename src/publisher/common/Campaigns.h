#pragma once

#include "base/util/StringUtils.h"

/// What campaign rules ask about the device.
struct CampaignDevice
{
    int memoryMb = 0;
    std::string typeText; ///< the platform's own
    std::string typeName; ///< as the SDK calls it
    std::string localization;
};

/// A further configuration file that one names.
struct Campaign
{
    std::string name;
    bool isAddress = false; ///< else a file in the folder of campaigns
};

/// The campaign that this configuration has for the device. The tier counts first, then the memory, the device's type and
/// the location. None: the chain of files ends here.
std::optional<Campaign> ChooseCampaign(const HX::Utils::StringUtils::Dictionary& config, const CampaignDevice& device);
