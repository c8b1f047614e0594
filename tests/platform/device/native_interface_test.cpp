#include "platform/device/native_interface.h"

#include "engine/core/files.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/graphics/texture.h"
#include "platform/core/platform_context.h"
#include "platform/device/memory_reporter.h"
#include "platform/profile/profile.h"
#include "support/folders.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using testing::ElementsAre;

class NativeInterfaceTest : public PlatformTest {
protected:
    AnswerCallback Noting() {
        return [this](bool answer) { answers.push_back(answer); };
    }
    engine::Task<> AskThrice() {
        for (int i = 0; i < 3; ++i) {
            engine::CompletionSource<bool> answered;
            NativeInterface::ShowAlert("Title", "Message", "Yes", "No",
                                       [&](bool yes) { answered.SetResult(yes); });
            const bool yes = co_await answered.Completion();
            answers.push_back(yes);
        }
    }

    std::vector<bool> answers;
};

TEST_F(NativeInterfaceTest, AnAlertMayFollowAnAwaitedOneButNotCoverIt) {
    const auto asking = AskThrice();
    NativeInterface::ShowAlertWithLinks("Second", "Message", "OK", {}, {}, Noting());
    EXPECT_THAT(phone.screens.Names(), ElementsAre("Alert"));
    EXPECT_EQ(TimesLogged("alertCallBack is not null!! 2nd call is ignored.."), 1);
    phone.screens.Press("Yes");
    phone.screens.Press("No");
    phone.screens.PressBack();
    EXPECT_THAT(answers, ElementsAre(true, false, false));
}

TEST_F(NativeInterfaceTest, NeitherAFailingPhoneNorAFailingCallbackBlocksLaterAlerts) {
    phone.dialogs.SetFault(engine::PhoneFault::Error);
    NativeInterface::ShowAlert("Title", "Message", "OK", Noting());
    phone.dialogs.SetFault(engine::PhoneFault::None);
    NativeInterface::ShowAlert("Title", "Message", "OK", [](bool) { throw std::runtime_error("broken"); });
    phone.screens.Press("OK");
    NativeInterface::ShowAlert("", "Message", "OK", Noting());
    phone.screens.Press("OK");
    EXPECT_THAT(answers, ElementsAre(true));
    EXPECT_EQ(TimesLogged("runtime_error"), 2);
    EXPECT_EQ(TimesLogged("NativeInterface.ShowAlert title instance is null or empty"), 1);

    phone.device.SetFault(engine::PhoneFault::Error);
    EXPECT_EQ(NativeInterface::GetAvailableMemoryByMegabytes(), -1e9f);
}

TEST_F(NativeInterfaceTest, TheImplementationFollowsTheSystem) {
    using enum engine::RuntimePlatform;
    const struct {
        engine::RuntimePlatform system;
        const char* locale;
        int apiLevel;
        size_t idLength;
        bool alerts;
    } cases[] = {{Android, "de", 33, 32, true},
                 {IPhone, "de", 0, 32, true},
                 {MacOS, "KR", 0, 32, false},
                 {Linux, "KR", 0, 5, false}};
    phone.device.facts.country = "";
    phone.device.facts.language = "de";
    phone.device.facts.display = {.widthPixels = 360, .heightPixels = 480, .xdpi = 100, .ydpi = 100};
    for (const auto& expected : cases) {
        Restart();
        phone.device.facts.platform = expected.system;
        EXPECT_EQ(NativeInterface::GetCurrentLocaleID(), expected.locale);
        EXPECT_EQ(NativeInterface::GetAndroidAPILevel(), expected.apiLevel);
        EXPECT_EQ(NativeInterface::VendorIdentifier().size(), expected.idLength);
        EXPECT_EQ(NativeInterface::IsTablet(), expected.system == Android);
        NativeInterface::SystemAlert("Title", "Message", "OK", "", Noting());
        EXPECT_EQ(phone.screens.Press("OK"), expected.alerts);
    }
}

TEST_F(NativeInterfaceTest, TheVendorIdOutlastsANewAdvertisingIdAndIsNeverLogged) {
    phone.device.facts.advertisingId = "abc";
    Profile::KeepLocalLogOn();
    StartPlatform();
    const std::string id = Profile::VID();
    EXPECT_EQ(id, "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(TimesLogged(id) + TimesLogged("abc"), 0);
    Restart();
    phone.device.facts.advertisingId = "00000000-0000-0000-0000-000000000000";
    EXPECT_EQ(Profile::VID(), id);

    Restart();
    preferences.SetString("DeviceUniqueId", phone.device.facts.advertisingId);
    EXPECT_NE(Profile::VID(), id);
    EXPECT_THAT(preferences.GetString("DeviceUniqueId"), testing::EndsWith("_GUID"));
}

TEST_F(NativeInterfaceTest, APictureIsSharedOnlyOnceItMayBeStored) {
    const TemporaryFolder folder;
    const std::filesystem::path before = engine::DataFolder();
    engine::SetDataFolder(folder.Path());
    const Picture picture = std::make_shared<engine::Texture>(8, 6);
    NativeInterface::ShowShare("Title", "Message", picture, Noting());
    phone.screens.Press("Cancel");
    phone.screens.Press("Allow");
    NativeInterface::ShowShare("Title", "Message", picture, Noting());
    phone.screens.Press("Mail");
    engine::SetDataFolder(before);
    EXPECT_THAT(phone.sharing.TakeCalls(), ElementsAre("Share text/plain Title", "Share image/* Title"));
    EXPECT_THAT(answers, ElementsAre(true));
    EXPECT_EQ(engine::Texture(folder.Path() / "shot.png").Width(), 8);
}

TEST_F(NativeInterfaceTest, TheStorePageIsThatOfTheBuildsStore) {
    for (const StoreType store : {StoreType::GoogleStore, StoreType::AmazonStore, StoreType::None}) {
        PlatformContext::SetConfigurationTable({.storeType = store});
        NativeInterface::OpenStore("a.b");
    }
    EXPECT_THAT(phone.links.TakeCalls(), ElementsAre("OpenStore a.b", "OpenUrl amzn://apps/android?p=a.b"));
}

TEST_F(NativeInterfaceTest, WishesForMemoryAreReportedOnce) {
    MemoryReporter::StartReporting();
    MemoryReporter::StartReporting();
    phone.device.TrimMemory(15);
    EXPECT_THAT(console, ElementsAre("MemoryReporter already running...",
                                     "MemoryReporter.OnTrimMemory(15) : 310/6144mb"));
}

}  // namespace
}  // namespace platform
