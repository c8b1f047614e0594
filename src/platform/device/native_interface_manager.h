#pragma once

#include <functional>
#include <string>

namespace platform {

// Hears the answers of the system's screens and hands each to its callback, if it has one. What a callback
// fails with is logged and does not reach the system. The operations are named as the system calls them.
class NativeInterfaceManager {
public:
    void alertButtonClicked(const std::string& positiveButton) const;
    void alertButtonCanceled() const;
    void numberInputClicked(int value) const;
    void dateOfBirthSelected(int year, int month, int day) const;
    void showShareClosed(bool isCanceled) const;
    void takePhotoSucceeded(const std::string& filePath) const;
    void takePhotoCanceled() const;
    void selectAlbumSucceeded(const std::string& filePath) const;
    void selectAlbumCanceled() const;
    void OnPermissionGranted(int granted) const;

    std::function<void(const std::string&)> onAlertButtonClicked{};
    std::function<void()> onAlertButtonCanceled{};
    std::function<void(int)> onNumberInputClicked{};
    std::function<void(int, int, int)> onDateOfBirthSelected{};
    std::function<void(bool)> onShareClosed{};
    std::function<void(const std::string&)> onTakePhotoSucceeded{};
    std::function<void()> onTakePhotoCanceled{};
    std::function<void(const std::string&)> onSelectAlbumSucceeded{};
    std::function<void()> onSelectAlbumCanceled{};
    std::function<void(int)> onPermissionGranted{};
};

}  // namespace platform
