/*
 * Sets up a booster's button and keeps it in step with the wallet. InitBooster ties the button to
 * its catalogue row and its item; from then on a change of that item leads through OnItemChanged
 * to UpdateBooster, which calls the derived class's status and selection steps. The subscription
 * follows enabling rather than set-up, so changes may arrive before InitBooster and are then
 * ignored.
 */
#include "game/meta/economy/boosters/booster_handler.h"

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/guard.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"

namespace game {

void BoosterHandler::InitBooster(int newLevelIndex, Zone newZone, const Theme& theme) {
    foundation::Guard("BoosterHandler.InitBooster", [&] {
        levelIndex = newLevelIndex;
        buttonRef = Object().Get<engine::Button>();
        // Throws for a type without a row; the guard then ends the set-up here, before any of the
        // derived class's steps.
        boosterInfo = &BoosterData::GetBoosterInfo(boosterType);
        // A row holds a single button, so of several for one type the last to be set up gets the
        // refreshes.
        boosterInfo->boosterHandler = this;
        zone = newZone;
        Release();
        SetBackgroundImage(theme);
        // Has to precede UpdateBooster, whose derived steps may read the item.
        InitShopItem();
        UpdateBooster();
    });
}

void BoosterHandler::InitShopItem() {
    boosterItem = boosterInfo->GetInventoryItem();
}

void BoosterHandler::UpdateBooster() {
    UpdateBoosterStatus();
    UpdateBoosterSelection();
}

void BoosterHandler::WhenEnabled() {
    // The callback holds this object, and WhenDisabled cancels it; a disabled button misses
    // changes until it is updated again.
    walletChanges = Wallet::ItemChangedCallback().Add(
        [this](const InventoryItem& item, int, ItemCount) { OnItemChanged(item); });
}

// Guarded here, for a failure would keep the change from the wallet's other listeners.
void BoosterHandler::OnItemChanged(const InventoryItem& item) {
    if (!boosterInfo || item.id != boosterInfo->inventoryItemId) return;
    // Whole, for a selected or free one shows no count.
    foundation::Guard("BoosterHandler.OnItemChanged", [this] { UpdateBooster(); });
}

void BoosterHandler::SetSortingOrder(const std::string& layer, int order) {
    if (!canvas) return;
    canvas->SetOverrideSorting(true);
    canvas->SetSortingLayer(layer);
    canvas->SetSortingOrder(order);
}

void BoosterHandler::SetSortingOrderToDefault() {
    // Only the override is switched off; the layer and order given before are not reset here.
    if (canvas) canvas->SetOverrideSorting(false);
}

void BoosterHandler::ActivateBadges(bool active) {
    for (engine::SceneObject* badges : {availableRoot, unavailableRoot}) {
        if (badges) badges->SetActive(active);
    }
}

void BoosterHandler::SetSelectRoot(bool active) {
    if (selectedRoot) selectedRoot->SetActive(active);
}

void BoosterHandler::Describe(engine::Fields& fields) {
    fields
        .Set<std::string>(
            "boosterType",
            [this](const std::string& name) {
                // A name that matches no enumerator gives NONE instead of keeping the earlier
                // type.
                boosterType = engine::ParseEnum<game::BoosterType>(name).value_or(game::BoosterType::NONE);
            })
        .Add("backgroundSprite", backgroundSprite)
        .Add("boosterSprite", boosterSprite)
        .Add("lockSprite", lockSprite)
        .Add("availableRoot", availableRoot)
        .Add("countText", countText)
        .Add("unavailableRoot", unavailableRoot)
        .Add("unavailablePlus", unavailablePlus)
        .Add("selectedRoot", selectedRoot)
        .Add("infinityRoot", infinityRoot)
        .Add("infinityTimerRoot", infinityTimerRoot)
        .Add("infiniteTimerText", infiniteTimerText)
        .Add("canvas", canvas)
        .Operation("OnClickBooster", [this] { OnClickBooster(); });
}

}  // namespace game
