/*
 * Checks how the text of a rule is split into parameters for classes and devices, and which texts
 * give no rules.
 */
#include "mission/performance/DisabledFunctionalityParams.h"

#include <gtest/gtest.h>

namespace Performance
{
TEST(DisabledFunctionalityParams, AreReadFromTheConfigurationsText)
{
    // Spaces are trimmed and faulty pieces dropped without spoiling the rest: the unknown class
    // Quick, the parameter "broken" without a value, and the device Nothing without parameters.
    // Two class rules and one device rule remain.
    const auto rules = DisabledFunctionalityParams::ParseFromString(
        "classes = Slow @distance:300 @fog:on; Quick@distance:1; Medium@distance:600@broken | devices=Maker,One@distance:50;Nothing");
    ASSERT_TRUE(rules);
    ASSERT_EQ(rules->classParams.size(), 2u);
    EXPECT_EQ(rules->classParams[0].performanceClass, DevicePerformanceClass::Slow);
    EXPECT_EQ(rules->classParams[0].parameters, (std::map<std::string, std::string>{{"distance", "300"}, {"fog", "on"}}));
    EXPECT_EQ(rules->classParams[1].parameters, (std::map<std::string, std::string>{{"distance", "600"}}));
    ASSERT_EQ(rules->deviceParams.size(), 1u);
    EXPECT_EQ(*rules->deviceParams[0].GetParam("distance"), "50");

    const auto cleared = DisabledFunctionalityParams::ParseFromString("classes=clear");
    ASSERT_TRUE(cleared);
    EXPECT_TRUE(cleared->ClassDefined());
    EXPECT_FALSE(cleared->DevicesDefined());
    for (const char* text : {"", "classes", "classes=Quick", "others=Slow@distance:300"})
        EXPECT_FALSE(DisabledFunctionalityParams::ParseFromString(text)) << text;
}
}
