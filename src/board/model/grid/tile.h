#pragma once

#include "board/model/grid/direction.h"
#include "board/model/grid/entity_list.h"
#include "board/model/grid/tile_set.h"

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace board {

// What a replacement or destruction does not report.
enum class Ignore : uint8_t { Mission = 1, Effect = 2 };
using Ignored = Flags<Ignore>;

// A short list of directions in their order, without repeats.
class Directions {
public:
    using value_type = Direction;
    using const_iterator = const Direction*;

    constexpr Directions() = default;
    constexpr Directions(std::initializer_list<Direction> directions) {
        for (const Direction direction : directions)
            Add(direction);
    }

    constexpr void Add(Direction direction) {
        if (!Contains(direction) && count < items.size()) items[count++] = direction;
    }
    constexpr void Remove(Direction direction) {
        const auto last = std::remove(items.begin(), items.begin() + count, direction);
        count = static_cast<uint8_t>(last - items.begin());
    }
    constexpr bool Contains(Direction direction) const {
        return std::find(begin(), end(), direction) != end();
    }
    constexpr const Direction* begin() const { return items.data(); }
    constexpr const Direction* end() const { return items.data() + count; }
    constexpr size_t size() const { return count; }
    constexpr bool empty() const { return count == 0; }
    constexpr bool operator==(const Directions& other) const {
        return std::equal(begin(), end(), other.begin(), other.end());
    }

private:
    std::array<Direction, 8> items{};
    uint8_t count = 0;
};

// One cell of the board. It holds the entities that stand on it, at most one on each layer, and answers for
// them; it knows its neighbours and where its pieces fall; effects lock it while they work on it.
//
// Tiles live in the arena of their controller, one for each position, for as long as the controller. The game
// derives its own class.
class Tile {
public:
    enum class SwapState : int32_t { Possible = 0, Empty = 1, Impossible = 2 };

    Tile(GameController& controller, int x, int y);
    // The same content as a tile of another board, for that controller: nothing is shared, nothing is locked.
    // The tiles before it in board order must have been copied.
    Tile(GameController& controller, const Tile& tile);
    Tile(const Tile&) = delete;
    Tile& operator=(const Tile&) = delete;
    virtual ~Tile() = default;

    GameController& Controller() const { return *controller; }
    int X() const { return x; }
    int Y() const { return y; }
    // Its place in the controller's tiles: X + Width * Y.
    int Index() const { return index; }
    // The tile alone, as a list that stays valid as long as the board.
    std::span<Tile* const> AsSpan() const;
    // False for a hole in the board.
    bool Visible() const { return visible; }
    void SetVisible(bool isVisible) { visible = isVisible; }
    // Pieces fall through the cell even where it is not visible.
    bool CanPassThroughPiece() const { return canPassThroughPiece; }
    void SetCanPassThroughPiece(bool can) { canPassThroughPiece = can; }
    // The tile changed since the last search for matches.
    bool Checked() const { return checked; }
    void SetChecked(bool isChecked);
    // "[TILE(x,y), index, ...]"
    std::string ToString() const;

    // -- neighbours, none outside the board
    Tile* Neighbor(Direction direction) const {
        return IsDirection(direction) ? around[static_cast<size_t>(direction)] : nullptr;
    }
    Tile* Down() const { return around[0]; }
    Tile* DownLeft() const { return around[1]; }
    Tile* Left() const { return around[2]; }
    Tile* UpLeft() const { return around[3]; }
    Tile* Up() const { return around[4]; }
    Tile* UpRight() const { return around[5]; }
    Tile* Right() const { return around[6]; }
    Tile* DownRight() const { return around[7]; }
    // The existing orthogonal ones: up, down, left, right.
    std::span<Tile* const> AdjacentTiles() const { return {adjacent.data(), adjacentCount}; }
    // The existing diagonal ones: down left, down right, up left, up right.
    std::vector<Tile*> DiagonalAdjacentTiles() const;
    // This tile with each of its orthogonal neighbours.
    std::vector<std::pair<Tile*, Tile*>> AdjacentTilesWithThis();
    static bool IsAdjacent(const Tile& a, const Tile& b);
    // Towards a tile of the same row or column, however far; NONE for any other.
    Direction GetDirection(const Tile& other) const;
    Tile* PrevConveyorTile() const;
    Tile* NextConveyorTile() const;

    // -- entities
    const EntityListWithCache& Entities() const { return entities; }
    // Taken off by an effect that hides them, until RestoreEntities.
    std::span<Entity* const> HiddenEntities() const { return hiddenEntities; }
    Entity* Piece() const { return entities.Piece(); }
    bool HasLayer(Layer layer) const { return entities.Find(layer) != nullptr; }
    // In the order in which the entities came.
    std::vector<Layer> GetLayers() const;
    Entity* GetEntity(Layer layer) const { return entities.Find(layer); }
    bool HasEntity(EntityIndex entityIndex) const { return GetEntity(entityIndex) != nullptr; }
    bool HasEntity(const Entity& entity) const { return entities.Find(entity.Layer()) == &entity; }
    Entity* GetEntity(EntityIndex entityIndex) const;
    Entity* GetEntity(EntityIndex entityIndex, int displayType) const;
    bool HasEntityByCompareTo(const Entity* entity) const;
    bool HasEntityByMission(const Tile* tile, const Entity* missionEntity) const;
    template <typename T>
    T* GetEntity() const;
    // Looks among the hidden ones first.
    template <typename T>
    T* GetEntityIncludeHide() const;
    // The tile's entity of that kind, another than the caller, belongs to the caller's group.
    template <typename T>
    bool IsSameGroup(const Entity& caller, bool includeHide) const;

    IPortal* EntrancePortal() const { return FindPortal(Trait::EntrancePortal); }
    IPortal* ExitPortal() const { return FindPortal(Trait::ExitPortal); }
    Entity* ReverseGravityEntrancePortal() const {
        return GetEntity(EntityIndex::REVERSE_GRAVITY_ENTRANCE_PORTAL);
    }
    Entity* ReverseGravityExitPortal() const { return GetEntity(EntityIndex::REVERSE_GRAVITY_EXIT_PORTAL); }
    IConveyor* Conveyor() const;
    bool HasLock() const;
    bool HasObstacle() const { return HasLock() || !CanMatch(); }
    bool HasSpread() const { return HasEntity(EntityIndex::SPREAD); }
    bool HasRect() const { return entities.Has(Trait::Rect); }
    Entity* GetMovableRect() const;
    bool IsRootInRect(const IRect& rect) const { return x == rect.X() && y == rect.Y(); }
    int FlyAwayCount() const;

    // Puts the entity on its layer, destroys what stands there, reports both and runs the entity's set-up.
    void SetEntity(Entity& entity, Ignored ignored = {});
    // Without report and set-up of the new entity.
    void SetEntitySilently(Entity& entity, Ignored ignored = {});
    // Takes what stands on the layer off, neither destroyed nor reported: for entities that move.
    void AddOrUpdateEntity(Entity& entity);
    void AddOrUpdateEntities(std::span<Entity* const> arriving);
    // False, and nothing happens, unless this very entity stands on its layer.
    bool RemoveEntity(Entity* entity);
    void RemoveEntity(Layer layer);
    void RemoveEntities(std::span<Entity* const> leaving);
    // False when it may not be destroyed, is not on the tile or was destroyed before.
    bool DestroyEntity(Entity* entity, HitType hitType = HitType::NONE, Ignored ignored = {});
    bool DestroyEntity(Layer layer, Ignored ignored = {});
    // Without asking the entity.
    bool DestroyEntityForce(Layer layer, Ignored ignored = {});
    void DestroyAllEntitiesForce();
    // What every tile does after an entity was destroyed on one: lets go of it, and destroys the entities
    // that go with it.
    void OnDestroyEntities(PlayGameController& playGameController, Tile& tile, Entity& destroyedEntity);
    // Keeps the piece slot as the editor promises it: empty where pieces are excluded, else filled again.
    void ValidatePiece(Layer removedLayer);

    // Take entities off, in their order, and give them to the caller to put somewhere.
    EntityArray DetachCanMoveEntities();
    EntityArray DetachCanSwapEntities();
    EntityArray DetachCanMoveOnConveyorEntities();
    // Called again before the tile changes, gives the same ones again.
    EntityArray DetachShuffleEntities();
    void HideEntities();
    void RestoreEntities(PlayGameController& playGameController);
    void ResetMatchStates() {
        for (Entity* entity : entities)
            entity->SetMatchState(MatchState::READY);
    }

    // -- the colour group, shared by all its tiles; none while nobody looked for it. Changes with the next
    // search: copy it before clearing or searching groups while you walk it.
    const TileSet* CachedColorConnectedTiles() const { return colorGroup; }
    void FindColorConnectedTiles(bool isForceToUpdate);
    void ClearCachedColorConnectedTiles();

    // -- locks. Counters: overlapping effects each take and release their own. Prefer TileLock, which cannot
    // forget. Releasing what is not held throws std::logic_error.
    void Lock();
    void Unlock();
    void LockDrop();
    void UnlockDrop();
    void LockFlyAway();
    void UnlockFlyAway();
    void LockRainbow();
    void UnlockRainbow();
    bool IsLocked() const { return locked > 0; }
    bool IsLockedDrop() const { return lockedDrop > 0; }
    bool IsLockedFlyAway() const { return lockedFlyAway > 0; }
    bool IsLockedRainbow() const { return lockedRainbow > 0; }
    int GetLockCount() const { return locked; }

    // -- the abilities that hit the tile in this turn and cannot hit it again
    std::span<const Ability* const> ResistanceFromAbility() const { return resistance; }
    void AddResistanceFromAbility(const Ability* hitAbility);
    void RemoveResistanceFromAbility(const Ability* hitAbility) { std::erase(resistance, hitAbility); }
    void ClearAbilityResistance() { resistance.clear(); }
    bool CanHit(const Ability* hitAbility, HitType hitType) const;

    // -- rules: the tile's state and the answers of its entities together
    SwapState GetSwapState() const;
    bool CanMakeEntity() const;
    bool CanMove() const { return !PreventMove() && entities.Any(Rule::CanMove); }
    bool PreventMove() const { return entities.empty() || entities.Any(Rule::PreventMove); }
    bool CanMoveOnConveyor() const;
    bool CanSendSplashHit() const;
    bool CanSingleTouchActivation() const;
    bool CanMatch() const { return !PreventMatch() && entities.Any(Rule::CanMatch); }
    bool PreventMatch() const {
        return locked > 0 || !visible || entities.empty() || entities.Any(Rule::PreventMatch);
    }
    bool CanPlacePiece() const {
        return visible && entities.All(Rule::CanPlacePiece) && (!hasHidden || HiddenAllowPiece());
    }
    bool IsExcludePiece() const { return entities.Any(Rule::IsExcludePiece); }
    int GetTotalScore() const;
    bool HasCreator() const { return entities.Any(Rule::IsCreator); }
    bool HasPreventMatchOrMoveEntity() const {
        return entities.Any(Rule::PreventMatch) || entities.Any(Rule::PreventMove);
    }
    bool CanPassThrough() const {
        return (!visible && canPassThroughPiece) || entities.Any(Rule::CanPassThrough);
    }
    bool CanShuffle() const;
    bool CanPropagate() const;
    bool CanInfectSpread() const { return HasSpread(); }
    bool PreventMerge() const { return entities.Any(Rule::PreventMerge); }
    bool PreventBossMove() const { return entities.Any(Rule::PreventBossMove); }
    bool PreventClimberChange() const { return entities.Any(Rule::PreventClimberChange); }
    bool PreventSpread() const { return !visible || HasCreator() || entities.Any(Rule::PreventSpread); }
    bool CanCreateSpread(bool hasSpread, bool traverseAllEntities, bool preventSpread) const {
        return hasSpread && traverseAllEntities && !preventSpread && !HasSpread();
    }
    // What games decide differently.
    virtual bool CanShow(DrawMode mode) const;
    virtual bool CanGrow() const;
    virtual bool CanMerge() const { return !PreventMerge(); }

    // -- gravity
    const Directions& DropDirections() const { return dropDirections; }
    const Directions& RiseDirections() const { return riseDirections; }
    void SetDropDirections(const Directions& directions) { dropDirections = directions; }
    void AddDropDirection(Direction direction) { dropDirections.Add(direction); }
    void RemoveDropDirection(Direction direction) { dropDirections.Remove(direction); }
    // Turned round by a reverse-gravity panel.
    const Directions& GravityDirections() const {
        return IsReverseGravity() ? riseDirections : dropDirections;
    }
    const Directions& GravityRiseDirections() const {
        return IsReverseGravity() ? dropDirections : riseDirections;
    }
    bool IsReverseGravity() const { return entities.Has(Trait::ReverseGravityPanel) && !HasCreator(); }
    bool IsRightBeforeReverseGravity() const;
    // Pieces may leave the tile; pieces may come into it.
    bool CanDrop() const { return visible || canPassThroughPiece || HasCreator(); }
    bool CanDropped() const { return (visible || canPassThroughPiece) && !HasCreator(); }
    bool CanDroppedFromOther(const Tile& fromTile) const;
    bool CanRiseToOther(const Tile& toTile) const { return toTile.CanDroppedFromOther(*this); }
    bool CanRiseToOtherWithoutCheckCanDrop(const Tile& toTile) const;

    // Computed after loading, portals included.
    std::span<Tile* const> DropDirectionTiles() const { return dropDirectionTiles; }
    std::span<Tile* const> RiseDirectionTiles() const { return riseDirectionTiles; }
    // Where pieces fall to and come from, panels and creators considered. Kept until a reverse-gravity panel
    // is placed on the tile or beside it.
    std::span<Tile* const> GravityDirectionTiles() const;
    std::span<Tile* const> GravityRiseDirectionTiles() const;
    std::vector<Tile*> GravityRiseDirectionTilesExceptPortal() const;
    std::vector<Tile*> DropDirectionTilesInARow() const;
    // For each gravity direction the neighbour clockwise and the one counterclockwise of it; may be none.
    std::vector<Tile*> DropFromSideDirectionTiles() const;

    // The four passes after loading, each over every tile before the next begins.
    void CalculateAroundTiles();
    void CalculateDropDirectionTiles();
    void CalculateRiseDirections();
    void CalculateRiseDirectionTiles();

    // Nothing more moves out of the tile; a piece can still come into it.
    bool IsStable() const;
    bool CanDropFromGravityRiseDirection() const;

    // -- kept by the drop walk of the play state
    // The only candidate, or else the first that did not feed the tile the last time.
    Tile* SelectDropFromTile(std::span<Tile* const> candidates) const;
    void SetLastDropFromTile(Tile& tile) { lastDropFromTile = &tile; }
    // Pieces owed to the tile's fall path in this pass.
    int DropCount() const { return dropCount; }
    void SetDropCount(int count) { dropCount = count; }
    // The pass in which a piece last slid in from the side.
    int SideDropFrame() const { return sideDropFrame; }
    void SetSideDropFrame(int frame) { sideDropFrame = frame; }

    // For the editor's board resize: takes over what the other tile would save, the entities themselves.
    void CopyFrom(const Tile& previousTile);

private:
    friend class ColorGroups;
    friend class GameController;

    // For a tile that was copied from one of another board, once all tiles are there.
    void CopyLinks(const Tile& source);
    IPortal* FindPortal(Trait side) const;
    void AddEntity(Entity& entity);
    bool TakeOff(Layer layer);
    // Keeps the controller's counts of entities that it would otherwise have to look for.
    void Count(const Entity& entity, int change);
    bool IsDrainedBy(const Tile& neighbour) const;
    std::vector<Tile*> GetGravityDirectionTiles() const;
    std::vector<Tile*> GetGravityRiseDirectionTiles() const;
    std::span<Tile*> Keep(std::span<Tile* const> found) const;
    bool IsStable(TileSet& visited) const;
    bool CanDropFromGravityRiseDirection(TileSet& visited) const;
    template <typename Condition>
    EntityArray Detach(Condition condition);
    EntityArray GetShuffleEntities();
    bool HiddenAllowPiece() const;
    void Take(int& counter);
    void Release(int& counter, const char* name);

    // What every pass over the board looks at comes first, to lie close together.
    int32_t index;
    int16_t x;
    int16_t y;
    bool visible = true;
    bool canPassThroughPiece = true;
    bool checked = false;
    bool hasHidden = false;
    int locked = 0;
    int lockedDrop = 0;
    int dropCount = 0;
    EntityListWithCache entities;

    int lockedFlyAway = 0;
    int lockedRainbow = 0;
    GameController* controller;
    ColorGroups::Group* colorGroup = nullptr;
    std::array<Tile*, 8> around{};
    std::array<Tile*, 4> adjacent{};
    uint8_t adjacentCount = 0;
    mutable bool knowsGravityDirectionTiles = false;
    mutable bool knowsGravityRiseDirectionTiles = false;
    mutable std::span<Tile*> gravityDirectionTiles;
    mutable std::span<Tile*> gravityRiseDirectionTiles;
    std::span<Tile*> dropDirectionTiles;
    std::span<Tile*> riseDirectionTiles;
    Tile* lastDropFromTile = nullptr;
    int sideDropFrame = 0;
    Directions dropDirections{Direction::DOWN};
    Directions riseDirections;
    std::vector<const Ability*> resistance;
    std::vector<Entity*> hiddenEntities;
    // What the last shuffle took off, while nothing has changed since.
    std::unique_ptr<EntityArray> shuffleEntities;
};

template <typename T>
T* Tile::GetEntity() const {
    for (Entity* entity : entities) {
        if (T* found = entity->As<T>()) return found;
    }
    return nullptr;
}

template <typename T>
T* Tile::GetEntityIncludeHide() const {
    for (Entity* entity : hiddenEntities) {
        if (T* found = entity->As<T>()) return found;
    }
    return GetEntity<T>();
}

template <typename T>
bool Tile::IsSameGroup(const Entity& caller, bool includeHide) const {
    T* const found = includeHide ? GetEntityIncludeHide<T>() : GetEntity<T>();
    if (!found || static_cast<const Entity*>(found) == &caller) return false;
    const IGroup* const mine = caller.As<IGroup>();
    const IGroup* const other = found->template As<IGroup>();
    return mine && other && mine->Group() == other->Group();
}

}  // namespace board
