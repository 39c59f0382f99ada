/*
 * Checks how a campaign is chosen from configuration keys and the device's country, model and
 * memory. One configuration grows rule by rule, and after each addition the strongest rule that
 * fits must win.
 */
#include "publisher/common/Campaigns.h"

#include <gtest/gtest.h>

TEST(Campaigns, TheFirstRuleThatFitsTheDeviceCounts)
{
    const HX::Utils::StringUtils::Dictionary general{
        {"ADS_CAMPAIGN", "all.xml"}, {"LOCATION_CAMPAIGN", "far.xml"}, {"LOCATIONS_FOR_CHANGE_CAMPAIGN", "AU;nz"}};
    // The country is NZ while the list above says nz, so the comparison ignores case. The comma in
    // Phone3,1 becomes an underscore in the key.
    const CampaignDevice phone{.memoryMb = 1500, .typeText = "Phone3,1", .typeName = "Phone3", .localization = "NZ"};
    struct Case
    {
        std::string key, value, campaign;
    };
    HX::Utils::StringUtils::Dictionary config = general;
    // Adds the rules from the weakest to the strongest: each one overrides those before.
    for (const Case& c : {Case{"NOTHING", "", "far.xml"},
                          {"LOCATION_CAMPAIGN_NZ", "nz.xml", "nz.xml"},
                          {"ADS_CAMPAIGN_Phone3", "model.xml", "model.xml"},
                          {"ADS_CAMPAIGN_Phone3_1", "version.xml", "version.xml"},
                          {"ADS_CAMP_MEMORY_1024", "small.xml", "version.xml"},
                          {"ADS_CAMP_MEMORY_2048", "medium.xml", "medium.xml"},
                          {"HX_TIERS", R"({"tier1": ["US"], "tier2": ["AU", "NZ"]})", "medium.xml"},
                          {"ADS_CAMPAIGN_TIER2", "tier.xml", "tier.xml"}})
    {
        // Rules pile up in config, while general stays as it was for the checks below. With 1500
        // MB the 1024 rule does not fit and version.xml stays, but the 2048 rule does. HX_TIERS
        // alone changes nothing until a campaign for tier 2 exists.
        config[c.key] = c.value;
        const std::optional<Campaign> campaign = ChooseCampaign(config, phone);
        ASSERT_TRUE(campaign) << c.key;
        EXPECT_EQ(campaign->name, c.campaign) << c.key;
        EXPECT_FALSE(campaign->isAddress);
    }
    EXPECT_EQ(ChooseCampaign(general, {.localization = "PL"})->name, "all.xml");
    EXPECT_TRUE(ChooseCampaign({{"ADS_CAMPAIGN_URL", "http://a/b.xml"}}, phone)->isAddress);
    EXPECT_FALSE(ChooseCampaign({}, phone));
}
