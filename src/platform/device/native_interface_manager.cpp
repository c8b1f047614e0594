/*
 * Hands the results of system screens to the callbacks stored for them. Texts are checked first,
 * then passed on with the callback. These methods are const and leave the callbacks in place, so a
 * second event calls the same one again until another is set.
 */
#include "platform/device/native_interface_manager.h"

#include "platform/core/platform.h"

namespace platform {

void NativeInterfaceManager::alertButtonClicked(const std::string& positiveButton) const {
    CheckTexts("NativeInterfaceManager.alertButtongClicked", {{"positiveButton", positiveButton}});
    Platform::SafeCallback(onAlertButtonClicked, positiveButton);
}

void NativeInterfaceManager::alertButtonCanceled() const {
    Platform::SafeCallback(onAlertButtonCanceled);
}

void NativeInterfaceManager::numberInputClicked(int value) const {
    // Calling an empty std::function throws, so an unset callback returns early instead of being
    // logged by the guard as a failure.
    if (!onNumberInputClicked) return;
    foundation::Guard("NativeInterfaceManager.numberInputClicked", [&] { onNumberInputClicked(value); });
}

void NativeInterfaceManager::dateOfBirthSelected(int year, int month, int day) const {
    // Same early return as for the number input; the three parts of the date are passed on
    // unchecked.
    if (!onDateOfBirthSelected) return;
    foundation::Guard("NativeInterfaceManager.dateOfBirthSelected",
                      [&] { onDateOfBirthSelected(year, month, day); });
}

// True means the share was cancelled, the opposite sense of an alert's answer, where true is the
// positive button.
void NativeInterfaceManager::showShareClosed(bool isCanceled) const {
    Platform::SafeCallback(onShareClosed, isCanceled);
}

void NativeInterfaceManager::takePhotoSucceeded(const std::string& filePath) const {
    CheckTexts("NativeInterfaceManager.takePhotoSucceeded", {{"filepath", filePath}});
    Platform::SafeCallback(onTakePhotoSucceeded, filePath);
}

void NativeInterfaceManager::takePhotoCanceled() const {
    Platform::SafeCallback(onTakePhotoCanceled);
}

void NativeInterfaceManager::selectAlbumSucceeded(const std::string& filePath) const {
    // An empty path is reported here but still reaches the callback.
    CheckTexts("NativeInterfaceManager.selectAlbumSucceeded", {{"filepath", filePath}});
    Platform::SafeCallback(onSelectAlbumSucceeded, filePath);
}

void NativeInterfaceManager::selectAlbumCanceled() const {
    Platform::SafeCallback(onSelectAlbumCanceled);
}

void NativeInterfaceManager::OnPermissionGranted(int granted) const {
    Platform::SafeCallback(onPermissionGranted, granted);
}

}  // namespace platform
