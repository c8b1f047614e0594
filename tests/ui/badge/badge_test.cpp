/*
 * Checks the tree of badge paths, its record in the preferences and the visual that shows it.
 * BadgeManager is one shared instance that keeps entries by type and path, and a Badge on a scene
 * object shows the sum for its paths after UpdateAllBadges.
 */
#include "ui/badge/badge.h"

#include "engine/scene/drawing/text_label.h"
#include "screens_fixture.h"

namespace ui {
namespace {

using namespace engine;

constexpr BadgeType greenDot(0, "GreenDot"), redDot(1, "RedDot");

class BadgeTest : public ScreensTest {
protected:
    int Count(std::string_view path) { return badges.GetLastNodesCount(redDot, path); }

    BadgeManager& badges = BadgeManager::Instance();
};

TEST_F(BadgeTest, CountsLeavesAndPrunesOnlyWhenOneIsRemoved) {
    for (const char* path : {"a/b", "a/c/1", "a/c/2", "a", "", "a//x", "a/ ", "a/x|y"})
        badges.AddBadge(redDot, path);
    EXPECT_THAT(console, testing::Contains(testing::HasSubstr("a/x|y")));
    // The leaves are a/b, a/c/1 and a/c/2. Empty or blank parts are refused, and so is the bar,
    // which separates paths in the record.
    EXPECT_EQ(Count("a"), 3);
    EXPECT_EQ(Count(""), 0);
    EXPECT_FALSE(badges.HasBadge(greenDot, "a"));

    badges.RemoveBadge(redDot, "a/c");
    // Clearing a/b leaves its parent, so a is now a leaf and counts as 1. RemoveBadge also takes
    // emptied parents along: with a/d/e go d and a.
    badges.ClearAllBadge(redDot, "a/b");
    EXPECT_EQ(Count("a"), 1);
    badges.AddBadge(redDot, "a/d/e");
    badges.RemoveBadge(redDot, "a/d/e");
    EXPECT_FALSE(badges.HasBadge(redDot, "a"));
}

TEST_F(BadgeTest, OnlySavedEntriesComeBackAlsoFromDamagedRecords) {
    badges.AddBadge(redDot, "x/1", SaveBadge::Yes);
    // This call writes the record, but x/2 itself stays out of it.
    badges.AddBadge(redDot, "x/2", SaveBadge::No, ExcuteSave::Yes);
    EXPECT_EQ(preferences.GetString("badgePath_1"), "x/1|");
    EXPECT_EQ(preferences.GetString("badgeSavedKeys"), "1");

    std::string endless;
    for (int i = 0; i < 50'000; ++i)
        endless += "d/";
    // Of these keys only 1 and 0 can be used.
    preferences.SetString("badgeSavedKeys", "junk||99999999999|1|0");
    preferences.SetString("badgePath_0", "/| |" + endless + "d|good");
    badges.Initialize();
    EXPECT_EQ(Count("x"), 1);
    EXPECT_TRUE(badges.HasBadge(greenDot, "good"));
    EXPECT_FALSE(badges.HasBadge(greenDot, "d"));

    badges.RemoveBadge(redDot, "x", ExcuteSave::Yes);
    EXPECT_FALSE(preferences.HasKey("badgePath_1"));
    EXPECT_EQ(preferences.GetString("badgeSavedKeys"), "0");
}

TEST_F(BadgeTest, LoadsItsVisualOnceItHasSomethingToShowAndFollowsAfterAPool) {
    SceneObject& button = scene.Root().AddChild("Button");
    button.Add<Badge>().SetBadgePath(redDot, BadgeSize(0, "Small"), BadgeLook::Count, {"shop", "team"});
    loop.RunFrame();
    EXPECT_EQ(button.ChildCount(), 0);

    for (const char* path : {"shop/1", "shop/2", "team"}) {
        badges.AddBadge(redDot, path);
        badges.UpdateAllBadges();
    }
    loop.RunFrame();
    ASSERT_EQ(button.ChildCount(), 1);
    // Two below shop and one for team.
    EXPECT_EQ(button.GetBelow<TextLabel>(Search::Active)->Text(), "3");

    button.SetActive(false);
    button.EndUse();
    button.SetActive(true);
    badges.RemoveBadge(redDot, "shop");
    badges.UpdateAllBadges();
    EXPECT_EQ(button.GetBelow<TextLabel>()->Text(), "1");
    button.Get<Badge>()->Clear();
    // Clear hides the visual but keeps the object.
    EXPECT_FALSE(button.Child(0).IsActive());
}

}  // namespace
}  // namespace ui
