/*
 * Checks what the store writes to the preferences, what it reports to listeners on a save, how it
 * treats damaged text, and how a record shares its maps.
 */
#include "platform/common_db/common_db_prefs.h"

#include "support/platform_fixture.h"

namespace platform::common_db {
namespace {

using CommonDBPrefsTest = PlatformTest;

TEST_F(CommonDBPrefsTest, ASaveStoresAllAndReportsOnlyWhatWasSet) {
    std::vector<std::string> reports;
    const auto hearing = CommonDBPrefs::OnSave().Add(
        [&](const auto& request) { reports.push_back(engine::ToJsonText(request)); });
    // A read with a default enters it in the record: 5 is stored below but not reported, since
    // nobody set it.
    EXPECT_EQ(CommonDBPrefs::GetInt("read", 5), 5);
    CommonDBPrefs::SetFloat("k", 0.1f);
    CommonDBPrefs::SetString("k", "x");
    CommonDBPrefs::Save();
    CommonDBPrefs::Save();
    CommonDBPrefs::SetInt("unsaved", 1);

    EXPECT_THAT(reports, testing::ElementsAre(
                             R"({"intDataMap":{},"floatDataMap":{"k":0.1},"stringDataMap":{"k":"x"}})",
                             R"({"intDataMap":{},"floatDataMap":{},"stringDataMap":{}})"));
    EXPECT_EQ(preferences.GetString("CommonDBPrefs_dev"),
              R"({"intData":{"read":5},"floatData":{"k":0.1},"stringData":{"k":"x"}})");
    Restart();
    EXPECT_EQ(CommonDBPrefs::GetFloat("k", 0), 0.1f);
    EXPECT_FALSE(CommonDBPrefs::HasKey("unsaved"));
    // Production is kept under another key, so what was saved for development isn't found here.
    CommonDBPrefs::Init(Environment::Production);
    EXPECT_FALSE(CommonDBPrefs::HasKey("k"));
}

TEST_F(CommonDBPrefsTest, EachDamagedCopyIsKeptAsideOnceAndTheHeldRecordStays) {
    preferences.SetString("CommonDBPrefs_dev", "[1]");
    CommonDBPrefs::SetInt("held", 1);
    CommonDBPrefs::Init(Environment::Development);
    preferences.SetString("CommonDBPrefs_dev", R"({"intData":{"a":1)");
    CommonDBPrefs::Init(Environment::Development);
    CommonDBPrefs::Save();

    EXPECT_EQ(CommonDBPrefs::GetInt("held", 0), 1);
    EXPECT_EQ(preferences.GetString("CommonDBPrefs_dev.damaged1"), "[1]");
    EXPECT_EQ(preferences.GetString("CommonDBPrefs_dev.damaged2"), R"({"intData":{"a":1)");
    // The text [1] is met twice and the cut one once, which makes three log lines but only two
    // copies set aside.
    EXPECT_EQ(TimesLogged("CommonDBPrefs_dev is damaged"), 3);
}

TEST_F(CommonDBPrefsTest, ARecordSharesTheMapsThatItIsGivenAndMakesUpForMissingOnes) {
    auto entry = engine::FromJsonText<Common>(R"({"intDataMap": {"a": 1}, "floatDataMap": null})");
    CommonDBData record = CommonDBData::Create(entry.intDataMap, entry.floatDataMap, entry.stringDataMap);
    // The default goes into the map that entry also holds; the record keeps that map alive when
    // entry is emptied.
    EXPECT_EQ(record.GetInt("b", 2), 2);
    EXPECT_EQ(entry.intDataMap->at("b"), 2);
    entry = {};
    EXPECT_EQ(record.GetInt("a", 0), 1);
    EXPECT_EQ(record.GetFloat("c", 3), 3);

    record.Replace(std::nullopt);
    EXPECT_FALSE(record.HasKey("a"));
}

}  // namespace
}  // namespace platform::common_db
