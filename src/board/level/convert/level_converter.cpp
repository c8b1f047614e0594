/*
 * Moves a level between its file data and the board held by the GameController. Loading sets the
 * board's size first, because the check of rectangles against the edge reads it back from the
 * controller; then come the tiles with their entities, the moves, the missions and the global
 * settings. The shared ContentConverter makes the items and gathers the errors of what it leaves
 * out, while an error in the board itself is thrown and ends the load. Saving walks the same data
 * the other way.
 */
#include "board/level/convert/level_converter.h"

#include "board/level/convert/level_format_error.h"
#include "board/level/convert/level_limits.h"
#include "board/model/controller/game_controller.h"
#include "engine/core/console.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>
#include <functional>

#include <fmt/format.h>

namespace board {

void LevelConverter::LoadLevel(const LevelData& level) {
    controller.SetWidth(level.width);
    controller.SetHeight(level.height);
    controller.SetAuthor(level.author.value_or(""));
    LoadTiles(level);
    if (level.allowedMove < 0 || level.allowedMove > maxAllowedMove) {
        throw LevelFormatError(fmt::format("allowedMove: {} moves", level.allowedMove));
    }
    controller.SetAllowedMove(level.allowedMove);
    controller.SetInitialAllowedMove(level.allowedMove);
    LoadMissions(level);
    LoadGlobalSettings(level);
    // Reached only when nothing was thrown. A load that fails for want of a goal carries these
    // lines in its error instead.
    for (const LevelFormatError& error : content.LeftOut())
        foundation::Debugger::Warning(fmt::format("Left out of the level: {}", error.what()));
}

std::string LevelConverter::LeftOut() const {
    std::string lines;
    for (const LevelFormatError& error : content.LeftOut())
        lines += fmt::format("{}{}", lines.empty() ? "" : "\n", error.what());
    return lines;
}

void LevelConverter::LoadTiles(const LevelData& level) {
    const auto isSide = [](int side) { return side >= 1 && side <= maxBoardSide; };
    // Checked before the product below: with sides from 1 to 100 it is at most 10'000 and cannot
    // overflow, and the division by the width never meets a zero.
    if (!isSide(level.width) || !isSide(level.height)) {
        throw LevelFormatError(fmt::format("a board of {} x {} tiles", level.width, level.height));
    }
    const auto count = static_cast<size_t>(level.width * level.height);
    if (!level.tiles || level.tiles->size() != count) {
        throw LevelFormatError(
            fmt::format("tiles: {} expected, {} found", count, level.tiles ? level.tiles->size() : 0));
    }
    for (size_t i = 0; i < count; ++i) {
        const int place = static_cast<int>(i);
        // On a board 5 wide, index 12 gives x 12 % 5 = 2 and y 12 / 5 = 2.
        Tile* const tile = controller.CreateTile(place % level.width, place / level.width);
        if (const std::optional<TileData>& data = (*level.tiles)[i]) {
            // The inner call adds the index and the outer one puts the name before it, as in
            // tiles[12].
            content.ReadPart("tiles", [&] { content.ReadPart(i, [&] { LoadTile(*data, *tile); }); });
        }
        controller.Tiles().push_back(tile);
    }
}

void LevelConverter::LoadTile(const TileData& data, Tile& tile) {
    tile.SetVisible(data.visible);
    tile.SetCanPassThroughPiece(data.canPassThroughPiece);
    Directions directions;
    for (const Direction direction : data.dropDirections.value_or(std::vector<Direction>{})) {
        directions.Add(direction);
    }
    // An absent and an empty list both fall back to the single older field, which is DOWN unless
    // the file sets it.
    if (directions.empty()) directions.Add(data.dropDirection);
    for (const Direction direction : directions) {
        if (!IsDirection(direction)) throw LevelFormatError("no direction to drop to");
    }
    tile.SetDropDirections(directions);

    if (!data.entities) throw LevelFormatError("entities: a list expected");
    // Logs and passes the same error on. The logged place starts at entities, as the tile's index
    // is added further out.
    try {
        for (size_t i = 0; i < data.entities->size(); ++i) {
            content.ReadPart("entities",
                             [&] { content.ReadPart(i, [&] { LoadEntity((*data.entities)[i], tile); }); });
        }
    } catch (const std::exception& error) {
        engine::Console::Write(engine::ConsoleEntry::Error,
                               fmt::format("<color=red>Entity Conversion Failed: {} </color>", error.what()));
        throw;
    }
}

void LevelConverter::LoadEntity(const EntityData& data, Tile& tile) {
    Entity* const entity = content.CreateEntity(data, controller.Arena());
    // Null means that the converter has left the entity out. TryRead does the same for a size
    // error, so only this entity is lost, while a clash of layers below is thrown and ends the
    // load.
    if (!entity || !content.TryRead([&] { CheckSize(*entity, tile); })) return;
    // Nobody knows which of the two was meant, and they would push each other off.
    if (const Entity* const other = tile.GetEntity(entity->Layer())) {
        throw LevelFormatError(fmt::format("Layer entity already have: {} beside {}", Name(entity->Index()),
                                           Name(other->Index())));
    }
    tile.AddOrUpdateEntity(*entity);
}

// A rectangle that does not fit would vanish.
void LevelConverter::CheckSize(Entity& entity, const Tile& tile) const {
    // The editor's tools have no record, and a board with one could not be saved again.
    if (entity.Layer() == Layer::NONE && !entity.GetParameter())
        throw LevelFormatError(fmt::format("{} cannot stand on a tile", Name(entity.Index())));
    if (IRect* const rect = entity.As<IRect>()) {
        // Only its first tile stores it.
        rect->SetX(tile.X());
        rect->SetY(tile.Y());
        // Uses the position just taken from the tile, not the file's. On a board 5 wide, x 3 with
        // width 2 gives 5 and fits; width 3 gives 6 and does not.
        if (rect->X() + rect->Width() > controller.Width() ||
            rect->Y() + rect->Height() > controller.Height()) {
            throw LevelFormatError(fmt::format("{} of {} x {} tiles reaches beyond the board",
                                               Name(entity.Index()), rect->Width(), rect->Height()));
        }
    }
}

void LevelConverter::LoadMissions(const LevelData& level) {
    if (!level.missions) throw LevelFormatError("missions: a list expected");
    std::vector<Mission*> missions;
    for (size_t i = 0; i < level.missions->size(); ++i) {
        // A mission that is left out still takes its place as null, so the others keep their
        // slots.
        missions.push_back(content.ReadPart("missions", [&] {
            return content.ReadPart(i, [&] { return content.CreateMission((*level.missions)[i]); });
        }));
    }
    const auto slots = static_cast<size_t>(controller.Initializer().MissionCount());
    if (missions.size() > slots) {
        foundation::Debugger::Warning(
            fmt::format("The level has {} missions, the game plays {}", missions.size(), slots));
    }
    // Cuts the surplus or fills up with nulls. The search for a goal comes after it, so a mission
    // beyond the last slot does not count as one.
    missions.resize(slots);
    // The editor may still add one.
    const bool hasGoal = level.missions->empty() || std::ranges::any_of(missions, std::identity());
    if (!hasGoal && controller.AsPlay()) throw LevelFormatError("no goal is left to play for\n" + LeftOut());
    controller.Missions() = std::move(missions);
}

void LevelConverter::LoadGlobalSettings(const LevelData& level) {
    if (!level.globalSettings) return;
    for (size_t i = 0; i < level.globalSettings->size(); ++i) {
        GlobalSetting* const loaded = content.ReadPart("globalSettings", [&] {
            return content.ReadPart(i,
                                    [&] { return content.CreateGlobalSetting((*level.globalSettings)[i]); });
        });
        // The loaded setting only carries the parameter over to the controller's own object. A
        // setting that the level does not name gets no new parameter, and one that the controller
        // lacks has no effect.
        if (GlobalSetting* const setting = GetEqualGlobalSetting(loaded)) {
            setting->SetParameter(loaded->GetParameter());
            setting->InitializeAfterLoad(controller);
        }
    }
}

GlobalSetting* LevelConverter::GetEqualGlobalSetting(const GlobalSetting* loaded) const {
    const auto& settings = controller.GlobalSettings();
    const auto found =
        std::ranges::find_if(settings, [&](GlobalSetting* setting) { return setting->IsEqual(loaded); });
    return found == settings.end() ? nullptr : *found;
}

// The mission list is created even when it stays empty, since LoadMissions throws without one.
// Empty slots are not stored: A, none, B is saved as A, B, and B returns in the second slot.
LevelData LevelConverter::Save() {
    LevelData level;
    level.width = controller.Width();
    level.height = controller.Height();
    if (!controller.Author().empty()) level.author = controller.Author();
    level.allowedMove = controller.AllowedMove();
    level.tiles = SaveTiles();
    level.missions.emplace();
    for (Mission* mission : controller.Missions()) {
        if (mission) level.missions->push_back(content.Serialize(*mission));
    }
    level.globalSettings.emplace();
    for (GlobalSetting* setting : controller.GlobalSettings()) {
        level.globalSettings->push_back(content.Serialize(*setting));
    }
    return level;
}

std::vector<std::optional<TileData>> LevelConverter::SaveTiles() {
    std::vector<std::optional<TileData>> tiles;
    for (const Tile* tile : controller.Tiles())
        tiles.push_back(SaveTile(*tile));
    return tiles;
}

// Leaves the older single direction at its default, which loading ignores once the list has an
// entry. The entity list is created even for a bare tile, as LoadTile throws without one.
TileData LevelConverter::SaveTile(const Tile& tile) {
    TileData data;
    data.visible = tile.Visible();
    data.canPassThroughPiece = tile.CanPassThroughPiece();
    const Directions& directions = tile.DropDirections();
    data.dropDirections.emplace(directions.begin(), directions.end());
    data.entities.emplace();
    for (const Entity* entity : tile.Entities()) {
        if (entity->CanSerialize(tile)) data.entities->push_back(content.Serialize(*entity));
    }
    // Who hides them does so again when the level is played.
    for (const Entity* hidden : tile.HiddenEntities())
        data.entities->push_back(content.Serialize(*hidden));
    return data;
}

}  // namespace board
