#pragma once

#include "ui/popup/popup_handler.h"
#include "ui/screen/screen_parent.h"

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace ui {

class IPopupMemoryPolicy;

// Takes the place of the popups' own animations, for the names that it accepts.
class IGlobalPopupAnimation : public IPopupAnimation {
public:
    virtual bool CanAnimateIn(const std::string& popupName) = 0;
    virtual bool CanAnimateOut(const std::string& popupName) = 0;
};

// To close with when the player hasn't answered and nothing may follow: a task that waits for the popup ends
// there with TaskCancelled, as if the game had been closed. A close callback gets it as it is.
struct Unanswered {};

// A popup that is kept opens again as it was left, without being loaded.
enum class AfterClose { Destroy, Keep };

// Opens popups by the names of their templates, each above the last, and hands what a popup is closed with to
// whoever opened it.
//
//     const bool quits = co_await PopupManager::ShowAsync<bool>("QuitPopup", QuitParam{level});
//
// While a popup opens or closes (IsChanging, also in its hooks), touches and the back key are locked, a show
// is refused and a close does nothing. A popup that is refused, can't be loaded or is dropped from its queue
// never calls its close callback; a task that waits for it goes on with no value.
//
// Shows and closes run in the manager's own scope: they go on when the task or the popup that began them
// ends.
class PopupManager {
public:
    // Called when the popup is hidden and the locks are free again, before the next queued popup opens.
    using CloseCallback = std::function<void(const AnyValue&)>;

    static void Show(std::string popupName, AnyValue param = {}, CloseCallback closeCallback = {});
    template <std::invocable<const AnyValue&> Callback>
    static void Show(std::string popupName, Callback closeCallback) {
        Show(std::move(popupName), {}, std::move(closeCallback));
    }
    static engine::Task<AnyValue> ShowAsync(std::string popupName, AnyValue param = {});
    // A close value of another type, or none, gives T's default.
    template <typename T>
    static engine::Task<T> ShowAsync(std::string popupName, AnyValue param = {}) {
        const AnyValue answer = co_await ShowAsync(std::move(popupName), std::move(param));
        co_return answer.Or<T>();
    }

    // Opens it when the popup that is on top now has closed, and those queued behind that; at once when none
    // is open. While the last one closes, in its hooks too, there is nothing to queue behind, and it is
    // refused as a show is.
    static void Queue(std::string popupName, AnyValue param = {}, CloseCallback closeCallback = {});
    static engine::Task<AnyValue> QueueAsync(std::string popupName, AnyValue param = {});

    // The top one.
    static void Close(AnyValue param = {}, AfterClose after = AfterClose::Destroy);
    static void CloseByName(const std::string& popupName, AnyValue param = {},
                            AfterClose after = AfterClose::Destroy);
    // That very one, once it has opened and all above it have closed. Nothing when it is not open, or closes
    // another way first.
    static void CloseWhenOnTop(const IPopupHandler& popup, AnyValue param = {});
    // One after another, the queued ones too.
    static void CloseAll(AnyValue param = {}, AfterClose after = AfterClose::Destroy);
    // Within the call. What is queued behind them is dropped. The first one keeps the popup.
    static void CloseImmediate(const AnyValue& param = {});
    static void CloseAllImmediate(const AnyValue& param = {}, AfterClose after = AfterClose::Destroy);
    // For the end of a scene: forgets the open and queued popups, whose callbacks get no value. It hides
    // none.
    static void Clear();

    static bool IsChanging();
    // Goes on at once when none opens or closes. The next show or close is then not refused.
    static engine::Task<> WaitWhileChanging();
    // The top one, or none. One that closes is out of the stack from its OnWillLeave on.
    static IPopupHandler* CurrentPopup();
    // None when it is of another class.
    template <typename Popup>
    static Popup* CurrentPopup() {
        return dynamic_cast<Popup*>(CurrentPopup());
    }
    // Bottom first.
    static std::vector<IPopupHandler*> GetOpenedPopups();
    static int GetPopupStackCount();

    // The popups that are in memory. A name that is not among them is loaded by the memory policy.
    static void Add(const std::string& popupName, IPopupHandler& popup);
    static void Remove(const std::string& popupName);
    // That popup alone, also when another has the name.
    static void Remove(const std::string& popupName, const IPopupHandler& popup);
    static bool Contains(const std::string& popupName);
    static int GetPopupCount();
    static void ClearPopups();

    // A PopupInstantiatePolicy until another is set.
    static std::shared_ptr<IPopupMemoryPolicy> MemoryPolicy();
    static void SetMemoryPolicy(std::shared_ptr<IPopupMemoryPolicy> policy);
    static std::shared_ptr<IGlobalPopupAnimation> GlobalAnimation();
    static void SetGlobalAnimation(std::shared_ptr<IGlobalPopupAnimation> animation);
};

class PopupParent final : public ScreenParent<PopupHandler, PopupManager> {};

}  // namespace ui
