/*
 * Decides for one promoted game whether it has a creative of some kind, which one to show and
 * whether it may appear again yet. IsAny and GetCreative share IsOfKind, so they agree on what
 * counts. CanBeDisplayed reads the date that WasDisplayed stores under DisplayKey, so the limit
 * works only if WasDisplayed is called after each display.
 */
#include "HXCrossPromoApplication.h"

#include "HXIOSApplicationInfo.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "publisher/ads/Ad.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/common/support/ServiceRandom.h"

#include <algorithm>

using engine::DateTime;
using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;

namespace
{
using Type = HXCrossPromoCreativeType;

// Treats `fullscreen` and `rect` as one kind: a request for either finds both.
bool IsOfKind(const HXCrossPromoCreative& creative, Type type)
{
    const auto kind = [](Type of) { return of == Type::fullscreen ? Type::rect : of; };
    return kind(creative.Type) == kind(type);
}

/// Name of the query in the log; empty if it isn't logged.
std::string QuestionOf(Type type)
{
    return type == Type::screen_ad           ? "IsAnyScreenAd"
           : type == Type::video             ? "IsAnyVideoAd"
           : type == Type::interstitialVideo ? "IsAnyInterstitialVideoAd"
                                             : "";
}
std::string ChoiceOf(Type type)
{
    // The empty creative stands for the default Type, so changing that default also changes which
    // choices are logged.
    return type == Type::video               ? "GetVideo"
           : type == Type::interstitialVideo ? "GetInterstitialVideo"
           : IsOfKind({}, type)              ? "GetCreative"
                                             : "";
}

void LogUnlessEmpty(const std::string& name, const std::string& text)
{
    if (!name.empty())
        TXLogger::Info("HXCrossPromoApplication :: " + name + text);
}
}

void Describe(engine::Names<HXCrossPromoCreativeType>& names)
{
    names.Add<Type::fullscreen, Type::rect, Type::banner, Type::screen_ad, Type::video, Type::interstitialVideo>();
}

// Adds up the chances until the sum reaches `draw`. With 0.2, 0.5, 0.3 and a draw of 0.6, the sums
// are 0.2 and 0.7, so index 1 wins.
std::size_t WeightedPick(const std::vector<float>& chances, float draw, const std::string& name)
{
    LogUnlessEmpty(name, " :: random=" + engine::ToText(draw));
    float sum = 0;
    for (std::size_t i = 0; i < chances.size(); ++i)
    {
        sum += chances[i];
        LogUnlessEmpty(name, " :: random vs actualRand <" + engine::ToText(draw) + ", " + engine::ToText(sum) + ">");
        if (sum >= draw)
            return i;
    }
    // Chances that add up to less than `draw` leave the rest to the first entry: 0.2 and 0.3 with
    // a draw of 0.9 give index 0. An empty list gives 0 too, so callers must rule it out.
    return 0;
}

bool HXCrossPromoApplication::IsAny(Type type) const
{
    const std::string question = QuestionOf(type);
    LogUnlessEmpty(question, "");
    const bool isAny = std::ranges::any_of(creatives, [=](const HXCrossPromoCreative& creative) { return IsOfKind(creative, type); });
    if (isAny)
        LogUnlessEmpty(question, " YES");
    return isAny;
}

// The result points into `creatives` and is valid only while that list stays unchanged; null if no
// creative is of this kind.
const HXCrossPromoCreative* HXCrossPromoApplication::GetCreative(Type type) const
{
    // Filled in step with `chances`, so that the index from WeightedPick fits both.
    std::vector<const HXCrossPromoCreative*> all;
    std::vector<float> chances;
    for (const HXCrossPromoCreative& creative : creatives)
        if (IsOfKind(creative, type))
        {
            all.push_back(&creative);
            chances.push_back(creative.PercentageChance);
        }
    if (all.empty())
        return nullptr;
    const HXCrossPromoCreative* chosen = all[WeightedPick(chances, ServiceRandom().Range(0, 1), ChoiceOf(type))];
    if (IsOfKind(*chosen, Type::rect))
        TXLogger::Info("HXCrossPromoApplication :: SHOWING :: creatives=" + chosen->Id);
    return chosen;
}

// Contains the priority, so a game whose priority changes starts without a stored date.
std::string HXCrossPromoApplication::DisplayKey() const { return "HXCP_" + appId + "_" + std::to_string(priority); }

bool HXCrossPromoApplication::CanBeDisplayed() const
{
    // Without a stored date, the time counts from a default DateTime. A stored date later than now
    // gives negative seconds, which holds back a game limited to once per hour or day.
    const double seconds = (DateTime::Now() - HXUtils::PrefStoreGetDate(DisplayKey(), DateTime())).Seconds();
    switch (frequency)
    {
    case HXCrossPromoFrequention::once_per_specified_time: return seconds >= specifiedFrequenctionTime;
    case HXCrossPromoFrequention::once_per_hour: return seconds >= 3600;
    case HXCrossPromoFrequention::once_per_day: return seconds >= 24 * 3600;
    // Any other frequency sets no limit.
    default: return true;
    }
}

void HXCrossPromoApplication::WasDisplayed()
{
    if (lastKeyword)
        lastKeyword->AdShowed();
    HXUtils::PrefStoreSetDate(DisplayKey(), DateTime::Now());
}

bool HXCrossPromoApplication::AppIsInstalled() const { return HXIOSApplicationInfo::AppIsInstalled(appId); }
