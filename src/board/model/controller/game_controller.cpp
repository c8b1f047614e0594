/*
 * Builds a board after a load, copies it for another controller, and answers questions about it:
 * which tile lies where, where pieces fall to and come from, and how many entities of a kind there
 * are. Loading runs in passes, tiles and their links first, then entities, missions and settings,
 * so that each pass can rely on the ones before. Copying makes all the tiles first and then links
 * them. Most lookups go through the one list of tiles, and a position outside the board yields
 * null, which callers have to expect.
 */
#include "board/model/controller/game_controller.h"

#include "board/level/model/spawn_piece_global_setting.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace board {

GameController::GameController(std::shared_ptr<const IGameInitializer> initializer)
    : initializer(std::move(initializer)), templates(std::make_shared<board::Arena>()) {}

// Shares the initializer and the templates, while the arena is new and is given a figure that
// grows with the other board: 81 tiles make 81 * (sizeof(Tile) + 256).
GameController::GameController(const GameController& other)
    : initializer(other.initializer),
      templates(other.templates),
      width(other.width),
      height(other.height),
      author(other.author),
      initialAllowedMove(other.initialAllowedMove),
      allowedMove(other.allowedMove),
      arena(other.tiles.size() * (sizeof(Tile) + 256)) {}

GameController::~GameController() = default;

// The tiles come first because the cloned missions and settings are then moved over to them. Both
// lists are appended to, so they must be empty on entry.
void GameController::CopyContent(const GameController& other) {
    CopyTiles(other);
    for (const Mission* mission : other.missions) {
        // An empty mission keeps its slot as null, so each mission has the same position in both
        // controllers.
        missions.push_back(mission ? mission->Clone(arena) : nullptr);
        if (mission) missions.back()->MoveToCopy(tiles);
    }
    for (const GlobalSetting* setting : other.globalSettings) {
        globalSettings.push_back(setting->Clone(arena));
        globalSettings.back()->MoveToCopy(tiles);
    }
}

void GameController::CopyTiles(const GameController& other) {
    for (Tile* tile : tiles)
        tile->ClearCachedColorConnectedTiles();
    // This empties only the list; the old tiles belong to the arena and stay there until it ends.
    tiles.clear();
    tiles.reserve(other.tiles.size());
    checkedTiles.clear();
    // Reset before the new tiles are made, so that whatever they register while being created is
    // kept.
    reactingEntities = validators = 0;
    for (const Tile* tile : other.tiles)
        tiles.push_back(initializer->CreateTile(*this, *tile));
    // A second loop, because a link may lead to a tile further on in the list, which does not
    // exist until the first loop is through.
    for (size_t index = 0; index < tiles.size(); ++index)
        tiles[index]->CopyLinks(*other.tiles[index]);
    // The gravity lists now belong to other tiles, so results computed from the old ones must
    // count as out of date.
    ++gravityChanges;
}

void GameController::SetAllowedMove(int moves) {
    allowedMove = moves;
    OnChangeAllowedMove(moves);
}

void GameController::AddAllowedMove(int moves) {
    // Zero or less changes nothing and sends no report: with 5 moves left, adding 3 reports 8, and
    // adding -2 is ignored.
    if (moves > 0) SetAllowedMove(allowedMove + moves);
}

// -- loading

void GameController::InitializeBeforeLoad() {
    tiles.clear();
    missions.clear();
    checkedTiles.clear();
    reactingEntities = validators = 0;
    InitializeGlobalSettings();
}

void GameController::InitializeGlobalSettings() {
    globalSettings.clear();
    for (const GlobalSetting* setting : initializer->GlobalSettings()) {
        // Cloned into this board's arena, so the settings held here are its own objects and not
        // the initializer's.
        globalSettings.push_back(setting->Clone(arena));
    }
}

void GameController::InitializeAfterLoad() {
    OnLoadStarted();
    InitializeAfterLoadTiles();
    InitializeAfterCreateEntity();
    InitializeAfterLoadMissions();
    InitializeAfterLoadGlobalSettings();
    OnLoadCompleted();
}

void GameController::CalculateTileLinks() {
    // Each pass reads what the one before has found out about the neighbours.
    for (Tile* tile : tiles)
        tile->CalculateAroundTiles();
    for (Tile* tile : tiles)
        tile->CalculateDropDirectionTiles();
    for (Tile* tile : tiles)
        tile->CalculateRiseDirections();
    for (Tile* tile : tiles)
        tile->CalculateRiseDirectionTiles();
}

void GameController::InitializeAfterLoadTiles() {
    CalculateTileLinks();
    // Every tile is linked and reported before the first entity is called, since an entity may
    // look at its neighbours.
    for (Tile* tile : tiles)
        OnCreateTile(*tile);
    for (Tile* tile : tiles) {
        // Held in a variable of its own, because the hook gets the tile and may change what stands
        // on it during the loop.
        const EntityArray standing = tile->Entities();
        for (Entity* entity : standing)
            entity->OnCreateAfterLoad(*this, *tile);
    }
    // Not merged with the loop above: a creation is reported only when all entities on the board
    // have had their OnCreateAfterLoad.
    for (Tile* tile : tiles) {
        const EntityArray standing = tile->Entities();
        for (Entity* entity : standing)
            SendCreateEntity(*tile, *entity, true, true);
    }
}

void GameController::InitializeAfterCreateEntity() {
    for (Tile* tile : tiles) {
        const EntityArray standing = tile->Entities();
        for (Entity* entity : standing)
            entity->InitializeAfterCreateEntity(*this, *tile);
    }
}

void GameController::InitializeAfterLoadMissions() {
    for (Mission* mission : missions) {
        if (!mission) continue;
        mission->AfterInitialize(*this, tiles);
        OnCreateMission(*mission);
    }
}

void GameController::InitializeAfterLoadGlobalSettings() {
    for (GlobalSetting* setting : globalSettings)
        setting->AfterInitialize(*this);
}

// -- tiles

Tile* GameController::GetTile(int x, int y, Direction direction) const {
    // The direction is used as an array index below, so anything that is no direction has to be
    // turned away here.
    if (!IsDirection(direction)) return nullptr;
    const Coordinate step = DIRECTION_OFFSETS[static_cast<size_t>(direction)];
    return GetTile(x + step.Column, y + step.Row);
}

Tile* GameController::GetTile(const Tile* tile, Direction direction, int distance) const {
    if (!tile || !IsDirection(direction)) return nullptr;
    Coordinate position{tile->X(), tile->Y()};
    position.Move(direction, distance);
    return GetTile(position.Column, position.Row);
}

std::vector<Tile*> GameController::GetDropDirectionTiles(const Tile& tile) const {
    const IPortal* const entrance = tile.EntrancePortal();
    if (!entrance) return GetDropDirectionTilesExceptPortal(tile);
    std::vector<Tile*> exits;
    // Portals pair up by TargetIndex wherever they are, so an entrance may lead to several exits,
    // or to none.
    for (Tile* other : tiles) {
        const IPortal* const exit = other->ExitPortal();
        if (exit && exit->TargetIndex() == entrance->TargetIndex()) exits.push_back(other);
    }
    return exits;
}

std::vector<Tile*> GameController::GetDropDirectionTilesExceptPortal(const Tile& tile) const {
    std::vector<Tile*> found;
    if (!tile.CanDrop()) return found;
    for (const Direction direction : tile.DropDirections()) {
        Tile* const below = GetTile(tile.X(), tile.Y(), direction);
        // A tile with an exit gets its pieces from the matching entrances, so it takes none from
        // the tile next to it.
        if (below && !below->ExitPortal() && below->CanDropped()) found.push_back(below);
    }
    return found;
}

std::vector<Tile*> GameController::GetDropDirectionTilesInARow(const Tile& tile) const {
    TileSet chain;
    const Tile* current = &tile;
    // Follows only the first drop tile of each step. Add also guards the loop: a tile that is
    // already in the set ends it, so portals that form a circle cannot keep it running. The
    // starting tile is not in the result unless the path returns to it, as in A to B to C to A.
    while (!current->DropDirectionTiles().empty() && chain.Add(*current->DropDirectionTiles().front())) {
        current = current->DropDirectionTiles().front();
    }
    return {chain.begin(), chain.end()};
}

std::vector<Tile*> GameController::GetRiseDirectionTiles(const Tile& tile) const {
    const IPortal* const exit = tile.ExitPortal();
    if (!exit) return GetRiseDirectionTilesExceptPortal(tile);
    std::vector<Tile*> entrances;
    for (Tile* other : tiles) {
        const IPortal* const entrance = other->EntrancePortal();
        if (entrance && entrance->TargetIndex() == exit->TargetIndex()) entrances.push_back(other);
    }
    return entrances;
}

std::vector<Tile*> GameController::GetRiseDirectionTilesExceptPortal(const Tile& tile) const {
    std::vector<Tile*> found;
    if (!tile.CanDropped()) return found;
    for (const Direction direction : tile.RiseDirections()) {
        Tile* const above = GetTile(tile.X(), tile.Y(), direction);
        // An entrance sends its pieces to its exits, so nothing falls from it to the tile below.
        if (above && !above->EntrancePortal()) found.push_back(above);
    }
    return found;
}

std::vector<Tile*> GameController::GetRectAreaTiles(int x, int y, int areaWidth, int areaHeight) const {
    std::vector<Tile*> area;
    // A 2 by 2 area at (2, 3) gives (2, 3), (2, 4), (3, 3), (3, 4). Nulls stay in the list, so the
    // tile at offset (dx, dy) is found at dx * areaHeight + dy.
    for (int column = x; column < x + areaWidth; ++column) {
        for (int row = y; row < y + areaHeight; ++row)
            area.push_back(GetTile(column, row));
    }
    return area;
}

std::vector<Tile*> GameController::GetRectAreaTiles(const IRect& rect) const {
    return GetRectAreaTiles(rect.X(), rect.Y(), rect.Width(), rect.Height());
}

std::vector<Tile*> GameController::GetTilesByEntityIndex(EntityIndex index) const {
    std::vector<Tile*> found;
    std::copy_if(tiles.begin(), tiles.end(), std::back_inserter(found),
                 [&](const Tile* tile) { return tile->HasEntity(index); });
    return found;
}

Tile* GameController::GetConveyorTile(const Tile& tile, bool isPrev) const {
    const IConveyor* const conveyor = tile.Conveyor();
    return conveyor ? GetTile(tile.X(), tile.Y(), isPrev ? conveyor->Input() : conveyor->Output()) : nullptr;
}

// -- entities and settings

Entity* GameController::CreateEntity(EntityIndex index) {
    const auto& all = initializer->EntityTemplates();
    const auto found = all.find(index);
    // The clone lives in this board's arena, and the shared template stays as it is.
    return found == all.end() ? nullptr : found->second->Clone(arena);
}

Entity* GameController::CreateNeededEntity(EntityIndex index) {
    Entity* const entity = CreateEntity(index);
    if (!entity)
        foundation::Debugger::Error(fmt::format("This game has no entity of the kind {}", Name(index)));
    // Still null after the error is logged, so callers must check the result.
    return entity;
}

void GameController::RemoveFromAllTiles(Entity& entity) {
    // An entity that covers several tiles is listed on each of them, so all have to let go of it;
    // the object itself stays in the arena.
    for (Tile* tile : tiles)
        tile->RemoveEntity(&entity);
}

GlobalSetting* GameController::FindGlobalSetting(GlobalSettingIndex index) const {
    for (GlobalSetting* setting : globalSettings) {
        if (setting->Index() == index) return setting;
    }
    return nullptr;
}

SpawnPieceGlobalSetting* GameController::GetSpawnPieceGlobalSetting(const Entity& entity) const {
    for (GlobalSetting* setting : globalSettings) {
        if (setting->Index() != GlobalSettingIndex::SPAWN_PIECE) continue;
        // The cast is unchecked and relies on the index: whatever reports SPAWN_PIECE must be a
        // SpawnPieceGlobalSetting.
        auto* const spawn = static_cast<SpawnPieceGlobalSetting*>(setting);
        const Entity* const creatorEntity = spawn->CreatorEntity();
        if (!creatorEntity) continue;
        // The entity decides how closely its setting has to fit: either CompareTo must find no
        // difference, or the same index is enough. The first setting that fits wins, so their
        // order in the list matters.
        const bool matches = entity.SeparateSpawnSettingByDisplayType()
                                 ? creatorEntity->CompareTo(&entity) == 0
                                 : creatorEntity->Index() == entity.Index();
        if (matches) return spawn;
    }
    return nullptr;
}

namespace {

// An entity that covers several tiles stands on each of them, and counts where its origin is.
template <typename Condition>
int CountEntities(std::span<Tile* const> tiles, Condition condition) {
    int count = 0;
    for (const Tile* tile : tiles) {
        for (const Entity* entity : tile->Entities()) {
            if (!condition(*tile, *entity)) continue;
            const IRect* const rect = entity->As<IRect>();
            // A 2 by 2 entity is met on four tiles but passes here on its root tile alone, which
            // makes 1. The break limits a tile to one, so two matching entities on the same tile
            // also count as 1.
            if (!rect || tile->IsRootInRect(*rect)) {
                ++count;
                break;
            }
        }
    }
    return count;
}

}  // namespace

int GameController::GetEntityCount(EntityIndex index) const {
    return CountEntities(tiles, [&](const Tile&, const Entity& entity) { return entity.Index() == index; });
}

int GameController::GetEntityCount(const Entity& counted) const {
    return CountEntities(tiles,
                         [&](const Tile&, const Entity& entity) { return entity.CompareTo(&counted) == 0; });
}

int GameController::GetEntityCountOfMission(const Entity& missionEntity) const {
    // The entity on the board judges whether it counts for the mission, and it is given its tile
    // as well, so the answer may depend on where it stands.
    return CountEntities(tiles, [&](const Tile& tile, const Entity& entity) {
        return entity.IsValidMission(&tile, &missionEntity);
    });
}

}  // namespace board
