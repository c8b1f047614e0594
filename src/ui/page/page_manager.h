#pragma once

#include "ui/page/page_handler.h"
#include "ui/screen/screen_parent.h"

#include <memory>
#include <string>

namespace ui {

// Knows the pages by name and shows one of them at a time. While it changes the page, touches and the back
// key are locked and further changes are dropped; wait for one with `WaitUntil` and IsChanging. Open popups
// stay.
class PageManager {
public:
    static void Add(const std::string& pageName, IPageHandler& page);
    static void Remove(const std::string& pageName);
    // That page alone, also when another has the name.
    static void Remove(const std::string& pageName, const IPageHandler& page);
    static int GetPageCount();

    // None before the first change.
    static IPageHandler* CurrentPage();
    // None when it is of another class.
    template <typename Page>
    static Page* CurrentPage() {
        return dynamic_cast<Page*>(CurrentPage());
    }
    static bool IsChanging();

    // Also to the current page, which leaves and enters again. An unknown name is reported and changes
    // nothing.
    static void Change(const std::string& name, AnyValue param = {});
    // Without the transition, and so within the call.
    static void ChangeImmediate(const std::string& name, AnyValue param = {});
    // For the end of a scene: the page hears that it leaves and is forgotten, but not hidden.
    static void Clear();

    static std::shared_ptr<IPageTransition> Transition();
    static void SetTransition(std::shared_ptr<IPageTransition> transition);
};

class PageParent final : public ScreenParent<PageHandler, PageManager> {};

}  // namespace ui
