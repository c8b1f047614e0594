/*
 * Drives the booster buttons from the tap to the strike. A tap goes through OnClickBooster, and
 * both selecting and deselecting end in ChangeSelection, which keeps the shared selection, the
 * play controller and the buttons in step. ConsumeBooster finds the button for the ability used,
 * spends the booster, clears the selection and waits until a tool from the pool strikes. The
 * selection and the animating flag are shared by all buttons, so one at most is selected and none
 * takes taps while a tool is on its way.
 */
#include "game/play/boosters/ingame_booster_handler.h"

#include "engine/core/scope_guards.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/boosters/booster_info.h"
#include "game/meta/economy/boosters/booster_unlock_manager.h"
#include "game/meta/economy/store/inventory_item.h"
#include "game/meta/popups/stores/booster_store_unlock_popup.h"
#include "game/meta/tutorials/level/tutorial_popup.h"
#include "game/play/boosters/booster_animation_handler.h"
#include "game/play/masks/mask_handler.h"
#include "game/ui/widgets/theme.h"
#include "resources/pool/pool.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace game {
namespace {

struct BoosterBarState : foundation::Singleton<BoosterBarState> {
    // The handle reads as null once its button is gone, and then nothing counts as selected.
    engine::Handle<IngameBoosterHandler> selected;
    bool isBoosterAnimating = false;
    engine::Listeners<> onSelectPlayBooster;
};

// Null when the entry has no button or one of another class; the callers check for it.
IngameBoosterHandler* ButtonOf(const BoosterInfo& info) {
    return dynamic_cast<IngameBoosterHandler*>(info.boosterHandler.Get());
}

CustomPlayGameController* RunningPlay() {
    board::PlayGameController* const controller = PlayerInfo::TryToGetGameController();
    return controller ? &CustomPlayGameController::From(*controller) : nullptr;
}

// The name and the tiles are taken by value, because the coroutine may still need them after the
// caller's own copies are gone.
engine::Task<> ShowTool(std::string effectName, CustomPlayGameView& view, std::vector<board::Tile*> tiles) {
    auto* const tool = resources::Pool::GetItem<BoosterAnimationHandler>(effectName);
    if (!tool) throw std::runtime_error("the template " + effectName + " has no BoosterAnimationHandler");
    co_await tool->HandleBoosterAnimation(view, std::move(tiles));
}

}  // namespace

IngameBoosterHandler* IngameBoosterHandler::SelectedIngameBooster() {
    return BoosterBarState::Instance().selected.Get();
}

bool IngameBoosterHandler::IsBoosterAnimating() {
    return BoosterBarState::Instance().isBoosterAnimating;
}

engine::Listeners<>& IngameBoosterHandler::OnSelectPlayBooster() {
    return BoosterBarState::Instance().onSelectPlayBooster;
}

// -- its look

void IngameBoosterHandler::SetBackgroundImage(const Theme& theme) {
    backgroundSprite->SetSprite(theme.inGameBoosterButtonImage);
}

// The unlimited look is also what makes it free: it must not outlast its level.
void IngameBoosterHandler::Release() {
    infinityRoot->SetActive(false);
}

int IngameBoosterHandler::Count() const {
    // Without an inventory item the player owns none, so the badges need no case of their own for
    // it.
    return boosterItem ? boosterItem->count : 0;
}

bool IngameBoosterHandler::IsBoosterInfinityOnNow() const {
    return infinityRoot && infinityRoot->IsSwitchedOn();
}

bool IngameBoosterHandler::IsBoosterInfinity(int level) const {
    return IsBoosterInfinityOnNow() || BoosterUnlockManager::IsFreeUnlockBoosterType(level, boosterType);
}

void IngameBoosterHandler::UpdateBoosterStatus() {
    const bool isUnlocked = BoosterData::IsBoosterUnlocked(boosterType, levelIndex);
    // Once the mark is on, IsBoosterInfinity stays true whatever the level. This method can
    // therefore switch it on but not off; Release and ResetBooster do that.
    const bool isInfinite = IsBoosterInfinity(levelIndex);
    infinityRoot->SetActive(isInfinite);
    if (infinityTimerRoot) infinityTimerRoot->SetActive(false);
    unavailableRoot->SetActive(!isInfinite);
    lockSprite->Object().SetActive(!isInfinite && !isUnlocked);
    boosterSprite->Object().SetActive(isUnlocked);
    // An unlocked booster with a count of 0 shows the plus. With 3 the plus goes and the count
    // badge shows 3. A locked one with 0 shows neither.
    unavailablePlus->SetActive(isUnlocked && Count() < 1);
    availableRoot->SetActive(Count() >= 1);
    countText->SetText(std::to_string(Count()));
}

void IngameBoosterHandler::UpdateBoosterSelection() {
    if (!selectedRoot) return;
    const bool isLit = IsBoosterInfinityOnNow() || SelectedIngameBooster() == this;
    SetSelectRoot(isLit);
    // Only lighting up touches the badges here. They come back through UpdateBooster, which
    // ChangeSelection calls for the button that was selected before.
    if (isLit) ActivateBadges(false);
}

void IngameBoosterHandler::ResetBooster() {
    // Only a button that was free on this level has something to put back. A count of 0 then shows
    // the plus, a count of 2 the badge.
    if (!BoosterUnlockManager::IsFreeUnlockBoosterType(levelIndex, boosterType)) return;
    unavailableRoot->SetActive(true);
    unavailablePlus->SetActive(Count() < 1);
    availableRoot->SetActive(Count() > 0);
    SetSelectRoot(false);
    infinityRoot->SetActive(false);
}

void IngameBoosterHandler::SetSortingOrder(const std::string& layer, int order) {
    // Both parts change or neither does. The group lies one above the order given:
    // MagicWandAnimationHandler asks for 5000, and the group gets 5001.
    if (!canvas || !sortGroup) return;
    BoosterHandler::SetSortingOrder(layer, order);
    sortGroup->SetSortingLayer(layer);
    sortGroup->SetSortingOrder(order + 1);
}

void IngameBoosterHandler::SetSortingOrderToDefault() {
    // While a tutorial runs, the order stays as it is, and the look of the selection with it.
    if (TutorialPopup::IsProcessingTutorial()) return;
    BoosterHandler::SetSortingOrderToDefault();
    UpdateBoosterSelection();
    if (!sortGroup) return;
    sortGroup->SetSortingLayer("GameFront");
    sortGroup->SetSortingOrder(-9999);
}

// -- choosing

bool IngameBoosterHandler::TakesTaps() const {
    const CustomPlayGameController* const play = RunningPlay();
    // The null check comes first, as the next two go through the controller, which is missing when
    // no play is running.
    return play && play->GetCurrentStateIndex() == board::GameStateIndex::READY && !play->IsLockedInput() &&
           boosterItem && !IsBoosterAnimating();
}

// The order of the checks decides the answer. A locked booster only names the level that opens it,
// even if it is free or owned. A tap on the one in use puts it down, except in a tutorial. A free
// or usable one is selected, and what is left gets the store popup.
void IngameBoosterHandler::OnClickBooster() {
    if (!TakesTaps()) return engine::Button::SilenceClick();
    if (!BoosterData::IsBoosterUnlocked(boosterType, levelIndex)) {
        const std::string level = std::to_string(BoosterData::GetBoosterMinLevel(boosterType));
        return ui::ToastMessageSystem::Instance().ShowMessage(ui::MessageType::MustOpenLevel, 100, level,
                                                              ui::MessagePos::Bottom);
    }
    if (BoosterData::IsAbilityUsing(boosterType)) {
        if (!TutorialPopup::IsProcessingTutorial()) DeselectPlayBooster();
    } else if (IsBoosterInfinityOnNow() || BoosterData::IsBoosterUsable(boosterType, levelIndex)) {
        SelectPlayBooster(this);
    } else {
        StartRoutine(OfferBooster());
    }
}

engine::Task<> IngameBoosterHandler::OfferBooster() {
    const BoosterItemInfo offer{{boosterType}, boosterItem, false};
    if (co_await ui::PopupManager::ShowAsync<bool>(BoosterStoreUnlockPopup::Name, offer))
        SelectPlayBooster(this);
    // Runs whatever the answer was, since the number owned may have changed while the popup was
    // open.
    UpdateBooster();
}

void IngameBoosterHandler::SelectPlayBooster(IngameBoosterHandler* button) {
    // A null button is allowed and selects NONE.
    const game::BoosterType type = button ? button->boosterType : game::BoosterType::NONE;
    // The mask has to come before ChangeSelection, which lights the free buttons again after it.
    MaskHandler::ToggleBoosterMask(type);
    BoosterData::SelectAbility(type);
    ChangeSelection(button);
}

void IngameBoosterHandler::DeselectPlayBooster() {
    MaskHandler::ToggleBoosterMask(game::BoosterType::NONE);
    BoosterData::DeselectAbility(game::BoosterType::NONE);
    ChangeSelection(nullptr);
}

void IngameBoosterHandler::ChangeSelection(IngameBoosterHandler* button) {
    // Read before it is overwritten, or the loop below couldn't tell which button has just lost
    // the selection.
    IngameBoosterHandler* const previous = SelectedIngameBooster();
    BoosterBarState::Instance().selected = button;
    if (CustomPlayGameController* const play = RunningPlay())
        play->SetIsIngameBoosterSelected(button != nullptr);
    // The one that was selected gets its badges back, and a free one the light that the mask has put out.
    for (const IngameBoosterInfo& info : BoosterData::IngameBoosterInfoValues()) {
        IngameBoosterHandler* const each = ButtonOf(info);
        if (each && (each == previous || each == button || each->IsBoosterInfinityOnNow()))
            each->UpdateBooster();
    }
    // Comes last, so that listeners find the new selection and the updated buttons.
    OnSelectPlayBooster().Call();
}

// -- firing

engine::Task<> IngameBoosterHandler::ConsumeBooster(const board::Ability* usedAbility,
                                                    CustomPlayGameView& view,
                                                    std::vector<board::Tile*> tiles) {
    const IngameBoosterInfo* const info = BoosterData::GetIngameBoosterInfo(usedAbility);
    IngameBoosterHandler* const button = info ? ButtonOf(*info) : nullptr;
    // An ability that belongs to no button ends here, with nothing spent and no tool shown.
    if (!button) co_return;
    // Spending comes before the animation, so it holds even if the play ends while the tool is
    // still under way.
    button->UseBooster();
    co_await button->PlayBoosterAnimation(view, std::move(tiles));
}

void IngameBoosterHandler::UseBooster() {
    // A free booster takes nothing from the inventory. The mark is read before the deselection,
    // which updates the buttons.
    if (!IsBoosterInfinityOnNow()) BoosterData::UseBoosterItem(boosterInfo->inventoryItemId);
    DeselectPlayBooster();
    UpdateBooster();
}

engine::Task<> IngameBoosterHandler::PlayBoosterAnimation(CustomPlayGameView& view,
                                                          std::vector<board::Tile*> tiles) {
    const IngameBoosterInfo* const info =
        BoosterData::GetIngameBoosterInfo(BoosterData::GetIngameBoosterAbility(boosterType));
    // The flag is up only until the strike, because ShowTool ends there. A button may then be
    // selected while the tool's animation is still playing out, which is why PutBackButton looks
    // for a selection first.
    BoosterBarState::Instance().isBoosterAnimating = true;
    // The play may end while the tool is in the air.
    const engine::ScopeExit landed([] { BoosterBarState::Instance().isBoosterAnimating = false; });
    co_await foundation::Guard("IngameBoosterHandler.PlayBoosterAnimation",
                               ShowTool(info->effectName, view, std::move(tiles)));
}

void IngameBoosterHandler::Describe(engine::Fields& fields) {
    BoosterHandler::Describe(fields);
    fields.Add("sortGroup", sortGroup);
}

}  // namespace game
