#pragma once

#include "engine/object/Component.h"

#include <string>

/// Finds out in which country the player is, and whether its law requires consent. The mobile network's country code comes first, then a
/// server's look-up of the IP address, then the device's region.
class HXLocalizationManager : public engine::Component
{
public:
    static constexpr const char* unknown = "Unknown"; ///< country after a failed look-up

    static inline engine::Event<> LocalizationManagerReadyEvent; ///< after every look-up

    /// Created on first use.
    static engine::Handle<HXLocalizationManager> Instance();

    static std::string MccCode() { return Instance()->mccCode; } ///< the mobile network's country, three digits
    static std::string CountryByIp() { return Instance()->countryByIp; }
    static std::string DeviceRegion() { return Instance()->deviceRegion; }
    static bool IsInEu() { return Instance()->isInEU; }
    static bool IsReady() { return Instance()->isReady; } ///< a look-up has ended
    /// Whether the country is known well enough to decide if the player has to be asked.
    static bool IsReadyForConsent() { return Instance()->isReadyForConsent; }
    /// Whether any source has named the country. If none has, as after a start without network, IsInEu is false but may be wrong.
    static bool IsCountryKnown();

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

/// Whether players in this place have to be asked for consent. Without a usable mobile country code, the country by IP address decides; the
/// device's region counts only if that look-up failed.
bool IsConsentArea(const std::string& mccCode, const std::string& countryByIp, const std::string& deviceRegion);
