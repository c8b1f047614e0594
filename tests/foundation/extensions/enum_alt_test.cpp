/*
 * Checks that enum-like constants compare, with each other and with ints, by number alone.
 */
#include "foundation/extensions/enum_alt.h"

#include <map>

#include <gtest/gtest.h>

namespace foundation {
namespace {

struct TabType : EnumAlt<TabType> {
    using EnumAlt::EnumAlt;
};
constexpr TabType shopTab(1, "Shop");
constexpr TabType homeTab(2, "Home");

TEST(EnumAltTest, OnlyTheNumberCounts) {
    EXPECT_EQ(shopTab, TabType(1, ""));
    EXPECT_NE(shopTab, homeTab);
    EXPECT_TRUE(homeTab == 2 && 2 == homeTab && homeTab != 1);
    EXPECT_EQ(homeTab.ToString(), "Home");
    const std::map<TabType, int> badges{{homeTab, 5}, {shopTab, 3}};
    // The map finds homeTab's entry through a nameless key, since its ordering ignores the name
    // too.
    EXPECT_EQ(badges.at(TabType(2, "")), 5);
}

}  // namespace
}  // namespace foundation
