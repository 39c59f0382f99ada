/*
 * Checks that a map is walked in the order in which its keys were inserted.
 */
#include "engine/data/OrderedMap.h"

#include <gtest/gtest.h>

#include <string>

namespace engine
{
TEST(OrderedMap, KeepsTheOrderOfItsKeys)
{
    OrderedMap<std::string, int> map = {{"z", 1}, {"a", 2}, {"m", 3}};
    // A new value keeps the key's place, but a key erased and added again goes to the end.
    map["a"] = 5;
    map.erase("z");
    map["z"] = 4;
    const OrderedMap<std::string, int> copy = map;
    map.clear();
    std::string walked;
    for (const auto& [key, value] : copy)
        walked += key + std::to_string(value);
    EXPECT_EQ(walked, "a5m3z4");
    EXPECT_FALSE(map.contains("a"));
    EXPECT_EQ(copy.at("m"), 3);
}
}
