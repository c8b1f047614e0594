/*
 * Opens the system's dialogs, share sheets, album and permission requests, and brings their
 * answers back to the callers. The usual path has three steps: the callback is put into its slot
 * in Pending, a listener made of the event functions goes with the request, and the event empties
 * the slot and calls the callback. Alerts, number inputs and date pickers first check that their
 * slot is free, while the other requests overwrite theirs. The listeners are captured by value,
 * because the answer can come after the opening method has returned.
 */
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/device/dialogs.h"
#include "engine/device/permissions.h"
#include "engine/device/sharing.h"
#include "engine/graphics/texture.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/device/android_ext.h"
#include "platform/device/native_interface_manager.h"

#include <system_error>

#include <fmt/format.h>

namespace platform {

using engine::Dialogs;
using engine::PermissionState;
using engine::Sharing;
using foundation::QorviLogger;

namespace {

// One slot for each kind of answer, and an empty one means that nobody waits. positiveButton
// belongs to the alert that is open and decides what its answer means.
struct Pending : foundation::Singleton<Pending> {
    AnswerCallback alertCallback, showShareCallback;
    std::string positiveButton;
    NumberCallback numberInputCallback, permissionGrantedCallback;
    DateCallback dateOfBirthSelectedCallback;
    PathCallback selectAlbumCallback, takePhotoCallback;
};

void Tell(const std::string& line) {
    engine::Console::Write(engine::ConsoleEntry::Log, line);
}

// True means that the caller must give up: the new callback is dropped without being called, and
// the first screen keeps its slot.
template <typename Callback>
bool IsTaken(const Callback& slot, std::string_view name) {
    if (slot) Tell(fmt::format("{} is not null!! 2nd call is ignored..", name));
    return slot != nullptr;
}

// A screen that fails to open must not keep the next one away.
template <typename Callback, typename Show>
void ShowFor(Callback& slot, Callback callback, const Show& show) {
    // Filled before the screen opens, so that an answer that comes during show already finds its
    // callback.
    slot = std::move(callback);
    try {
        show();
    } catch (...) {
        slot = nullptr;
        // Only the slot is cleaned up here; the failure itself is still the caller's to handle.
        throw;
    }
}

// The slot is free before the callback runs, which may well open the next screen of the kind.
template <typename Callback, typename... Args>
void HandOver(Callback& slot, Args... args) {
    // An empty slot is no error: a second event of the same screen, or one without a callback,
    // does nothing. The arguments are taken by value, so they stay valid whatever the callback
    // does.
    if (const Callback callback = std::exchange(slot, nullptr)) callback(args...);
}

// The button is known by its text alone: with "OK" as the positive button, "OK" gives true and
// "Later" gives false. Two buttons with the same text could not be told apart. The comparison is
// done before the callback runs, since that may open another alert and replace positiveButton.
void AlertButtonClickedEvent(const std::string& button) {
    Tell("alertButtonClickedEvent: " + button);
    CheckTexts("AndroidExt.alertButtonClickedEvent", {{"positiveButton", button}});
    HandOver(Pending::Instance().alertCallback, button == Pending::Instance().positiveButton);
}

// Closing the alert without a button counts as a refusal, just like the negative button.
void AlertButtonCanceledEvent() {
    Tell("alertCanceledEvent");
    HandOver(Pending::Instance().alertCallback, false);
}

void NumberInputClickedEvent(int value) {
    Tell(fmt::format("numberInputClickedEvent: {}", value));
    HandOver(Pending::Instance().numberInputCallback, value);
}

void DateOfBirthSelectedEvent(int year, int month, int day) {
    Tell(fmt::format("dateOfBirthSelectedEvent: {}/{}/{}", year, month, day));
    HandOver(Pending::Instance().dateOfBirthSelectedCallback, year, month, day);
}

// True means cancelled here, while for an alert true means agreed.
void ShareClosedEvent(bool isCanceled) {
    Tell("shareClosedEvent");
    HandOver(Pending::Instance().showShareCallback, isCanceled);
}

void SelectAlbumSucceededEvent(const std::string& filePath) {
    Tell("selectAlbumSucceededEvent: " + filePath);
    CheckTexts("AndroidExt.selectAlbumSucceededEvent", {{"url", filePath}});
    HandOver(Pending::Instance().selectAlbumCallback, filePath);
}

void SelectAlbumCanceledEvent() {
    Tell("selectAlbumCanceledEvent: ");
}

// The number is a PermissionState, which HasImageSharePermission turns back into the enum.
void PermissionGrantedEvent(int granted) {
    QorviLogger::Log(fmt::format("AndroidExt.PermissionRequestCallback : permissionGranted - {}", granted));
    HandOver(Pending::Instance().permissionGrantedCallback, granted);
}

// The negative button is left out of the check, so it may be empty. The operation's name goes
// along so that a failed check can be traced to the method that was called.
void CheckDialog(std::string_view operation, const engine::DialogTexts& texts) {
    CheckTexts(
        operation,
        {{"title", texts.title}, {"message", texts.message}, {"positiveButton", texts.positiveButton}});
}

void CheckShare(std::string_view title, std::string_view message) {
    CheckTexts("AndroidExt.ShowShare", {{"title", title}, {"message", message}});
}

}  // namespace

// It looks at the callback, not at the screen: after the answer it is false even while that
// callback is still running.
bool AndroidExt::IsAlertPending() {
    return Pending::Instance().alertCallback != nullptr;
}

void AndroidExt::SystemAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                             AnswerCallback callback) {
    // ShowAlert makes the same check again; this one comes first so that a failure carries the
    // name SystemAlert.
    CheckDialog("AndroidExt.SystemAlert", {title, message, positiveButton});
    ShowAlert(title, message, positiveButton, negativeButton, std::move(callback));
}

void AndroidExt::ShowAlert(Text title, Text message, Text positiveButton, Text negativeButton,
                           AnswerCallback callback) {
    const engine::DialogTexts texts{title, message, positiveButton, negativeButton};
    CheckDialog("AndroidExt.ShowAlert", texts);
    ShowPendingAlert(texts, std::move(callback));
}

void AndroidExt::ShowAlertWithLinks(Text title, Text message, Text positiveButton, Texts linkTexts,
                                    Texts urls, AnswerCallback callback) {
    CheckTexts("AndroidExt.ShowAlertWithLinks", {{"title", title}, {"message", message}});
    engine::DialogTexts texts{title, message, positiveButton};
    // Texts and addresses are paired by index up to the end of the shorter list: three texts with
    // two addresses give two links.
    for (size_t i = 0; i < linkTexts.size() && i < urls.size(); ++i)
        texts.links.push_back({linkTexts[i], urls[i]});
    ShowPendingAlert(std::move(texts), std::move(callback));
}

void AndroidExt::ShowPendingAlert(engine::DialogTexts texts, AnswerCallback callback) {
    Pending& pending = Pending::Instance();
    // The slot is tested first, so a refused second alert is logged on any system. On a foreign
    // system the method ends here and the callback is never called.
    if (IsTaken(pending.alertCallback, "alertCallBack") || !IsOnItsSystem()) return;
    // Only after the test above, or a refused alert would change the text against which the open
    // one's answer is compared.
    pending.positiveButton = texts.positiveButton;
    // Before the slot is filled: if no device is there, the slot stays free for the next alert.
    SetVostrelext();
    const NativeInterfaceManager listener{.onAlertButtonClicked = AlertButtonClickedEvent,
                                          .onAlertButtonCanceled = AlertButtonCanceledEvent};
    ShowFor(pending.alertCallback, std::move(callback), [&] {
        Dialogs::Required().ShowAlert(texts, [listener](std::optional<std::string> button) {
            // A text is the button that was pressed; no value means that the alert was closed
            // without one.
            button ? listener.alertButtonClicked(*button) : listener.alertButtonCanceled();
        });
    });
}

void AndroidExt::ShowAlertWithNumberInput(Text title, Text message, Text positiveButton,
                                          NumberCallback callback) {
    const engine::DialogTexts texts{title, message, positiveButton};
    CheckDialog("AndroidExt.ShowAlertWithNumberInput", texts);
    // The number input has a slot of its own, so an open alert doesn't block it, nor the other way
    // round.
    NumberCallback& slot = Pending::Instance().numberInputCallback;
    if (IsTaken(slot, "numberInputCallback") || !IsOnItsSystem()) return;
    SetVostrelext();
    const NativeInterfaceManager listener{.onNumberInputClicked = NumberInputClickedEvent};
    ShowFor(slot, std::move(callback), [&] {
        Dialogs::Required().ShowNumberInput(texts,
                                            [listener](int value) { listener.numberInputClicked(value); });
    });
}

void AndroidExt::ShowDateOfBirthPicker(Text title, Text message, Text positiveButton, DateCallback callback) {
    const engine::DialogTexts texts{title, message, positiveButton};
    CheckDialog("AndroidExt.ShowDateOfBirthPicker", texts);
    // Works like the number input, with a slot of its own and three numbers as the answer.
    DateCallback& slot = Pending::Instance().dateOfBirthSelectedCallback;
    if (IsTaken(slot, "dateOfBirthSelectedCallback") || !IsOnItsSystem()) return;
    SetVostrelext();
    const NativeInterfaceManager listener{.onDateOfBirthSelected = DateOfBirthSelectedEvent};
    ShowFor(slot, std::move(callback), [&] {
        Dialogs::Required().ShowDatePicker(texts, [listener](int year, int month, int day) {
            listener.dateOfBirthSelected(year, month, day);
        });
    });
}

void AndroidExt::ShowShare(Text title, Text message) {
    CheckShare(title, message);
    if (!IsOnItsSystem()) return;
    SetVostrelext();
    // Nobody waits for the end of this share, and a callback pending from another one stays in its
    // slot.
    Sharing::Required().Share({title, message}, nullptr);
}

void AndroidExt::ShowShare(Text title, Text message, AnswerCallback callback) {
    CheckShare(title, message);
    if (!IsOnItsSystem()) return;
    // No test for a free slot: a newer share replaces the callback of an older one, which is then
    // never called.
    Pending::Instance().showShareCallback = std::move(callback);
    SetVostrelext();
    const NativeInterfaceManager listener{.onShareClosed = ShareClosedEvent};
    Sharing::Required().Share({title, message}, [listener](engine::ShareEnd end) {
        // Every end other than Cancelled is passed on as not cancelled.
        listener.showShareClosed(end == engine::ShareEnd::Cancelled);
    });
}

// Without the storage permission the picture is left out, and title and message are shared as text
// with the callback. The test for a missing picture therefore matters only once the permission is
// there.
void AndroidExt::ShowShare(Text title, Text message, Picture texture, AnswerCallback callback) {
    CheckShare(title, message);
    if (!HasImageSharePermission("android.permission.WRITE_EXTERNAL_STORAGE"))
        return ShowShare(title, message, std::move(callback));
    if (!texture) throw std::invalid_argument("there is no picture to share");
    // The name is fixed, so each shared picture replaces the one before and the files don't pile
    // up.
    const std::filesystem::path file = engine::DataFolder() / "shot.png";
    // An error code is true when it holds an error, so sharing goes on only after the picture has
    // been written.
    if (const std::error_code error = engine::ReplaceFile(file, texture->ToPng()))
        throw std::system_error(error, file.string());
    Sharing::Required().Share({title, message, "image/*", file}, nullptr);
}

bool AndroidExt::HasImageSharePermission(Text permissionKey) {
    QorviLogger::Log("AndroidExt.HasImageSharePermission : permissionKey - " + permissionKey);
    CheckTexts("AndroidExt.HasImageSharePermission", {{"permissionKey", permissionKey}});
    // Shared with the callback below, which can outlive this call; a reference to a local variable
    // would dangle by then.
    const auto state = std::make_shared<PermissionState>(PermissionState(HasPermission(permissionKey)));
    // An answer that comes after the call is for the next share.
    if (*state == PermissionState::MayAsk)
        GrantPermission(permissionKey, [state](int code) { *state = PermissionState(code); });
    // With MayAsk the result is true only if the player's consent arrived during the call. States
    // other than MayAsk are not asked about again.
    return *state == PermissionState::Granted;
}

void AndroidExt::SelectAlbum(int width, int height, Text fileName, PathCallback callback) {
    CheckTexts("AndroidExt.SelectAlbum", {{"fileName", fileName}});
    // Before the slot is touched, so a call on a foreign system doesn't disturb a pending
    // selection.
    if (!IsOnItsSystem()) return;
    Pending::Instance().selectAlbumCallback = std::move(callback);
    const NativeInterfaceManager listener{.onSelectAlbumSucceeded = SelectAlbumSucceededEvent,
                                          .onSelectAlbumCanceled = SelectAlbumCanceledEvent};
    Sharing::Required().SelectFromAlbum(width, height, fileName, [listener](std::optional<std::string> path) {
        // A path means that a picture was chosen, no value that the player left the album.
        path ? listener.selectAlbumSucceeded(*path) : listener.selectAlbumCanceled();
    });
}

void AndroidExt::TakePhotoSucceededEvent(Text filePath) {
    Tell("takePhotoSucceededEvent: " + filePath);
    CheckTexts("AndroidExt.takePhotoSucceededEvent", {{"url", filePath}});
    HandOver(Pending::Instance().takePhotoCallback, filePath);
}

void AndroidExt::TakePhotoCanceledEvent() {
    Tell("takePhotoCanceledEvent: ");
}

void AndroidExt::GrantPermission(Text permission, NumberCallback callback) {
    QorviLogger::Log("AndroidExt.GrantPermission : " + permission);
    // A newer request takes over the slot, so an answer that arrives later goes to the newest
    // callback, whichever permission it was for.
    Pending::Instance().permissionGrantedCallback = std::move(callback);
    CheckTexts("AndroidExt.GrantPermission", {{"permission", permission}});
    SetVostrelext();
    const NativeInterfaceManager listener{.onPermissionGranted = PermissionGrantedEvent};
    engine::Permissions::Required().Request(permission, [listener](PermissionState state) {
        listener.OnPermissionGranted(static_cast<int>(state));
    });
}

int AndroidExt::HasPermission(Text permission) {
    QorviLogger::Log("AndroidExt.HasPermission: " + permission);
    CheckTexts("AndroidExt.HasPermission", {{"permission", permission}});
    SetVostrelext();
    // The enum goes out as a plain number. HasImageSharePermission casts it back, so both ends
    // must keep the same numbering.
    return static_cast<int>(engine::Permissions::Required().StateOf(permission));
}

}  // namespace platform
