/*
 * Keeps the entities of one cell and passes changes to them on to the whole board. Entities come
 * and go through AddEntity and TakeOff, which keep the controller's counters and the cached
 * shuffle list in step; setting, destroying, detaching, hiding and restoring build on these two.
 * Several changes also mark the tile as checked, which puts it on the controller's list. Locks are
 * counters, so each one taken must be released. A board is copied in two passes: the constructor
 * clones the entities, and CopyLinks then connects the tiles.
 */
#include "board/model/grid/tile.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"

#include <stdexcept>

#include <fmt/format.h>

namespace board {

Tile::Tile(GameController& controller, int x, int y)
    : index(controller.GetIndex(x, y)),
      x(static_cast<int16_t>(x)),
      y(static_cast<int16_t>(y)),
      controller(&controller) {}

// Tiles must be copied in order of their index, because a later one looks up a shared entity on a
// tile of the new board that was made before. Links, locks and the checked mark are not copied
// here.
Tile::Tile(GameController& controller, const Tile& tile) : Tile(controller, tile.x, tile.y) {
    visible = tile.visible;
    canPassThroughPiece = tile.canPassThroughPiece;
    dropDirections = tile.dropDirections;
    riseDirections = tile.riseDirections;
    const auto copy = [&](const Entity& entity) {
        Entity* const copied = entity.Clone(controller.Arena());
        // The view that moves the other does not know of this one.
        copied->SetIsMoving(false);
        return copied;
    };
    // An entity that covers several tiles was copied with its origin, which comes first in board order.
    const auto findCopied = [&](const Entity& entity) -> Entity* {
        const IRect* const rect = entity.As<IRect>();
        const Tile* const origin = rect ? tile.controller->GetTile(rect->X(), rect->Y()) : nullptr;
        // The origin tile itself, and an entity without a rectangle, give null, and the caller
        // makes a new clone. For a 2x2 entity the origin clones it and the other three tiles take
        // that same clone, so that it stays one object.
        if (!origin || origin->index >= index || !origin->HasEntity(entity)) return nullptr;
        return controller.GetTile(origin->index)->GetEntity(entity.Layer());
    };
    for (const Entity* entity : tile.entities) {
        Entity* const copied = findCopied(*entity);
        AddEntity(copied ? *copied : *copy(*entity));
    }
    // Hidden entities are cloned without AddEntity, since the controller counts only standing
    // ones. RestoreEntities counts them when they come back.
    for (const Entity* hidden : tile.hiddenEntities)
        hiddenEntities.push_back(copy(*hidden));
    hasHidden = tile.hasHidden;
}

std::span<Tile* const> Tile::AsSpan() const {
    // A view of this tile's own slot in the controller's array, so nothing is allocated. It relies
    // on tiles being stored at their index.
    return std::span(controller->tiles).subspan(static_cast<size_t>(index), 1);
}

void Tile::SetChecked(bool isChecked) {
    // Only the change from unchecked to checked adds the tile to the list, so marking it twice in
    // a row adds it once. Clearing the mark leaves the entry there.
    if (isChecked && !checked) controller->checkedTiles.push_back(this);
    checked = isChecked;
}

std::string Tile::ToString() const {
    const auto text = [](bool value) { return value ? "True" : "False"; };
    return fmt::format(
        "[TILE({},{}), {}, V:{}, CanPassPiece:{}, Locked: {}, Locked Drop: {}, Entities: {}, Checked: {}]", x,
        y, index, text(visible), text(canPassThroughPiece), locked, lockedDrop, entities.size(),
        text(checked));
}

// -- neighbours

std::vector<Tile*> Tile::DiagonalAdjacentTiles() const {
    std::vector<Tile*> tiles{DownLeft(), DownRight(), UpLeft(), UpRight()};
    std::erase(tiles, nullptr);
    return tiles;
}

std::vector<std::pair<Tile*, Tile*>> Tile::AdjacentTilesWithThis() {
    std::vector<std::pair<Tile*, Tile*>> pairs;
    for (Tile* neighbour : AdjacentTiles())
        pairs.emplace_back(this, neighbour);
    return pairs;
}

bool Tile::IsAdjacent(const Tile& a, const Tile& b) {
    // The sum of both distances is 0 for the same tile, 1 for a straight neighbour and 2 for a
    // diagonal one.
    return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1;
}

// Works at any distance along a row or column: from (2,5) to (2,1) it is DOWN. The same tile, or
// one off both lines, gives NONE.
Direction Tile::GetDirection(const Tile& other) const {
    if (other.y == y && other.x != x) return other.x > x ? Direction::RIGHT : Direction::LEFT;
    if (other.x == x && other.y != y) return other.y > y ? Direction::UP : Direction::DOWN;
    return Direction::NONE;
}

Tile* Tile::PrevConveyorTile() const {
    return controller->GetConveyorTile(*this, true);
}
Tile* Tile::NextConveyorTile() const {
    return controller->GetConveyorTile(*this, false);
}

// Needs all tiles of the board to exist, as it stores pointers to them. The array around is
// indexed by the numeric value of Direction and holds null at the edge, while adjacent is packed
// without gaps: a corner tile fills two entries and adjacentCount is 2.
void Tile::CalculateAroundTiles() {
    for (size_t direction = 0; direction < around.size(); ++direction) {
        around[direction] = controller->GetTile(x, y, static_cast<Direction>(direction));
    }
    adjacentCount = 0;
    for (Tile* tile : {Up(), Down(), Left(), Right()}) {
        if (tile) adjacent[adjacentCount++] = tile;
    }
}

// Translates each link of the source tile into the tile of the same index on this board, so both
// boards must have the same layout and all tiles here must exist already.
void Tile::CopyLinks(const Tile& source) {
    const auto mine = [&](Tile* tile) {
        return tile ? controller->tiles[static_cast<size_t>(tile->index)] : nullptr;
    };
    const auto copy = [&](std::span<Tile* const> tiles) {
        // The list lives in the arena of this tile's controller, so that it does not point into
        // memory of the source board.
        const std::span<Tile*> kept = controller->Arena().MakeArray<Tile*>(tiles.size());
        std::transform(tiles.begin(), tiles.end(), kept.begin(), mine);
        return kept;
    };
    std::transform(source.around.begin(), source.around.end(), around.begin(), mine);
    std::transform(source.adjacent.begin(), source.adjacent.end(), adjacent.begin(), mine);
    adjacentCount = source.adjacentCount;
    dropDirectionTiles = copy(source.dropDirectionTiles);
    riseDirectionTiles = copy(source.riseDirectionTiles);
    // Read through the accessors, unlike the plain drop lists above, and marked as known below, so
    // this tile starts with finished lists.
    gravityDirectionTiles = copy(source.GravityDirectionTiles());
    gravityRiseDirectionTiles = copy(source.GravityRiseDirectionTiles());
    knowsGravityDirectionTiles = knowsGravityRiseDirectionTiles = true;
    lastDropFromTile = mine(source.lastDropFromTile);
    sideDropFrame = source.sideDropFrame;
    // Locks stay behind: as after their release, the tile is to be looked at.
    SetChecked(source.checked || source.IsLocked() || source.IsLockedDrop());
}

// -- entities

std::vector<Layer> Tile::GetLayers() const {
    std::vector<Layer> layers;
    for (const Entity* entity : entities)
        layers.push_back(entity->Layer());
    return layers;
}

Entity* Tile::GetEntity(EntityIndex entityIndex) const {
    for (Entity* entity : entities) {
        if (entity->Index() == entityIndex) return entity;
    }
    return nullptr;
}

Entity* Tile::GetEntity(EntityIndex entityIndex, int displayType) const {
    for (Entity* entity : entities) {
        if (entity->Index() == entityIndex && entity->DisplayType() == displayType) return entity;
    }
    return nullptr;
}

bool Tile::HasEntityByCompareTo(const Entity* entity) const {
    return std::any_of(entities.begin(), entities.end(),
                       [&](const Entity* mine) { return mine->CompareTo(entity) == 0; });
}

bool Tile::HasEntityByMission(const Tile* tile, const Entity* missionEntity) const {
    return std::any_of(entities.begin(), entities.end(),
                       [&](const Entity* mine) { return mine->IsValidMission(tile, missionEntity); });
}

IPortal* Tile::FindPortal(Trait side) const {
    if (!entities.Has(side)) return nullptr;
    Entity* const entity = entities.Find(Layer::PORTAL);
    // The test above speaks for all entities of the tile together, so the one in the portal slot
    // is asked again for this side.
    return entity && entity->Has(side) ? entity->As<IPortal>() : nullptr;
}

IConveyor* Tile::Conveyor() const {
    Entity* const entity = entities.Has(Trait::Conveyor) ? entities.Find(Layer::CONVEYOR) : nullptr;
    return entity ? entity->As<IConveyor>() : nullptr;
}

// Looks for entities that are locks. The counters behind Lock() and Unlock() play no part here.
bool Tile::HasLock() const {
    return std::any_of(entities.begin(), entities.end(), [](const Entity* entity) {
        switch (entity->Index()) {
            case EntityIndex::FIXED_CHANGEABLE_LOCK:
            case EntityIndex::CAPTURE_LOCK:
            case EntityIndex::BLOCKER_LOCK:
            case EntityIndex::FIXED_MATCH_LOCK:
            case EntityIndex::MOVABLE_MATCH_LOCK:
                return true;
            default:
                return false;
        }
    });
}

Entity* Tile::GetMovableRect() const {
    if (!HasRect()) return nullptr;
    for (Entity* entity : entities) {
        if (entity->Has(Trait::Rect) && entity->Answers(Rule::CanMove)) return entity;
    }
    return nullptr;
}

int Tile::FlyAwayCount() const {
    int count = 0;
    for (const Entity* entity : entities)
        count += static_cast<int>(entity->ComingFlyAways().size());
    return count;
}

// Called with 1 when an entity arrives and with -1 when it leaves. Both tests must answer the same
// at both times, or the controller's totals drift.
void Tile::Count(const Entity& entity, int change) {
    if (entity.MayAnswer(Rule::ReactsToDestruction)) controller->reactingEntities += change;
    if (entity.Has(Trait::Validator)) controller->validators += change;
}

// The layer must be free; the callers clear it first. The cached shuffle list is dropped because
// it no longer fits the tile.
void Tile::AddEntity(Entity& entity) {
    entities.Add(&entity);
    Count(entity, 1);
    shuffleEntities.reset();
}

bool Tile::TakeOff(Layer layer) {
    const Entity* const entity = entities.Find(layer);
    if (!entity) return false;
    Count(*entity, -1);
    shuffleEntities.reset();
    return entities.Remove(layer);
}

// Destroys what stands on the layer, then adds the new entity before it is announced and
// initialised, so both steps find it on the tile.
void Tile::SetEntity(Entity& entity, Ignored ignored) {
    DestroyEntityForce(entity.Layer(), ignored);
    AddEntity(entity);
    controller->SendCreateEntity(*this, entity, false, false);
    entity.InitializeAfterCreateEntity(*controller, *this);
    SetChecked(true);
    // Such a panel affects the gravity lists of this tile and its straight neighbours, so their
    // stored lists are marked as unknown.
    if (entity.Has(Trait::ReverseGravityPanel)) {
        knowsGravityDirectionTiles = knowsGravityRiseDirectionTiles = false;
        for (Tile* neighbour : AdjacentTiles())
            neighbour->knowsGravityDirectionTiles = neighbour->knowsGravityRiseDirectionTiles = false;
        ++controller->gravityChanges;
    }
}

// Skips the creation event, the initialisation and the gravity update of SetEntity. An entity that
// is displaced is still reported as destroyed.
void Tile::SetEntitySilently(Entity& entity, Ignored ignored) {
    DestroyEntityForce(entity.Layer(), ignored);
    AddEntity(entity);
    SetChecked(true);
}

// What stood on the layer is dropped without a destroy event and keeps its match state, which
// suits entities that are merely moved.
void Tile::AddOrUpdateEntity(Entity& entity) {
    TakeOff(entity.Layer());
    AddEntity(entity);
}

void Tile::AddOrUpdateEntities(std::span<Entity* const> arriving) {
    for (Entity* entity : arriving)
        AddOrUpdateEntity(*entity);
}

bool Tile::RemoveEntity(Entity* entity) {
    // Another entity may stand on the same layer, and TakeOff goes by layer alone, so the identity
    // is checked first.
    return entity && HasEntity(*entity) && TakeOff(entity->Layer());
}

void Tile::RemoveEntity(Layer layer) {
    TakeOff(layer);
}

void Tile::RemoveEntities(std::span<Entity* const> leaving) {
    for (Entity* entity : leaving)
        RemoveEntity(entity);
}

// Takes the entity off and reports its destruction once. True means that this call did it; false
// can still mean that the entity was taken off.
bool Tile::DestroyEntity(Entity* entity, HitType hitType, Ignored ignored) {
    if (!entity || !entity->Answers(Rule::CanDestroy) || !RemoveEntity(entity)) return false;
    // An entity on several tiles is destroyed through the first of them; on the others it is only
    // taken off, without a second event.
    if (entity->MatchState() == MatchState::DESTROYED) return false;
    // Set before the event starts, so that whatever the event sets off already finds the entity
    // destroyed.
    entity->SetMatchState(MatchState::DESTROYED);
    controller->Start(controller->SendDestroyEntity(*this, *entity, ignored, hitType));
    SetChecked(true);
    return true;
}

bool Tile::DestroyEntity(Layer layer, Ignored ignored) {
    return DestroyEntity(entities.Find(layer), HitType::NONE, ignored);
}

// Does not ask Rule::CanDestroy and does not mark the tile as checked, unlike DestroyEntity.
// Callers that need the mark set it themselves, as SetEntity does.
bool Tile::DestroyEntityForce(Layer layer, Ignored ignored) {
    Entity* const entity = entities.Find(layer);
    if (!entity) return false;
    TakeOff(layer);
    if (entity->MatchState() == MatchState::DESTROYED) return false;
    entity->SetMatchState(MatchState::DESTROYED);
    controller->Start(controller->SendDestroyEntity(*this, *entity, ignored, HitType::NONE));
    return true;
}

void Tile::DestroyAllEntitiesForce() {
    // Destroying changes entities, so the loop runs over a copy, and the check below skips what an
    // earlier destruction has already removed.
    const EntityArray standing = entities;
    for (Entity* entity : standing) {
        if (HasEntity(*entity)) DestroyEntityForce(entity->Layer());
    }
}

void Tile::OnDestroyEntities(PlayGameController& playGameController, Tile& tile, Entity& destroyedEntity) {
    // Takes the destroyed entity off this tile too, in case it stood here as well as on the tile
    // that reported it. For one that is gone from here nothing happens.
    DestroyEntity(&destroyedEntity);
    if (!entities.Any(Rule::ReactsToDestruction)) return;
    const EntityArray standing = entities;
    for (Entity* entity : standing) {
        // The reaction of one entity may have removed another from the tile, so each is looked up
        // again before it is asked.
        if (!HasEntity(*entity) || !entity->Answers(Rule::ReactsToDestruction)) continue;
        // True from the entity means that it wants to be destroyed in turn.
        if (!entity->OnDestroyEntity(playGameController, *this, tile, destroyedEntity)) continue;
        if (!DestroyEntity(entity) && EditorLogger::EnableLog())
            EditorLogger::Log("Cannot Destroy Entity: {} in {}", entity->ToString(), ToString());
    }
}

// Tidies up after a layer was removed: a piece that the remaining entities exclude is destroyed,
// and an emptied piece slot is filled with a normal piece of RANDOM colour unless a
// MOVABLE_CAPTURE_LOCK stands here.
void Tile::ValidatePiece(Layer removedLayer) {
    if (IsExcludePiece()) DestroyEntity(Layer::PIECE);
    if (removedLayer != Layer::PIECE || HasEntity(EntityIndex::MOVABLE_CAPTURE_LOCK)) return;
    Entity* const piece = controller->CreateEntity(EntityIndex::NORMAL_PIECE);
    if (!piece) return;
    if (IColor* const colored = piece->As<IColor>()) colored->SetColor(ColorIndex::RANDOM);
    SetEntity(*piece);
}

// Takes off all entities that meet the condition and returns them, without events or a change of
// match state. It walks over a copy because TakeOff changes entities; the caller has to put the
// returned ones somewhere.
template <typename Condition>
EntityArray Tile::Detach(Condition condition) {
    EntityArray detached;
    const EntityArray standing = entities;
    for (Entity* entity : standing) {
        if (!condition(*entity)) continue;
        TakeOff(entity->Layer());
        detached.Add(entity);
    }
    return detached;
}

EntityArray Tile::DetachCanMoveEntities() {
    return Detach([](const Entity& entity) {
        // An entity that was hit or is using its ability stays until the turn is done with it.
        return entity.Answers(Rule::CanMove) && entity.MatchState() == MatchState::READY;
    });
}

EntityArray Tile::DetachCanSwapEntities() {
    return Detach([](const Entity& entity) {
        return entity.Answers(Rule::CanMove) && !entity.Answers(Rule::PreventSwap) &&
               entity.MatchState() == MatchState::READY;
    });
}

EntityArray Tile::DetachCanMoveOnConveyorEntities() {
    return Detach([](const Entity& entity) {
        return entity.Answers(Rule::CanMoveOnConveyor) && entity.MatchState() == MatchState::READY;
    });
}

// Takes the entities off the tile, so a second call finds none of them. DetachShuffleEntities
// keeps the result for that reason.
EntityArray Tile::GetShuffleEntities() {
    return Detach([](const Entity& entity) { return entity.Answers(Rule::CanShuffle); });
}

EntityArray Tile::DetachShuffleEntities() {
    // TakeOff clears this cache while the entities are detached, but the assignment comes after
    // that, so the new list stays. It holds until the next entity arrives or leaves.
    if (!shuffleEntities) shuffleEntities = std::make_unique<EntityArray>(GetShuffleEntities());
    return *shuffleEntities;
}

void Tile::HideEntities() {
    for (Entity* entity :
         Detach([](const Entity& standing) { return standing.Answers(Rule::CanBeHidden); })) {
        // Hidden entities leave the layers and the controller's counters but stay with the tile
        // until RestoreEntities.
        hiddenEntities.push_back(entity);
    }
    hasHidden = !hiddenEntities.empty();
}

void Tile::RestoreEntities(PlayGameController& playGameController) {
    // The list is emptied before the loop, so that events and OnRestore calls that look at or hide
    // entities do not disturb the walk.
    const std::vector<Entity*> restored = std::exchange(hiddenEntities, {});
    hasHidden = false;
    for (Entity* entity : restored) {
        // What took the place meanwhile makes room, as for any entity that is put on a tile.
        DestroyEntityForce(entity->Layer());
        AddEntity(*entity);
        entity->OnRestore(playGameController, *this);
    }
}

// Takes over the entity objects themselves instead of clones, so both tiles then point to the same
// ones. The other tile must not be this one, since the entities here are removed first.
void Tile::CopyFrom(const Tile& previousTile) {
    visible = previousTile.visible;
    canPassThroughPiece = previousTile.canPassThroughPiece;
    dropDirections = previousTile.dropDirections;
    Detach([](const Entity&) { return true; });
    for (Entity* entity : previousTile.entities) {
        if (entity->CanSerialize(previousTile)) AddEntity(*entity);
    }
}

// -- colour groups

void Tile::FindColorConnectedTiles(bool isForceToUpdate) {
    // A known group is kept until it is forgotten or the caller forces a new search.
    if (!colorGroup || isForceToUpdate) controller->colorGroups.Find(*this);
}

void Tile::ClearCachedColorConnectedTiles() {
    controller->colorGroups.Forget(*this);
}

// -- locks

void Tile::Take(int& counter) {
    // The controller's total grows along with the tile's own counter, so it is 0 only when no tile
    // holds a lock of any kind.
    ++counter;
    ++controller->heldLocks;
}

void Tile::Release(int& counter, const char* name) {
    // Thrown before anything changes, so neither counter can fall below zero through an unmatched
    // release.
    if (counter == 0) throw std::logic_error(fmt::format("{} must bigger than zero. {}", name, ToString()));
    --counter;
    --controller->heldLocks;
}

void Tile::Lock() {
    Take(locked);
    if (EditorLogger::EnableLog()) EditorLogger::Log("Lock: {}", ToString());
}
void Tile::Unlock() {
    Release(locked, "Locked");
    if (EditorLogger::EnableLog()) EditorLogger::Log("Unlock: {}", ToString());
    // Marked even if other locks remain: after two Lock() calls and one Unlock() the counter is 1,
    // and the tile is checked but still locked.
    SetChecked(true);
}
void Tile::LockDrop() {
    Take(lockedDrop);
    if (EditorLogger::EnableLog()) EditorLogger::Log("LockDrop: {}", ToString());
}
void Tile::UnlockDrop() {
    Release(lockedDrop, "LockedDrop");
    if (EditorLogger::EnableLog()) EditorLogger::Log("UnlockDrop: {}", ToString());
    SetChecked(true);
}
void Tile::LockFlyAway() {
    Take(lockedFlyAway);
}
void Tile::UnlockFlyAway() {
    Release(lockedFlyAway, "lockedFlyAway");
}
// Counts as an ordinary lock as well, so it adds 2 to the controller's total. It must be released
// with UnlockRainbow, not with Unlock.
void Tile::LockRainbow() {
    Lock();
    Take(lockedRainbow);
}
void Tile::UnlockRainbow() {
    // Released first: if no rainbow lock is held this throws, and the ordinary lock of another
    // holder stays untouched.
    Release(lockedRainbow, "lockedRainbow");
    Unlock();
}

void Tile::AddResistanceFromAbility(const Ability* hitAbility) {
    if (!hitAbility || std::find(resistance.begin(), resistance.end(), hitAbility) != resistance.end())
        return;
    // The tile is registered with its first ability only, so further ones do not list it again.
    // Null and repeated abilities were turned away above.
    if (resistance.empty()) controller->resistingTiles.push_back(this);
    resistance.push_back(hitAbility);
}

// A creator blocks every hit, and a lock blocks all but INFINITE ones. An ability to which the
// tile has become resistant cannot hit it again, while a hit without an ability passes that last
// test, as null is not stored.
bool Tile::CanHit(const Ability* hitAbility, HitType hitType) const {
    if ((IsLocked() && hitType != HitType::INFINITE) || HasCreator()) return false;
    return std::find(resistance.begin(), resistance.end(), hitAbility) == resistance.end();
}

// -- rules

Tile::SwapState Tile::GetSwapState() const {
    // Impossible means that something forbids the swap, a fly-away on its way here included. Empty
    // means that nothing forbids it but nothing here can move.
    if (!visible || entities.Any(Rule::PreventSwap) || entities.Any(Rule::PreventMove) ||
        FlyAwayCount() > 0) {
        return SwapState::Impossible;
    }
    return CanMove() ? SwapState::Possible : SwapState::Empty;
}

bool Tile::CanMakeEntity() const {
    if (entities.empty()) return true;
    // A normal piece may be replaced by what is made here; any other piece may not.
    if (Piece() && Piece()->Index() != EntityIndex::NORMAL_PIECE) return false;
    return !entities.Any(Rule::PreventSwap);
}

bool Tile::CanMoveOnConveyor() const {
    return visible && !entities.empty() && !entities.Any(Rule::PreventMoveOnConveyor);
}

bool Tile::CanSendSplashHit() const {
    return visible && !entities.empty() && !entities.Any(Rule::PreventSendSplashHit);
}

bool Tile::CanSingleTouchActivation() const {
    return visible && !entities.Any(Rule::PreventSingleTouch) && entities.Any(Rule::HasSingleTouchActivation);
}

int Tile::GetTotalScore() const {
    int score = 0;
    for (const Entity* entity : entities)
        score += entity->GetScore();
    return score;
}

bool Tile::CanShuffle() const {
    return !IsLocked() && CanMove() && !entities.Any(Rule::PreventShuffle) && entities.Any(Rule::CanShuffle);
}

bool Tile::CanPropagate() const {
    return !IsLocked() && !entities.Any(Rule::PreventPropagate) && entities.Any(Rule::CanPropagate);
}

bool Tile::CanShow(DrawMode mode) const {
    // An entity can only veto, so a visible tile without entities is shown.
    return visible && std::all_of(entities.begin(), entities.end(),
                                  [&](const Entity* entity) { return entity->CanShowTile(mode); });
}

bool Tile::CanGrow() const {
    return visible && !IsLocked() && !HasCreator() && !entities.Any(Rule::PreventGrow) &&
           entities.Any(Rule::CanGrow);
}

// Tells whether a piece could stay once the hidden entities are back: each must allow one beside
// it. With nothing hidden the answer is true.
bool Tile::HiddenAllowPiece() const {
    return std::all_of(hiddenEntities.begin(), hiddenEntities.end(),
                       [](const Entity* entity) { return entity->Answers(Rule::CanPlacePiece); });
}

}  // namespace board
