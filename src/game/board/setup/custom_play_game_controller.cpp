#include "game/board/setup/custom_play_game_controller.h"

namespace game {

CustomPlayGameController::CustomPlayGameController(std::shared_ptr<const board::IGameInitializer> initializer,
                                                   Options options, int levelIndex)
    : PlayGameController(std::move(initializer), options),
      levelIndex(levelIndex),
      lineDirections(levelIndex) {}

CustomPlayGameController::CustomPlayGameController(const CustomPlayGameController& other)
    : PlayGameController(other), levelIndex(other.levelIndex), lineDirections(other.lineDirections) {}

CustomPlayGameController::~CustomPlayGameController() {
    // The tasks hold locks of this object.
    EndTasks();
}

std::unique_ptr<board::PlayGameController> CustomPlayGameController::Clone() const {
    return std::unique_ptr<PlayGameController>(new CustomPlayGameController(*this));
}

void CustomPlayGameController::LockInput() {
    if (++inputLocks > 1) return;
    for (board::Tile* tile : Tiles()) {
        if (!tile->Visible() && !tile->HasCreator()) {
            lockedHoles.emplace_back(*tile, board::TileLock::Kind::Drop);
        }
    }
}

void CustomPlayGameController::UnlockInput() {
    if (--inputLocks == 0) lockedHoles.clear();
}

void CustomPlayGameController::RefreshColorGroups() {
    // A tile may have left its group since; finding the groups again changes them all.
    board::TileSet affected;
    for (board::Tile* tile : staleColorGroups) {
        affected.Add(*tile);
        if (const board::TileSet* const group = tile->CachedColorConnectedTiles()) {
            for (board::Tile* member : *group)
                affected.Add(*member);
        }
    }
    staleColorGroups.clear();
    for (board::Tile* tile : affected)
        tile->ClearCachedColorConnectedTiles();
    for (board::Tile* tile : affected) {
        tile->FindColorConnectedTiles(false);
        if (View()) View()->OnUpdateEntity(*tile, tile->Piece());
    }
}

board::Entity* CustomPlayGameController::CreateEntity(board::EntityIndex index) {
    board::Entity* const entity = PlayGameController::CreateEntity(index);
    if (entity && index == board::EntityIndex::NORMAL_PIECE) entity->OnCreateInGame(*this);
    return entity;
}

int CustomPlayGameController::CalculateMatchScore(int matchedCount, int combo) const {
    return matchedCount * combo * (matchedCount - 3) * 5;
}

}  // namespace game
