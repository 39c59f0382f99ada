/*
 * Works out whether the player has to be asked for consent and tells waiting code when that is
 * settled. OnCreate reads the network's code and the device's region, makes a first decision and
 * starts the look-up by IP address. Each ended look-up passes through
 * OnLocalizationDownloadFinished, which decides again and raises the event.
 */
#include "HXLocalizationManager.h"

#include "base/util/TXLogger.h"
#include "engine/data/Json.h"
#include "engine/data/Number.h"
#include "engine/net/AnswerWithin.h"
#include "engine/net/HttpClient.h"
#include "engine/object/World.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/HXNativeUtils.h"

#include <algorithm>

using TXSDK::Utils::TXLogger;

namespace
{
// Wider than the EU itself: it also holds CH and NO, for example, and lists Greece and the United
// Kingdom under two codes each.
constexpr const char* euCountries[] = {"AT", "BE", "BG", "HR", "CH", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "EL", "GR", "HU", "IE",
                                       "IS", "IT", "LI", "LV", "LT", "LU", "MT", "NL", "NO", "PL", "PT", "RO", "SK", "SI", "ES", "SE",
                                       "UK", "GB", "GF", "GP", "MQ", "YT", "MF", "RE", "GI", "AX", "MC", "SM", "VA", "AD"};
constexpr const char* euNetworks[] = {"232", "242", "230", "231", "225", "295", "240", "247", "246", "234", "226", "244", "292", "284",
                                      "293", "238", "222", "248", "280", "228", "334", "308", "647", "609", "274", "272", "268", "270",
                                      "219", "260", "278", "262", "214", "216", "208", "266", "206", "212", "204", "213", "202", "310"};
constexpr const char* satellite = "901"; ///< code of networks that belong to no country

const engine::Registered<HXLocalizationManager> registered;

bool NamesCountry(const std::string& mccCode) { return !mccCode.empty() && mccCode != satellite; }

const std::string& CountryOf(const std::string& countryByIp, const std::string& deviceRegion)
{
    // Only "Unknown" falls back to the region. The empty text before the first look-up is returned
    // as it is and matches no country.
    return countryByIp == HXLocalizationManager::unknown ? deviceRegion : countryByIp;
}
}

bool IsConsentArea(const std::string& mccCode, const std::string& countryByIp, const std::string& deviceRegion)
{
    // A usable network code decides alone: "262" gives true even if the IP address says "US".
    // Without one, "US" by IP address gives false although the region is "FR", while "Unknown"
    // with that region gives true.
    if (NamesCountry(mccCode))
        return std::ranges::find(euNetworks, mccCode) != std::end(euNetworks);
    return std::ranges::find(euCountries, CountryOf(countryByIp, deviceRegion)) != std::end(euCountries);
}

engine::Handle<HXLocalizationManager> HXLocalizationManager::Instance()
{
    engine::World& world = engine::World::Current();
    if (const engine::Handle<HXLocalizationManager> found = world.Find<HXLocalizationManager>())
        return found;
    const engine::Handle<HXLocalizationManager> made = world.New<HXLocalizationManager>("HXLocalizationManager");
    made->Object().SurviveSceneLoads();
    return made;
}

bool HXLocalizationManager::IsCountryKnown()
{
    return NamesCountry(MccCode()) || !CountryOf(Instance()->countryByIp, Instance()->deviceRegion).empty();
}

void HXLocalizationManager::OnCreate()
{
    mccCode = HXNativeUtils::GetMCC();
    // With a usable network code, consent needn't wait for the server; isReady still does.
    isReadyForConsent = NamesCountry(mccCode);
    deviceRegion = HubrexBase::GetDeviceLocalization();
    isInEU = IsConsentArea(mccCode, countryByIp, deviceRegion);
    StartRoutine(LoadLocalizationByIp());
}

/// Retries a failed look-up: twice at once, then after two and after three minutes.
engine::Routine HXLocalizationManager::LoadLocalizationByIp()
{
    for (int i = 0; i < 5 && (i == 0 || countryByIp == unknown); ++i)
    {
        if (i > 2)
            co_await engine::RealSeconds(float(i - 1) * 60);
        const float timeout = engine::ParseFloat(HubrexBase::GetParameter("HX_LOCALIZATION_TIMEOUT")).value_or(5);
        const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(HubrexBase::GetLocalParameter("countryUrl"));
        co_await engine::AnswerWithin(request, timeout);
        // A timeout ends the look-up for good, with the device's region stored as the country. The
        // retries are for requests that finished without naming a country.
        if (!request->IsDone())
        {
            TXLogger::Info("HXLocalizationManager timeout fired: " + engine::ToText(timeout));
            request->Cancel();
            OnLocalizationDownloadFinished(deviceRegion);
            co_return;
        }
        const std::string country = engine::Json::Parse(request->ShortText())["country"].Text();
        if (!country.empty())
            TXLogger::Info("ConsentManager :: GetTrackingLocalization :: " + country);
        OnLocalizationDownloadFinished(country.empty() ? unknown : country);
    }
}

void HXLocalizationManager::OnLocalizationDownloadFinished(const std::string& country)
{
    TXLogger::Info("HXLocalizationManager localization from ip is ready");
    countryByIp = country;
    isInEU = IsConsentArea(mccCode, countryByIp, deviceRegion);
    // Set before the event so that its handlers see the new state. A failed look-up also counts as
    // ready, and each retry raises the event again.
    isReady = isReadyForConsent = true;
    LocalizationManagerReadyEvent.Raise();
}
