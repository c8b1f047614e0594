#include "platform/help/help.h"

#include "engine/net/url.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/help/email.h"
#include "platform/help/help_shift_manager.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::Pair;

class HelpTest : public PlatformTest {
protected:
    // The link that was opened last.
    std::string TakeMail() { return phone.links.TakeCalls().back().substr(std::size("OpenUrl")); }
};

TEST_F(HelpTest, AnOldSystemOrTheAmazonStoreGetsAMailInPlaceOfTheHelpDesk) {
    const struct {
        const char* system;
        StoreType store;
        const char* screen;
    } cases[] = {{"Android OS 13 / API-33", StoreType::GoogleStore, "Help"},
                 {"Android OS 7.0", StoreType::GoogleStore, "Help"},
                 {"Android OS 6.0.1 / API-23", StoreType::GoogleStore, "Mail"},
                 {"Android", StoreType::GoogleStore, "Mail"},
                 {"Android OS 13 / API-33", StoreType::AmazonStore, "Mail"}};
    for (const auto& [system, store, screen] : cases) {
        Restart();
        phone.device.facts.operatingSystem = system;
        PlatformContext::SetConfigurationTable({.storeType = store});
        Help::BeforeSceneLoad();
        Help::ShowHelp();
        EXPECT_THAT(phone.screens.Names(), ElementsAre(screen)) << system;
        phone.screens.PressBack();
    }
}

TEST_F(HelpTest, TheHelpDeskGetsTheMetadataAndTheLogNeverTheDevicesId) {
    Profile::KeepLocalLogOn();
    HelpShiftManager::SetCustomMetaDataWithInitSafety("pivrel_pu", "true");
    Help::BeforeSceneLoad();
    const auto analytics = RecordingSender::AddToHub();
    AnalyticsHelper::BindEvents();
    StartPlatform();
    int returns = 0;
    const auto counting = Platform::OnEnterFromApplicationPause().Add([&] { ++returns; });
    Platform::SetTotalPurchaseCount(2);
    Platform::SetTotalPurchaseAmount(15);
    Help::ShowHelp();
    phone.screens.PressBack();
    EXPECT_THAT(
        phone.helpDesk.Metadata(),
        ElementsAre(Pair("agreed_ad_targeting_time", testing::_), Pair("pivrel_pu", "true"),
                    Pair("purchase_amount", "15"), Pair("purchase_count", "2"), Pair("vid", Profile::VID())));
    EXPECT_EQ(returns, 0);
    EXPECT_THAT(analytics->Take(), testing::Contains("helpshift_click"));

    phone.helpDesk.SetFault(engine::PhoneFault::Error);
    Help::ShowContact();
    phone.ToggleBackground();
    phone.ToggleBackground();
    EXPECT_EQ(returns, 1);

    phone.links.SetFault(engine::PhoneFault::Error);
    Email::SendAdReport(AdReportReason::Bug);
    EXPECT_EQ(TimesLogged("vid's Value"), 2);
    EXPECT_EQ(TimesLogged(Profile::VID()), 0);
}

TEST_F(HelpTest, ItTakesAnEarlyTokenAndOnlyItsOwnPushMessages) {
    HelpShiftManager manager;
    FirebaseInitializer::OnTokenReceived().Call("early");
    manager.Initialize();
    EXPECT_EQ(phone.helpDesk.PushToken(), "early");
    for (const char* origin : {"helpshift", "HelpShift", "control"})
        FirebaseInitializer::OnMessageReceived().Call({.Data = {{"origin", origin}, {"alert", "Found it!"}}});
    EXPECT_EQ(manager.UnreadMessageCount(), "1");
    manager.ShowContact();
    EXPECT_EQ(manager.UnreadMessageCount(), "0");
}

TEST_F(HelpTest, AMailTellsBuildDeviceAndPlayer) {
    const std::string subject =
        "GoogleStore | blast-1.0.0 | Android, Android OS 13 / API-33 | " + Profile::VID() + " | ";
    Email().ShowHelp();
    const std::string mail = TakeMail();
    EXPECT_EQ(mail.find_first_of("+ "), mail.npos);
    EXPECT_EQ(engine::PercentDecode(mail),
              "mailto:support@example.com?subject=" + subject + "none&body=From my Desktop phone\r\n");

    Email().SetCustomMetaData(Email::OSTRANE_USER_ID_KEY, "7&bcc=x");
    preferences.SetString("promotion.lastViewed.adSourceId", "41");
    Email::SendAdReport(AdReportReason::Reward);
    const std::string report = TakeMail();
    EXPECT_THAT(
        engine::DecodeForm(report.substr(report.find('?') + 1)),
        ElementsAre(Pair("subject", "[AD Report-NO Reward] | " + subject + "7&bcc=x"),
                    Pair("body", testing::HasSubstr("editing it.\nadType: none\nresponse: "
                                                    "none\nnetworkAdapter: none\nadSource: none-41\n"))));
}

}  // namespace
}  // namespace platform
