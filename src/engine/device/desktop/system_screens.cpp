#include "engine/device/desktop/system_screens.h"

#include "engine/core/application.h"
#include "engine/core/frame_loop.h"

#include <algorithm>

#include <fmt/format.h>

namespace engine {
namespace {

void ResumeApplication() {
    Application::SetPaused(false);
    Application::SetFocused(true);
}

}  // namespace

SystemScreens::SystemScreens() {
    // The window comes back from the task bar, with a dialog still in front of the game.
    resuming = Application::OnPause([this](bool isPaused) {
        if (!isPaused && Top()) PauseSoon();
    });
}

SystemScreens::~SystemScreens() {
    resuming.Cancel();
    if (Top()) ResumeApplication();
}

void SystemScreens::Show(SystemScreen screen) {
    Show([screen = std::move(screen)] { return screen; });
}

void SystemScreens::Show(std::function<SystemScreen()> describe) {
    SystemScreen screen = describe();
    open.push_back({std::move(screen), std::move(describe)});
    PauseSoon();
    changed.Call();
}

void SystemScreens::ShowList(SystemScreen screen, std::vector<SystemItem> lines, size_t linesOnPage) {
    const size_t pageCount = (lines.size() + linesOnPage - 1) / linesOnPage;
    Show([=, page = std::make_shared<size_t>(0)] {
        SystemScreen shown = screen;
        for (size_t i = *page * linesOnPage; i < std::min(lines.size(), (*page + 1) * linesOnPage); ++i)
            shown.rows.push_back({lines[i]});
        if (pageCount > 1) {
            shown.rows.push_back({{.look = SystemItemLook::Key,
                                   .text = fmt::format("More ({} of {})", *page + 1, pageCount),
                                   .action = [=] { *page = (*page + 1) % pageCount; },
                                   .name = "More"}});
        }
        return shown;
    });
}

std::vector<std::string> SystemScreens::Names() const {
    std::vector<std::string> names;
    for (const Entry& entry : open)
        names.push_back(entry.screen.name);
    return names;
}

bool SystemScreens::Press(std::string_view name) {
    if (!Top()) return false;
    for (const SystemButton& button : Top()->buttons) {
        if (button.text != name || !button.action) continue;
        Close(button.action);
        return true;
    }
    for (const auto& row : Top()->rows) {
        for (const SystemItem& item : row) {
            if (item.Name() != name || !item.action) continue;
            item.Closes() ? Close(item.action) : Change(item.action);
            return true;
        }
    }
    return false;
}

bool SystemScreens::PressBack() {
    if (!Top() || !Top()->onBack) return false;
    Close(Top()->onBack);
    return true;
}

// The actions are copies: their screen is replaced while they run.
void SystemScreens::Change(std::function<void()> action) {
    const size_t index = open.size() - 1;
    action();
    open[index].screen = open[index].describe();
    changed.Call();
}

void SystemScreens::Close(std::function<void()> action) {
    // However quick the answer, the game has been away.
    Pause();
    open.pop_back();
    changed.Call();
    if (open.empty()) ResumeApplication();
    action();
}

// Not inside the call that shows the screen: those who hear of a pause save, and the caller may be halfway
// through a change.
void SystemScreens::PauseSoon() {
    if (!FrameLoop::HasCurrent()) return;
    FrameLoop::Current().AtFrameEnd([screens = std::weak_ptr(self)] {
        if (const auto alive = screens.lock()) (*alive)->Pause();
    });
}

void SystemScreens::Pause() {
    if (!Top() || Application::IsPaused()) return;
    Application::SetFocused(false);
    Application::SetPaused(true);
}

}  // namespace engine
