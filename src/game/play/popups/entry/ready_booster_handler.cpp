/*
 * Runs the button of a booster that is chosen before a level. The choice itself lives in
 * BoosterData's ready list; the button keeps only the status it drew last and its countdown. Taps
 * change that list and then redraw through UpdateBooster, where ChooseStatus boils unlimited time,
 * lock, choice and stock down to one status. While its time is unlimited the booster selects
 * itself, and that choice is withdrawn when the time is over.
 */
#include "game/play/popups/entry/ready_booster_handler.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace game {

void ReadyBoosterHandler::InitBooster(int newLevelIndex, game::Zone newZone, const Theme& theme) {
    // The base goes first, because the unlock check in SelectWhileUnlimited reads the level index
    // that is set up there.
    BoosterHandler::InitBooster(newLevelIndex, newZone, theme);
    SelectWhileUnlimited();
}

// Called on set-up and again on each enabling, so the check for an existing choice keeps the
// booster from being listed twice.
void ReadyBoosterHandler::SelectWhileUnlimited() {
    if (IsUnlimited() && IsUnlocked() && !IsBoosterSelected())
        BoosterData::ListUpReadyBooster(BoosterData::GetBoosterIndex(boosterType));
}

// Its popup stepped aside, which stopped the countdown; and the shop may have sold boosters or their time.
void ReadyBoosterHandler::WhenEnabled() {
    BoosterHandler::WhenEnabled();
    // The button can be enabled before InitBooster has given it a booster, and then there is
    // nothing to select or draw.
    if (!boosterInfo) return;
    SelectWhileUnlimited();
    UpdateBooster();
}

bool ReadyBoosterHandler::IsUnlimited() const {
    return BoosterData::IsInfiniteBoosterWithTimer(boosterType);
}

bool ReadyBoosterHandler::IsUnlocked() const {
    return BoosterData::IsReadyBoosterUnlock(levelIndex, boosterType);
}

bool ReadyBoosterHandler::IsBoosterSelected() const {
    return BoosterData::IsReadyBoosterSelected(boosterType);
}

// -- looks

ReadyBoosterHandler::DRAW_TYPE ReadyBoosterHandler::ChooseStatus() const {
    using enum DRAW_TYPE;
    // The order decides. An unlimited booster has usually selected itself too, yet has to show as
    // INFINITE, so that comes before SELECTED. It also comes before LOCKED.
    if (IsUnlimited()) return INFINITE;
    if (!IsUnlocked()) return LOCKED;
    if (IsBoosterSelected()) return SELECTED;
    return BoosterData::IsBoosterUsable(boosterType, levelIndex) ? AVAILABLE_COUNT : AVAILABLE_PLUS;
}

void ReadyBoosterHandler::UpdateBoosterStatus() {
    using enum DRAW_TYPE;
    if (!Exists()) return;
    // It chose itself while it was free. Now it would cost one that the player never chose, or doesn't have.
    if (status == INFINITE && !IsUnlimited())
        BoosterData::ListOutReadyBooster(BoosterData::GetBoosterIndex(boosterType));
    // Until this line `status` is what was drawn last, which the check above relies on. Choosing
    // anew only after the withdrawal keeps a booster whose time ran out from showing as SELECTED.
    status = ChooseStatus();

    const int stock = Wallet::GetItemCount(boosterInfo->inventoryItemId);
    countText->SetText(std::to_string(stock));
    unavailableCountText->SetText(std::to_string(stock));
    availableRoot->SetActive(status == AVAILABLE_COUNT);
    // LOCKED shares this root with AVAILABLE_PLUS, and the lines below tell them apart. A locked
    // booster with 2 in stock shows its count and the lock, but no plus.
    unavailableRoot->SetActive(status == AVAILABLE_PLUS || status == LOCKED);
    unavailablePlus->SetActive(status == AVAILABLE_PLUS && stock < 1);
    unavailableCountBackground->SetActive(stock > 0);
    selectedRoot->SetActive(status == SELECTED);
    infinityRoot->SetActive(status == INFINITE);
    infinityTimerRoot->SetActive(status == INFINITE);
    lockSprite->Object().SetActive(status == LOCKED);
    boosterSprite->Object().SetActive(status != LOCKED);
    ToggleInfiniteTimer(status == INFINITE);
}

void ReadyBoosterHandler::UpdateBoosterSelection() {
    // An unlimited booster is in the ready list as well, but has its own infinity mark, so the
    // selection mark stays off. The background below treats both as selected.
    selectedRoot->SetActive(IsBoosterSelected() && !IsUnlimited());
    if (!IsUnlocked()) return buttonBackground->SetSprite(readyLockedBackground);
    buttonBackground->SetSprite(IsBoosterSelected() || IsUnlimited() ? readySelectedBackground
                                                                     : readyNormalBackground);
}

// -- taps

void ReadyBoosterHandler::OnClickBooster() {
    if (!boosterItem) return;
    if (TutorialManager::IsShowing()) {
        // A tutorial lets through only the booster it is about. Taps on others end here, without
        // even the click sound.
        if (!TutorialManager::CanClickBooster(boosterType)) return engine::Button::SilenceClick();
        TutorialPopup::TryAddReadyBooster();
    }
    // An unlimited booster can't be deselected by a tap; it only explains itself with a toast.
    if (IsUnlimited())
        ToggleToastMessage(ui::MessageType::InfiniteBooster);
    else if (IsUnlocked())
        StartRoutine(ClickReadyBooster());
    else if (!IsBoosterSelected())
        ToggleToastMessage(ui::MessageType::MustOpenLevel);
    // Redraws at once, while ClickReadyBooster may still be waiting for the store. That routine
    // therefore redraws again when it ends.
    UpdateBooster();
}

// A tap takes a selected booster out, puts a usable one in, and otherwise offers it in the store,
// where only a purchase selects it.
engine::Task<> ReadyBoosterHandler::ClickReadyBooster() {
    const BoosterIndex index = BoosterData::GetBoosterIndex(boosterType);
    if (IsBoosterSelected()) {
        BoosterData::ListOutReadyBooster(index);
    } else if (BoosterData::IsBoosterUsable(boosterType, levelIndex)) {
        BoosterData::ListUpReadyBooster(index);
    } else {
        const BoosterItemInfo offer{{boosterType}, boosterItem};
        const bool isBought = co_await ui::PopupManager::ShowAsync<bool>("BoosterStoreUnlockPopup", offer);
        if (isBought) BoosterData::ListUpReadyBooster(index);
    }
    UpdateBooster();
}

void ReadyBoosterHandler::ToggleToastMessage(ui::MessageType type) const {
    auto& toasts = ui::ToastMessageSystem::Instance();
    // This toast names a level, and the index counts from zero: index 9 is shown as "10".
    if (type == ui::MessageType::MustOpenLevel)
        toasts.ShowMessage(type, std::to_string(BoosterData::GetMinLevelIndexToUnlockAllReadyBooster() + 1));
    else if (zone == game::Zone::PlayPage)
        foundation::Debugger::Error("ReadyBoosterHandler: the play page has no toast for a ready booster");
    else
        toasts.ShowMessage(type, zone == game::Zone::ReadyPopup ? 15.f : -15.f);
}

// -- unlimited time

void ReadyBoosterHandler::ToggleInfiniteTimer(bool isOn) {
    // Called on each status update, so a countdown that already runs is left alone and not started
    // twice. One that stopped when the button was disabled no longer counts as running and is
    // started afresh. StopRoutine may dereference `countdown`, because with isOn false this line
    // is only passed while it runs.
    if (isOn == (countdown && IsRunning(*countdown))) return;
    if (isOn)
        countdown = StartRoutine(CountDown());
    else
        StopRoutine(*countdown);
}

engine::Task<> ReadyBoosterHandler::CountDown() {
    const ServerTimers::TimerPtr timer = BoosterData::GetInfiniteBoosterTimer(boosterType);
    while (timer && !timer->IsDone()) {
        infiniteTimerText->SetText(FormatRemainingTime(timer->Span()));
        co_await engine::Delay(1);
    }
    // Cleared before the redraw, which leads back to ToggleInfiniteTimer. With the handle still
    // set, that would find this very routine running and stop it from within.
    countdown.reset();
    UpdateBooster();
}

std::string ReadyBoosterHandler::FormatRemainingTime(engine::TimeSpan remaining) {
    const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(remaining).count();
    // 125 seconds give "02:05", and 12000 give "03h 20m". 7230 give just "02h", since the minutes
    // are 0 and the 30 seconds are dropped. From 100 hours on, the minutes are left out too.
    const auto hours = seconds / 3600;
    const auto minutes = seconds / 60 % 60;
    if (hours == 0) return fmt::format("{:02}:{:02}", minutes, seconds % 60);
    if (hours >= 100 || minutes == 0) return fmt::format("{:02}h", hours);
    return fmt::format("{:02}h {:02}m", hours, minutes);
}

void ReadyBoosterHandler::Describe(engine::Fields& fields) {
    BoosterHandler::Describe(fields);
    fields.Add("unavailableCountText", unavailableCountText)
        .Add("unavailableCountBackground", unavailableCountBackground)
        .Add("buttonBackground", buttonBackground)
        .Add("readyNormalBackground", readyNormalBackground)
        .Add("readySelectedBackground", readySelectedBackground)
        .Add("readyLockedBackground", readyLockedBackground);
}

}  // namespace game
