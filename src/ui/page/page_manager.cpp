/*
 * Replaces the current page in one coroutine, ChangeAsync: the old page leaves and is hidden, then
 * the new one is shown and enters, with the halves of an optional transition in between.
 * PageManager's static methods forward to the single Pages instance, which holds the registry, the
 * current page, the transition and the state of the change. StartChange drops a request while a
 * change runs. Clear lets the current page go without a successor and aborts the change under way,
 * which ChangeAsync notices at its next check.
 */
#include "ui/page/page_manager.h"

#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/lock/screen_lock.h"
#include "ui/screen/screen_change.h"
#include "ui/screen/screen_registry.h"

namespace ui {

using namespace engine;

namespace {

class Pages : public foundation::Singleton<Pages> {
public:
    using Page = InterfaceHandle<IPageHandler>;

    void StartChange(const std::string& name, AnyValue param, std::shared_ptr<IPageTransition> covering) {
        if (state.IsChanging()) return;
        // Looked up once, before the change starts. If the page is destroyed during the
        // transition, this handle is empty by the time ChangeAsync needs it.
        const Page next = pages.Find(name);
        if (!next) return foundation::Debugger::Warning("PageManager.Change: there is no page " + name);
        // The coroutine gets its own share of the transition, so SetTransition in the middle of a
        // change takes effect from the next one.
        tasks.Run(ChangeAsync(next, std::move(param), std::move(covering)));
    }

    void Clear() {
        // Taken out first: its hooks may ask for another page.
        const Page page = std::exchange(current, {});
        if (page) {
            // The hooks run inside a change of their own, so a page they ask for is dropped by
            // StartChange.
            const Change change(state);
            Notify(page, ScreenStep::WillLeave);
            Notify(page, ScreenStep::DidLeave);
            StopListening(page);
        }
        // Also reached without a current page. A ChangeAsync that is still waiting resumes, finds
        // that it no longer runs, and returns.
        state.Abort();
    }

    ScreenRegistry<IPageHandler> pages;
    Page current;
    std::shared_ptr<IPageTransition> transition;
    ChangeState<ScreenLock> state;

private:
    using Change = ChangeState<ScreenLock>::Change;

    static void Notify(const Page& page, ScreenStep step, const AnyValue& param = {}) {
        NotifyScreen(page.Get(), ScreenKind::Page, step, param);
    }

    static void StopListening(const Page& page) {
        EscapeButtonHandler::Instance().RemoveListener(page.Get());
    }

    // Between any two steps a page may be destroyed, or Clear may end the change.
    Task<> ChangeAsync(Page next, AnyValue param, std::shared_ptr<IPageTransition> covering) {
        const Change change(state);
        // A copy, because Clear may empty `current` while this change waits.
        const Page previous = current;
        Notify(previous, ScreenStep::WillLeave);
        // The first change has no page to cover, and ChangeImmediate passes no transition.
        if (covering && previous && change.IsRunning())
            co_await Animate("IPageTransition.TransitionOut",
                             [&] { return covering->TransitionOut(*previous); });
        // Clear has already sent DidLeave to the old page, which would otherwise hear it twice.
        if (!change.IsRunning()) co_return;
        Notify(previous, ScreenStep::DidLeave);
        if (previous) Attempt("IPageHandler.Hide", [&] { previous->Hide(); });
        // Done before the Insert below, which matters when a page is changed to itself and is
        // added again.
        StopListening(previous);
        if (!change.IsRunning()) co_return;

        // Better the old page again than none behind a transition that never opens.
        const Page page = current = next ? next : previous;
        if (page) Attempt("IPageHandler.Show", [&] { page->Show(); });
        Notify(page, ScreenStep::WillEnter, param);
        // IsRunning is not asked here: once the new page is shown, the transition opens even if a
        // hook has called Clear.
        if (covering && page)
            co_await Animate("IPageTransition.TransitionIn", [&] { return covering->TransitionIn(*page); });
        if (!page || !change.IsRunning()) co_return;
        // Added after the transition, once the page has come in. It goes to index 0 instead of the
        // end, since popups, which are escape listeners too, may stay open through a change.
        EscapeButtonHandler::Instance().Insert(0, page.Get());
        Notify(page, ScreenStep::DidEnter, param);
    }

    // Declared after the state and handles that ChangeAsync uses, so it is destroyed before them.
    TaskScope tasks{"page manager"};
};

}  // namespace

void PageManager::Add(const std::string& pageName, IPageHandler& page) {
    Pages::Instance().pages.Add(pageName, page);
}

void PageManager::Remove(const std::string& pageName) {
    Pages::Instance().pages.Remove(pageName);
}

void PageManager::Remove(const std::string& pageName, const IPageHandler& page) {
    Pages::Instance().pages.Remove(pageName, page);
}

int PageManager::GetPageCount() {
    return Pages::Instance().pages.Count();
}

IPageHandler* PageManager::CurrentPage() {
    // Also null once the current page has been destroyed.
    return Pages::Instance().current.Get();
}

bool PageManager::IsChanging() {
    return Pages::Instance().state.IsChanging();
}

void PageManager::Change(const std::string& name, AnyValue param) {
    Pages::Instance().StartChange(name, std::move(param), Transition());
}

void PageManager::ChangeImmediate(const std::string& name, AnyValue param) {
    Pages::Instance().StartChange(name, std::move(param), nullptr);
}

void PageManager::Clear() {
    Pages::Instance().Clear();
}

std::shared_ptr<IPageTransition> PageManager::Transition() {
    return Pages::Instance().transition;
}

void PageManager::SetTransition(std::shared_ptr<IPageTransition> transition) {
    Pages::Instance().transition = std::move(transition);
}

}  // namespace ui
