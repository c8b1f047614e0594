#pragma once

#include "engine/core/tasks/task.h"
#include "ui/screen/any_value.h"

#include <string>

namespace game {

// How the game's screens change the page: behind the transition screen, loading the next page from the
// template of its name, and destroying the one that was left.
class PageUtility {
public:
    // It runs to its end whether or not it is awaited, also when the page that asked for it is destroyed. One
    // that is asked for during another only waits for that. An unknown page is reported and changes nothing.
    static engine::Task<> Change(std::string pageName, ui::AnyValue param = {});
    // The same for those who don't wait.
    static void StartChange(std::string pageName, ui::AnyValue param = {});
    static bool IsChanging();
    static bool IsOn(const std::string& pageName);
};

}  // namespace game
