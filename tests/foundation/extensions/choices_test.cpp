/*
 * Covers picking at random and stepping to a neighbour in lists, sets and enumerations. For a
 * single element of a list the answer is a pointer, which is null when there is nothing to point
 * at.
 */
#include "foundation/extensions/choices.h"

#include "foundation/extensions/enum_extension.h"

#include <set>
#include <string>
#include <vector>

#include <gmock/gmock.h>

namespace foundation {
namespace {

TEST(ChoicesTest, PicksEveryElementNowAndThen) {
    const std::vector<int> list{1, 2, 3};
    // The fixed seed makes the 50 draws the same on each run.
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

TEST(ChoicesTest, OnlyTheWrappingFormsGoPastAnEnd) {
    const std::vector<int> list{1, 2, 3};
    EXPECT_EQ(*PrevOrLast(list, 1), 3);
    EXPECT_EQ(*PrevOf(list, 2), 1);
    EXPECT_EQ(PrevOrDefault(list, 1), nullptr);
    EXPECT_EQ(NextOf(list, 3), nullptr);
}

TEST(ChoicesTest, PicksSeveralFromDifferentPlaces) {
    const std::set<int> all{1, 2, 3};
    EXPECT_THAT(PickRandom(all, 10), testing::UnorderedElementsAre(1, 2, 3));
    EXPECT_THAT(PickRandom(all, 2), testing::SizeIs(2));
    EXPECT_THAT(PickRandom(all, -1), testing::IsEmpty());
    // Unlike a count that is too large or negative, an empty source is an error.
    EXPECT_THROW(PickRandom(std::set<int>(), 1), std::invalid_argument);
}

enum class Heat { Off = -1, Low, Middle, Medium = 1, High };
// Repeats the enumerators as text, so it has to change together with the enum.
constexpr std::string_view EnumNames(Heat) {
    return "Off = -1, Low, Middle, Medium = 1, High";
}

// Values are walked as 0, 1, 2, -1, so High (2) steps to Off and Low steps back to it. A value
// outside the enum, such as 7, leads to the first one instead of to nothing.
TEST(ChoicesTest, StepsRoundAnEnumerationWithNegativeValuesLast) {
    EXPECT_EQ(NextOrFirst(Heat::Middle), Heat::High);
    EXPECT_EQ(NextOrFirst(Heat::High), Heat::Off);
    EXPECT_EQ(PrevOrLast(Heat::Low), Heat::Off);
    EXPECT_EQ(NextOrFirst(Heat{7}), Heat::Low);
}

}  // namespace
}  // namespace foundation
