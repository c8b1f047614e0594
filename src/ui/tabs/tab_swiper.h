#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/tween.h"
#include "engine/scene/touch_events.h"
#include "ui/tabs/tab.h"
#include "ui/tabs/tab_button.h"

#include <memory>
#include <optional>
#include <vector>

namespace ui {

struct TabInfo {
    // Among the tabs, from the left.
    int index = 0;
    engine::Handle<Tab> tab;
    // None when the swiper has no buttons.
    engine::Handle<TabButton> button;
    // On the strip.
    engine::Vec2 position;
};

// A strip of tabs as large as its window, which the finger or a row of buttons moves. The tabs are the
// children of `tabParent` that are switched on, and its parent is the window. Drags reach the swiper from
// what can be touched below it, so give it a ground: a tab that moves takes no touches.
class TabSwiper : public engine::Component, public engine::DragListener {
public:
    // The first one of that type that was initialised and still exists, or none.
    static TabSwiper* GetTabSwiper(ui::TabSwiperType type);

    virtual ui::TabSwiperType TabSwiperType() const = 0;

    // Leaves every tab unloaded, and none the current one. Buttons that don't match the tabs are reported,
    // and IsInit stays false.
    void Initialize();
    void Initialize(TabType defaultTabType);
    // Also looks for the tabs again.
    void Reload();
    void UnInitialize();
    void Refresh();
    void UpdateTabSwiperSize();
    void UpdateButtons(int activeButtonIndex, PlayAnim playAnim = PlayAnim::Yes);

    // False when another move or a finger took over. A tab that there is not changes nothing. The move is the
    // swiper's: it goes on when the task is dropped.
    engine::Task<bool> GoToTab(int targetIndex, PlayAnim playAnim = PlayAnim::Yes);
    engine::Task<bool> GoToTab(TabType type, PlayAnim playAnim = PlayAnim::Yes);
    // Without waiting.
    void StartGoToTab(TabType type, PlayAnim playAnim = PlayAnim::Yes) { moves.Run(GoToTab(type, playAnim)); }
    // After every move that came to its end.
    engine::Subscription OnDidGoToTab(std::function<void(const TabInfo&)> listener) {
        return onDidGoToTab.Add(std::move(listener));
    }

    // Of the tabs that are switched on, or none. Valid until Reload.
    const TabInfo* GetTabInfo(int index) const { return FindInfo(index).get(); }
    const TabInfo* GetTabInfo(TabType type) const;
    const TabInfo* CurrentTabInfo() const { return currentTabInfo.get(); }
    Tab* CurrentTab() const { return currentTabInfo ? currentTabInfo->tab.Get() : nullptr; }
    int ActiveTabCount() const { return static_cast<int>(tabInfos.size()); }
    engine::Vec2 TabSize() const { return tabSize; }
    engine::LayoutRect* TabParent() const { return tabParent; }
    engine::SceneObject* TabButtonParent() const { return tabButtonParent; }
    bool IsInit() const { return isInit; }

    // A derived class that has one of these hooks calls this one too.
    void OnPotentialDrag(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;
    void WhenEnabled() override;
    void WhenResized() override;
    void WhenDestroyed() override { moves.End(); }
    void Describe(engine::Fields& fields) override;

protected:
    // The difference is positive when the finger went left; the time is that since it came down.
    virtual bool CanShowDrag(float /*difference*/, double /*dragTime*/) const { return true; }
    virtual void OnAnimSwipe(bool /*isDifferentTab*/) {}

    engine::LayoutRect* tabParent = nullptr;
    engine::SceneObject* tabButtonParent = nullptr;
    // The part of a tab's width by which a drag changes the tab.
    float percentThreshold = 0.2f;
    // Seconds that a move takes.
    float easing = 0.2f;

private:
    // Shared with a move, since a tab's hook may reload the swiper.
    using Info = std::shared_ptr<TabInfo>;

    bool DiscoverTabs();
    void PlaceTabs();
    Info FindInfo(int index) const;
    Info FindInfo(TabType type) const;
    engine::Task<bool> Move(Info target, PlayAnim playAnim);
    engine::Task<bool> RunMove(Info target, PlayAnim playAnim);
    void StopMove();
    void PlaceStrip(float scrolled) const;
    void Load(const Info& info);
    void UnloadAllBut(const Info& kept);
    float TouchDifference(const engine::PointerEvent& event) const;

    std::vector<Info> tabInfos;
    // The current one, and those that a drag or a move has brought into view.
    std::vector<Info> tempVisibleTabs;
    Info currentTabInfo;
    bool isInit = false;
    // The current tab has not heard OnDidLoad yet, though the move that chose it may have been cut off.
    bool owesDidLoad = false;
    engine::Vec2 tabSize;
    // Of the drag that is under way.
    std::optional<int> pointerId;
    double dragStartTime = 0;
    engine::Listeners<const TabInfo&> onDidGoToTab;
    engine::Tween slide;
    // Counts the moves that were stopped, so that each can tell whether it was.
    long moveSerial = 0;
    engine::TaskScope moves{"tab swiper"};
};

}  // namespace ui
