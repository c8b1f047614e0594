#pragma once

#include "engine/core/listeners.h"
#include "engine/device/desktop/system_screen.h"

#include <memory>
#include <string_view>

namespace engine {

// The screens that the phone's system has put over the game, one above the other. While there is one the
// application is paused. What closes a screen runs its action afterwards, when the application has resumed.
// Needs no scene: a SystemScreenView draws it.
class SystemScreens {
public:
    SystemScreens();
    SystemScreens(const SystemScreens&) = delete;
    SystemScreens& operator=(const SystemScreens&) = delete;
    ~SystemScreens();

    void Show(SystemScreen screen);
    // For a screen that its keys change: it is described anew after each.
    void Show(std::function<SystemScreen()> describe);
    // With the lines below the screen's own rows, a page of them at a time.
    void ShowList(SystemScreen screen, std::vector<SystemItem> lines, size_t linesOnPage);

    // The one in front, or none. Valid until something is shown or pressed.
    const SystemScreen* Top() const { return open.empty() ? nullptr : &open.back().screen; }
    // From back to front.
    std::vector<std::string> Names() const;

    // False when the screen in front has nothing of that name to press.
    bool Press(std::string_view name);
    bool PressBack();

    Subscription OnChange(Listeners<>::Listener listener) { return changed.Add(std::move(listener)); }

private:
    struct Entry {
        SystemScreen screen;
        std::function<SystemScreen()> describe;
    };

    void Change(std::function<void()> action);
    void Close(std::function<void()> action);
    void PauseSoon();
    void Pause();

    std::vector<Entry> open;
    Listeners<> changed;
    // For what the frame loop calls after this object may have gone.
    std::shared_ptr<SystemScreens*> self = std::make_shared<SystemScreens*>(this);
    Subscription resuming;
};

}  // namespace engine
