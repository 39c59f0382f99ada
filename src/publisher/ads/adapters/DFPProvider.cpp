/*
 * Runs the base initialization first, then keeps ids 0, 1 and 2 as the banner, interstitial and
 * rewarded ids.
 */
#include "DFPProvider.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<DFPProvider> registered;
}

void DFPProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    TXLogger::Info("START DFP(AdX) INITIALIZE");
    ProviderBase::Initialize(parent, ids);
    bannerId = Id(0);
    interstitialId = Id(1);
    rewardedId = Id(2);
    TXLogger::Info("STOP DFP(AdX) INITIALIZE");
}
