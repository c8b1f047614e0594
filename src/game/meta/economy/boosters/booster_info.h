#pragma once

#include "engine/core/enum_names.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/handle.h"
#include "game/board/match/booster_type.h"

#include <memory>
#include <string>

namespace board {
class Ability;
}

namespace game {

class BoosterHandler;
struct InventoryItem;

struct Booster {
    BoosterType boosterType = BoosterType::NONE;
};

// A row of the boosters' catalogue.
struct BoosterInfo : Booster {
    BoosterInfo(BoosterType type, int minLevelIndex, std::string itemId, std::string description);

    engine::SpriteRef GetSprite() const;
    engine::SpriteRef GetTitleSprite() const;
    engine::SpriteRef GetBoosterStoreUnlockSprite() const { return GetSprite(); }
    InventoryItem* GetInventoryItem() const;
    int GetMinLevelNumber() const { return minLevelIndex; }
    // Has its button show the present state. False when it has none.
    bool UpdateHandler() const;

    std::string inventoryItemId;
    std::string description;
    engine::Handle<BoosterHandler> boosterHandler;  // the last one that was set up, while it lives
    int minLevelIndex;
};

// One that is used on the board.
struct IngameBoosterInfo : BoosterInfo {
    // Serves the whole run, and is told from others by its address. A board fires a Clone of its own.
    std::shared_ptr<const board::Ability> ability;
    std::string effectName;
};

// One that is chosen before a level, and puts a special piece on its board.
struct ReadyBoosterInfo : BoosterInfo {
    std::string infinityInventoryItemId;
};

struct FreeBoosterInfo : Booster {
    float probability = 0;
};

// What the popup that offers a booster is opened with.
struct BoosterItemInfo : Booster {
    InventoryItem* boosterItem = nullptr;
    bool isFree = false;
};

}  // namespace game
