/*
 * Checks how the shipped table of settings is read, what is left of it when its text is cut or
 * wrong, and how stores are looked up by name.
 */
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/configuration/application_util.h"
#include "platform/core/platform_context.h"
#include "support/folders.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

class ConfigurationTableTest : public PlatformTest {
protected:
    // The root is shared by the whole program, and the folder it points to is removed right after
    // this.
    ~ConfigurationTableTest() override { engine::Resources::SetRoot({}); }

    void Ship(std::string_view text) {
        ASSERT_FALSE(engine::ReplaceFile(folder.Path() / "tables/qorviplatform.configuration.json", text));
        engine::Resources::SetRoot(folder.Path());
        // The table is kept once it has been read, so the reset makes the next call read the new
        // text.
        foundation::Singletons::Reset();
    }

    TemporaryFolder folder;
};

TEST_F(ConfigurationTableTest, TheShippedOneFitsThePhone) {
    foundation::Singletons::Reset();
    const ConfigurationTable& table = *PlatformContext::ConfigurationTable();
    EXPECT_EQ(table.bundle, phone.device.facts.applicationId);
    EXPECT_EQ(table.appsflyer_sdk_token, table.appsflyer_appid);
    EXPECT_EQ(PlatformContext::AppID(), "blast");
    EXPECT_TRUE(ApplicationUtil::IsRuntimeGoogleStore());
    // The table still names the Google store, but the runtime check also asks the phone's
    // platform.
    phone.device.facts.platform = engine::RuntimePlatform::IPhone;
    EXPECT_TRUE(ApplicationUtil::IsGoogleStore());
    EXPECT_FALSE(ApplicationUtil::IsRuntimeGoogleStore());
    EXPECT_TRUE(ApplicationUtil::IsIOS());
}

TEST_F(ConfigurationTableTest, ACutOneGivesNoTableAndAWrongOneAnEmptyTable) {
    Ship(R"({"bundle": "a.b")");
    EXPECT_FALSE(PlatformContext::ConfigurationTable());
    EXPECT_TRUE(ApplicationUtil::HasNotStore());
    // The text is sound JSON with a wrong type, and even the bundle that could be read is not
    // kept.
    Ship(R"({"bundle": "a.b", "storeType": []})");
    EXPECT_EQ(PlatformContext::ConfigurationTable()->bundle, "");
    EXPECT_EQ(TimesLogged("PlatformContext.ConfigurationTable::exception: storeType"), 1);
}

TEST_F(ConfigurationTableTest, StoresAreFoundByLabelOrCodeInAnyCase) {
    EXPECT_EQ(StoreTypeExtensions::FromLabel("ANDROID"), StoreType::GoogleStore);
    EXPECT_EQ(StoreTypeExtensions::FromAbbr("windowsstandalone"), StoreType::WindowsStandAlone);
    EXPECT_EQ(StoreTypeExtensions::FromAbbr("ws"), StoreType::None);
    EXPECT_EQ(TimesLogged("Unknown StoreAbbr: ws. It may perform"), 1);
    EXPECT_EQ(StoreTypeExtensions::ToLabel(StoreType(8)), "");
}

}  // namespace
}  // namespace platform
