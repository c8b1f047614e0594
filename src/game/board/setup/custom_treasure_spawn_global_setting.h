#pragma once

#include "board/level/model/spawn_piece_global_setting.h"

namespace game {

// Lets creators drop cakes only while a mission needs more than the board holds, and never by chance.
class CustomTreasureSpawnGlobalSetting final : public board::SpawnPieceGlobalSetting {
public:
    using SpawnPieceGlobalSetting::SpawnPieceGlobalSetting;

    board::GlobalSetting* Clone(board::Arena& arena) const override {
        return arena.Make<CustomTreasureSpawnGlobalSetting>(*this);
    }
    bool CanSpawn(board::PlayGameController& controller) override;
    // Of the type that the missions lack most; none in a level that asks for no treasure.
    board::Entity* Spawn(board::PlayGameController& controller) override;
};

}  // namespace game
