/*
 * Holds a board for editing, turns it into JSON text and back, and passes the board's change
 * callbacks on to a view. Whole levels go through JsonSerializationManager, while snapshots of the
 * tiles alone go through LevelConverter. The view may be missing: a level that is just loaded or
 * converted stays silent until SetView replays the board to it.
 */
#include "tools/editor/level/edit_game_controller.h"

#include "board/level/convert/level_converter.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/level/json/json_serializer.h"

#include <stdexcept>

namespace tools {

using namespace board;

EditGameController::EditGameController(std::shared_ptr<const IGameInitializer> initializer)
    : GameController(initializer), game(std::move(initializer)) {}

std::unique_ptr<EditGameController> EditGameController::FromText(
    std::shared_ptr<const IGameInitializer> initializer, std::string_view text, std::string* leftOut) {
    auto level = std::make_unique<EditGameController>(std::move(initializer));
    const auto loaded = JsonSerializationManager::Load(*level, text);
    // Without `leftOut` a mere message is a failure too, so a caller that doesn't ask can't lose
    // items unnoticed.
    if (loaded.HasError() || (!leftOut && !loaded.message.empty())) throw std::runtime_error(loaded.message);
    if (leftOut) *leftOut = loaded.message;
    level->description = loaded.data;
    return level;
}

std::string EditGameController::ToText() {
    std::string text = JsonSerializationManager::Save(*this, description);
    // Inside a text a quote is escaped, so these are found only where they begin a record.
    for (const std::string_view start : {R"({"visible":)", R"("allowedMove":)", R"({"missionIndex":)",
                                         R"("globalSettings":)", R"("author":)"}) {
        // The search resumes behind the start of the record it has just moved. A match at 10 gets
        // its line break at 10 and now begins at 11, so looking on from 12 can't find it again and
        // loop forever.
        for (size_t at = text.find(start); at != text.npos; at = text.find(start, at + 2))
            text.insert(at, 1, '\n');
    }
    return text + '\n';
}

void EditGameController::SetView(IEditGameView& newView) {
    view = &newView;
    OnLoadStarted();
    for (Tile* tile : Tiles())
        OnCreateTile(*tile);
    // Entities come in a second pass, when the view has heard of all tiles. Each tile tells only
    // of those it would write itself, so a large piece isn't announced by every tile it covers.
    for (Tile* tile : Tiles()) {
        for (Entity* entity : OwnEntitiesOf(*tile))
            view->OnCreateEntity(*tile, *entity);
    }
    OnLoadCompleted();
}

EditGameController::StoredTiles EditGameController::SaveTiles() {
    const JsonSerializer serializer;
    return LevelConverter(*this, serializer).SaveTiles();
}

void EditGameController::ReplaceTiles(StoredTiles stored) {
    LevelData level;
    level.width = Width();
    level.height = Height();
    level.tiles = std::move(stored);
    // The old tiles are set aside and not destroyed, so a failed load can put the same ones back.
    // After a success the board consists of new tiles, and Tile pointers from before no longer
    // belong to it.
    std::vector<Tile*> before = std::exchange(Tiles(), {});
    try {
        const JsonSerializer serializer;
        LevelConverter converter(*this, serializer);
        converter.LoadTiles(level);
        // A snapshot has to come back whole, so an item that was left out counts as a failure and
        // not as a warning.
        if (!converter.LeftOut().empty()) throw std::runtime_error(converter.LeftOut());
    } catch (...) {
        Tiles() = std::move(before);
        throw;
    }
    InitializeAfterLoad();
}

void EditGameController::SendCreateEntity(Tile& tile, Entity& entity, bool, bool) {
    if (view) view->OnCreateEntity(tile, entity);
}

engine::Task<> EditGameController::SendDestroyEntity(Tile& tile, Entity& entity, Ignored, HitType) {
    // The other tiles of a large piece get cubes again.
    for (Tile* other : Tiles()) {
        if (other != &tile && other->RemoveEntity(&entity)) other->ValidatePiece(entity.Layer());
    }
    // The entity is off the board before the view's task is handed out, so the state of the board
    // doesn't wait for that task.
    tile.RemoveEntity(&entity);
    return view ? view->OnDestroyEntity(tile, entity, {}) : engine::Task<>();
}

void EditGameController::OnChangeEntity(Tile& tile, Entity& entity) {
    if (view) view->OnUpdateEntity(tile, &entity);
}

void EditGameController::OnAddEntity(Tile& tile, Tile& extraTile, Entity& entity) {
    if (view) view->OnAddEntity(tile, extraTile, entity);
}

void EditGameController::OnUpdateTile(Tile& tile) {
    if (view) view->OnUpdateTile(tile);
}

void EditGameController::OnLoadStarted() {
    if (view) view->OnLoadStarted();
}

void EditGameController::OnLoadCompleted() {
    if (view) view->OnLoadCompleted();
}

void EditGameController::OnCreateTile(Tile& tile) {
    if (view) view->OnCreateTile(tile);
}

std::vector<Entity*> OwnEntitiesOf(const Tile& tile) {
    std::vector<Entity*> own;
    for (Entity* entity : tile.Entities()) {
        if (entity->CanSerialize(tile)) own.push_back(entity);
    }
    return own;
}

}  // namespace tools
