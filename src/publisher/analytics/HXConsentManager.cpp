/*
 * Turns each answer from a consent window into a log line and then an event for its subscribers,
 * keeping no state of its own.
 */
#include "HXConsentManager.h"

#include "base/util/TXLogger.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXConsentManager> registered;
}

void HXConsentManager::ConsentClose()
{
    TXLogger::Info("HXWKTagsManager : ConsentClose");
    ConsentCloseEvent.Raise();
}

void HXConsentManager::NativeConsentClose()
{
    TXLogger::Info("HXWKTagsManager : NativeConsentClose");
    NativeConsentCloseEvent.Raise();
}

void HXConsentManager::LoadConsentFail()
{
    TXLogger::Info("HXWKTagsManager : LoadConsentFail");
    ConsentLoadFailEvent.Raise();
}

void HXConsentManager::UserChooseConsent(const std::string& json)
{
    // Nothing is parsed or checked here; subscribers get the text as it came.
    TXLogger::Info("HXWKTagsManager : UserChooseConsent : " + json);
    UserChooseConsentEvent.Raise(json);
}
