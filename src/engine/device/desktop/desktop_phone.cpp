#include "engine/device/desktop/desktop_phone.h"

namespace engine {

DesktopPhone::DesktopPhone(DeviceFacts facts, std::filesystem::path file)
    : storage(file, Preferences::Role::Apart),
      device(std::move(facts), storage),
      crashReports(storage, file.empty() ? file : file.parent_path() / "crash_reports") {}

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

}  // namespace engine
