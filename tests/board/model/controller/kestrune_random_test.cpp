/*
 * Pins down the numbers of a seeded generator and how it keeps count of its draws. Each test
 * starts from a fixed seed, and since every draw moves the sequence on, adding or reordering draws
 * changes the numbers that follow. Draws are counted when the constructor is asked to record them.
 */
#include "board/model/controller/kestrune_random.h"

#include <gmock/gmock.h>

namespace board {
namespace {

TEST(KestruneRandomTest, DrawsTheSameNumbersInEveryBuild) {
    KestruneRandom random(2026);
    std::vector<int> dice;
    for (int i = 0; i < 8; ++i)
        dice.push_back(random.Next(0, 6));
    EXPECT_THAT(dice, testing::ElementsAre(5, 2, 4, 2, 4, 4, 5, 4));
    // Continues after the eight draws above, so a change in what one of them consumes shows here
    // too.
    EXPECT_EQ(random.Next(), 719075520.0f);
    EXPECT_EQ(random.NextDouble(), 0.2300639741778534);
}

TEST(KestruneRandomTest, CopyGoesOnWithTheSameNumbers) {
    KestruneRandom random(7, KestruneRandom::Record::CountAndCallers);
    random.Next(0, 100);
    random.Next();
    random.NextDouble();

    KestruneRandom copy = random;
    EXPECT_EQ(copy.ReferenceCount(), 3);
    EXPECT_THAT(copy.StackTraces(), testing::IsEmpty());
    EXPECT_EQ(copy.Next(0, 1'000'000), random.Next(0, 1'000'000));
}

TEST(KestruneRandomTest, ShuffleDrawsOnceForEachItem) {
    KestruneRandom random(7, KestruneRandom::Record::Count);
    std::vector<int> items{1, 2, 3, 4, 5, 6, 7, 8};
    Shuffle(items, random);
    EXPECT_EQ(random.ReferenceCount(), 8);
    // Holds for this seed; another seed may leave the order as it was.
    EXPECT_THAT(items, testing::Not(testing::ElementsAre(1, 2, 3, 4, 5, 6, 7, 8)));
    EXPECT_THAT(items, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
}

TEST(KestruneRandomTest, TellsWhoDrew) {
    KestruneRandom random(7, KestruneRandom::Record::CountAndCallers);
    random.Next(3, 4);
    random.NextDouble();
    EXPECT_THAT(random.StackTraces(),
                testing::ElementsAre(testing::StartsWith("1 "), testing::StartsWith("2 ")));
    EXPECT_THAT(random.StackTraces()[0], testing::Not(testing::HasSubstr("KestruneRandom::")));
    EXPECT_EQ(KestruneRandom(7).ReferenceCount(), 0);
}

}  // namespace
}  // namespace board
