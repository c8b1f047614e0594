/*
 * Plays a simulated phone through touches and keys and records what the game hears from it.
 * Dialogs form a stack of screens above the game; an open one pauses the application, and its
 * answer comes back through a callback. Pauses and answers go into one list, so tests can check
 * their order. The later tests look at what the phone stores in files.
 */
#include "engine/device/desktop/desktop_phone.h"

#include "engine/core/application.h"
#include "engine/core/files.h"
#include "engine/device/desktop/phone_view.h"
#include "engine/graphics/texture.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text_field.h"
#include "support/folders.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

class DesktopPhoneTest : public testing::Test {
protected:
    DesktopPhoneTest() {
        AddDefaultFonts(assets.fonts);
        PhoneView::Create(scene, phone);
    }

    // The answer arrives later, as the text of the button, or as "back" when the alert closes
    // without one.
    void ShowAlert(DialogTexts texts) {
        phone.dialogs.ShowAlert(std::move(texts), [this](std::optional<std::string> button) {
            heard.push_back(button.value_or("back"));
        });
        loop.RunFrame();
    }
    void TapAt(Vec2 position) {
        scene.Input().TouchDown(1, position);
        scene.Input().TouchUp(1, position);
        loop.RunFor(0.1);
    }
    // Goes by the touch path instead of calling the button, so whatever lies on top of the object
    // gets the tap.
    void Tap(std::string_view name) {
        scene.BuildDrawOrder();
        const SceneObject* const object = scene.Root().FindBelow(name);
        ASSERT_TRUE(object) << name;
        TapAt(object->Rect()->WorldArea().Centre());
    }
    void PressKey(const std::string& key) {
        scene.Input().KeyDown(key);
        scene.Input().KeyUp(key);
        loop.RunFor(0.1);
    }

    std::vector<std::string> heard;
    FrameLoop loop{MakeVirtualClock()};
    DesktopPhone phone;
    SceneAssets assets;
    Scene scene{assets};
    Subscription pausing =
        Application::OnPause([this](bool paused) { heard.push_back(paused ? "pause" : "resume"); });
};

TEST_F(DesktopPhoneTest, AnAlertTakesTapsAboveALockedScreenWhileTheGameStandsStill) {
    SceneObject& lock = scene.Root().AddChild("Lock");
    lock.Add<LayoutRect>().Fill();
    lock.Add<Canvas>().SetSortingLayer("Front");
    // Fills the screen on the front layer with a high order, so it would take the taps unless the
    // alert lies above it.
    lock.Get<Canvas>()->SetSortingOrder(30000);
    lock.Add<Image>();
    const auto clicking = lock.Add<Button>().OnClick([this] { heard.push_back("the game"); });

    ShowAlert({"Title", "Message", "Yes", "No"});
    const long frame = loop.FrameCount();
    TapAt({0, 600});
    EXPECT_EQ(loop.FrameCount(), frame);
    Tap("No");
    TapAt({0, 600});
    // The game resumes before it hears the answer, and only the second tap at the same spot
    // reaches its button.
    EXPECT_THAT(heard, ElementsAre("pause", "resume", "No", "the game"));
}

TEST_F(DesktopPhoneTest, ALinkOpensOverItsAlertAndTheBackKeyClosesOneScreenAtATime) {
    ShowAlert({"Title", "Message", "OK", "", {{"Terms", "https://example.com/terms"}}});
    Tap("Terms");
    EXPECT_THAT(phone.screens.Names(), ElementsAre("Alert", "Browser"));
    PressKey("Escape");
    // The first Escape closed just the browser, so the alert has given no answer yet.
    EXPECT_THAT(heard, ElementsAre("pause"));
    PressKey("Escape");
    EXPECT_THAT(heard, ElementsAre("pause", "resume", "back"));
}

TEST_F(DesktopPhoneTest, TheGameDoesNotRunOnBehindADialogWhenItsWindowComesBack) {
    ShowAlert({"Title", "Message", "OK"});
    // Stands for the window coming back; the open dialog pauses the game again within a frame.
    Application::SetPaused(false);
    loop.RunFrame();
    EXPECT_TRUE(Application::IsPaused());
}

TEST_F(DesktopPhoneTest, NumbersComeFromKeypadAndKeyboardAndDatesStayReal) {
    int number = 0;
    phone.dialogs.ShowNumberInput({"Age", "How old?", "OK"}, [&](int value) { number = value; });
    loop.RunFrame();
    EXPECT_FALSE(phone.screens.Press("OK")) << "there is no number yet";
    Tap("4");
    // The 4 is there already: 7 makes 47, the backspace 4 again, x is ignored, 2 makes 42 and the
    // line break confirms.
    scene.Input().Type("7\bx2\n");
    loop.RunFrame();
    EXPECT_EQ(number, 42);

    std::array<int, 3> date{};
    phone.dialogs.ShowDatePicker({"Born", "When?", "OK"}, [&](int y, int m, int d) { date = {y, m, d}; });
    for (const char* key : {"Day-", "Month+", "Month+", "Year-10", "OK"})
        EXPECT_TRUE(phone.screens.Press(key)) << key;
    // 1990 was no leap year, so the 28th is the last day its February has.
    EXPECT_THAT(date, ElementsAre(1990, 2, 28));
}

TEST_F(DesktopPhoneTest, ItsKeysLeaveTheGameAndCutTheNetwork) {
    // Home switches the pause and End the network; the second press of each switches it back.
    PressKey("Home");
    PressKey("End");
    EXPECT_FALSE(Device::IsReachable());
    PressKey("Home");
    PressKey("End");
    EXPECT_TRUE(Device::IsReachable());
    EXPECT_THAT(heard, ElementsAre("pause", "resume"));

    // They are a field's too, while it has the keyboard.
    scene.Root().AddChild("Field").Add<TextField>().SetFocused(true);
    PressKey("Home");
    PressKey("End");
    EXPECT_TRUE(Device::IsReachable() && !Application::IsPaused());
}

TEST_F(DesktopPhoneTest, AChosenPhotoIsStoredInTheDataFolderWhateverItsNameSays) {
    const TemporaryFolder folder;
    const std::filesystem::path before = DataFolder();
    SetDataFolder(folder.Path());
    std::optional<std::string> path;
    phone.sharing.SelectFromAlbum(40, 30, "../me.png", [&](auto chosen) { path = chosen; });
    phone.screens.Press("Evening");
    // The folder is shared by the process, so it is put back before the ASSERT below, which may
    // leave the test early.
    SetDataFolder(before);
    // Only the file's own name counts; the step up to the parent folder is dropped.
    ASSERT_EQ(path, folder.Path() / "me.png");
    EXPECT_EQ(Texture(*path).Height(), 30);
}

TEST_F(DesktopPhoneTest, ItRemembersIdsPermissionsAndUpdatesApartFromTheGame) {
    const TemporaryFolder folder;
    const Preferences games;
    std::string id;
    {
        DesktopPhone first({}, folder.Path() / "phone");
        id = Device::Facts().advertisingId;
        // The first refusal leaves the game free to ask once more, the second is final.
        for (const PermissionState left : {PermissionState::MayAsk, PermissionState::Denied}) {
            first.permissions.Request("camera", [&](PermissionState state) { EXPECT_EQ(state, left); });
            EXPECT_TRUE(first.screens.Press("Don't allow"));
        }
        first.updates.SetStoreVersion({"2.0.0", 200});
        const Task<> updating = first.updates.StartUpdate({200, true}, {AppUpdateType::Immediate});
        first.screens.Press("Update");
        EXPECT_TRUE(updating.IsDone());
        // The update is done, but the running phone still reports the old version; the next start
        // shows the new one.
        EXPECT_EQ(Device::Facts().versionCode, 100);
    }
    DesktopPhone second({}, folder.Path() / "phone");
    EXPECT_EQ(Device::Facts().advertisingId, id);
    EXPECT_EQ(Device::Facts().version, "2.0.0");
    EXPECT_EQ(second.permissions.StateOf("camera"), PermissionState::Denied);
    EXPECT_EQ(&Preferences::Current(), &games);
}

}  // namespace
}  // namespace engine
