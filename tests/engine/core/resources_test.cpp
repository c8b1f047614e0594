/*
 * Loads a text by its name under a root folder, first directly and then as a task that a frame
 * loop finishes.
 */
#include "engine/core/resources.h"

#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "support/folders.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(ResourcesTest, FindsTextsByNameWithoutExtension) {
    const TemporaryFolder folder;
    Resources::SetRoot(folder.Path());
    // Only the last extension is left off, so the dot in the name stays.
    ASSERT_FALSE(ReplaceFile(folder.Path() / "tables" / "kitchen" / "oven.settings.json", "{}"));
    EXPECT_EQ(Resources::LoadText("kitchen/oven.settings"), "{}");
    EXPECT_EQ(Resources::LoadText("kitchen"), std::nullopt);

    FrameLoop loop(MakeVirtualClock());
    Task<std::optional<std::string>> loading = Resources::LoadTextAsync("kitchen/oven.settings");
    EXPECT_FALSE(loading.IsDone());
    loop.RunFrame();
    ASSERT_TRUE(loading.IsDone());
    EXPECT_EQ(loading.Result(), "{}");

    // The root is shared by the whole process, so the empty path puts the default back for later
    // tests.
    Resources::SetRoot({});
    EXPECT_EQ(Resources::Root(), BuildFolder() / "assets");
}

}  // namespace
}  // namespace engine
