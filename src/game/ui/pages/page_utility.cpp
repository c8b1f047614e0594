/*
 * Changes the page in one coroutine on a single shared object. It makes sure that no other change
 * runs, raises the cover if one is due, creates the page unless it exists, lets PageManager
 * switch, and destroys the page that was left. A page made here enters and leaves both
 * pageInstances and the manager, so the two agree. The isRunning flag also spans the loading, of
 * which the manager knows nothing. Both public ways to start a change run it in the application's
 * scope.
 */
#include "game/ui/pages/page_utility.h"

#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/ui/pages/custom_transition.h"
#include "game/ui/pages/page_changer.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/lock/screen_lock.h"
#include "ui/page/page_manager.h"

#include <map>

namespace game {

using namespace engine;
using ui::PageManager;

namespace {

class LoadedPages : public foundation::Singleton<LoadedPages> {
public:
    Task<> Change(std::string pageName, ui::AnyValue param) {
        // The page and param of this second request are dropped, so its return does not prove that
        // the page is up; IsOn tells.
        if (IsChanging()) {
            co_await WaitUntil([this] { return !IsChanging(); });
            co_return;
        }
        InitializeIfNotInitialized();
        // Tested before the cover goes up, so a wrong name does not flash the screen. The lookup
        // may leave an empty handle under the name, which counts as no page everywhere below.
        if (!pageInstances[pageName] && !Templates().Contains(pageName)) co_return ReportUnknown(pageName);

        // Raised only after the wait above, which would otherwise wait for itself. It falls again
        // on every way out, the early returns included.
        const RaisedFlag running(isRunning);
        const ui::InterfaceHandle<ui::IPageHandler> prevPage = PageManager::CurrentPage();
        const Handle<CustomTransition> screen =
            IsCovered(pageName) ? PageChanger::TransitionOut(pageName) : nullptr;
        if (!co_await LoadOrCreatePage(pageName)) {
            // The manager's change would take the cover down, but it does not start on this path.
            if (screen) screen->TakeDown();
            co_return ReportUnknown(pageName);
        }
        // A tool may have gone to the manager directly meanwhile.
        co_await WaitUntil([] { return !PageManager::IsChanging(); });
        PageChanger::ChangeWithAutoTransition(pageName, std::move(param));
        co_await WaitUntil([] { return !PageManager::IsChanging(); });
        // When the current page is still the old one, as after a change to the same page, it must
        // survive.
        if (prevPage && prevPage.Get() != PageManager::CurrentPage()) DestroyPage(*prevPage);
    }

    bool IsChanging() const { return isRunning || PageManager::IsChanging(); }

private:
    static TemplateLibrary& Templates() { return Scene::Current().Assets().templates; }

    static void ReportUnknown(const std::string& pageName) {
        foundation::Debugger::Warning("PageUtility.Change: there is no page " + pageName);
    }

    // The home and its episode are one place to the player.
    static bool IsCovered(const std::string& pageName) {
        const ui::IPageHandler* const current = PageManager::CurrentPage();
        // Going from MetaPage to MainPage shows no cover, while coming from PlayPage, or with no
        // page yet, does.
        if (pageName == "MainPage") return !current || current->GetName() != "MetaPage";
        return pageName != "MetaPage" && pageName != "EditPage";
    }

    void InitializeIfNotInitialized() {
        if (pageParent) return;
        SceneObject& root = Scene::Current().Root();
        if (const auto* const found = root.GetBelow<ui::PageParent>()) {
            pageParent = found->Object();
        } else {
            pageParent = root.AddChild("PageParent");
            pageParent->Add<LayoutRect>().Fill();
            pageParent->Add<ui::PageParent>();
        }
        ListUpStaticChildren();
    }

    void ListUpStaticChildren() {
        for (SceneObject* child : pageParent->Children()) {
            // Pages that already stand under the parent are used as they are. Of two with the same
            // name the first is kept.
            if (!pageInstances[child->Name()]) pageInstances[child->Name()] = child;
        }
    }

    // False when there is no such page.
    Task<bool> LoadOrCreatePage(std::string pageName) {
        if (pageInstances[pageName]) co_return true;
        SceneObject* const made = co_await LoadAsync(pageName);
        if (!made) co_return false;
        auto* const page = made->Get<ui::IPageHandler>();
        // A template without a page handler cannot be shown, so its object is removed again
        // instead of staying under the parent.
        if (!page) {
            made->Destroy();
            co_return false;
        }
        pageInstances[pageName] = made;
        PageManager::Add(pageName, *page);
        co_return true;
    }

    Task<SceneObject*> LoadAsync(std::string pageName) {
        // Both locks are held until this coroutine returns, across the wait for the frame too.
        const ui::ScreenMultiLock touches;
        const ui::EscapeLock backKey;
        // The screen is drawn before the work begins.
        co_await FrameAfterThis();
        // Repeated because the parent may have gone during that frame, and it is dereferenced
        // next.
        InitializeIfNotInitialized();
        SceneObject* const made = Templates().Create(pageName, *pageParent, Creation::SwitchedOff);
        // ListUpStaticChildren takes the object's name for the key, so it has to be the page's
        // name.
        if (made) made->SetName(pageName);
        co_return made;
    }

    void DestroyPage(const ui::IPageHandler& page) {
        // The extracted node keeps the key and the handle for the steps below. The manager forgets
        // the page before its object is destroyed, so it is not left with a dead one.
        const auto entry = pageInstances.extract(page.GetName());
        if (!entry || !entry.mapped()) return;
        PageManager::Remove(entry.key());
        entry.mapped()->Destroy();
    }

    Handle<SceneObject> pageParent;
    std::map<std::string, Handle<SceneObject>> pageInstances;
    bool isRunning = false;
};

}  // namespace

Task<> PageUtility::Change(std::string pageName, ui::AnyValue param) {
    return WithCancellation(LoadedPages::Instance().Change(std::move(pageName), std::move(param)), {},
                            foundation::ApplicationScope());
}

void PageUtility::StartChange(std::string pageName, ui::AnyValue param) {
    foundation::ApplicationScope().Run(LoadedPages::Instance().Change(std::move(pageName), std::move(param)));
}

bool PageUtility::IsOn(const std::string& pageName) {
    const ui::IPageHandler* const page = ui::PageManager::CurrentPage();
    return page && page->GetName() == pageName;
}

bool PageUtility::IsChanging() {
    return LoadedPages::Instance().IsChanging();
}

}  // namespace game
