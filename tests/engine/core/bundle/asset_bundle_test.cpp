/*
 * Packs a few small files into a bundle, then loads it whole, replaced on disk, cut, changed and
 * forged. Damage has to surface as a BundleError, thrown either by loading or by Verify.
 */
#include "engine/core/bundle/asset_bundle.h"

#include "engine/core/files.h"
#include "engine/core/random.h"
#include "support/folders.h"

#include <gmock/gmock.h>
#include <zlib.h>

namespace engine {
namespace {

// Covers zero bytes inside a file and a file without content, which must come back as empty and
// not as absent.
const AssetBundle::Contents contents{
    {"a/1.bytes", std::string("\0\1\2", 3)}, {"a/2.bytes", ""}, {"table.txt", "{}"}};

TEST(AssetBundleTest, GivesBackWhatWasPackedThoughItsFileIsReplaced) {
    const TemporaryFolder folder;
    ASSERT_FALSE(ReplaceFile(folder.Path() / "b", AssetBundle::Pack(contents)));
    const auto bundle = AssetBundle::LoadFromFile(folder.Path() / "b");
    ASSERT_FALSE(ReplaceFile(folder.Path() / "b", "something else"));
    EXPECT_EQ(bundle->Paths().size(), contents.size());
    for (const auto& [path, bytes] : contents)
        EXPECT_EQ(bundle->Read(path), bytes);
    // The start of a path is not a path: "a" is a folder of two entries, so nothing is found.
    EXPECT_EQ(bundle->Read("a"), std::nullopt);
}

TEST(AssetBundleTest, NoticesEveryChangedByteAndEveryCut) {
    const std::string whole = AssetBundle::Pack(contents);
    const auto namesThePlace = testing::ThrowsMessage<BundleError>(testing::StartsWith("sample, byte "));
    for (size_t place = 0; place < whole.size(); ++place) {
        std::string changed = whole;
        changed[place] ^= 0x40;
        // A changed byte may be noticed by loading or later by Verify, while a cut, tried below,
        // has to be noticed by loading alone.
        EXPECT_THAT([&] { AssetBundle::LoadFromMemory(changed, "sample")->Verify(); }, namesThePlace)
            << place;
        EXPECT_THAT([&] { AssetBundle::LoadFromMemory(whole.substr(0, place), "sample"); }, namesThePlace)
            << place;
    }
}

// A stranger can make the checksum fit whatever he writes.
TEST(AssetBundleTest, SurvivesAnIndexThatIsWrongOnPurpose) {
    // The index starts after these twelve bytes. Its size is written at byte 4 and its checksum at
    // bytes 8 to 11, lowest byte first.
    constexpr size_t head = 12;
    const std::string whole = AssetBundle::Pack(contents);
    Random random(1);
    for (int round = 0; round < 3000; ++round) {
        std::string bytes = whole;
        // Odd rounds keep the true size of the index and damage its content; even rounds also
        // claim a random size.
        const int indexSize =
            round % 2 ? static_cast<uint8_t>(bytes[4]) : random.Next(1, std::ssize(bytes) - head);
        bytes[4] = static_cast<char>(indexSize);
        for (int changes = random.Next(1, 4); changes > 0; --changes)
            bytes[head + random.Next(0, indexSize)] = static_cast<char>(random());
        // Computed after the changes, so that the forged index passes the checksum and reaches the
        // checks behind it.
        const uLong checksum = crc32(0, reinterpret_cast<const Bytef*>(&bytes[head]), indexSize);
        for (int i = 0; i < 4; ++i)
            bytes[8 + i] = static_cast<char>(checksum >> 8 * i);
        try {
            AssetBundle::LoadFromMemory(bytes, "sample")->Verify();
        } catch (const BundleError& error) {
            // A round may load without complaint or throw a BundleError, but not for the checksum.
            // An exception of another type would leave the loop and fail the test.
            EXPECT_THAT(error.what(), testing::Not(testing::HasSubstr("the index is damaged")));
        }
    }
}

}  // namespace
}  // namespace engine
