/*
 * Holds the catalogue of the boosters and answers questions about it. There is one table for
 * boosters used during a level and one for those chosen before it, and a third list points into
 * both for what they have in common. The lookups search these by type, item id or ability. Those
 * built on BoosterRow throw when nothing matches, while the yes-or-no questions use HasBoosterRow.
 * The rows are shared by the whole game and can be changed through GetBoosterInfo.
 */
#include "game/meta/economy/boosters/booster_data.h"

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/rearranging/shuffle_abilities.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/boosters/custom_hit_abilities.h"
#include "game/board/progress/booster_unlock_level.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_handler.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

struct BoosterDataModel : foundation::Singleton<BoosterDataModel> {
    using enum BoosterType;
    using Level = BoosterUnlockLevel;

    // The tables are filled by their initializers before this body runs, so the addresses taken
    // here are final. Adding rows to a table later could move them and leave the pointers in "all"
    // dangling.
    BoosterDataModel() {
        for (BoosterInfo& row : ingame)
            all.push_back(&row);
        for (BoosterInfo& row : ready)
            all.push_back(&row);
    }

    // Each ability is made once, and its address later identifies the row in GetIngameBoosterInfo.
    std::vector<IngameBoosterInfo> ingame{
        {{HAMMER, Level::HAMMER, ItemId::Scoop, "Clear any cubes or objects!"},
         std::make_shared<CustomHitOneTileAbility>(false, board::HitType::ABILITY),
         "BoosterHammer"},
        {{HORIZONTAL, Level::HORIZONTAL, ItemId::RollingPin, "Clear the objects in a row!"},
         std::make_shared<board::RemoveLineAbility>(board::LineDirection::HORIZONTAL, true),
         "HoneyBrush"},
        {{VERTICAL, Level::VERTICAL, ItemId::PastryBag, "Clear the objects in a column!"},
         std::make_shared<board::RemoveLineAbility>(board::LineDirection::VERTICAL, true),
         "HoneyStick"},
        {{SHUFFLE, Level::RAINBOW_PLAY, ItemId::MixingBowl, "Shuffle all of cubes!"},
         std::make_shared<board::ShuffleAllAbility>(false),
         "MagicWand"},
    };
    std::vector<ReadyBoosterInfo> ready{
        {{ROCKET, Level::ROCKET, ItemId::Rocket, "Start level with Rocket!"}, ItemId::InfiniteRocket},
        {{FIRECRACKER, Level::FIRECRACKER, ItemId::FireCracker, "Start level with Firecracker!"},
         ItemId::InfiniteFireCracker},
        {{BOMB, Level::BOMB, ItemId::Bomb, "Start level with Bomb!"}, ItemId::InfiniteBomb},
        {{RAINBOW, Level::RAINBOW, ItemId::Rainbow, "Start level with Lollipop Candy!"},
         ItemId::InfiniteRainbow},
    };
    // Kept apart from the rows, so a new booster needs an entry here as well, or BoosterPrices
    // throws for it.
    const std::map<BoosterType, int> prices{{HAMMER, 1900},  {HORIZONTAL, 3900}, {VERTICAL, 3900},
                                            {SHUFFLE, 1900}, {ROCKET, 600},      {FIRECRACKER, 900},
                                            {BOMB, 1500},    {RAINBOW, 1900}};
    std::vector<BoosterInfo*> all;
};

// The field is a pointer to a member, used as the projection of the search. That works for rows
// and for pointers to rows alike, so one template serves all three lists.
template <typename Rows, typename Value, typename Field>
bool HasBoosterRow(const Rows& rows, const Value& value, Field field) {
    return std::ranges::find(rows, value, field) != rows.end();
}

// Returns a reference to the element itself. For the list of all boosters that element is a
// pointer, which the callers then follow. The name is used only in the text of the exception.
template <typename Rows, typename Value, typename Field>
const auto& BoosterRow(const Rows& rows, const Value& value, Field field, const std::string& name) {
    const auto found = std::ranges::find(rows, value, field);
    if (found == rows.end()) throw std::out_of_range("the boosters' catalogue has no such row: " + name);
    return *found;
}

template <typename Rows>
const auto& BoosterRow(const Rows& rows, BoosterType type) {
    return BoosterRow(rows, type, &Booster::boosterType, engine::EnumName(type));
}

}  // namespace

const std::vector<BoosterInfo*>& BoosterData::AllBoosterInfos() {
    return BoosterDataModel::Instance().all;
}

const std::vector<IngameBoosterInfo>& BoosterData::IngameBoosterInfoValues() {
    return BoosterDataModel::Instance().ingame;
}

const std::vector<ReadyBoosterInfo>& BoosterData::ReadyBoosterInfoValues() {
    return BoosterDataModel::Instance().ready;
}

// Throws for NONE, which has no row. The reference is to the shared row, so a change is seen by
// everyone who reads it.
BoosterInfo& BoosterData::GetBoosterInfo(BoosterType type) {
    return *BoosterRow(AllBoosterInfos(), type);
}

BoosterHandler* BoosterData::GetBoosterButton(BoosterType type) {
    return GetBoosterInfo(type).boosterHandler.Get();
}

const std::string& BoosterData::GetBoosterItemId(BoosterType type) {
    return GetBoosterInfo(type).inventoryItemId;
}

// Only the boosters chosen before a level have such an id. For HAMMER and the others used during
// play this throws.
const std::string& BoosterData::GetBoosterInfinityItemId(BoosterType type) {
    return BoosterRow(ReadyBoosterInfoValues(), type).infinityInventoryItemId;
}

const std::string& BoosterData::GetBoosterDescription(BoosterType type) {
    return GetBoosterInfo(type).description;
}

InventoryItem* BoosterData::GetBoosterInventoryItem(BoosterType type) {
    return GetBoosterInfo(type).GetInventoryItem();
}

engine::SpriteRef BoosterData::GetBoosterSprite(BoosterType type) {
    return GetBoosterInfo(type).GetSprite();
}

engine::SpriteRef BoosterData::GetBoosterTitleSprite(BoosterType type) {
    return GetBoosterInfo(type).GetTitleSprite();
}

engine::SpriteRef BoosterData::GetBoosterStoreUnlockSprite(BoosterType type) {
    return GetBoosterInfo(type).GetBoosterStoreUnlockSprite();
}

int BoosterData::BoosterPrices(BoosterType type) {
    return BoosterDataModel::Instance().prices.at(type);
}

// The catalogue keeps the ownership. The same pointer can be given back to
// GetBoosterTypeFromAbility to find the type.
const board::Ability* BoosterData::GetIngameBoosterAbility(BoosterType type) {
    return BoosterRow(IngameBoosterInfoValues(), type).ability.get();
}

// Searches the ordinary ids only, so an infinite item's id throws here and belongs in the next
// method. When an id may be unknown, ask HasInventoryIDMatchingWith first.
BoosterType BoosterData::GetBoosterTypeFromId(const std::string& itemId) {
    return BoosterRow(AllBoosterInfos(), itemId, &BoosterInfo::inventoryItemId, itemId)->boosterType;
}

BoosterType BoosterData::GetReadyBoosterTypeWithInfinityInventoryItemId(const std::string& itemId) {
    return BoosterRow(ReadyBoosterInfoValues(), itemId, &ReadyBoosterInfo::infinityInventoryItemId, itemId)
        .boosterType;
}

bool BoosterData::HasInventoryIDMatchingWith(const std::string& itemId) {
    return HasBoosterRow(AllBoosterInfos(), itemId, &BoosterInfo::inventoryItemId);
}

bool BoosterData::IsReadyBooster(BoosterType type) {
    return HasBoosterRow(ReadyBoosterInfoValues(), type, &Booster::boosterType);
}

bool BoosterData::IsIngameBoosterType(BoosterType type) {
    return HasBoosterRow(IngameBoosterInfoValues(), type, &Booster::boosterType);
}

const IngameBoosterInfo* BoosterData::GetIngameBoosterInfo(const board::Ability* ability) {
    for (const IngameBoosterInfo& row : IngameBoosterInfoValues()) {
        // Compares addresses and not contents, so an equal ability made elsewhere is not found and
        // gives null.
        if (row.ability.get() == ability) return &row;
    }
    return nullptr;
}

BoosterType BoosterData::GetBoosterTypeFromAbility(const board::Ability* ability) {
    const IngameBoosterInfo* const row = GetIngameBoosterInfo(ability);
    // Any ability that is not from the catalogue, null included, becomes NONE and not an
    // exception.
    return row ? row->boosterType : BoosterType::NONE;
}

BoosterIndex BoosterData::GetBoosterIndex(BoosterType type) {
    switch (type) {
        case BoosterType::ROCKET:
            return BoosterIndex::DOUBLE_FLYER;
        case BoosterType::BOMB:
            return BoosterIndex::START_WITH_BOMB_PIECE;
        case BoosterType::RAINBOW:
            return BoosterIndex::START_WITH_RAINBOW_PIECE;
        default:
            // FIRECRACKER is the only booster of the ready table that ends here. Types used during
            // play, and NONE, get the same index, so the result means something only for ready
            // boosters.
            return BoosterIndex::START_WITH_LINE_PIECE;
    }
}

// Reverses GetBoosterIndex by trying it on each ready booster, so a change there is followed here.
// START_WITH_LINE_PIECE passes ROCKET, whose index is DOUBLE_FLYER, and stops at FIRECRACKER.
// Searching the ready table alone keeps the default case from matching a booster used during play.
BoosterType BoosterData::ConvertBoosterIndexToType(BoosterIndex index) {
    for (const Booster& row : ReadyBoosterInfoValues()) {
        if (GetBoosterIndex(row.boosterType) == index) return row.boosterType;
    }
    foundation::QorviLogger::LogWarning(
        fmt::format("No booster has the start piece {}", static_cast<int>(index)));
    return BoosterType::NONE;
}

bool BoosterData::IsBoosterUnlocked(BoosterType type, int levelIndex) {
    // The row is checked first, so a type outside the catalogue is simply locked and its minimum
    // level is not asked for. Then the further of two levels counts: with index 8 as the highest
    // cleared, the next is 9, so replaying level 4 still compares 9 with the minimum and locks
    // nothing again.
    return HasBoosterRow(AllBoosterInfos(), type, &Booster::boosterType) &&
           std::max(PlayerInfo::HighestClearedLevelIndex() + 1, levelIndex) >= GetBoosterMinLevel(type);
}

}  // namespace game
