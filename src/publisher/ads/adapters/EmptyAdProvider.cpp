/*
 * Schedules the end of an ad and the hiding of a banner with RaiseLater, so the caller gets true
 * first.
 */
#include "EmptyAdProvider.h"

#include "base/util/TXLogger.h"

namespace
{
const engine::Registered<EmptyAdProvider> registered;
}

bool EmptyAdProvider::ShowAd(const std::string&)
{
    TXSDK::Utils::TXLogger::Info("SHOW EMPTY AD HELL YEAH");
    RaiseLater(EndOfAdEvent);
    return true;
}

bool EmptyAdProvider::HideBanner()
{
    IsBannerShowed = false;
    RaiseLater(BannerHideEvent);
    return true;
}
