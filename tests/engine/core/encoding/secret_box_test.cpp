/*
 * Seals short texts under a name and opens them with boxes made anew from the same key file. The
 * first box to seal creates the key and a copy of it, both readable by their owner alone. What
 * does not fit the key, the name or the sealed bytes gives nullopt.
 */
#include "engine/core/encoding/secret_box.h"

#include "engine/core/files.h"
#include "engine/core/secret.h"
#include "engine/core/temporary_folder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(SecretBoxTest, OpensOnlyWhatItsKeySealedUnderThatName) {
    const TemporaryFolder folder;
    const std::filesystem::path keyFile = folder.Path() / "key";
    const std::string sealed = SecretBox(keyFile).Seal("login", "hunter2");
    EXPECT_EQ(status(keyFile).permissions(), std::filesystem::perms(0600));

    SecretBox box(keyFile);
    EXPECT_EQ(box.Open("login", sealed), "hunter2");
    // Sealing the same text twice gives different results, so equal secrets cannot be told by
    // comparison.
    EXPECT_NE(box.Seal("login", "hunter2"), sealed);
    EXPECT_EQ(box.Open("other", sealed), std::nullopt);
    EXPECT_EQ(SecretBox("").Open("login", sealed), std::nullopt);
    for (size_t i = 0; i + 4 < sealed.size(); ++i) {
        std::string changed = sealed;
        // Picks a letter that differs from the one in place, or nothing would be changed.
        changed[i] = changed[i] == 'A' ? 'B' : 'A';
        EXPECT_EQ(box.Open("login", changed), std::nullopt);
        EXPECT_EQ(box.Open("login", sealed.substr(0, i)), std::nullopt);
    }
}

TEST(SecretBoxTest, ADamagedKeyIsKeptAside) {
    const TemporaryFolder folder;
    ASSERT_FALSE(ReplaceFile(folder.Path() / "key", "short"));
    SecretBox box(folder.Path() / "key");
    // The box goes on with a new key, and an empty text comes back as empty, not as nullopt.
    EXPECT_EQ(box.Open("login", box.Seal("login", "")), "");
    EXPECT_EQ(ReadFile(folder.Path() / "key.damaged1"), "short");
}

TEST(SecretBoxTest, ALostKeyIsFoundInItsCopy) {
    const TemporaryFolder folder;
    const std::filesystem::path key = folder.Path() / "key", copy = folder.Path() / "key.copy";
    const std::string sealed = SecretBox(key).Seal("login", "hunter2");
    EXPECT_EQ(status(copy).permissions(), std::filesystem::perms(0600));
    // Each loss has to be mended by the opening after it: once the copy is gone too, the second
    // loss of the key can be survived only if the copy was written again.
    for (const std::filesystem::path& lost : {key, copy, key}) {
        remove(lost);
        EXPECT_EQ(SecretBox(key).Open("login", sealed), "hunter2");
    }
}

TEST(SecretBoxTest, ASecretPrintsAsAMask) {
    EXPECT_EQ(fmt::format("{}", Secret("hunter2")), Secret::mask);
    // GoogleTest prints values by its own means, so a failing comparison must show the mask as
    // well.
    EXPECT_EQ(testing::PrintToString(Secret("hunter2")), Secret::mask);
}

}  // namespace
}  // namespace engine
