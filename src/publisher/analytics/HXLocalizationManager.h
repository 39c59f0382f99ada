#pragma once

#include "engine/object/Component.h"

#include <string>

/// Where the player is, and whether the law there asks for consent. The mobile network knows best, then a server that sees
/// the player's address, then the device's own region.
class HXLocalizationManager : public engine::Component
{
public:
    static constexpr const char* unknown = "Unknown"; ///< the country after a look-up that failed

    static inline engine::Event<> LocalizationManagerReadyEvent; ///< after every look-up

    /// Made on first use.
    static engine::Handle<HXLocalizationManager> Instance();

    static std::string MccCode() { return Instance()->mccCode; } ///< the mobile network's country, three digits
    static std::string CountryByIp() { return Instance()->countryByIp; }
    static std::string DeviceRegion() { return Instance()->deviceRegion; }
    static bool IsInEu() { return Instance()->isInEU; }
    static bool IsReady() { return Instance()->isReady; } ///< a look-up has ended
    /// The player may be asked, or need not be.
    static bool IsReadyForConsent() { return Instance()->isReadyForConsent; }

protected:
    void OnCreate() override;

private:
    engine::Routine LoadLocalizationByIp();
    void OnLocalizationDownloadFinished(const std::string& country);

    std::string mccCode;
    std::string countryByIp;
    std::string deviceRegion;
    bool isInEU = false;
    bool isReady = false;
    bool isReadyForConsent = false;
};

/// Whether a place belongs to the countries in which players are asked. Without a usable mobile country code the country
/// by address decides, and the device's region only where that look-up failed.
bool IsConsentArea(const std::string& mccCode, const std::string& countryByIp, const std::string& deviceRegion);
