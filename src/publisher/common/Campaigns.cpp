/*
 * Works out which configuration file follows the current one. Each rule turns entries of the
 * configuration and a property of the device into a name, and an empty text means that the rule
 * has no answer. ChooseCampaign evaluates the rules in order of priority and takes the first name
 * that isn't empty. A malformed list of tiers is logged and then treated like a missing one, so
 * the later rules still get their turn.
 */
#include "Campaigns.h"

#include "base/util/TXLogger.h"
#include "engine/data/Json.h"
#include "engine/data/ParseError.h"
#include "engine/data/Text.h"

#include <algorithm>

using Dictionary = HX::Utils::StringUtils::Dictionary;
using HX::Utils::StringUtils;

namespace
{
/// "HX_TIERS" groups locations into tiers: {"tier1": ["US", "GB"]}.
std::string OfTier(const Dictionary& config, const std::string& localization)
{
    if (!config.contains("HX_TIERS"))
        return {};
    engine::ParseError error;
    const engine::Json tiers = engine::Json::Parse(config.at("HX_TIERS"), &error);
    const auto fail = [](const std::string& why) {
        TXSDK::Utils::TXLogger::Warning("Cannot parse HX_TIERS: " + why);
        return std::string();
    };
    if (!tiers.IsObject())
        return fail(tiers.IsMissing() ? error.Text() : tiers.KindName());
    for (const engine::JsonMember& tier : tiers.AllMembers())
    {
        if (!tier.value.IsArray())
            return fail(tier.key + " is " + tier.value.KindName());
        // The first tier that lists the location decides, even if it has no campaign: later tiers
        // aren't tried. Unlike in ChangeForLocation, case matters here, so "us" doesn't match
        // "US".
        if (std::ranges::none_of(tier.value.AllItems(),
                                 [&](const engine::Json& item) { return item.IsText() && item.Text() == localization; }))
            continue;
        // For "tier1" the key is ADS_CAMPAIGN_TIER1_ if the configuration has it, otherwise
        // ADS_CAMPAIGN_TIER1.
        const std::string key = "ADS_CAMPAIGN_" + engine::Upper(tier.key);
        return StringUtils::GetString(config, config.contains(key + "_") ? key + "_" : key);
    }
    return {};
}

std::string OfMemory(const Dictionary& config, int memoryMb)
{
    std::string campaign;
    // Later thresholds overwrite earlier ones: 700 MB with keys for 1024 and 4096 gives the
    // campaign for 4096. Above 4096 MB the result is empty.
    for (const int threshold : {512, 1024, 2048, 4096})
        if (const std::string key = "ADS_CAMP_MEMORY_" + std::to_string(threshold); memoryMb <= threshold && config.contains(key))
            campaign = config.at(key);
    return campaign;
}

std::string ChangeForLocation(std::string campaign, const Dictionary& config, const std::string& localization)
{
    if (config.contains("LOCATION_CAMPAIGN") && config.contains("LOCATIONS_FOR_CHANGE_CAMPAIGN"))
        for (const std::string_view location : engine::Split(config.at("LOCATIONS_FOR_CHANGE_CAMPAIGN"), ';'))
            if (engine::EqualIgnoringCase(location, localization))
                campaign = config.at("LOCATION_CAMPAIGN");
    // A key for the location itself beats the shared list, and its value replaces the campaign
    // even if it is empty.
    const std::string key = "LOCATION_CAMPAIGN_" + engine::Upper(localization);
    return config.contains(key) ? config.at(key) : campaign;
}
}

std::optional<Campaign> ChooseCampaign(const Dictionary& config, const CampaignDevice& device)
{
    const std::string general = StringUtils::GetString(config, "ADS_CAMPAIGN");
    const std::string address = StringUtils::GetString(config, "ADS_CAMPAIGN_URL");
    // If a location rule puts another text in place of the address, the comparison below marks the
    // result as a file in the folder of campaigns.
    const std::string elsewhere = address.empty() ? address : ChangeForLocation(address, config, device.localization);
    const Campaign inOrder[] = {
        {OfTier(config, device.localization)},
        {OfMemory(config, device.memoryMb)},
        {StringUtils::GetString(config, "ADS_CAMPAIGN_" + engine::ReplaceAll(device.typeText, ",", "_"))},
        {StringUtils::GetString(config, "ADS_CAMPAIGN_" + device.typeName)},
        {general.empty() ? general : ChangeForLocation(general, config, device.localization)},
        {elsewhere, elsewhere == address},
        {StringUtils::GetString(config, "OVERRIDED_URL")},
    };
    const auto* found = std::ranges::find_if(inOrder, [](const Campaign& campaign) { return !campaign.name.empty(); });
    return found == std::end(inOrder) ? std::nullopt : std::optional(*found);
}
