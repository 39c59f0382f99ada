/*
 * Registers the provider and takes its banner, interstitial and rewarded ids by position, in that
 * order.
 */
#include "DFPProvider.h"

namespace
{
const engine::Registered<DFPProvider> registered;
}

void DFPProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    ProviderBase::Initialize(parent, ids);
    bannerId = Id(0);
    interstitialId = Id(1);
    rewardedId = Id(2);
}
