#pragma once

#include "engine/object/Living.h"

#include <map>
#include <string>

/// Leaves providers alone for a while that have failed too often.
class HXAdSemafor : public engine::Living
{
public:
    /// The type of ad, "BANNER", leads to its settings. Until the configuration has some, this many tries count.
    explicit HXAdSemafor(std::string adType, int adMaxTry = defaultTries);

    void BanAd(const std::string& adTag) { Count(adTag); } ///< it has failed once
    void UnBanAd(const std::string& adTag) { adFailCounter.erase(adTag); }
    /// Each question before the ban counts as a try.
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
