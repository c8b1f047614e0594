#include "engine/core/files.h"

#include "support/folders.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(FilesTest, ReadsAllOfAFileOrNothing) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "recipes";
    for (const std::string& content : {std::string(), std::string(100'000, '\0')}) {
        ASSERT_FALSE(ReplaceFile(file, content));
        EXPECT_EQ(ReadFile(file), content);
    }
    EXPECT_EQ(ReadFile(folder.Path()), std::nullopt);
    // Opens, but fails like a broken disk when it is read.
    EXPECT_EQ(ReadFile("/proc/self/mem"), std::nullopt);
}

}  // namespace
}  // namespace engine
