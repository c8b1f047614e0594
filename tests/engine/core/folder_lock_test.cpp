/*
 * Takes several locks in one process: a second lock on a folder is refused while the first lives,
 * and granted after its destructor has run.
 */
#include "engine/core/folder_lock.h"

#include "support/folders.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(FolderLockTest, AFolderBelongsToOneUntilHeHasEnded) {
    const TemporaryFolder parent;
    const std::filesystem::path folder = parent.Path() / "data";
    {
        const FolderLock first(folder);
        EXPECT_FALSE(first.IsRefused());
        EXPECT_TRUE(FolderLock(folder).IsRefused());
        // Locking a folder does not lock its parent.
        EXPECT_FALSE(FolderLock(parent.Path()).IsRefused());
    }
    EXPECT_FALSE(FolderLock(folder).IsRefused());
    // Being unable to create the folder does not count as refused; that is kept for a folder
    // another lock holds.
    EXPECT_FALSE(FolderLock("/proc/no/such/folder").IsRefused());
}

}  // namespace
}  // namespace engine
