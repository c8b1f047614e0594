/*
 * Moves a strip of equally wide tabs under a window and tells the tabs when they load and unload.
 * Clicks, calls and ended drags meet in Move, which hands over to RunMove: it loads the tabs on
 * the way, slides the strip, unloads the rest and reports the arrival. Hooks may start another
 * move at nearly each step, so a move compares its own serial with moveSerial and gives up once
 * they differ. Initialize must find the tabs before a move can have a target.
 */
#include "ui/tabs/tab_swiper.h"

#include "engine/core/console.h"
#include "engine/core/tasks/waits.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"

#include <algorithm>
#include <cmath>
#include <map>

#include <fmt/format.h>

namespace ui {

using namespace engine;

namespace {

struct TabSwipers : foundation::Singleton<TabSwipers> {
    std::map<TabSwiperType, Handle<TabSwiper>> tabSwiperDict;
};

bool IsOn(const TabInfo& info) {
    return info.tab && info.tab->Object().IsSwitchedOn();
}

bool ReportSwiper(const SceneObject& swiper, std::string_view problem, std::string_view name = {}) {
    Console::Write(ConsoleEntry::Error, fmt::format("{}: {}{}", swiper.FullName(), problem, name));
    return false;
}

}  // namespace

TabSwiper* TabSwiper::GetTabSwiper(ui::TabSwiperType type) {
    // An unknown type gets an empty handle in the map, which reads as none.
    return TabSwipers::Instance().tabSwiperDict[type].Get();
}

void TabSwiper::Initialize() {
    StopMove();
    tempVisibleTabs.clear();
    currentTabInfo = nullptr;
    if (!isInit) {
        // A later swiper of the same type doesn't replace one that still exists.
        if (!GetTabSwiper(TabSwiperType())) TabSwipers::Instance().tabSwiperDict[TabSwiperType()] = this;
        isInit = DiscoverTabs();
    }
    if (!isInit) return;
    UpdateTabSwiperSize();
    // Walks a copy, because a tab's hook may call Reload, which clears tabInfos.
    for (const Info& info : std::vector(tabInfos)) {
        if (info->tab) info->tab->Initialize(*this);
        if (info->button) info->button->Initialize(info->index, *this);
    }
}

void TabSwiper::Initialize(TabType defaultTabType) {
    Initialize();
    if (isInit) StartGoToTab(defaultTabType, PlayAnim::No);
}

void TabSwiper::Reload() {
    isInit = false;
    tabInfos.clear();
    Initialize();
}

// The tabs found stay in tabInfos and isInit stays set, so a later Initialize needs no new search.
void TabSwiper::UnInitialize() {
    StopMove();
    UnloadAllBut(nullptr);
    currentTabInfo = nullptr;
    for (const Info& info : std::vector(tabInfos)) {
        if (info->tab) info->tab->UnInitialize();
    }
}

void TabSwiper::Refresh() {
    for (const Info& info : std::vector(tabInfos)) {
        if (info->tab) info->tab->Refresh();
    }
}

bool TabSwiper::DiscoverTabs() {
    if (!tabParent || !tabParent->Object().Parent()->Rect())
        return ReportSwiper(Object(), "there is no tabParent inside a rectangle");
    std::map<TabType, TabButton*> buttons;
    for (const SceneObject* child :
         tabButtonParent ? tabButtonParent->Children() : std::vector<SceneObject*>()) {
        auto* button = child->Get<TabButton>();
        if (button && !buttons.emplace(button->TabType(), button).second)
            return ReportSwiper(Object(), "there are two buttons for the tab ", button->TabType().ToString());
    }
    // Gathered apart and stored only at the end, so a failed search leaves tabInfos as it was.
    std::vector<Info> found;
    for (const SceneObject* child : tabParent->Object().Children()) {
        Tab* const tab = child->Get<Tab>();
        if (!tab || !child->IsSwitchedOn()) continue;
        // A tab without a button gets a null entry here, which is an error only if there is a
        // parent for buttons.
        TabButton* const button = buttons[tab->TabType()];
        if (tabButtonParent && !button)
            return ReportSwiper(Object(), "there is no button for the tab ", tab->TabType().ToString());
        found.push_back(std::make_shared<TabInfo>(TabInfo{static_cast<int>(found.size()), tab, button, {}}));
        tab->OnDidUnload();
    }
    tabInfos = std::move(found);
    return true;
}

void TabSwiper::UpdateTabSwiperSize() {
    if (!isInit) return;
    tabSize = tabParent->Object().Parent()->Rect()->Size();
    tabParent->SetSize(tabSize);
    PlaceTabs();
}

void TabSwiper::PlaceTabs() {
    for (const Info& info : tabInfos) {
        // Tabs stand side by side: at a width of 1000, index 2 lies at 2000, and the strip shows
        // it when moved to -2000.
        info->position = {tabSize.x * static_cast<float>(info->index), 0};
        if (!info->tab) continue;
        auto& rect = info->tab->Object().GetOrAdd<LayoutRect>();
        rect.SetAnchors({0, 0});
        rect.SetPivot({0, 0});
        rect.SetSize(tabSize);
        rect.SetAnchoredPosition(info->position);
    }
}

void TabSwiper::UpdateButtons(int activeButtonIndex, PlayAnim playAnim) {
    for (const Info& info : std::vector(tabInfos)) {
        if (info->button) info->button->ToggleTabButton(activeButtonIndex, playAnim);
    }
}

TabSwiper::Info TabSwiper::FindInfo(int index) const {
    for (const Info& info : tabInfos) {
        // Counts only tabs that are switched on, as index-- isn't reached for the others. With the
        // second of three switched off, 1 finds the third. A negative index finds none.
        if (IsOn(*info) && index-- == 0) return info;
    }
    return nullptr;
}

TabSwiper::Info TabSwiper::FindInfo(TabType type) const {
    const auto found = std::ranges::find_if(
        tabInfos, [type](const Info& info) { return info->tab && info->tab->TabType() == type; });
    return found == tabInfos.end() ? nullptr : *found;
}

const TabInfo* TabSwiper::GetTabInfo(TabType type) const {
    const Info info = FindInfo(type);
    return info && IsOn(*info) ? info.get() : nullptr;
}

Task<bool> TabSwiper::GoToTab(int targetIndex, PlayAnim playAnim) {
    return Move(FindInfo(std::max(targetIndex, 0)), playAnim);
}

Task<bool> TabSwiper::GoToTab(TabType type, PlayAnim playAnim) {
    const Info info = FindInfo(type);
    if (!info)
        Console::Write(ConsoleEntry::Error, fmt::format("Tab of type {0} does not exist", type.ToString()));
    return Move(info, playAnim);
}

Task<bool> TabSwiper::Move(Info target, PlayAnim playAnim) {
    if (!target || !IsOn(*target)) co_return true;
    try {
        co_return co_await WithCancellation(RunMove(target, playAnim), moves.Token(), moves);
    } catch (const TaskCancelled&) {
        // The swiper was destroyed.
        co_return false;
    }
}

// Any hook of a tab or a button may begin another move.
Task<bool> TabSwiper::RunMove(Info target, PlayAnim playAnim) {
    // Ends the move before this one, and must precede the copy of moveSerial below, or this move
    // would take itself for stopped.
    StopMove();
    const auto isStopped = [this, own = moveSerial] { return moveSerial != own || !Exists(); };
    const int from = currentTabInfo ? currentTabInfo->index : target->index;
    Load(target);
    // Tabs that the strip passes are loaded too: from 0 to 3, these are 1 and 2.
    for (int index = std::min(from, target->index) + 1; index < std::max(from, target->index); ++index)
        Load(FindInfo(index));
    if (isStopped()) co_return false;

    const bool isDifferentTab = currentTabInfo != target;
    if (isDifferentTab) {
        UpdateButtons(target->index, playAnim);
        currentTabInfo = target;
        // Stays set if this move is cut off, so that the next one to arrive, even at the same tab,
        // still calls OnDidLoad.
        owesDidLoad = true;
    }
    if (playAnim == PlayAnim::Yes) {
        OnAnimSwipe(isDifferentTab);
        if (isStopped()) co_return false;
        slide = MoveAnchored(*tabParent, Axis::X, -target->position.x, easing);
        co_await slide;
        if (isStopped()) co_return false;
    }
    // Sets the exact end, and is the whole movement when there is no animation.
    PlaceStrip(target->position.x);

    UnloadAllBut(target);
    if (!isStopped()) onDidGoToTab.Call(*target);
    if (isStopped()) co_return false;
    // Cleared before the hook runs. Returning to a tab that has heard OnDidLoad ends here without
    // a second call.
    if (!std::exchange(owesDidLoad, false) || !target->tab) co_return true;
    // It takes touches from now on.
    GetScene().Touches().StartSettling();
    co_return co_await target->tab->OnDidLoad();
}

void TabSwiper::StopMove() {
    // Counted before the slide is killed, so that the move waiting for it finds itself stopped
    // when it resumes.
    ++moveSerial;
    slide.Kill();
}

void TabSwiper::PlaceStrip(float scrolled) const {
    tabParent->SetAnchoredPosition({-scrolled, tabParent->AnchoredPosition().y});
}

void TabSwiper::Load(const Info& info) {
    if (!info || !info->tab || std::ranges::count(tempVisibleTabs, info) > 0) return;
    // Listed before its hook runs, so that a move begun in the hook doesn't load the tab twice.
    tempVisibleTabs.push_back(info);
    info->tab->OnWillLoad();
}

void TabSwiper::UnloadAllBut(const Info& kept) {
    // The new list is in place before the hooks run, so a tab that they load isn't lost, and this
    // loop keeps to the old list.
    for (const Info& info : std::exchange(tempVisibleTabs, kept ? std::vector{kept} : std::vector<Info>())) {
        if (info != kept && info->tab) info->tab->OnDidUnload();
    }
}

// How far the strip is dragged, held within its ends. With three tabs 1000 wide and the middle one
// current, the result lies between -1000 and 1000. There must be a current tab.
float TabSwiper::TouchDifference(const PointerEvent& event) const {
    const SceneObject& viewport = *tabParent->Object().Parent();
    const float raw = viewport.PointFromWorld(event.start).x - viewport.PointFromWorld(event.position).x;
    const float current = currentTabInfo->position.x;
    return std::clamp(raw, -current, tabInfos.back()->position.x - current);
}

void TabSwiper::OnPotentialDrag(const PointerEvent&) {
    dragStartTime = FrameLoop::Current().UnscaledTime();
}

void TabSwiper::OnBeginDrag(const PointerEvent& event) {
    pointerId = event.id;
}

void TabSwiper::OnDrag(const PointerEvent& event) {
    if (event.id != pointerId || !currentTabInfo || tabSize.x <= 0) return;
    const float difference = TouchDifference(event);
    if (!CanShowDrag(difference, FrameLoop::Current().UnscaledTime() - dragStartTime)) return;
    // Takes the strip from a slide that is still running, which would otherwise pull against the
    // finger.
    StopMove();
    PlaceStrip(currentTabInfo->position.x + difference);
    const int side = difference >= 0 ? 1 : -1;
    // Loads the tab coming into view. At width 1000, a drag of 300 from index 0 loads 0 + 1 + 0 =
    // 1, and one of 1200 loads 0 + 1 + 1 = 2. Past either end there is none, which Load ignores.
    Load(FindInfo(currentTabInfo->index + side + static_cast<int>(difference / tabSize.x)));
}

void TabSwiper::OnEndDrag(const PointerEvent& event) {
    if (event.id == pointerId) pointerId.reset();
    if (!currentTabInfo || tabSize.x <= 0) return;
    const float tabs = TouchDifference(event) / tabSize.x;
    // With a threshold of 0.2, a drag of 0.1 tabs gives 0 steps, 0.3 rounds to 0 but is raised to
    // 1, and 1.6 gives 2.
    const long steps = std::abs(tabs) < percentThreshold ? 0 : std::max(1L, std::lround(std::abs(tabs)));
    const Info target = FindInfo(currentTabInfo->index + static_cast<int>(tabs >= 0 ? steps : -steps));
    // Without a new target the strip slides back to the current tab.
    moves.Run(Move(target ? target : currentTabInfo, PlayAnim::Yes));
}

// A drag during which the swiper was hidden never ends, and would leave the strip between two tabs.
void TabSwiper::WhenEnabled() {
    if (std::exchange(pointerId, std::nullopt)) moves.Run(Move(currentTabInfo, PlayAnim::No));
}

void TabSwiper::WhenResized() {
    UpdateTabSwiperSize();
    if (!currentTabInfo) return;
    // The move that waits for it goes on as if it had arrived.
    slide.Kill();
    // The position was worked out anew for the changed size, while the slide was heading for the
    // old one.
    PlaceStrip(currentTabInfo->position.x);
    UpdateButtons(currentTabInfo->index, PlayAnim::No);
}

void TabSwiper::Describe(Fields& fields) {
    fields.Add("tabParent", tabParent)
        .Add("tabButtonParent", tabButtonParent)
        .Add("percentThreshold", percentThreshold)
        .Add("easing", easing);
}

}  // namespace ui
