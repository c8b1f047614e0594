/*
 * Reads typed values by key from a JSON asset in a temporary folder. The asset is loaded on
 * demand; Get converts what it holds, logs or throws when it cannot, and falls back to the
 * caller's default for an absent key. GetAsync does the same across frames, and a Set must win
 * over a load still under way.
 */
#include "foundation/settings/configuration.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

class ConfigurationTest : public testing::Test {
protected:
    ConfigurationTest() {
        Singletons::Reset();
        engine::Resources::SetRoot(folder.Path());
    }
    ~ConfigurationTest() override {
        engine::Resources::SetRoot({});
        Singletons::Reset();
    }

    void WriteAsset(const std::string& text) {
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables" / "qorvimodule.configuration.json", text));
    }

    static std::string ErrorOf(const std::string& key) {
        // The default 0 makes this an int lookup; an empty result means nothing was thrown.
        try {
            Configuration::Get(key, 0);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "";
    }

    TemporaryFolder folder;
    std::string console;
    engine::Subscription listening =
        engine::Console::Listen([this](engine::ConsoleEntry, std::string_view text) { console += text; });
};

TEST_F(ConfigurationTest, AnAbsentKeyTakesTheFirstDefault) {
    EXPECT_EQ(Configuration::Get("Moves", 5), 5);
    // The first default was kept under the key, so 7 is ignored.
    EXPECT_EQ(Configuration::Get("Moves", 7), 5);
    Configuration::Set("Moves", 8);
    EXPECT_EQ(Configuration::Get("Moves", 7), 8);
}

TEST_F(ConfigurationTest, ConvertsWhatTheAssetHolds) {
    WriteAsset(
        R"({"three": 3, "low": 2.5, "high": 3.5, "yes": true, "word": "TRUE", "digits": "12", "none": null,
                   "list": [1], "huge": 5000000000})");
    EXPECT_EQ(Configuration::Get("three", 0), 3);
    EXPECT_EQ(Configuration::Get("three", 0.f), 3.f);
    EXPECT_EQ(Configuration::Get("three", false), true);
    EXPECT_EQ(Configuration::Get<std::string>("three", ""), "3");
    // Halves go to the even neighbour: 2.5 to 2, and 3.5 to 4.
    EXPECT_EQ(Configuration::Get("low", 0), 2);
    EXPECT_EQ(Configuration::Get("high", 0), 4);
    EXPECT_EQ(Configuration::Get("yes", 0), 1);
    EXPECT_EQ(Configuration::Get<std::string>("yes", ""), "True");
    EXPECT_EQ(Configuration::Get("word", false), true);
    EXPECT_EQ(Configuration::Get("digits", 0), 12);
    // The key is present with null, so the default x is not used and the string is empty. The int
    // lookup below treats null differently: it takes its default and logs.
    EXPECT_EQ(Configuration::Get<std::string>("none", "x"), "");
    EXPECT_EQ(console, "");

    EXPECT_EQ(ErrorOf("word"), "qorvimodule.configuration: word: \"TRUE\" is no number");
    // 5000000000 exceeds the largest int, 2147483647, and is refused, not cut down.
    EXPECT_EQ(ErrorOf("huge"), "qorvimodule.configuration: huge: 5000000000 is too large");
    EXPECT_EQ(Configuration::Get("list", true), true);
    EXPECT_EQ(Configuration::Get("none", 4), 4);
    // The listener appends without separators, so both messages form one string.
    EXPECT_EQ(console,
              "bool로 캐스팅에 실패했습니다 >> key : list, value : [1]"
              "int로 캐스팅에 실패했습니다 >> key : none, value : ");
}

TEST_F(ConfigurationTest, ADamagedAssetIsNamedAndTriedAgain) {
    WriteAsset("{\"three\": ");
    try {
        Configuration::Get("three", 0);
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("qorvimodule.configuration: "));
        EXPECT_THAT(error.what(), testing::HasSubstr("line 1, column"));
    }
    WriteAsset("[]");
    EXPECT_THROW(Configuration::Get("three", 0), std::runtime_error);
    WriteAsset("");
    // An empty file counts as having no keys. The 0 it gives does not stick, as the next file is
    // still read.
    EXPECT_EQ(Configuration::Get("three", 0), 0);
    WriteAsset("{\"three\": 3}");
    EXPECT_EQ(Configuration::Get("three", 0), 3);
}

TEST_F(ConfigurationTest, LoadingMeanwhileLosesNothing) {
    WriteAsset("{\"three\": 3}");
    engine::FrameLoop loop(engine::MakeVirtualClock());
    engine::Task<int> first = Configuration::GetAsync("three", 0);
    engine::Task<int> second = Configuration::GetAsync("four", 0);
    // Set while the load is pending: the 4 must survive it and beat the default 0.
    Configuration::Set("four", 4);
    loop.RunFrame();
    EXPECT_EQ(first.Result(), 3);
    EXPECT_EQ(second.Result(), 4);
    // Once loaded, a lookup finishes without waiting for a frame.
    EXPECT_TRUE(Configuration::GetAsync("three", 0).IsDone());
}

}  // namespace
}  // namespace foundation
