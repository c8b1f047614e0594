/*
 * Checks dotted versions found inside a text, and versions that hold such a text, a build number
 * or both. Comparing goes by the builds where both sides have one and by the texts where those are
 * equal or missing, while Equals wants all parts to match.
 */
#include "foundation/diagnostics/constants.h"
#include "foundation/settings/qorvi_version.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(SemanticVersionTest, ComparesNumbersNotTexts) {
    EXPECT_LT(SemanticVersion("1.2.3"), SemanticVersion("1.10.0"));
    EXPECT_EQ(SemanticVersion("1.2.3"), SemanticVersion("01.02.03"));
    EXPECT_EQ(SemanticVersion("1.2.3.4"), SemanticVersion("1.2.3"));
    const SemanticVersion beta("release-2.0.1-beta");
    EXPECT_EQ(beta, SemanticVersion("2.0.1"));
    EXPECT_EQ(beta.ToString(), "release-2.0.1-beta");
    // "1..2" has a gap and "4.5" just two numbers, so the first full triple is 1.2.3.
    EXPECT_EQ(SemanticVersion("7 of 1..2 and 4.5-1.2.3"), SemanticVersion("1.2.3"));
    // The 200,000 digits have no dots, so they are malformed, not out of range.
    for (const std::string& text : {std::string("1.2"), std::string("1.2."), std::string(200'000, '1')})
        EXPECT_THROW(SemanticVersion{text}, std::invalid_argument);
    EXPECT_THROW(SemanticVersion("1.2.99999999999"), std::out_of_range);
}

TEST(QorviVersionTest, TheBuildNumberDecidesWhereBothHaveOne) {
    const struct {
        QorviVersion left, right;
        int order;
    } cases[] = {
        {QorviVersion("1.2.3", 10), QorviVersion("1.3.0", 9), 1},
        {QorviVersion("1.2.3", 10), QorviVersion("1.2.4", 10), -1},
        {QorviVersion("1.2.3", 10), QorviVersion("1.2.3"), 0},
        {QorviVersion(10), QorviVersion("1.2.3", 9), 1},
        {QorviVersion(9), QorviVersion("1.2.3", 9), 0},
        {QorviVersion("1.2.3"), QorviVersion("1.2.4", 9), -1},
    };
    for (const auto& [left, right, order] : cases)
        EXPECT_EQ(left.CompareTo(right), order) << left.ToString() << " / " << right.ToString();
    EXPECT_THROW(QorviVersion(""), std::invalid_argument);
}

TEST(QorviVersionTest, ATextAndANumberDoNotCompare) {
    const QorviVersion text("1.2.3"), number(9);
    EXPECT_EQ(text.CompareTo(number), QorviConstants::Fail);
    // Less-than holds in both directions, so such a pair has no order for sorting.
    EXPECT_TRUE(text < number);
    EXPECT_TRUE(number < text);
    EXPECT_FALSE(text == number);
}

TEST(QorviVersionTest, EqualsAndHashWantTheSameParts) {
    EXPECT_TRUE(QorviVersion("1.2.3", 9) == QorviVersion(9));
    EXPECT_FALSE(QorviVersion("1.2.3", 9).Equals(QorviVersion(9)));
    EXPECT_TRUE(QorviVersion("1.2.3", 9).Equals(QorviVersion("01.02.03", 9)));
    // 397 ^ 2 = 399, 399 * 397 = 158403, 158403 ^ 3 = 158400, and 158400 * 397 = 62884800.
    EXPECT_EQ(SemanticVersion("v1.2.3").GetHashCode(), (((1 * 397) ^ 2) * 397 ^ 3) * 397);
    // 90000 * 397 * 397 is over 14 billion, more than 32 bits hold.
    EXPECT_EQ(QorviVersion("90000.0.1", 9).GetHashCode(), QorviVersion("90000.0.01", 9).GetHashCode());
}

}  // namespace
}  // namespace foundation
