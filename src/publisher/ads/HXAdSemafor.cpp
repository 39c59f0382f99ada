/*
 * Counts failures by ad tag and tells whether a tag must rest for a while; its limits come from
 * remote parameters and are read again with each new configuration.
 */
#include "HXAdSemafor.h"

#include "engine/data/Number.h"
#include "engine/object/GameClock.h"
#include "publisher/common/HubrexBase.h"

HXAdSemafor::HXAdSemafor(std::string type) : adType(std::move(type))
{
    if (HubrexBase::IsHubrexReady())
        SetConfiguration();
    PlatformBase::ConfigurationWasChangedEvent.Add(this, &HXAdSemafor::SetConfiguration);
}

void HXAdSemafor::SetConfiguration()
{
    const std::string key = "HX_" + adType + "_BAN_";
    if (const std::string tries = HubrexBase::GetRemoteParameter(key + "TRY"); !tries.empty())
        adBanMaxTry = engine::ParseInt(tries).value_or(defaultTries);
    if (const std::string time = HubrexBase::GetRemoteParameter(key + "TIME"); !time.empty())
        adBanMaxTime = engine::ParseFloat(time).value_or(defaultTime);
}

void HXAdSemafor::Count(const std::string& adTag)
{
    Fails& fails = adFailCounter[adTag];
    ++fails.count;
    fails.last = engine::GameTime().RealNow();
}

bool HXAdSemafor::IsAdBanned(const std::string& adTag)
{
    const auto found = adFailCounter.find(adTag);
    if (found == adFailCounter.end())
        return false;
    // With the defaults of 2 tries and 15 seconds, BanAd sets the count to 1, the next call here
    // raises it to 2 and still allows the ad, and calls after that are refused. A refusal leaves
    // the time alone, so the ban runs out.
    if (found->second.count < adBanMaxTry)
    {
        Count(adTag);
        return false;
    }
    if (engine::GameTime().RealNow() - found->second.last <= adBanMaxTime)
        return true;
    adFailCounter.erase(found);
    return false;
}
