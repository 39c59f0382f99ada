/*
 * Holds the facade functions that consult the configuration, and the one that takes a waiting deep
 * link.
 */
#include "HubrexSocial.h"

#include "engine/data/Text.h"
#include "publisher/common/HubrexBase.h"

bool HubrexSocial::CanShowRateThisApp()
{
    // The parameter is read only after IsHubrexReady succeeds.
    return HubrexBase::IsHubrexReady() && HubrexBase::GetRemoteParameter("HX_RATE_ME_DISABLE") != "TRUE" && !HubrexBase::IsInReview();
}

void HubrexSocial::ShowRateThisApp() { DisplayAppReviewPage(HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId)); }

// Upper makes "true" count as well.
bool HubrexSocial::DisplayGameCenterIcon() { return engine::Upper(HubrexBase::GetRemoteParameter("HIDE_GAMECENTER_ICON")) != "TRUE"; }
std::string HubrexSocial::FacebookDeepLinkingMessage() { return To(&SocialServices::TakeDeepLink); }
