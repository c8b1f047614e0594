#include "foundation/extensions/choices.h"

#include <set>
#include <string>
#include <vector>

#include <gmock/gmock.h>

namespace foundation {
namespace {

TEST(ChoicesTest, PicksEveryElementNowAndThen) {
    const std::vector<int> list{1, 2, 3};
    engine::Random random(1);
    std::set<int> picked;
    for (int i = 0; i < 50; ++i)
        picked.insert(*PickRandom(list, random));
    EXPECT_THAT(picked, testing::ElementsAre(1, 2, 3));
    const std::vector<int> empty;
    EXPECT_EQ(PickRandom(empty), nullptr);
}

TEST(ChoicesTest, StepsRoundAList) {
    const std::vector<std::string> list{"a", "b", "c"};
    EXPECT_EQ(*NextOrFirst(list, "a"), "b");
    EXPECT_EQ(*NextOrFirst(list, "c"), "a");
    EXPECT_EQ(NextOrFirst(list, "d"), nullptr);
}

}  // namespace
}  // namespace foundation
