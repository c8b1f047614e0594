/*
 * Makes blank levels and resized copies of existing ones. Each kind of resize is expressed as an
 * Origin, a function that names the old tile for each new place, and ResizeTile fills the new
 * board by asking it. Results are written as text and loaded again, so the caller gets a
 * controller of its own and the source isn't altered.
 */
#include "tools/editor/level/level_utility.h"

#include "board/level/convert/level_limits.h"
#include "game/board/setup/custom_level_initializer.h"
#include "tools/editor/level/edit_game_controller.h"

#include <stdexcept>

#include <fmt/format.h>

namespace tools::LevelUtility {
namespace {

using board::Tile;

void RequireSize(int width, int height) {
    if (std::min(width, height) < 1 || std::max(width, height) > board::maxBoardSide)
        throw std::invalid_argument(
            fmt::format("{} x {}: a side has 1 to {} tiles", width, height, board::maxBoardSide));
}

// The old tile whose content the new one at (x, y) takes; none for a default tile.
using Origin = std::function<Tile*(const EditGameController& old, int x, int y)>;

std::unique_ptr<EditGameController> ResizeTile(int width, int height, EditGameController& source,
                                               const Origin& originOf) {
    // Checked before anything is built: removing a column from a board one tile wide asks for
    // width 0 and throws here.
    RequireSize(width, height);
    // Its entities move over and are changed, so they must not be the source's.
    const auto old = EditGameController::FromText(source.Game(), source.ToText());
    EditGameController resized(source.Game());
    resized.SetWidth(width);
    resized.SetHeight(height);
    resized.SetAllowedMove(old->AllowedMove());
    resized.SetAuthor(old->Author());
    resized.SetDescription(old->Description());
    resized.Missions() = old->Missions();
    resized.GlobalSettings() = old->GlobalSettings();

    std::vector<std::pair<Tile*, Tile*>> moved;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            Tile* const origin = originOf(*old, x, y);
            // The flag passed to the default tile is true in the top row, which is the one with
            // the highest y.
            Tile* const tile =
                origin ? resized.CreateTile(x, y)
                       : game::CustomLevelInitializer().CreateDefaultTileData(resized, y == height - 1, x, y);
            // Tiles are stored row by row with x running fastest: at width 5 the tile (2, 1) gets
            // index 1 * 5 + 2 = 7.
            resized.Tiles().push_back(tile);
            if (!origin) continue;
            tile->CopyFrom(*origin);
            moved.emplace_back(origin, tile);
        }
    }
    // A pass of its own, so that entities hear of the resize when the new board is complete and
    // not while later tiles are still missing.
    for (const auto& [origin, tile] : moved) {
        for (board::Entity* entity : tile->Entities())
            entity->OnResize(*origin, *tile);
    }
    // The copied tiles still hold entities of `old`, which is destroyed on return. Loading from
    // text gives a level with its own entities, and throws if any item would be left out.
    return EditGameController::FromText(source.Game(), resized.ToText());
}

Origin ShiftedBy(int columns, int rows) {
    // Looks up the place before the shift. With one column added at the left, new (1, y) takes old
    // (0, y), while new (0, y) asks for (-1, y); this relies on GetTile giving null outside the
    // board, which leads to a default tile.
    return [=](const EditGameController& old, int x, int y) { return old.GetTile(x - columns, y - rows); };
}

Origin KeepingCreators(int topRow) {
    return [=](const EditGameController& old, int x, int y) -> Tile* {
        Tile* const top = old.GetTile(x, old.Height() - 1);
        // The new top row takes the creators of the old one. When a board of height 9 grows,
        // topRow is 9 and takes them from row 8, which gets default tiles in their place. When it
        // shrinks, topRow is 7 and old row 7 is the one that is lost. A column without a creator
        // gets a default tile on top.
        if (y == topRow) return top->HasCreator() ? top : nullptr;
        // Where a creator has moved up, it leaves a tile to play on.
        Tile* const same = old.GetTile(x, y);
        return same == top && top->HasCreator() ? nullptr : same;
    };
}

}  // namespace

std::unique_ptr<EditGameController> MakeDefault(std::shared_ptr<const board::IGameInitializer> game,
                                                int width, int height) {
    RequireSize(width, height);
    EditGameController blank(game);
    game::CustomLevelInitializer().LoadDefaultLevel(blank, width, height);
    // The blank level takes the same way through text as a resized one, so both come out as
    // freshly loaded levels.
    return EditGameController::FromText(std::move(game), blank.ToText());
}

std::unique_ptr<EditGameController> Resize(ResizeOption option, EditGameController& source) {
    const int width = source.Width(), height = source.Height();
    switch (option) {
        case ResizeOption::AddLeft:
            return ResizeTile(width + 1, height, source, ShiftedBy(1, 0));
        case ResizeOption::RemoveLeft:
            return ResizeTile(width - 1, height, source, ShiftedBy(-1, 0));
        case ResizeOption::AddRight:
            return ResizeTile(width + 1, height, source, ShiftedBy(0, 0));
        case ResizeOption::RemoveRight:
            return ResizeTile(width - 1, height, source, ShiftedBy(0, 0));
        case ResizeOption::AddTop:
            return ResizeTile(width, height + 1, source, KeepingCreators(height));
        case ResizeOption::RemoveTop:
            return ResizeTile(width, height - 1, source, KeepingCreators(height - 2));
        case ResizeOption::AddBottom:
            return ResizeTile(width, height + 1, source, ShiftedBy(0, 1));
        case ResizeOption::RemoveBottom:
            return ResizeTile(width, height - 1, source, ShiftedBy(0, -1));
    }
    // Reached only with a value that is none of the enumerators, as each case returns.
    throw std::logic_error(fmt::format("option={0}", static_cast<int>(option)));
}

std::unique_ptr<EditGameController> Resize(int width, int height, EditGameController& source) {
    // The shift keeps the top rows in place. From height 9 to 11 it is 2, so old row 0 moves to
    // row 2 above two default rows; from 9 to 7 it is -2, and rows 0 and 1 go. The shift is
    // computed before ResizeTile checks the size, so a negative height is raised to 0 first to
    // keep the subtraction from overflowing.
    return ResizeTile(width, height, source, ShiftedBy(0, std::max(height, 0) - source.Height()));
}

}  // namespace tools::LevelUtility
