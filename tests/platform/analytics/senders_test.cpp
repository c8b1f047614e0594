#include "backend/services/sdk_config_service.h"
#include "engine/core/application.h"
#include "engine/net/url.h"
#include "platform/analytics/action_events/action_event_catalogue.h"
#include "platform/analytics/action_events/action_event_manager.h"
#include "platform/analytics/action_events/firebase_action_event_config_helper.h"
#include "platform/analytics/analytics_helper.h"
#include "platform/analytics/event_log/analytics_quivel_sender.h"
#include "platform/analytics/event_schemas.h"
#include "platform/analytics/senders/analytics_appsflyer_sender.h"
#include "platform/analytics/senders/analytics_firebase_sender.h"
#include "platform/analytics/senders/apps_flyer_custom_sender.h"
#include "platform/analytics/senders/apps_flyer_manager.h"
#include "platform/analytics/senders/apps_flyer_object_script.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/mobile_sdk/firebase_initializer.h"
#include "platform/profile/profile.h"
#include "platform/tasks/task_runner.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

// The three real senders, on the stand-ins for their services.
class AnalyticsSendersTest : public PlatformTest {
protected:
    AnalyticsSendersTest() {
        RegisterAttributionComponents();
        assets.templates.Add("AppsFlyerObject", R"({"AppsFlyerObjectScript": {}})");
        preferences.SetInt(FirebaseInitializer::checkedPermissionKey, 1);
    }
    ~AnalyticsSendersTest() override { engine::Application::SetPaused(false); }

    void Register() {
        ConfigurationTable table = *PlatformContext::ConfigurationTable();
        table.appsflyer_appid = "developer-key";
        PlatformContext::SetConfigurationTable(table);
        Profile::KeepLocalLogOn();
        TaskRunner::Instance();
        FirebaseInitializer::BeforeSceneLoad();
        RegisterActionEvents();
        ActionEventManager::SetActionEventConfigHelper(std::make_shared<FirebaseActionEventConfigHelper>());
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsAppsflyerSender>());
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsQuivelSender>());
        AnalyticsHelper::AddSender(std::make_shared<AnalyticsFirebaseSender>());
        AnalyticsHelper::BindEvents();
        ActionEventManager::BeforeSceneLoad();
        Module::AddModuleContext(std::make_shared<AppsFlyerManager>());
    }
    void Start() {
        Register();
        StartPlatform();
        loop.RunFor(5);
    }

    // Of the records that have reached the event log.
    std::vector<std::string> Queries(const std::string& event) const {
        std::vector<std::string> queries;
        for (const backend::Request& request : servers.Requests("eventlog")) {
            if (request.Query("event") == event) queries.push_back(request.query);
        }
        return queries;
    }
    static std::vector<std::string> NamesIn(const engine::SdkJournal& journal) {
        std::vector<std::string> names;
        for (const auto& entry : journal.Entries()) {
            if (entry.name != "(user property)") names.push_back(entry.name);
        }
        return names;
    }
    static void LogToAll(const std::string& name) {
        AnalyticsHelper::LogEvent(name, ANALYTICS_TYPE::ALL, EventValues{});
    }
};

TEST_F(AnalyticsSendersTest, ARecordIsOneGetWithItsFieldsInOrder) {
    phone.device.facts.decimalSeparator = ',';
    phone.attribution.SetCampaign("spring & more");
    Start();
    Platform::SetLTV(1.23456789F);
    AnalyticsHelper::SetUserProperty("OstraneId", "7&tpc=99");
    AnalyticsHelper::LogEvent("won", {"a b&c", 0.5});
    AnalyticsHelper::LogEvent("won", ANALYTICS_TYPE::QUIVEL, TextMap{{"c", "takes a fixed name"}});
    loop.RunFor(2);

    ASSERT_THAT(Queries("won"), SizeIs(1));
    const std::string guid = engine::DecodeForm(Queries("won")[0]).at(25).second;
    EXPECT_THAT(guid, SizeIs(36));
    EXPECT_THAT(Queries("won")[0], StartsWith("event=won&logdate=2025-03-01%2012%3A00%3A0"));
    EXPECT_THAT(
        Queries("won")[0],
        testing::EndsWith(
            "%20GMT&a=blast&b=com.example.blast&vid=" + Profile::VID() +
            "&v=1.0.0&dv=1.0.0&o=Android%20OS%2013%20%2F%20API-33&d=Desktop%20phone&it=" +
            Profile::InstallTimeStr() +
            "&iv=1.0.0&ostrane_id=7%26tpc%3D99&tpc=0&tpa=0&ltv=1,234568&iaa_revenue=0&iaa_reward_revenue=0"
            "&iaa_reward_imp=0&af_id=" +
            phone.attribution.GetInstallId() +
            "&c=spring%20%26%20more&af_siteid=example_site&media_source=example_ads&af_keywords=puzzle"
            "&agreed_ad_targeting=False&agreed_tos=False&log_guid=" +
            guid + "&platform=ANDROID&v1=a%20b%26c&v2=0.5"));
}

TEST_F(AnalyticsSendersTest, ThePushTokenIsSentButNoSecretIsLogged) {
    Start();
    LogToAll("login");
    const std::string token = FirebaseInitializer::FirebaseDeviceToken();
    EXPECT_THAT(Queries("devicetoken"), Contains(HasSubstr("&v2=" + token.substr(64, 64) + "&v3=")));
    EXPECT_EQ(phone.attribution.uninstallToken, token);
    EXPECT_EQ(TimesLogged("AppsFlyer::initSDK"), 1);
    for (const std::string& secret : {token.substr(0, 20), Profile::VID(), std::string("developer-key")})
        EXPECT_EQ(TimesLogged(secret), 0) << secret;
}

TEST_F(AnalyticsSendersTest, RecordsWaitForTheTrustedTimeAndLeaveOldestFirstByItsClock) {
    time.SetUtcNow(engine::Clock::UtcNow() - 24h);
    servers.SetFault("time", {.status = 500});
    Start();
    phone.device.SetOnline(false);
    loop.RunFor(10);
    for (int i = 0; i < 150; ++i)
        AnalyticsHelper::LogEvent("step", {i});
    loop.RunFor(120);
    EXPECT_THAT(servers.Requests("eventlog"), IsEmpty());

    servers.ClearFaults();
    phone.device.SetOnline(true);
    ASSERT_TRUE(loop.RunUntil([&] { return !Queries("step").empty(); }, 400));
    loop.RunFor(1.1);
    EXPECT_GT(Queries("step").size(), 30U);
    loop.RunFor(3);
    const size_t soFar = Queries("step").size();
    loop.RunFor(1.02);
    EXPECT_EQ(Queries("step").size(), soFar + 10);

    const std::vector<std::string> sent = Queries("step");
    for (size_t i = 0; i < sent.size(); ++i)
        EXPECT_THAT(sent[i], testing::EndsWith("&v1=" + std::to_string(i)));
    EXPECT_THAT(sent[0], HasSubstr("logdate=2025-03-01%2012%3A00"));
}

TEST_F(AnalyticsSendersTest, RecordsOlderThanThreeDaysAreDroppedAndFailedOnesNotRepeated) {
    phone.device.SetOnline(false);
    Start();
    AnalyticsHelper::LogEvent("old");
    time.Advance(24h);
    AnalyticsHelper::LogEvent("recent");
    time.Advance(48h + 1min);
    phone.device.SetOnline(true);
    servers.SetFault("eventlog", {.status = 503});
    AnalyticsHelper::LogEvent("new");
    loop.RunFor(20);
    EXPECT_THAT(Queries("old"), IsEmpty());
    EXPECT_THAT(Queries("recent"), SizeIs(1));
    EXPECT_THAT(Queries("new"), SizeIs(1));
    EXPECT_GE(TimesLogged("[ERROR]_503"), 2);

    // It is left alone, as every host, and what is logged meanwhile waits.
    servers.ClearFaults();
    AnalyticsHelper::LogEvent("later");
    loop.RunFor(1180);
    EXPECT_THAT(Queries("later"), IsEmpty());
    loop.RunFor(90);
    EXPECT_THAT(Queries("later"), SizeIs(1));
}

TEST_F(AnalyticsSendersTest, TheEndOfASessionLeavesDuringThePauseAndAgainAfterIt) {
    Start();
    engine::Application::SetPaused(true);
    loop.RunFor(1);
    EXPECT_THAT(Queries("session"), SizeIs(1));
    engine::Application::SetPaused(false);
    loop.RunFor(3);
    ASSERT_THAT(Queries("session"), SizeIs(2));
    EXPECT_EQ(Queries("session")[0], Queries("session")[1]);
}

TEST_F(AnalyticsSendersTest, EventsFromBeforeTheSdksStartArriveInOrder) {
    phone.sdk.checkSeconds = phone.attribution.startDelay = 20;
    Register();
    LogToAll("login");
    LogToAll("Login");
    StartPlatform();
    loop.RunFor(5);
    LogToAll("share");
    EXPECT_THAT(NamesIn(phone.sdkAnalytics.journal), IsEmpty());
    EXPECT_THAT(NamesIn(phone.attribution.journal), IsEmpty());

    loop.RunFor(20);
    EXPECT_THAT(NamesIn(phone.sdkAnalytics.journal), ElementsAre("login", "share"));
    EXPECT_THAT(NamesIn(phone.attribution.journal), ElementsAre("login", "Login", "share"));
    EXPECT_EQ(phone.attribution.journal.Entries().back().values["af_id"], phone.attribution.GetInstallId());
}

TEST_F(AnalyticsSendersTest, TheAnalyticsServiceGetsOnlyDoublesAsNumbersAndShortTexts) {
    Start();
    const std::string full(100, 'x');
    AnalyticsHelper::LogEvent("purchase", ANALYTICS_TYPE::FIREBASE,
                              EventParameters()
                                  .Add("d", 1.5)
                                  .Add("f", 1.5F)
                                  .Add("i", 2)
                                  .Add("b", true)
                                  .Add("full", full)
                                  .Add("long", full + "é"));
    EXPECT_EQ(phone.sdkAnalytics.journal.Entries().back().values,
              engine::JsonValue(engine::JsonObject{{"d", 1.5},
                                                   {"f", "1.5"},
                                                   {"i", "2"},
                                                   {"b", "True"},
                                                   {"full", full},
                                                   {"long", full.substr(3) + "___"}}));
    EXPECT_EQ(TimesLogged("can be up to 100 characters"), 1);

    engine::Application::Quit();
    EXPECT_EQ(phone.sdkAnalytics.journal.Entries().back().name, "AEO_SESS");
    EXPECT_EQ(phone.sdk.TakeCalls().back(), "DisposeDefaultApp");
}

TEST_F(AnalyticsSendersTest, NothingLeavesBeforeTheTermsAreAgreed) {
    phone.device.facts.country = "DE";
    Start();
    LogToAll("login");
    AnalyticsHelper::SendAdEventRequest(AdEventSchema());
    TextMap promotion{{"appid", "1"}, {"af_siteid", ""}, {"af_ad", ""}, {"af_cost_value", ""}, {"c", ""}};
    AppsFlyerCustomSender::SendCPClickEvent(promotion);
    loop.RunFor(5);
    EXPECT_THAT(servers.Requests("eventlog"), IsEmpty());
    EXPECT_THAT(servers.Requests("crosspromotion"), IsEmpty());

    Platform::SetTOSAgreed(true);
    LogToAll("share");
    loop.RunFor(5);
    EXPECT_THAT(Queries("login"), IsEmpty());
    EXPECT_THAT(Queries("share"), SizeIs(1));
    EXPECT_THAT(NamesIn(phone.sdkAnalytics.journal), ElementsAre("share"));
    EXPECT_THAT(NamesIn(phone.attribution.journal), IsEmpty());
}

TEST_F(AnalyticsSendersTest, ARefusalStopsTheAttributionForTheRun) {
    Start();
    LogToAll("before");
    Platform::SetTargetingAdsAgreed(false);
    Platform::SetTargetingAdsAgreed(true);
    LogToAll("after");
    loop.RunFor(1);
    EXPECT_THAT(NamesIn(phone.attribution.journal), ElementsAre("before"));
}

TEST_F(AnalyticsSendersTest, RetentionIsReportedOnItsDays) {
    Profile::SetInstallTimeUtc(engine::Clock::UtcNow() - 7 * 24h - 23h);
    Start();
    EXPECT_THAT(Queries("d7"), SizeIs(1));
    time.Advance(1h);
    Restart();
    Start();
    EXPECT_THAT(Queries("d8"), IsEmpty());
    EXPECT_THAT(NamesIn(phone.attribution.journal), ElementsAre("af_d7"));
}

TEST_F(AnalyticsSendersTest, ConversionDataChangesOnlyWhatItNames) {
    Profile::SetCampaign("old");
    Profile::SetMediaSource("old");
    phone.attribution.conversionData = R"({"campaign":"cut)";
    Start();
    EXPECT_EQ(TimesLogged("[WARNING]_didReceiveConversionData"), 1);
    EXPECT_EQ(Profile::Campaign(), "old");

    phone.attribution.conversionData = R"({"campaign":null,"af_siteid":12})";
    Restart();
    Start();
    EXPECT_THAT((std::vector{Profile::Campaign(), Profile::AFSiteID(), Profile::MediaSource()}),
                ElementsAre("", "12", "old"));
}

TEST_F(AnalyticsSendersTest, AnAttributionThatFailsHoldsNobodyUp) {
    phone.attribution.SetFault(engine::PhoneFault::Error);
    Start();
    LogToAll("login");
    loop.RunFor(2);
    EXPECT_THAT(Queries("login"), SizeIs(1));
    EXPECT_THAT(NamesIn(phone.sdkAnalytics.journal), ElementsAre("login"));
}

TEST_F(AnalyticsSendersTest, PurchasesAndCappedAdRevenueReachTheAttribution) {
    phone.attribution.ecpmCaps["Rewarded"] = 20;
    Start();
    const auto& received = phone.attribution.journal.Entries();
    AnalyticsHelper::SendPurchaseEventRequest(*EventParameters::FromJson(
        R"({"product":{"definition":{"id":"pack"},"metadata":{"localizedPrice":"1.99"},"transactionID":"t1"}})"));
    AnalyticsHelper::SendPurchaseEventRequest(ValueMap{});
    ASSERT_THAT(received, SizeIs(1));
    EXPECT_EQ(received[0].ToString(),
              R"(af_purchase {"orderID":"t1","item":"pack","af_content_id":"pack","af_currency":"",)"
              R"("af_revenue":"1.99","af_quantity":"1","af_validated":"true"})");

    AdEventSchema ad;
    ad.adType = "Rewarded";
    ad.eventRevenue = 0.05;
    ad.ad_unit_name = "not sent";
    ad.placement = "shop";
    for (const auto& [precision, revenue] : {std::pair{1, 0.05}, {2, 0.02}}) {
        ad.precisionType = precision;
        AnalyticsHelper::SendAdEventRequest(ad);
        loop.RunFor(1);
        EXPECT_EQ(received.back().values["revenue"], revenue);
        EXPECT_EQ(received.back().values["additional"].ToText(),
                  R"({"ad_unit_name":"rewarded","placement":"shop"})");
    }
}

TEST_F(AnalyticsSendersTest, CrossPromotionStaysInsideItsAddress) {
    Start();
    TextMap parameters{
        {"appid", "../7?x"}, {"af_siteid", "s"}, {"af_ad", "a b"}, {"af_cost_value", "1"}, {"k&=", "v"}};
    AppsFlyerCustomSender::SendCPClickEvent(parameters);
    EXPECT_EQ(TimesLogged("paramters are invalid!!! (c)"), 1);
    parameters["c"] = "spring";
    AppsFlyerCustomSender::SendCPImpressionEvent(parameters);
    for (const char* app : {"..", "other.game"}) {
        parameters["appid"] = app;
        AppsFlyerCustomSender::SendCPClickEvent(parameters);
    }
    loop.RunFor(1);

    const std::string fields =
        "&af_siteid=s&af_ad=a%20b&af_cost_value=1&k%26%3D=v&pid=vostrel&af_cost_model=CPI&af_cost_currency="
        "USD&c=spring";
    const auto requests = servers.Requests("crosspromotion");
    ASSERT_THAT(requests, SizeIs(2));
    EXPECT_THAT(requests[0].path, StartsWith("/impression/id.."));
    EXPECT_EQ(requests[0].query, "&advertising_id=" + Profile::VID() + fields);
    EXPECT_EQ(requests[1].path + "?" + requests[1].query, "/click/other.game?" + fields);
    EXPECT_EQ(TimesLogged(Profile::VID()), 0);
}

TEST_F(AnalyticsSendersTest, ARemoteBoundaryHoldsAlsoWhenTheNextFetchFails) {
    servers.Get<backend::SdkConfigService>().SetValue(
        "ActionEventConfigDataSet", R"([{"key":"unknown"},{"key":"AEO_RVADS_CV30","cv30BoundaryValue":3}])");
    Start();
    ActionEventManager::AddValue("AEO_RVADS", 1);
    Restart();
    servers.SetFault("sdkconfig", {.status = 429});
    Start();
    EXPECT_EQ(TimesLogged("Fetch throttled until"), 1);
    ActionEventManager::AddValue("AEO_RVADS", 1);
    EXPECT_THAT(NamesIn(phone.attribution.journal), Not(Contains("AEO_RVADS_CV30")));
    ActionEventManager::AddValue("AEO_RVADS", 1);
    EXPECT_THAT(NamesIn(phone.attribution.journal), Contains("AEO_RVADS_CV30"));
}

TEST_F(AnalyticsSendersTest, ADamagedRemoteListIsNamedAndLeavesTheDefaults) {
    servers.Get<backend::SdkConfigService>().SetValue(
        "ActionEventConfigDataSet", R"([{"key":"AEO_RVADS_CV30","cv30BoundaryValue":"many"}])");
    Start();
    EXPECT_EQ(TimesLogged("fail deserialize config : ActionEventConfigDataSet: [0].cv30BoundaryValue"), 1);
    ActionEventManager::AddValue("AEO_RVADS", 1);
    EXPECT_THAT(NamesIn(phone.attribution.journal), ElementsAre("AEO_RVADS_CV30", "AEO_RVADS_1"));
}

}  // namespace
}  // namespace platform
