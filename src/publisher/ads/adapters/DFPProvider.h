#pragma once

#include "ProviderBase.h"

/// Keeps the ids of the ad manager's network, and offers nothing.
class DFPProvider : public ProviderBase
{
public:
    std::string bannerId;
    std::string interstitialId;
    std::string rewardedId;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
};
