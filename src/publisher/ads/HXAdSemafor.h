#pragma once

#include "engine/object/Living.h"

#include <map>
#include <string>

/// Temporarily bans providers that have failed too often.
class HXAdSemafor : public engine::Living
{
public:
    /// The ad type, such as "BANNER", is part of the names of its settings.
    explicit HXAdSemafor(std::string adType);
    /// adMaxTry applies until a later configuration sets a limit.
    HXAdSemafor(std::string adType, int adMaxTry) : HXAdSemafor(std::move(adType)) { adBanMaxTry = adMaxTry; }

    void BanAd(const std::string& adTag) { Count(adTag); } ///< counts one failure
    void UnBanAd(const std::string& adTag) { adFailCounter.erase(adTag); }
    /// After a first failure, each call counts as another one until the ban.
    bool IsAdBanned(const std::string& adTag);

private:
    struct Fails
    {
        int count = 0;
        float last = 0; ///< seconds of real time
    };
    static constexpr int defaultTries = 2;
    static constexpr float defaultTime = 15;

    void SetConfiguration();
    void Count(const std::string& adTag);

    std::string adType;
    int adBanMaxTry = defaultTries;
    float adBanMaxTime = defaultTime; ///< seconds
    std::map<std::string, Fails> adFailCounter;
};
