#include "HubrexSocial.h"

#include "engine/data/Text.h"
#include "publisher/sdk/facade/Hubrex.h"

bool HubrexSocial::CanShowRateThisApp()
{
    return Hubrex::IsHubrexReady() && Hubrex::GetRemoteParameter("HX_RATE_ME_DISABLE") != "TRUE" && !Hubrex::IsInReview();
}

void HubrexSocial::ShowRateThisApp() { DisplayAppReviewPage(Hubrex::GetLocalParameter("appId")); }

bool HubrexSocial::DisplayGameCenterIcon() { return engine::Upper(Hubrex::GetRemoteParameter("HIDE_GAMECENTER_ICON")) != "TRUE"; }
std::string HubrexSocial::FacebookDeepLinkingMessage() { return To(&SocialServices::TakeDeepLink); }
