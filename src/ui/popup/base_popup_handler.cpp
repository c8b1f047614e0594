/*
 * Gives popups their common behaviour on entering and leaving: sounds, a sorting order, and a
 * stored note that they were shown. OnWillEnter places the popup by the size of the manager's
 * stack, and OnDidEnter writes the keys that the static queries read. The back key and the curtain
 * both go through CloseIfItMay, which closes the popup if CanEscape allows it, while OnClickClose
 * closes without that check.
 */
#include "ui/popup/base_popup_handler.h"

#include "engine/core/build_kind.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"
#include "platform/time/date_prefs_helper.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

namespace ui {

using namespace engine;
using platform::DatePrefsHelper;
using resources::QJSoundHelper;

Canvas* BasePopupHandler::DrawRoot() {
    // Looked up on first use, and again if the canvas found earlier has been destroyed.
    if (!drawRoot) drawRoot = Object().GetBelow<Canvas>();
    return drawRoot.Get();
}

SortingGroup* BasePopupHandler::SortGroup() {
    if (!sortGroup) sortGroup = Object().Get<SortingGroup>();
    return sortGroup.Get();
}

LayoutRect* BasePopupHandler::DrawRootRect() {
    return DrawRoot() ? DrawRoot()->Object().Rect() : nullptr;
}

void BasePopupHandler::OnWillEnter(const AnyValue&) {
    if (IsPlayPopupInSFX()) QJSoundHelper::Play(PopupInSFX());
    if (AutoSetSortingOrder()) SetOrderByCount();
}

void BasePopupHandler::SetOrderByCount() {
    // Each step of the stack is worth 1000: a count of 1 gives -4000, a count of 2 gives -3000.
    const int order = PopupManager::GetPopupStackCount() * 1000 + BaseSortingOrder;
    // An open popup with orders of its own would hide this one. The manager has raised it above that already.
    for (IPopupHandler* open : PopupManager::GetOpenedPopups()) {
        auto* const below = dynamic_cast<PopupHandler*>(open);
        // A popup without canvas or group has no highest order, and an empty optional compares as
        // less than any number, so it does not stop the loop. With an order of -3000, an open
        // popup at -3000 or above does, and this one keeps the orders it has.
        if (below && below != this && below->HighestSortingOrder() >= order) return;
    }
    if (DrawRoot()) DrawRoot()->SetSortingOrder(order);
    if (SortGroup()) SortGroup()->SetSortingOrder(order + 1);
}

void BasePopupHandler::OnDidEnter(const AnyValue&) {
    // Stored under className, not GetName, which is the name of the object. The queries below must
    // be given the same string.
    DatePrefsHelper::SetDidToday(GetShowCheckKey(className), true);
    SetHaveEverSeen(className, true);
}

void BasePopupHandler::OnWillLeave() {
    if (IsPlayPopupOutSFX()) QJSoundHelper::Play(PopupOutSFX());
}

bool BasePopupHandler::CanEscape() const {
    return !ScreenLock::IsLock() && !ScreenMultiLock::IsLock() && PopupManager::CurrentPopup() == this;
}

void BasePopupHandler::OnClickClose() {
    PopupManager::Close(DefaultCloseParam());
}

void BasePopupHandler::CloseIfItMay() {
    // Close does not say which popup it means, so CanEscape first makes sure that this one is the
    // current popup.
    if (CanEscape()) PopupManager::Close(DefaultCloseParam());
}

std::string BasePopupHandler::GetShowCheckKey(const std::string& popupName) {
    // "Shop" becomes "DID_SHOW_Shop_KEY". Another format would no longer find what is already
    // stored.
    return "DID_SHOW_" + popupName + "_KEY";
}

std::string BasePopupHandler::GetLifetimeShowCheckKey(const std::string& popupName) {
    return "HAVE_EVER_SEEN_" + popupName + "_KEY";
}

bool BasePopupHandler::DidShowToday(const std::string& popupName) {
    return DatePrefsHelper::GetDidToday(GetShowCheckKey(popupName));
}

bool BasePopupHandler::DidShowThisWeek(const std::string& popupName) {
    // Reads the key that OnDidEnter marks for the day; the week has none of its own.
    return DatePrefsHelper::GetDidThisWeek(GetShowCheckKey(popupName));
}

bool BasePopupHandler::HaveEverSeen(const std::string& popupName) {
    return Preferences::Current().GetInt(GetLifetimeShowCheckKey(popupName)) == 1;
}

void BasePopupHandler::SetHaveEverSeen(const std::string& popupName, bool value) {
    Preferences::Current().SetInt(GetLifetimeShowCheckKey(popupName), value ? 1 : 0);
}

void BasePopupHandler::DeleteShowPopupHistory(const std::string& popupName) {
    if (CurrentBuildKind() != BuildKind::Tester) return;
    Preferences::Current().DeleteKey(GetLifetimeShowCheckKey(popupName));
    Preferences::Current().DeleteKey(GetShowCheckKey(popupName));
}

void BasePopupHandler::Describe(Fields& fields) {
    fields.Operation("OnClickClose", [this] { OnClickClose(); });
}

}  // namespace ui
