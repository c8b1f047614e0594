/*
 * Puts the phone's native dialogs, links and store update flow behind buttons, and shows their
 * outcome as text. ShowPhone adds one PhoneExhibit to the page and binds a button to each of its
 * methods. Where a native call reports back, its callback writes a line into the shared string
 * answer, which a readout reads again and again. The update buttons run a coroutine instead, which
 * prepares the store's version before it checks and prompts. Returns from the background are
 * counted apart from this, through a subscription.
 */
#include "engine/device/desktop/desktop_phone.h"
#include "engine/scene/scene_object.h"
#include "foundation/settings/configuration.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"
#include "platform/update/google_play_store_version_getter.h"
#include "platform/update/google_system_update_popup_handler.h"
#include "platform/update/qorvi_server_version_suggestions_getter.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;
using platform::NativeInterface;

namespace {

// Opens the screens of the phone's system, and remembers what came back.
class PhoneExhibit final : public Component {
public:
    void Alert() {
        NativeInterface::ShowAlert("No connection",
                                   "The shop could not be reached. Check your connection and try again.",
                                   "Retry", "Cancel", Noting<bool>("agreed: {}"));
    }
    void AlertWithLinks() {
        NativeInterface::ShowAlertWithLinks("Welcome", "Please read and accept our terms before you play.",
                                            "Accept", {"Terms of Service", "Privacy Policy"},
                                            {"https://example.com/terms", "https://example.com/privacy"},
                                            Noting<bool>("accepted: {}"));
    }
    void Number() {
        NativeInterface::ShowAlertWithNumberInput("Your age", "How old are you?", "OK",
                                                  Noting<int>("number: {}"));
    }
    void Date() {
        NativeInterface::ShowDateOfBirthPicker("Date of birth", "When were you born?", "OK",
                                               Noting<int, int, int>("date: {}-{:02}-{:02}"));
    }
    void Share() {
        NativeInterface::ShowShare("Tell a friend", "I have cleared level 42!",
                                   Noting<bool>("cancelled: {}"));
    }
    void Album() {
        // The path goes into the answer by its last part only, so a file at some/folder/avatar.png
        // reads "stored: avatar.png".
        NativeInterface::SelectAlbum(128, 128, "avatar.png", [answer = answer](std::filesystem::path file) {
            *answer = "stored: " + file.filename().string();
        });
    }
    void Permission() {
        NativeInterface::GrantPermission("android.permission.POST_NOTIFICATIONS",
                                         Noting<int>("permission: {}"));
    }
    void Address() { NativeInterface::OpenURL("https://example.com/help?topic=lives"); }
    // Takes the identifier that the running program reports, so no store address has to be kept
    // here.
    void Store() { NativeInterface::OpenStore(NativeInterface::GetBundleIdentifier()); }
    void Background() { DesktopPhone::Required().ToggleBackground(); }
    // Both update buttons run the same coroutine and differ only in the version offered, so a new
    // case needs no more than another pair of name and number.
    void FlexibleUpdate() { StartRoutine(Update({"1.1.0", 110})); }
    void ImmediateUpdate() { StartRoutine(Update({"1.2.0", 120})); }

    // Shared, because a native screen may answer late: each callback holds its own reference and
    // can still write here after the component is gone. A callback that captured this instead
    // would lose that.
    std::shared_ptr<std::string> answer = std::make_shared<std::string>("no answer yet");
    int returns = 0;

private:
    // Makes a callback for whatever argument types the native call reports, which the caller names
    // since they can't be deduced. The pattern is kept as a bare pointer, so it has to outlive the
    // callback, as a literal does. It is checked only when the answer comes, hence fmt::runtime; a
    // placeholder without an argument would throw then. With "date: {}-{:02}-{:02}" the arguments
    // 2031, 5 and 9 give "date: 2031-05-09".
    template <typename... Args>
    std::function<void(Args...)> Noting(const char* pattern) {
        return [answer = answer, pattern](Args... args) {
            *answer = fmt::format(fmt::runtime(pattern), args...);
        };
    }
    // Which flow begins follows from what the test server says of the store's version.
    Task<> Update(StoreVersion offered) {
        using namespace platform;
        // The version and the choice of server must both be in place before InitializeAsync below,
        // which is where the checker is awaited.
        DesktopPhone::Required().updates.SetStoreVersion(offered);
        foundation::Configuration::Set(QorviServerVersionSuggestionsGetter::UseTestServerKey, true);
        // The former one would remember the store's former version.
        StoreUpdateChecker::SetStoreVersionGetter(std::make_shared<GooglePlayStoreVersionGetter>());
        co_await StoreUpdateChecker::InitializeAsync();
        // Lives in the coroutine's frame, so it survives while Show is suspended. The answer below
        // is written only once Show has finished, and tells that the flow is over, not that
        // anything was installed.
        GoogleSystemUpdatePopupHandler prompt;
        co_await prompt.Show();
        *answer = StoreUpdateChecker::IsNeedUpdate() ? "the update's flow has ended" : "no update is needed";
    }

    // Kept as a member, since the handler captures this and must not outlast the component.
    Subscription counting = platform::Platform::OnEnterFromApplicationPause().Add([this] { ++returns; });
};

}  // namespace

void ShowPhone(SceneObject& page) {
    auto& exhibit = page.Add<PhoneExhibit>();
    // Binds the method to the exhibit's address, which leaves a callable without arguments for the
    // button. The component has to stay on the page for as long as the buttons do.
    const auto calling = [&](void (PhoneExhibit::*open)()) { return std::bind_front(open, &exhibit); };
    AddButtonPairs(page, 400,
                   {{"Alert", calling(&PhoneExhibit::Alert)},
                    {"Links", calling(&PhoneExhibit::AlertWithLinks)},
                    {"Number", calling(&PhoneExhibit::Number)},
                    {"Date", calling(&PhoneExhibit::Date)},
                    {"Share", calling(&PhoneExhibit::Share)},
                    {"Album", calling(&PhoneExhibit::Album)},
                    {"Permission", calling(&PhoneExhibit::Permission)},
                    {"Address", calling(&PhoneExhibit::Address)},
                    {"Store", calling(&PhoneExhibit::Store)},
                    {"Background", calling(&PhoneExhibit::Background)},
                    {"Flexible update", calling(&PhoneExhibit::FlexibleUpdate)},
                    {"Urgent update", calling(&PhoneExhibit::ImmediateUpdate)}});
    // Reads through the pointer at each call, so that a late answer appears without anyone telling
    // the readout. The capture binds to the component itself and not to the local name, so it
    // holds after this function has returned.
    AddReadout(page, {0, -300}, [&exhibit] { return *exhibit.answer; });
    AddReadout(page, {0, -360},
               [&exhibit] { return fmt::format("returns from the background: {}", exhibit.returns); });
    AddCaption(page, "Home leaves the game, End cuts the network", {0, -440});
}

}  // namespace tools
