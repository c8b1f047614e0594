/*
 * Loads settings from JSON files in a temporary resources folder, through a settings singleton, a
 * swappable serializer and a text asset loader. The tests write a file, read the value and check
 * the console for what went wrong. Resource root, serializer and editor flag are shared state, so
 * they are put back afterwards.
 */
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton_scriptable_base.h"
#include "foundation/settings/json_text_asset_loader.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace foundation {
namespace {

class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        Singletons::Reset();
        engine::Resources::SetRoot(folder.Path());
    }
    ~AssetsTest() override {
        // The root is cleared while the temporary folder still exists, since members go after this
        // body.
        engine::Resources::SetRoot({});
        Singletons::Reset();
    }

    void WriteAsset(const std::string& text) {
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables" / "kitchen.json", text));
    }

    TemporaryFolder folder;
    std::string console;
    engine::Subscription listening =
        engine::Console::Listen([this](engine::ConsoleEntry, std::string_view text) { console += text; });
};

struct Kitchen : SingletonScriptableBase<Kitchen> {
    int ovens = 1;
    int bowls = 7;
    bool isReady = false;

    static std::string GetPathUnderResourcesFolder() { return "kitchen"; }
    void OnInitialize() { isReady = true; }
    // Ties JSON names to members; a name the file lacks leaves the member at its initial value.
    void Fields(engine::JsonFields& fields) {
        fields("ovens", ovens);
        fields("bowls", bowls);
    }
};

TEST_F(AssetsTest, ASettingsAssetReplacesTheDefaultsItNames) {
    EXPECT_EQ(Kitchen::Instance(), nullptr);
    WriteAsset("{\"ovens\": ");
    // A failed load is not remembered: after a missing file and a truncated one, the complete file
    // is still picked up.
    EXPECT_EQ(Kitchen::Instance(), nullptr);
    EXPECT_THAT(console, testing::ContainsRegex("kitchen: .*line 1, column"));
    WriteAsset("{\"ovens\": 3}");
    ASSERT_TRUE(Kitchen::Instance());
    EXPECT_EQ(Kitchen::Instance()->ovens, 3);
    EXPECT_EQ(Kitchen::Instance()->bowls, 7);
    EXPECT_TRUE(Kitchen::Instance()->isReady);
}

TEST_F(AssetsTest, EverythingGoesThroughTheSerializerThatWasSet) {
    // Ignores its input, so "fixed" and 4 must come from this serializer and not from the values
    // passed in.
    struct Fixed : ISimpleJsonSerializer {
        std::string Serialize(const engine::JsonValue&) const override { return "fixed"; }
        engine::JsonValue Deserialize(std::string_view) const override { return 4; }
    };
    SimpleJsonConverter::SetSerializer(std::make_unique<Fixed>());
    EXPECT_EQ(SimpleJsonConverter::Serialize(1), "fixed");
    EXPECT_EQ(SimpleJsonConverter::Deserialize<int>("1"), 4);
    // Null brings back the default serializer, so the replacement does not linger into other
    // tests.
    SimpleJsonConverter::SetSerializer(nullptr);
    EXPECT_EQ(SimpleJsonConverter::Serialize(1), "1");
}

TEST_F(AssetsTest, ALoaderFallsBackToItsDefault) {
    const JsonTextAssetLoader<std::map<std::string, int>> loader("kitchen", {{"ovens", 1}});
    std::map<std::string, int> loaded;
    EXPECT_FALSE(loader.TryLoad(loaded));
    EXPECT_EQ(loaded.at("ovens"), 1);
    EXPECT_EQ(console, "");

    // Valid JSON of the wrong type: the default is used as for a missing file, but this time the
    // console says so.
    WriteAsset("{\"ovens\": \"two\"}");
    EXPECT_FALSE(loader.TryLoad(loaded));
    EXPECT_EQ(loaded.at("ovens"), 1);
    EXPECT_THAT(console, testing::StartsWith("Json 전환에 실패했습니다. {\"ovens\": \"two\"}"));

    WriteAsset("{\"ovens\": 2}");
    EXPECT_TRUE(loader.TryLoad(loaded));
    EXPECT_EQ(loaded.at("ovens"), 2);

    // Save changes the file in the editor alone. False comes first, while the file still holds 2;
    // after the second round it holds 3.
    for (const bool inEditor : {false, true}) {
        engine::Application::SetEditor(inEditor);
        loader.Save({{"ovens", 3}});
        ASSERT_TRUE(loader.TryLoad(loaded));
        EXPECT_EQ(loaded.at("ovens"), inEditor ? 3 : 2);
    }
    engine::Application::SetEditor(false);
}

}  // namespace
}  // namespace foundation
