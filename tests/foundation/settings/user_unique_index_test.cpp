#include "foundation/settings/user_unique_index.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

// Stored players belong to groups by these numbers, so they must never change.
TEST(UserUniqueIndexTest, StaysTheSameForADevice) {
    EXPECT_EQ(UserUniqueIndex::GetUniqueIndex("device-1", 0), 183833041);
    EXPECT_EQ(UserUniqueIndex::GetUniqueIndex("device-1", 100), 41);
    EXPECT_EQ(UserUniqueIndex::GetUniqueIndex("device-2", 100), 61);
    EXPECT_EQ(UserUniqueIndex::GetUniqueIndex("device-2", 1), 0);
    EXPECT_EQ(UserUniqueIndex::HashedVid("기-1"), UserUniqueIndex::HashedVid("?-1"));
}

}  // namespace
}  // namespace foundation
