#include "platform/backend_config/config_manager.h"

#include "engine/core/resources.h"
#include "engine/core/temporary_folder.h"
#include "platform/backend_config/module_config.h"
#include "support/platform_fixture.h"

#include <set>

namespace platform {
namespace {

using testing::ElementsAre;

struct GiftSection : ServiceConfig<GiftSection> {
    static constexpr const char* key = ConfigKey::Hollicot;
};

class ConfigManagerTest : public PlatformTest {
protected:
    ~ConfigManagerTest() override { engine::Resources::SetRoot({}); }

    static void Ship(std::string_view text) { ConfigManager::SetConfig(engine::FromJsonText<Config>(text)); }
};

TEST_F(ConfigManagerTest, EachShippedEnvironmentGivesNineServicesAHostOfTheirOwn) {
    EXPECT_EQ(ConfigManager::TargetEnvironment(), Environment::Development);
    std::set<std::string> hosts;
    for (const auto environment : {Environment::Staging, Environment::Production, Environment::Development}) {
        ConfigManager::SetTargetEnvironment(environment);
        const auto services = ConfigManager::TargetServices().value();
        EXPECT_THAT(services, ElementsAre("ostrane", "imprinta", "hollicot", "marquel", "troupel", "vantrell",
                                          "commondb", "pivrel", "remoteconfig"));
        for (const std::string& service : services) {
            const auto section = ConfigManager::GetConfig<engine::JsonValue>(service).value();
            const std::string url = section.Members().begin()->second.AsText();
            EXPECT_EQ(url.ends_with(".backend.test"), environment == Environment::Development) << url;
            EXPECT_TRUE(hosts.insert(url).second) << url;
        }
    }
}

TEST_F(ConfigManagerTest, ASectionFollowsTheTargetEnvironmentAndFallsBackToItsDefaults) {
    Ship(R"({"TargetEnv": "Production", "configs": {
        "staging": {"hollicot": {"url": "s", "timeOutSec": 4, "unknown": 1}},
        "production": "{\"hollicot\": \"{\\\"url\\\": \\\"p\\\"}\"}",
        "dev": {}}})");
    EXPECT_EQ(GiftSection::Url(), "s");
    EXPECT_EQ(GiftSection::TimeOutSec(), 4);

    ConfigManager::SetTargetEnvironment(Environment::Production);
    EXPECT_EQ(GiftSection::Url(), "p");
    EXPECT_EQ(GiftSection::TimeOutSec(), 15);

    ConfigManager::SetTargetEnvironment(Environment::Development);
    EXPECT_FALSE(GiftSection::Config());
    EXPECT_EQ(GiftSection::Url(), "");
}

TEST_F(ConfigManagerTest, WhatIsMissingOrDoesNotFitIsNamed) {
    Ship(R"({"configs": {"dev": {"a": 7, "b": "words", "c": {"timeOutSec": []}}, "production": []}})");
    for (const char* key : {"a", "b", "c", "d"})
        EXPECT_FALSE(ConfigManager::GetConfig<GiftSection>(Environment::Development, key)) << key;
    EXPECT_EQ(TimesLogged("fail load config"), 1);
    EXPECT_EQ(TimesLogged("env : dev, key : c\ntimeOutSec: expected"), 1);

    EXPECT_FALSE(ConfigManager::GetConfig<GiftSection>("a"));
    EXPECT_EQ(TimesLogged("------- not contains env key : staging"), 1);
    EXPECT_EQ(TimesLogged("------- envConfig is null staging"), 1);

    EXPECT_FALSE(ConfigManager::Config()->GetConfigKeys(Environment::Production));
    EXPECT_EQ(TimesLogged("fail load config // env : production \n Error Explain : "), 1);
}

TEST_F(ConfigManagerTest, AMissingDocumentIsLookedForAgain) {
    const engine::TemporaryFolder empty;
    engine::Resources::SetRoot(empty.Path());
    EXPECT_EQ(ConfigManager::TargetEnvironment(), Environment::Staging);
    EXPECT_FALSE(ConfigManager::TargetServices());
    EXPECT_FALSE(GiftSection::Config());
    EXPECT_GT(TimesLogged("tarnix.configuration not found - "), 0);

    engine::Resources::SetRoot({});
    EXPECT_EQ(GiftSection::Url(), "https://hollicot.backend.test");
}

}  // namespace
}  // namespace platform
