#pragma once

#include "board/model/controller/game_initializer.h"
#include "board/model/controller/game_view.h"
#include "board/model/grid/arena.h"
#include "board/model/grid/tile.h"
#include "board/model/rules/global_setting.h"
#include "board/model/rules/mission.h"
#include "engine/core/tasks/task_scope.h"

#include <memory>
#include <string>
#include <vector>

namespace board {

class SpawnPieceGlobalSetting;

// One loaded board: its tiles, missions, settings and moves. The play controller and the editor's controller
// derive from it.
//
// It owns what it holds: tiles, entities, abilities, missions and settings live in its arena and end with it;
// everyone else keeps plain pointers. One thread, no locks.
//
// A loader calls InitializeBeforeLoad, fills in size, tiles, moves, missions and settings, and then calls
// InitializeAfterLoad.
class GameController {
public:
    explicit GameController(std::shared_ptr<const IGameInitializer> initializer);
    GameController& operator=(const GameController&) = delete;
    virtual ~GameController();

    board::Arena& Arena() { return arena; }
    // For what the level names but the board does not change: the entity templates in parameters and
    // missions. Copies of the controller share it.
    board::Arena& Templates() { return *templates; }
    const IGameInitializer& Initializer() const { return *initializer; }
    // None for a board that is only edited or checked.
    virtual PlayGameController* AsPlay() { return nullptr; }

    int Width() const { return width; }
    void SetWidth(int newWidth) { width = newWidth; }
    int Height() const { return height; }
    void SetHeight(int newHeight) { height = newHeight; }
    const std::string& Author() const { return author; }
    void SetAuthor(std::string name) { author = std::move(name); }
    // Moves that the level grants, and moves left.
    int InitialAllowedMove() const { return initialAllowedMove; }
    void SetInitialAllowedMove(int moves) { initialAllowedMove = moves; }
    int AllowedMove() const { return allowedMove; }
    void SetAllowedMove(int moves);
    // Only ever adds.
    void AddAllowedMove(int moves);

    // The tile at (x, y) has the index x + y * Width.
    std::vector<Tile*>& Tiles() { return tiles; }
    std::span<Tile* const> Tiles() const { return tiles; }
    // After a load as many as the initializer's MissionCount, some of them none.
    std::vector<Mission*>& Missions() { return missions; }
    std::span<Mission* const> Missions() const { return missions; }
    std::vector<GlobalSetting*>& GlobalSettings() { return globalSettings; }
    std::span<GlobalSetting* const> GlobalSettings() const { return globalSettings; }

    virtual void InitializeBeforeLoad();
    void InitializeAfterLoad();
    Tile* CreateTile(int x, int y) { return initializer->CreateTile(*this, x, y); }

    // None outside the board.
    int GetIndex(int x, int y) const { return x + y * width; }
    Tile* GetTile(int index) const {
        return index >= 0 && index < static_cast<int>(tiles.size()) ? tiles[index] : nullptr;
    }
    Tile* GetTile(int x, int y) const {
        return x >= 0 && y >= 0 && x < width && y < height ? GetTile(GetIndex(x, y)) : nullptr;
    }
    Tile* GetTile(int x, int y, Direction direction) const;
    Tile* GetTile(const Tile* tile, Direction direction, int distance) const;
    // Where pieces of the tile fall to, and where its pieces come from. Without "ExceptPortal", a portal on
    // the tile leads to its counterparts instead.
    std::vector<Tile*> GetDropDirectionTiles(const Tile& tile) const;
    std::vector<Tile*> GetDropDirectionTilesExceptPortal(const Tile& tile) const;
    std::vector<Tile*> GetDropDirectionTilesInARow(const Tile& tile) const;
    std::vector<Tile*> GetRiseDirectionTiles(const Tile& tile) const;
    std::vector<Tile*> GetRiseDirectionTilesExceptPortal(const Tile& tile) const;
    // Column by column, with none for what lies outside the board.
    std::vector<Tile*> GetRectAreaTiles(int x, int y, int areaWidth, int areaHeight) const;
    std::vector<Tile*> GetRectAreaTiles(const IRect& rect) const;
    std::vector<Tile*> GetTilesByEntityIndex(EntityIndex index) const;
    Tile* GetConveyorTile(const Tile& tile, bool isPrev) const;

    // A copy of the initializer's template, or none when there is none.
    virtual Entity* CreateEntity(EntityIndex index);
    // For a rule that cannot do without it: a game that lacks the kind is an error, which is logged.
    Entity* CreateNeededEntity(EntityIndex index);
    template <typename T>
    T* CreateEntity(EntityIndex index) {
        Entity* const entity = CreateNeededEntity(index);
        return entity ? entity->As<T>() : nullptr;
    }
    // The level's first setting of that index, or none. Throws std::bad_cast when it is no T.
    template <typename T>
    T* GetGlobalSetting(GlobalSettingIndex index) const {
        GlobalSetting* const setting = FindGlobalSetting(index);
        return setting ? &dynamic_cast<T&>(*setting) : nullptr;
    }
    GlobalSetting* FindGlobalSetting(GlobalSettingIndex index) const;
    SpawnPieceGlobalSetting* GetSpawnPieceGlobalSetting(const Entity& creatorDetailEntity) const;

    // What the board holds of a kind. An entity that covers several tiles counts once.
    int GetEntityCount(EntityIndex index) const;
    int GetEntityCount(const Entity& entity) const;
    int GetEntityCountOfMission(const Entity& missionEntity) const;

    // The part of the board that a play shows. The editor shows all of it.
    virtual bool IsInsideCurrentCamera(const Tile&) const { return true; }

    // Rises whenever pieces start to fall another way: what was computed from the gravity lists is out of
    // date.
    int GravityChanges() const { return gravityChanges; }

    // Some entity looks at its tile in every frame.
    bool HasValidators() const { return validators > 0; }

    // Brings the colour groups of the whole board up to date.
    void FindColorGroups() { colorGroups.FindAll(tiles); }

    // -- reports of what happens on the board
    virtual IGameView* GameView() const = 0;
    // An entity was placed on a tile. `isLoading`: it came with the level.
    virtual void SendCreateEntity(Tile& tile, Entity& entity, bool isLoading, bool ignoreMission) = 0;
    // An entity was removed from a tile for good. Ends when that has been shown.
    virtual engine::Task<> SendDestroyEntity(Tile& tile, Entity& entity, Ignored ignored,
                                             HitType hitType) = 0;
    // Something that shows has changed.
    virtual void OnChangeEntity(Tile& tile, Entity& entity) = 0;
    virtual void OnAddEntity(Tile& tile, Tile& extraTile, Entity& entity) = 0;
    virtual void OnUpdateTile(Tile& tile) = 0;
    virtual void OnChangeAllowedMove(int /*newAllowedMove*/) {}

    // Runs what nobody waits for; it ends with the controller at the latest, and its failure is logged.
    template <typename T>
    void Start(engine::Task<T> task) {
        if (!task.IsDone() || task.Error()) tasks.Run(std::move(task));
    }

    bool HasRunningTasks() const { return tasks.RunningCount() > 0; }

protected:
    // For a copy: the same level, no tiles, missions and settings yet. The derived class calls CopyContent.
    GameController(const GameController& other);
    void CopyContent(const GameController& other);
    // Replaces the tiles by copies of the other's.
    void CopyTiles(const GameController& other);

    virtual void OnLoadStarted() = 0;
    virtual void OnLoadCompleted() = 0;
    virtual void OnCreateTile(Tile& tile) = 0;
    virtual void OnCreateMission(Mission& mission) = 0;
    // Where each tile's neighbours are, and where its pieces come from and fall to.
    void CalculateTileLinks();
    // Those that the game gives every level.
    void InitializeGlobalSettings();
    virtual void InitializeAfterLoadTiles();
    virtual void InitializeAfterCreateEntity();
    virtual void InitializeAfterLoadMissions();
    virtual void InitializeAfterLoadGlobalSettings();

    // What an editor does about a destruction: the other tiles of a rectangle let go of it.
    void RemoveFromAllTiles(Entity& entity);

    // Ends everything that runs. Before the things that the tasks touch go away.
    void EndTasks() { tasks.End(); }
    engine::CancellationToken TaskToken() const { return tasks.Token(); }

    // What keeps the board from being stable, so that nobody has to look at every tile to know.
    int HeldLocks() const { return heldLocks; }
    std::vector<Tile*>& CheckedTiles() { return checkedTiles; }
    // Tiles that resist an ability, possibly named more than once.
    std::vector<Tile*>& ResistingTiles() { return resistingTiles; }
    // Entities that want to hear of every destruction.
    int ReactingEntities() const { return reactingEntities; }

private:
    friend class Tile;

    std::shared_ptr<const IGameInitializer> initializer;
    std::shared_ptr<board::Arena> templates;
    ColorGroups colorGroups;
    int heldLocks = 0;
    std::vector<Tile*> checkedTiles;
    std::vector<Tile*> resistingTiles;
    int reactingEntities = 0;
    int validators = 0;
    int gravityChanges = 0;
    int width = 0;
    int height = 0;
    std::string author;
    int initialAllowedMove = 0;
    int allowedMove = 0;
    std::vector<Tile*> tiles;
    std::vector<Mission*> missions;
    std::vector<GlobalSetting*> globalSettings;
    // What ends with the arena may still release locks of tiles, which is noted above; tasks end first of
    // all.
    board::Arena arena;
    engine::TaskScope tasks{"board"};
};

}  // namespace board
