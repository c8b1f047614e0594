/*
 * Checks the cached text store and the JSON records built on it. The fixture's preferences stand
 * below PrefsHelper, so a test can write behind the cache or read what was really stored. Basket
 * is a small record whose own check can fail, which lets the tests tell a missing record from a
 * refused one.
 */
#include "game/board/storage/prefs_helper.h"

#include "engine/core/console.h"
#include "foundation/diagnostics/singleton.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct Basket {
    void Fields(engine::JsonFields& fields) {
        fields("eggs", eggs);
        fields("note", note);
        // Makes a negative count a failure of the whole record, which the saving test relies on.
        if (eggs < 0) fields.Fail("eggs", "fewer than none");
    }

    int eggs = 6;
    std::optional<std::string> note;
};

class PrefsHelperTest : public testing::Test {
protected:
    PrefsHelperTest() { foundation::Singletons::Reset(); }
    // This body runs before the preferences member is destroyed, so the singletons are reset while
    // it still exists.
    ~PrefsHelperTest() override { foundation::Singletons::Reset(); }

    engine::Preferences preferences;
};

TEST_F(PrefsHelperTest, OnlySetStringRefreshesTheCache) {
    EXPECT_EQ(PrefsHelper::GetString("name", "a"), "a");
    preferences.SetString("name", "stored");
    // The first read cached its fallback "a", so neither the stored text nor the new fallback
    // shows.
    EXPECT_EQ(PrefsHelper::GetString("name", "b"), "a");
    EXPECT_EQ(PrefsHelper::GetString("name", "", PrefsHelper::Cache::Bypass), "stored");
    PrefsHelper::SetString("name", "set");
    EXPECT_EQ(PrefsHelper::GetString("name"), "set");
    EXPECT_EQ(preferences.GetString("name"), "set");
}

TEST_F(PrefsHelperTest, ARecordThatCannotBeWrittenLeavesTheStoredOne) {
    EXPECT_EQ(PrefsHelper::LoadJson<Basket>("basket").eggs, 6);
    EXPECT_FALSE(SerializeHelper::LoadJson<Basket>("basket"));
    PrefsHelper::SaveJson("basket", Basket{2, {}});
    // The count of -1 fails in Fields, so the text saved just before, with 2, stays.
    PrefsHelper::SaveJson("basket", Basket{-1, {}});
    EXPECT_EQ(preferences.GetString("basket"), "{\n  \"eggs\": 2\n}");
}

TEST_F(PrefsHelperTest, ATextChoosesNoTypeAndADamagedOneIsReported) {
    std::string console;
    const auto listening =
        engine::Console::Listen([&](engine::ConsoleEntry, std::string_view text) { console += text; });
    EXPECT_EQ(SerializeHelper::Deserialize<Basket>(R"({"$type": "Wallet", "eggs": 3})")->eggs, 3);
    // The text is appended to the console string, so the exact match below also proves that the
    // unknown $type above was not reported.
    EXPECT_FALSE(SerializeHelper::Deserialize<Basket>(R"({"eggs": []})"));
    EXPECT_EQ(console,
              R"(Json Deserialize Error!!: eggs: expected a whole number, found a list, {"eggs": []})");
}

}  // namespace
}  // namespace game
