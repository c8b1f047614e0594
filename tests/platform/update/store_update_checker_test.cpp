/*
 * Tests how an update is chosen from the server's suggestions, the version in the store and the
 * one installed, and how it is then offered. The fixture installs the three parts that the checker
 * works with, and Check runs the loop until the asynchronous check is done. Only after that do the
 * getters and the popup have a result to work on. Faults in the store or the server must end in no
 * offer.
 */
#include "platform/update/store_update_checker.h"

#include "backend/services/store_update_service.h"
#include "foundation/settings/configuration.h"
#include "platform/update/google_play_store_version_getter.h"
#include "platform/update/google_system_update_popup_handler.h"
#include "platform/update/qorvi_server_version_suggestions_getter.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform {
namespace {

using testing::ElementsAre;

class StoreUpdateCheckerTest : public PlatformTest {
protected:
    StoreUpdateCheckerTest() {
        phone.device.facts.version = "1.0.0";
        phone.device.facts.versionCode = 100;
        phone.updates.SetStoreVersion({"1.3.0", 130});
        Install();
    }

    void Install() {
        StoreUpdateChecker::SetStoreVersionGetter(std::make_shared<GooglePlayStoreVersionGetter>());
        StoreUpdateChecker::SetVersionSuggestionsGetter(
            std::make_shared<QorviServerVersionSuggestionsGetter>());
        StoreUpdateChecker::SetSystemUpdatePopupHandler(std::make_shared<GoogleSystemUpdatePopupHandler>());
    }
    // The version that it chooses, if any.
    std::string Check() {
        // The limit of 3.5 seconds is part of the test: even when a source stays silent, the check
        // has to complete within it.
        const engine::Task<> checking = StoreUpdateChecker::InitializeAsync();
        EXPECT_TRUE(loop.RunUntil([&] { return checking.IsDone(); }, 3.5));
        return StoreUpdateChecker::IsNeedUpdate() ? StoreUpdateChecker::GetVersionSuggestion()->version
                                                  : "none";
    }

    backend::StoreUpdateService& service = servers.Get<backend::StoreUpdateService>();
};

TEST_F(StoreUpdateCheckerTest, OffersTheMostUrgentVersionThatTheStoreHas) {
    // Version code 100 is already installed and 140 is beyond the store's 130. Among 110, 120 and
    // 130 the highest priority is 4, which two of them share, and the newer one wins: 1.2.0.
    service.Suggest("1.0.0", 100, 5);
    service.Suggest("1.1.0", 110, 4);
    service.Suggest("1.2.0", 120, 4);
    service.Suggest("1.3.0", 130, 1);
    service.Suggest("1.4.0", 140, 5);
    EXPECT_EQ(Check(), "1.2.0");
    EXPECT_FALSE(preferences.HasKey("storeupdate_lastversion"));

    // Emptying the record first shows that the second check asks neither the store nor the server
    // again but keeps its result.
    phone.updates.TakeCalls();
    EXPECT_EQ(Check(), "1.2.0");
    EXPECT_THAT(phone.updates.TakeCalls(), testing::IsEmpty());
    EXPECT_EQ(servers.Requests("storeupdate").size(), 1u);

    EXPECT_TRUE(StoreUpdateChecker::IsAvailableSystemUpdatePopup());
    StoreUpdateChecker::ShowSystemUpdatePopup();
    EXPECT_THAT(phone.screens.Names(), ElementsAre("FlexibleUpdate"));
    // The first call uses up the offer, so the order of these two lines matters.
    EXPECT_TRUE(StoreUpdateChecker::IsNeedUpdateOnce());
    EXPECT_FALSE(StoreUpdateChecker::IsNeedUpdateOnce());
}

TEST_F(StoreUpdateCheckerTest, AnUpdateThatMustBeMadeTakesTheWholeScreen) {
    service.Suggest("1.1.0", 110, 9);
    EXPECT_EQ(Check(), "1.1.0");
    // With priority 9 the check itself notes the installed version, before any popup is shown;
    // with priority 4 above it did not. A later start can compare the note with its own version.
    EXPECT_EQ(preferences.GetString("storeupdate_lastversion"), "1.0.0");
    phone.updates.SetFault(engine::PhoneFault::Error);
    StoreUpdateChecker::ShowSystemUpdatePopup();
    EXPECT_EQ(TimesLogged("ShowManually Failed!"), 1);
    phone.updates.SetFault(engine::PhoneFault::None);
    StoreUpdateChecker::ShowSystemUpdatePopup();
    EXPECT_THAT(phone.screens.Names(), ElementsAre("ImmediateUpdate"));
}

TEST_F(StoreUpdateCheckerTest, ReportsWhatItFoundAndWhetherTheLastUpdateWasMade) {
    const auto sent = RecordingSender::AddToHub();
    // The noted 0.9.0 differs from the installed 1.0.0, so the update counts as made, and the note
    // is removed. The low priority of the suggestion writes no new one.
    preferences.SetString("storeupdate_lastversion", "0.9.0");
    service.Suggest("1.1.0", 110, 1);
    Check();
    // Neighbouring literals without a comma join into one text, so two events are expected here,
    // not four.
    EXPECT_THAT(
        sent->Take(),
        ElementsAre(
            "storeupdate_custom|isNeeded : True|isTimeOut : False|"
            "localVer : Version: 1.0.0, BundleVersionCode: 100|storeVer : 130|"
            "suggestVer : Version: 1.1.0, BundleVersionCode: 110|suggestPriority : Minor|suggestMsg : ",
            "storeupdate_didupdated|True|1.0.0"));
    EXPECT_FALSE(preferences.HasKey("storeupdate_lastversion"));
}

TEST_F(StoreUpdateCheckerTest, CompletesWithoutAnOfferWhileASourceFailsAndAsksAgain) {
    service.Suggest("1.1.0", 110, 3);
    service.Suggest("", 120, 2);
    for (const auto fault : {engine::PhoneFault::Error, engine::PhoneFault::Silence}) {
        phone.updates.SetFault(fault);
        EXPECT_EQ(Check(), "none");
        EXPECT_FALSE(StoreUpdateChecker::IsProgressing());
    }
    phone.updates.SetFault(engine::PhoneFault::None);
    Restart();
    Install();
    // The faults cover silence, an error status, an empty body, an empty list and an object in
    // place of a list. None may stay as a result, since the next check has to ask again.
    for (const char* fault : {"silent", "status=500", "body= ", "body=[]", R"(body={"version":1})"}) {
        servers.SetFault("storeupdate", backend::Fault::Parse(fault));
        EXPECT_EQ(Check(), "none") << fault;
        EXPECT_FALSE(StoreUpdateChecker::IsProgressing()) << fault;
    }
    // Just one answer is bad this time. Unlike after the lasting faults, IsProgressing is true
    // afterwards, and the next check picks 1.1.0, whose priority 3 beats the 2 of the suggestion
    // without a version name.
    servers.SetFault("storeupdate", {.body = "<html>", .times = 1});
    Check();
    EXPECT_TRUE(StoreUpdateChecker::IsProgressing());
    EXPECT_EQ(Check(), "1.1.0");
}

TEST_F(StoreUpdateCheckerTest, WaitsWhileThePhoneIsOfflineAndThenTellsWhoAsked) {
    // The switch sends the request to another service, which answers with the body set below.
    foundation::Configuration::Set("UseStoreUpdateTestServer", true);
    servers.SetFault("storeupdate-test", {.body = R"([{"versionCode":110,"message":"New cakes"}])"});
    std::vector<std::string> told;
    const auto tell = [&](const std::optional<VersionSuggestion>& chosen) {
        told.push_back(chosen->message);
    };
    const engine::Subscription early = StoreUpdateChecker::AddCallback(tell);

    phone.device.SetOnline(false);
    const engine::Task<> checking = StoreUpdateChecker::InitializeAsync();
    // Both questions are put while the phone is offline. The first has no waiting time and ends
    // false; the second may wait 60 seconds, well beyond the 10 until the network returns, and
    // ends true.
    engine::Task<bool> hasty = StoreUpdateChecker::IsStoreUpdated();
    engine::Task<bool> patient = StoreUpdateChecker::IsNeedUpdateAsync(60);
    loop.RunFor(10);
    phone.device.SetOnline(true);
    loop.RunFor(1);
    EXPECT_FALSE(hasty.Result());
    EXPECT_TRUE(patient.Result());
    // A callback added after the choice is told at once, without another run of the loop.
    const engine::Subscription late = StoreUpdateChecker::AddCallback(tell);
    EXPECT_THAT(told, ElementsAre("New cakes", "New cakes"));
}

}  // namespace
}  // namespace platform
