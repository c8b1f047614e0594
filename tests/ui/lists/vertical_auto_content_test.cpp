/*
 * Checks an endless vertical list that keeps items only for the part in view. The list asks a
 * generator for sizes and items, places each item and reports its index; the generator notes what
 * is alive and where. After each scroll the tests compare that record with one worked out from all
 * 10,000 items.
 */
#include "ui/lists/vertical_auto_content.h"

#include "lists/lists_fixture.h"

#include <map>

namespace ui {
namespace {

using namespace engine;

// 10,000 items, by turns 60 and 140 high.
struct NumberGenerator final : Component, IAutoContentGenerator {
    // The name is the index given in OnUpdateItemInfo, so an item that is released twice or was
    // never filled in fails here.
    void OnRelease(LayoutRect& item) override {
        EXPECT_EQ(living.erase(std::stoi(item.Object().Name())), 1u);
        item.Object().Destroy();
    }
    LayoutRect* OnInstantiate() override { return &Object().AddChild("Item").Add<LayoutRect>(); }
    void OnUpdateItemInfo(int index, LayoutRect& item) override {
        item.Object().SetName(std::to_string(index));
        // The position is read during the call, so the list has to place an item before it reports
        // it.
        living[index] = item.Object().LocalPosition().y;
        ++made;
    }
    // 5,000 pairs of 60 + 140.
    float GetTotalSize() override { return 1'000'000; }
    float GetSize(int index) override { return index == flatItem ? 0 : index % 2 == 0 ? 60 : 140; }

    std::map<int, float> living;
    int made = 0, flatItem = -1;
};

class VerticalAutoContentTest : public ListsTest {
protected:
    VerticalAutoContentTest() {
        // Anchored and pivoted at its top, the content has moved up by exactly its anchored y, so
        // that value is the scrolled distance.
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        list.SetGenerator(&generator);
    }

    LayoutRect& content = root.AddChild("Content").Add<LayoutRect>();
    VerticalAutoContent& list = content.Object().Add<VerticalAutoContent>();
    NumberGenerator& generator = root.AddChild("Generator").Add<NumberGenerator>();
};

TEST_F(VerticalAutoContentTest, HoldsExactlyTheItemsInViewAfterStepsAndJumps) {
    // Mixes small steps with jumps over thousands of items, and includes a place past the end of
    // the list, where nothing may be held.
    for (const float top :
         {0.0f, 70.0f, 998'710.0f, 998'610.0f, 500'010.0f, 1'000'500.0f, 1510.0f, 1610.0f, 10.0f}) {
        content.SetAnchoredPosition({0, top});
        generator.made = 0;
        loop.RunFrame();
        std::map<int, float> expected;
        for (int index = 0; index < 10'000; ++index) {
            // Index 3 begins at 1 * 200 + 60 = 260. It is 140 high, so its centre lies at -330.
            const float begin = static_cast<float>(index / 2 * 200 + index % 2 * 60),
                        size = generator.GetSize(index);
            // Items that merely touch an edge of the view are not expected.
            if (begin + size > top && begin < top + designSize.y) expected[index] = -begin - size / 2;
        }
        EXPECT_EQ(generator.living, expected) << top;
        // No more updates than items in view: those that stay are left alone, and jumps do not
        // build what lies between.
        EXPECT_LE(generator.made, std::ssize(expected));
    }
}

TEST_F(VerticalAutoContentTest, ItemsGoBackToTheirOwnGeneratorAndAFlatOneIsReportedOnce) {
    loop.RunFrame();
    auto& other = root.AddChild("Other").Add<NumberGenerator>();
    // Items 0 to 2 fill the way to 260. Item 3 adds nothing to it, so the list stops there with
    // three items and names 260 in its message.
    other.flatItem = 3;
    list.SetGenerator(&other);
    loop.RunFor(0.1);
    EXPECT_TRUE(generator.living.empty());
    EXPECT_EQ(other.living.size(), 3u);
    EXPECT_EQ(Logged("displayedMax Must Increase: 260"), 1);

    // The list has to notice that its generator is gone and drop it.
    other.Object().Destroy();
    loop.RunFor(0.1);
    EXPECT_FALSE(list.Generator());
}

}  // namespace
}  // namespace ui
