#pragma once

#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_item.h"
#include "ui/screen/screen_change.h"
#include "ui/screen/screen_registry.h"

#include <memory>
#include <set>
#include <string>
#include <vector>

namespace ui {

// The state and the flows behind PopupManager, which explains them. Every hook and callback may call it again
// or destroy any popup, so the flows keep their items alive and reach popups through handles.
class PopupStack : public foundation::Singleton<PopupStack> {
public:
    enum class Turn { Now, Queued };

    void Request(PopupItem item, Turn turn);
    void Close(const IPopupHandler* popup, AnyValue value, AfterClose after);
    void CloseWhenOnTop(const IPopupHandler& popup, AnyValue value);
    void CloseAll(AnyValue value, AfterClose after);
    void CloseImmediate(const AnyValue& value, AfterClose after);
    void Clear();

    bool IsChanging() const { return state.IsChanging(); }
    IPopupHandler* Top() const;
    std::vector<IPopupHandler*> Opened() const;

    ScreenRegistry<IPopupHandler> popups;
    std::shared_ptr<IPopupMemoryPolicy> memoryPolicy;
    std::shared_ptr<IGlobalPopupAnimation> globalAnimation;

private:
    using Item = std::shared_ptr<PopupItem>;
    using Change = ChangeState<ScreenMultiLock>::Change;
    enum class Way { In, Out };

    engine::Task<> LoadAndShow(Item item, Turn turn);
    engine::Task<> LoadOrCreatePopup(std::string name);
    engine::Task<> QueueInternal(Item item);
    engine::Task<> ShowInternal(Item item);
    engine::Task<> ShowInternalAsync(Item item);
    engine::Task<> PlayAnimation(Item item, Way way);

    // Takes it out of the stack. None during a change, and for a popup that is not open.
    Item TakeToClose(const IPopupHandler* popup);
    engine::Task<> CloseInternalAsync(Item item, AnyValue value, AfterClose after);
    engine::Task<> CloseOnceOnTop(Item item, AnyValue value);
    engine::Task<> CloseInTurn(AnyValue value, AfterClose after);
    void CloseAfter(PopupItem& item, const AnyValue& value, Change& change);
    engine::Task<> CheckNextPopup(Item item);
    void DestroyPopup(const PopupItem& item);
    // Ends the wait for popups that went with their scene, or were destroyed by someone else.
    void ForgetDestroyed();

    std::vector<Item> popupStack;  // bottom first
    std::vector<Item> leaving;     // out of the stack, with a queue that has not been taken up yet
    std::set<std::string> loading;
    ChangeState<ScreenMultiLock> state;
    engine::Subscription watching;
    engine::TaskScope tasks{"popup manager"};
};

}  // namespace ui
