#pragma once

#include "board/level/convert/level_data.h"
#include "board/model/controller/game_controller.h"
#include "board/model/controller/game_view.h"

namespace tools {

using IEditGameView = board::IGameView;

// A level that is edited: nothing is played, and each change is told to the view, if there is one. What a
// board has held stays in its arena, so each load takes a new controller.
class EditGameController : public board::GameController {
public:
    using StoredTiles = std::vector<std::optional<board::TileData>>;

    explicit EditGameController(std::shared_ptr<const board::IGameInitializer> initializer);

    // Throws, with what is wrong and where, when the text is no level of that game. Who asks what was
    // `leftOut` also gets a level with items that the game does not know; they are not on the board.
    static std::unique_ptr<EditGameController> FromText(
        std::shared_ptr<const board::IGameInitializer> initializer, std::string_view text,
        std::string* leftOut = nullptr);
    // With a line for each tile, so that a change to a level reads well in the history.
    std::string ToText();

    const std::shared_ptr<const board::IGameInitializer>& Game() const { return game; }
    const std::string& Description() const { return description; }
    void SetDescription(std::string text) { description = std::move(text); }
    const std::vector<board::Entity*>& ForPlacementEntities() const { return game->ForPlacementEntities(); }

    IEditGameView* View() const { return view; }
    // The view hears of the board as if it were loaded now.
    void SetView(IEditGameView& newView);

    // The tiles as a file would hold them, and new tiles from that. A failure leaves the board as it was.
    StoredTiles SaveTiles();
    void ReplaceTiles(StoredTiles stored);

    board::IGameView* GameView() const override { return view; }
    void SendCreateEntity(board::Tile& tile, board::Entity& entity, bool isLoading,
                          bool ignoreMission) override;
    engine::Task<> SendDestroyEntity(board::Tile& tile, board::Entity& entity, board::Ignored,
                                     board::HitType) override;
    void OnChangeEntity(board::Tile& tile, board::Entity& entity) override;
    void OnAddEntity(board::Tile& tile, board::Tile& extraTile, board::Entity& entity) override;
    void OnUpdateTile(board::Tile& tile) override;

protected:
    void OnLoadStarted() override;
    void OnLoadCompleted() override;
    void OnCreateTile(board::Tile& tile) override;
    void OnCreateMission(board::Mission&) override {}

private:
    std::shared_ptr<const board::IGameInitializer> game;
    IEditGameView* view = nullptr;
    std::string description;
};

// What stands on the tile and begins there: a large entity is left to its lower left tile.
std::vector<board::Entity*> OwnEntitiesOf(const board::Tile& tile);

}  // namespace tools
