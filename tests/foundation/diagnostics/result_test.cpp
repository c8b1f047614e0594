/*
 * Carries one failure from untyped to int, to string and back to untyped, checking that its
 * message survives.
 */
#include "foundation/diagnostics/result.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(QorviResultTest, KeepsKindAndMessageWhenTheDataChanges) {
    const QorviResult<int> failed = QorviResult<>::Failure("no stamp");
    EXPECT_TRUE(failed.HasError());
    // A failure brings no data of its own, so the int reads as zero.
    EXPECT_EQ(failed.data, 0);

    const auto [kind, message, data] = failed.ChangeType(std::string("reward"));
    EXPECT_EQ(kind, QorviResultType::Fail);
    EXPECT_EQ(message, "no stamp");
    EXPECT_EQ(data, "reward");

    const QorviResult<> untyped = failed;
    EXPECT_EQ(untyped.message, "no stamp");
    EXPECT_FALSE(QorviResult<int>(7).HasError());
}

}  // namespace
}  // namespace foundation
