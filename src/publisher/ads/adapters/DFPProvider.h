#pragma once

#include "ProviderBase.h"

/// Stores the ad manager's ids but offers no ads.
class DFPProvider : public ProviderBase
{
public:
    std::string bannerId;
    std::string interstitialId;
    std::string rewardedId;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
};
