/*
 * Checks sequences that produce their items on demand, then string helpers. Walk puts a cap on
 * what it takes, so even an endless sequence can be compared as a vector.
 */
#include "foundation/extensions/sequences.h"

#include "engine/core/console.h"
#include "foundation/extensions/string_extension.h"

#include <set>

#include <gmock/gmock.h>

namespace foundation {
namespace {

using testing::ElementsAre;

// No more than that, for what may be endless.
template <typename T>
std::vector<T> Walk(const LazySequence<T>& sequence, int atMost = 10) {
    std::vector<T> items;
    std::ranges::copy(sequence | std::views::take(atMost), std::back_inserter(items));
    return items;
}

TEST(SequencesTest, PermutationsComeInTheOrderOfSwapping) {
    std::vector<std::string> orderings;
    for (const std::vector<char>& letters : GetPermutations(std::string("abc")))
        orderings.emplace_back(letters.begin(), letters.end());
    // Swapping the first letter with the third turns abc into cba, so cba comes before cab, unlike
    // in alphabetical order.
    EXPECT_THAT(orderings, ElementsAre("abc", "acb", "bac", "bca", "cba", "cab"));
    EXPECT_THAT(Walk(GetPermutations(std::string())), testing::IsEmpty());
    EXPECT_THAT(Walk(GetPermutations(std::string("x"))), testing::SizeIs(1));
}

TEST(SequencesTest, RepeatsUntilToldOtherwise) {
    const std::vector<int> list{1, 2}, empty;
    int asked = 0;
    // The condition is asked before each item and turns true on the fourth ask, after three items.
    EXPECT_THAT(Walk(RepeatUntil(list, [&] { return ++asked > 3; })), ElementsAre(1, 2, 1));
    EXPECT_THAT(Walk(RepeatInfinitely(list), 5), ElementsAre(1, 2, 1, 2, 1));
    EXPECT_THAT(Walk(RepeatInfinitely(empty)), testing::IsEmpty());
    EXPECT_TRUE(IsSubsetOf(std::vector{2, 2}, std::set{1, 2}));
    EXPECT_FALSE(ContainsRange(list, std::vector{2, 4}));
    EXPECT_EQ(Except(list, 1).front(), 2);
}

TEST(StringExtensionTest, AQueryGivesItsNumbersAndSaysWhatItSkips) {
    int lines = 0;
    const auto listening = engine::Console::Listen([&](engine::ConsoleEntry, std::string_view) { ++lines; });
    EXPECT_THAT(Walk(StringExtension::QueryToIndices("1,, +3 ,5-7,-5")), ElementsAre(1, 3, 5, 6, 7, -5));
    // The bounds fill in missing ends: 3- runs from 3 to 4, and a lone - from 2 to 4.
    EXPECT_THAT(Walk(StringExtension::QueryToIndices("3-,-", 2, 4)), ElementsAre(3, 4, 2, 3, 4));
    EXPECT_THAT(Walk(StringExtension::QueryToIndices("8-"), 2), ElementsAre(8, 9));
    // The range ends at the largest int, so counting must stop without stepping past it.
    EXPECT_THAT(Walk(StringExtension::QueryToIndices("2147483646-2147483647")), testing::SizeIs(2));
    EXPECT_EQ(lines, 0);
    // Six parts are skipped here, the blank one included, for twelve console lines.
    EXPECT_THAT(Walk(StringExtension::QueryToIndices("a,5-3,1-2-3,x-1,1-x, ,4")), ElementsAre(4));
    EXPECT_EQ(lines, 12);
}

TEST(StringExtensionTest, HashesUtf16UnitsAndWrapsOnce) {
    EXPECT_EQ(StringExtension::Hash("abc"), 193485963u);
    // One UTF-16 unit makes one step, though the letter takes three bytes in UTF-8.
    EXPECT_EQ(StringExtension::Hash("한"), 5381u * 33 + 0xd55c);
    GlobalLogWrapper::SetPrefix("[");
    GlobalLogWrapper::SetPostfix("]");
    // Clear drops the prefix and postfix after this use.
    EXPECT_EQ(StringExtension::WrapLog("a", StringExtension::Fixes::Clear), "[a]");
    EXPECT_EQ(StringExtension::WrapLog("a"), "a");
}

}  // namespace
}  // namespace foundation
