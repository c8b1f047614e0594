/*
 * Checks how the game's configuration is read from JSON and what stands in for missing or broken
 * parts. LoadShipped puts a text where the resources are looked up and loads it through
 * ConfigurationUtility, which replaces unreadable text with built-in values. The last test parses
 * the real file from the source folder directly, because that fallback would hide a mistake in it.
 */
#include "board/model/rules/configuration.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "support/folders.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace board {
namespace {

// Has ConfigurationUtility read this text as the shipped configuration.
Configuration LoadShipped(const std::string& text) {
    const TemporaryFolder assets;
    // A true result means that the file could not be written.
    EXPECT_FALSE(engine::ReplaceFile(assets.Path() / "tables/Kestrune/Configuration/default.txt", text));
    engine::Resources::SetRoot(assets.Path());
    Configuration loaded = ConfigurationUtility::Load("default");
    // The root is global state, and the folder goes away on return, so it is reset before another
    // test loads anything.
    engine::Resources::SetRoot({});
    return loaded;
}

TEST(ConfigurationTest, ReadsOptionsByDifficulty) {
    const Configuration configuration = LoadShipped(R"({
        "maximumFailCount": 5,
        "cascadingConfigurations": {
            "1": {"options": [{"remainMove": 5, "rate": 10}, {"remainMove": 20, "rate": 30}]},
            "7": {"options": []}}})");
    EXPECT_EQ(configuration.maximumFailCount, 5);
    const auto& options = configuration.GetCascadingConfig(DynamicDifficulty::EASY).options;
    ASSERT_EQ(options.size(), 2u);
    EXPECT_EQ(options[1].rate, 30);
    // A difficulty listed with no options is valid and gives an empty list; one that is not
    // listed, here NORMAL, throws.
    EXPECT_TRUE(configuration.GetCascadingConfig(DynamicDifficulty::HARD).options.empty());
    EXPECT_THROW(configuration.GetCascadingConfig(DynamicDifficulty::NORMAL), std::out_of_range);
    EXPECT_EQ(configuration.normalPieceHighRatio.at(DynamicDifficulty::EASY), 284);
}

TEST(ConfigurationTest, KeepsTheRatiosThatItDoesNotName) {
    for (const char* ratios : {"{}", R"({"1": 300})"}) {
        // Ratios are merged key by key: naming only "1" changes EASY and leaves HARD at 100. The
        // doubled braces are fmt's escape for single ones.
        const Configuration configuration =
            LoadShipped(fmt::format(R"({{"normalPieceHighRatio": {}}})", ratios));
        EXPECT_EQ(configuration.normalPieceHighRatio.at(DynamicDifficulty::HARD), 100);
        EXPECT_NO_THROW(NormalPieceGlobalSetting(6, configuration));
    }
    EXPECT_EQ(LoadShipped(R"({"normalPieceHighRatio": {"1": 300}})")
                  .normalPieceHighRatio.at(DynamicDifficulty::EASY),
              300);
}

TEST(ConfigurationTest, FallsBackToTheBuiltInOne) {
    // In turn: nothing, cut-off JSON, an array instead of an object, and valid JSON whose
    // difficulty key is no number. Each drops the whole text.
    for (const char* broken : {"", "{", "[1, 2]", R"({"cascadingConfigurations": {"easy": {}}})"}) {
        SCOPED_TRACE(broken);
        const Configuration configuration = LoadShipped(broken);
        EXPECT_EQ(configuration.maximumFailCount, 8);
        EXPECT_EQ(configuration.cascadingConfigurations.size(), 3u);
    }
}

TEST(ConfigurationTest, ShippedOneIsComplete) {
    const auto text = engine::ReadFile(SourceFolder() / "assets/tables/Kestrune/Configuration/default.json");
    const Configuration configuration = Configuration::FromJson(text.value());
    for (const DynamicDifficulty difficulty :
         {DynamicDifficulty::EASY, DynamicDifficulty::NORMAL, DynamicDifficulty::HARD}) {
        EXPECT_NO_THROW(configuration.GetCascadingConfig(difficulty));
        EXPECT_GT(configuration.normalPieceHighRatio.at(difficulty), 0);
    }
}

}  // namespace
}  // namespace board
