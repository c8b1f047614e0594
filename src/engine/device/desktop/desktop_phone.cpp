/*
 * Sets up the phone's state on disk and offers two controls over it from outside: leaving the game
 * for the home screen, and making a service fail. Both act on members that share one storage and
 * one set of screens. A fault stays with the service it is given to.
 */
#include "engine/device/desktop/desktop_phone.h"

#include <map>
#include <stdexcept>

#include <fmt/format.h>

namespace engine {

// With "saves/phone" as the file, reports go to "saves/crash_reports" and the secret to
// "saves/secret_key". An empty path is passed on as it is. The storage is declared before the
// device, which needs it on construction.
DesktopPhone::DesktopPhone(DeviceFacts facts, std::filesystem::path file)
    : storage(file, Preferences::Role::Apart),
      device(std::move(facts), storage),
      crashReports(storage, file.empty() ? file : file.parent_path() / "crash_reports"),
      secrets(file.empty() ? file : file.parent_path() / "secret_key") {}

void DesktopPhone::ToggleBackground() {
    if (screens.Top() && screens.Top()->name == "Background") {
        screens.PressBack();
        return;
    }
    screens.Show({.name = "Background",
                  .look = SystemLook::App,
                  .title = "Home screen",
                  .message = device.facts.productName + " is in the background.",
                  .rows = {{{SystemItemLook::Key, "Notifications", [this] { notifications.ShowList(); }}}},
                  .buttons = {{"Back to the game"}},
                  .onBack = [] {}});
}

void DesktopPhone::SetFault(std::string_view description) {
    const std::map<std::string_view, StandIn*> services{
        {"age", &ageSignals},     {"consent", &userMessaging},    {"dialogs", &dialogs},
        {"links", &links},        {"shared", &sharedPreferences}, {"social", &socialSdk},
        {"tracking", &tracking},  {"secrets", &secrets},          {"sociallogin", &socialLogin},
        {"signin", &signInClient}};
    constexpr std::string_view silent = ":silent";
    const bool isSilent = description.ends_with(silent);
    // The suffix goes first, or it would end up in the name: "consent.LoadForm:silent" becomes
    // service "consent", call "LoadForm" and Silence. Without a point, as in "age", the call stays
    // empty.
    const std::string_view target =
        description.substr(0, description.size() - (isSilent ? silent.size() : 0));
    const size_t point = target.find('.');
    const auto service = services.find(target.substr(0, point));
    if (service == services.end())
        throw std::runtime_error(fmt::format("The phone has no service {}.", target));
    service->second->SetFault(isSilent ? PhoneFault::Silence : PhoneFault::Error,
                              std::string(point == target.npos ? "" : target.substr(point + 1)));
}

}  // namespace engine
