/*
 * Fills the inventory popup from the player's progress and the wallet, and has a button that takes
 * boosters and gold tickets as rewards. The popup reads its two totals when it enters and a row
 * reads its count when it is enabled, so neither follows a change made while it stays on screen.
 * The button opens the popup by name and books rewards in the wallet, where a row finds them the
 * next time it is enabled.
 */
#include "game/ui/status/inventory_popup.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/board/progress/level_counts.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/ui/status/gain/gain_item_helper.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

void InventoryPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    levelText->SetText(std::to_string(PlayerInfo::HighestClearedLevelIndex()));
    averageStarText->SetText(std::to_string(StarCount::CalculateTotal()));
}

void InventoryPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("levelText", levelText).Add("averageStarText", averageStarText);
}

void InventoryPopupItem::WhenStarted() {
    // The picture depends on the type alone, so once is enough; the count can change and is read
    // again in WhenEnabled.
    itemImage->SetSprite(BoosterData::GetBoosterSprite(type));
}

void InventoryPopupItem::WhenEnabled() {
    // The wallet counts by inventory item, so the booster type is translated first.
    countText->SetText(
        std::to_string(Wallet::GetItemCount(BoosterData::GetBoosterInfo(type).inventoryItemId)));
}

void InventoryPopupItem::Describe(Fields& fields) {
    using enum BoosterType;
    fields.Add("itemImage", itemImage).Add("countText", countText);
    fields.Choice("type", type,
                  {{"ROCKET", ROCKET},
                   {"FIRECRACKER", FIRECRACKER},
                   {"BOMB", BOMB},
                   {"RAINBOW", RAINBOW},
                   {"HAMMER", HAMMER},
                   {"HORIZONTAL", HORIZONTAL},
                   {"VERTICAL", VERTICAL},
                   {"SHUFFLE", SHUFFLE}});
}

InventoryPopupButton::InventoryPopupButton() : GainButton(GainItemHelper::InventoryKey) {}

void InventoryPopupButton::OnClickInventory() {
    ui::PopupManager::Show(InventoryPopup::Name);
}

bool InventoryPopupButton::IsValidGainUI(const RewardInfo& rewardInfo) {
    return BoosterData::HasInventoryIDMatchingWith(rewardInfo.itemId) ||
           rewardInfo.itemId == ItemId::GoldTicket;
}

// IsValidGainUI is not asked again here: the reward is booked as it comes.
void InventoryPopupButton::GainItem(const RewardInfo& rewardInfo) {
    Wallet::Gain(rewardInfo.itemId, rewardInfo.count);
    Wallet::Save();
}

void InventoryPopupButton::Describe(Fields& fields) {
    GainButton::Describe(fields);
    fields.Operation("OnClickInventory", [] { OnClickInventory(); });
}

}  // namespace game
