/*
 * Tests of the offer to update from the store. StartWith puts a record on the back end, begins a
 * fetch of the remote configuration and lets the check run against it. The offer that comes back
 * tells two things apart: whether a record was read at all, and whether its version is to be
 * offered. A last test reads localized texts directly, without a fetch.
 */
#include "platform/remote_config/store_update.h"

#include "backend/services/remote_config_service.h"
#include "platform/remote_config/tarnix_remote_config.h"
#include "support/platform_fixture.h"

#include <fmt/format.h>

namespace platform::remote_config {
namespace {

class StoreUpdateTest : public PlatformTest {
protected:
    // As at a start: the check begins while the fetch is under way.
    StoreUpdateOffer StartWith(const std::string& record, const std::string& installed = "1.9.5") {
        // The restart comes first, because a fetch in the same run would be held back by the one
        // before it. The default names version 9.0, higher than the others here, so an offer made
        // from the defaults instead of the fetched record would show up at once.
        Restart();
        servers.Get<backend::RemoteConfigService>().SetValue("android", "StoreUpdate", record);
        TarnixRemoteConfig::GetInstance().SetDefaults({{"StoreUpdate", R"({"version": "9.0"})"}});
        const auto fetching = TarnixRemoteConfig::GetInstance().FetchAndActivateAsync();
        return Await(StoreUpdateHelper::CheckForStoreUpdateAsync(installed));
    }
};

TEST_F(StoreUpdateTest, OnlyAHigherVersionOfTwoToFourNumbersIsOffered) {
    // Parts compare as numbers, so 1.10.0 is above 1.9.5. A part that is absent ranks below 0:
    // 1.2.0 is offered to 1.2, but not the reverse. An unreadable version on either side offers
    // nothing, though the record itself is still returned.
    const struct {
        const char *store, *installed;
        bool isOffered;
    } cases[] = {{"1.10.0", "1.9.5", true}, {"1.9.5", "1.9.5", false},   {"1.2.0", "1.2", true},
                 {"1.2", "1.2.0", false},   {"1.2.0.1", "1.2.0", true},  {"2", "1.0", false},
                 {"2.0b", "1.0", false},    {"2.0.0.0.0", "1.0", false}, {"2.0", "1.-1", false}};
    for (const auto& [store, installed, isOffered] : cases) {
        const StoreUpdateOffer offer = StartWith(fmt::format(R"({{"version": "{}"}})", store), installed);
        EXPECT_EQ(offer.isOffered, isOffered) << store << " to " << installed;
        EXPECT_TRUE(offer.record);
    }
}

TEST_F(StoreUpdateTest, ASkippedVersionIsOfferedAgainOnlyWhenItIsMandatory) {
    // Set before the restarts in StartWith, so the skipped version has to come from the
    // preferences.
    StoreUpdateHelper::SetLastSkippedVersion("2.0");
    const StoreUpdateOffer skipped =
        StartWith(R"({"version": "2.0", "isOptionalUpdate": true, "title": "New"})");
    EXPECT_FALSE(skipped.isOffered);
    EXPECT_EQ(skipped.record.value().Title(), "New");
    EXPECT_TRUE(StartWith(R"({"version": "2.1", "isOptionalUpdate": true})").isOffered);
    EXPECT_TRUE(StartWith(R"({"version": "2.0"})").isOffered);
}

TEST_F(StoreUpdateTest, ABrokenRecordOrAFailedOrSlowFetchOffersNothing) {
    for (const char* record : {"", "null", "{\"version\": ", R"({"version": []})"})
        EXPECT_FALSE(StartWith(record).record) << record;
    // Restart empties the console, so this counts the last record's message alone.
    EXPECT_EQ(TimesLogged("GetConfigAsync StoreUpdate"), 1);

    for (const backend::Fault& fault : {backend::Fault{.down = true}, backend::Fault{.trickle = 30}}) {
        servers.SetFault("remoteconfig", fault);
        const double start = loop.Time();
        EXPECT_FALSE(StartWith(R"({"version": "2.0"})").record);
        EXPECT_LT(loop.Time() - start, 8.1);
    }
}

TEST_F(StoreUpdateTest, ALocalizedTextKeepsTheEntriesThatNameALanguage) {
    using enum engine::DeviceLanguage;
    using testing::Pair;
    // Names match in either case and with spaces around them, and numbers work too: 10 is English,
    // so its "new" replaces "old". The text after the colon keeps its leading space, and a written
    // backslash and n become a line break.
    EXPECT_THAT(StoreUpdateHelper::ParseLocalizedText(
                    "English:old|| german : Neu:\\nda|Elvish:x|no colon|23:새|10:new")
                    .value(),
                testing::ElementsAre(Pair(English, "new"), Pair(German, " Neu:\nda"), Pair(Korean, "새")));
    EXPECT_FALSE(StoreUpdateHelper::ParseLocalizedText(""));
}

}  // namespace
}  // namespace platform::remote_config
