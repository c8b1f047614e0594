/*
 * Tests of the remote configuration client, from the request it sends to the values it shows. A
 * value comes from the fetched reply, else from the defaults, else it is an empty static one.
 * Fetch awaits one fetch and activation on the virtual clock, and RequestCount tells whether
 * anything really went out. Much here turns on when a fetch is refused: while another is under
 * way, soon after a success, or before the interval has passed.
 */
#include "platform/remote_config/tarnix_remote_config.h"

#include "backend/services/remote_config_service.h"
#include "platform/account/ostrane_helper.h"
#include "platform/backend_config/config_manager.h"
#include "platform/profile/profile.h"
#include "support/platform_fixture.h"

namespace platform::remote_config {
namespace {

using namespace std::chrono_literals;

class TarnixRemoteConfigTest : public PlatformTest {
protected:
    static TarnixRemoteConfig& Client() { return TarnixRemoteConfig::GetInstance(); }
    static std::string Shown(const std::string& key) { return Client().GetValue(key).ToString(); }

    // An empty span stands for the usual interval of twelve hours.
    bool Fetch(engine::TimeSpan span = {}) { return Await(Client().FetchAndActivateAsync(span)); }
    size_t RequestCount() const { return servers.Requests("remoteconfig").size(); }

    backend::RemoteConfigService& service = servers.Get<backend::RemoteConfigService>();
};

TEST_F(TarnixRemoteConfigTest, ThePlatformsValuesStandOverDefaultsWheneverThoseAreSet) {
    service.SetValue("android", "early", "remote");
    service.SetValue("android", "late", "remote");
    service.SetValue("ios", "own", "another platform's");
    std::vector<std::string> updated;
    const auto hearing =
        Client().OnConfigUpdateListener().Add([&](const auto& update) { updated = update.UpdatedKeys; });
    Client().SetDefaults({{"early", "default"}, {"own", "first"}, {"none", std::nullopt}});
    EXPECT_TRUE(Fetch());
    // These defaults come after the fetch and still do not cover the remote value of "late". Nor
    // do they replace "own", which keeps the default it was given first.
    Client().SetDefaults({{"late", "default"}, {"own", "second"}});

    EXPECT_EQ(Shown("early"), "ConfigValue[remote-RemoteValue]");
    EXPECT_EQ(Shown("late"), "ConfigValue[remote-RemoteValue]");
    EXPECT_EQ(Shown("own"), "ConfigValue[first-DefaultValue]");
    EXPECT_EQ(Shown("none"), "ConfigValue[-StaticValue]");
    // The list holds the remote names in order, with StoreUpdate, which the back end has from the
    // start. "own" is absent, as it was set for ios.
    EXPECT_THAT(updated, testing::ElementsAre("StoreUpdate", "early", "late"));
}

TEST_F(TarnixRemoteConfigTest, ItAsksAsTheDeviceUntilThereIsAnAccount) {
    Fetch();
    // Thirteen hours take the second fetch past the interval; sooner, no second request would go
    // out.
    time.Advance(13h);
    Await(OstraneHelper::InitAsync());
    Client().SetCustomPlatformString("beta");
    Fetch();

    const auto requests = servers.Requests("remoteconfig");
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].body, R"({"platform":"android"})");
    EXPECT_EQ(requests[0].Header("apikey"), Profile::VID());
    EXPECT_EQ(requests[1].body, R"({"platform":"beta"})");
    EXPECT_EQ(requests[1].Header("apikey"), "player-1");
}

TEST_F(TarnixRemoteConfigTest, ASecondFetchSendsNothingForTwelveHoursOfTheDevicesClock) {
    EXPECT_TRUE(Fetch());
    service.SetValue("all", "key", "new");
    // The server's clock leaps two days ahead and must not shorten the wait, which is measured on
    // the device. A fetch refused this way leaves the last status at Success, unlike a throttled
    // one.
    servers.SetUtcNow(servers.UtcNow() + 48h);
    time.Advance(12h - 30s);
    EXPECT_FALSE(Fetch());
    EXPECT_EQ(RequestCount(), 1u);
    EXPECT_EQ(Client().Info().LastFetchStatus, LastFetchStatus::Success);

    time.Advance(30s);
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Client().GetValue("key").StringValue(), "new");
}

TEST_F(TarnixRemoteConfigTest, AFetchSoonAfterASuccessIsThrottled) {
    EXPECT_TRUE(Fetch(1s));
    // The span of 1 second has passed, but a success also blocks fetches for three: from 12:00:00
    // until 12:00:03. The refusal at 12:00:02 sends nothing, yet is recorded as a failure with its
    // own time.
    time.Advance(2s);
    EXPECT_FALSE(Fetch(1s));
    EXPECT_EQ(
        Client().Info().ToString(),
        "ConfigInfo[FetchTime:03/01/2025 12:00:02-LastFetchFailureReason:Throttled-LastFetchStatus:Failure"
        "-ThrottledEndTime:03/01/2025 12:00:03]");
    time.Advance(1s);
    EXPECT_TRUE(Fetch(1s));
    EXPECT_EQ(RequestCount(), 2u);
}

TEST_F(TarnixRemoteConfigTest, OneFetchAtATimeGoesOutAndOutlivesItsCaller) {
    service.SetValue("all", "key", "value");
    servers.SetFault("remoteconfig", {.delay = 1});
    {
        // The task is dropped at the end of this block, while its reply is still a second away.
        // The fetch must finish all the same and bring its value, and the second one is refused
        // instead of queued.
        const auto abandoned = Client().FetchAndActivateAsync();
        EXPECT_FALSE(Fetch());
    }
    loop.RunFor(2);
    EXPECT_EQ(RequestCount(), 1u);
    EXPECT_EQ(Client().GetValue("key").StringValue(), "value");
}

TEST_F(TarnixRemoteConfigTest, AfterAnyFailureTheDefaultsStandAndNothingWaitsBeyondTheTimeOut) {
    // Each fault stops the fetch at a later point: no connection, no answer, an empty or foreign
    // body, a refusal by the server, and then data that is missing or malformed. In the last case
    // the first entry is sound, yet the default stands, so a reply is taken whole or not at all.
    const struct {
        backend::Fault fault;
        const char* complaint;
    } cases[] = {
        {{.down = true}, "/getConfig, error:"},
        {{.silent = true}, "error:timeout"},
        {{.body = ""}, "resultString is empty"},
        {{.body = "<html>"}, "Fetch Failed with server response:"},
        {{.body = R"({"result": "closed", "reason": "back soon"})"}, "server response:back soon"},
        {{.body = R"({"result": "success"})"}, "Exception:data: it is missing"},
        {{.body = R"({"result": "success", "data": [{"value": "1"}]})"}, "deserialize fail:data[0].name"},
        {{.body = R"({"result": "success", "data": [{"name": "key", "value": "1"}, {"name": "key"}]})"},
         "it names key twice"}};
    for (const auto& [fault, complaint] : cases) {
        SCOPED_TRACE(complaint);
        // Gives each case a client without earlier fetches and an empty console, so that one
        // complaint means one from this case.
        Restart();
        Client().SetDefaults({{"key", "default"}});
        servers.SetFault("remoteconfig", fault);
        const double start = loop.Time();
        EXPECT_FALSE(Fetch());
        EXPECT_LT(loop.Time() - start, 8.1);
        EXPECT_EQ(Shown("key"), "ConfigValue[default-DefaultValue]");
        EXPECT_EQ(Client().Info().LastFetchFailureReason, FetchFailureReason::Error);
        EXPECT_EQ(TimesLogged(complaint), 1);

        servers.ClearFaults();
        // A failure does not start the throttle: the next fetch may go out at once.
        EXPECT_TRUE(Fetch());
    }
}

TEST_F(TarnixRemoteConfigTest, WithoutAnAddressNothingIsTried) {
    ConfigManager::SetConfig(engine::FromJsonText<Config>(R"({"configs": {"staging": {}}})"));
    EXPECT_FALSE(Fetch());
    // A zero time shows that the attempt was not even recorded.
    EXPECT_TRUE(Client().Info().FetchTime.IsZero());
}

TEST_F(TarnixRemoteConfigTest, AValueReadsAsANumberOrAFlagOrIsReported) {
    const auto value = [](const char* text) { return ConfigValue(text, ValueSource::RemoteValue); };
    // Spaces around the text and a leading plus are accepted, and the number lies beyond 32 bits.
    EXPECT_EQ(value(" +9000000000 ").LongValue(), 9'000'000'000);
    EXPECT_EQ(value("-1,234.5e1").DoubleValue(), -12345);
    EXPECT_TRUE(value("TRUE ").BoolValue());
    EXPECT_EQ(TimesLogged("Failed to parse"), 0);

    // A text that does not fit the type reads as 0 or false and leaves a message with the value
    // and its source. "1" is no flag.
    EXPECT_EQ(value("1.5").LongValue(), 0);
    EXPECT_FALSE(value("1").BoolValue());
    EXPECT_EQ(TimesLogged("ConfigValue[1.5-RemoteValue] Failed to parse 1.5 as long"), 1);
    EXPECT_EQ(TimesLogged("Failed to parse 1 as bool"), 1);
}

}  // namespace
}  // namespace platform::remote_config
