/*
 * Lets pieces fall and match until the board is at rest. In each update the fall is worked out
 * from the lowest tiles upward, and then the tiles marked as changed are scanned for matches,
 * whose effects run on as tasks. Locks and marks keep the state on the stack; at rest it pops
 * itself. One variant clears groups only by a tap, and another only lets pieces fall and hands its
 * marks on when it leaves.
 */
#include "board/model/controller/play_game_state.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/play_tile_extension.h"
#include "board/model/controller/then.h"
#include "board/model/grid/rect.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/match_condition.h"
#include "board/model/rules/same_match.h"
#include "engine/core/scope_guards.h"

#include <algorithm>
#include <utility>

#include <fmt/ranges.h>

namespace board {
namespace {

// After so many passes without an interaction pieces no longer come through portals: they could go round for
// ever.
constexpr int lastPortalPass = 300;
constexpr size_t longestDropWalk = 10000;

// Adds to the tiles where their pieces come from, and so on.
void WalkUpward(std::vector<Tile*>& walk) {
    // The list is queue and result in one, so the nearest sources come first. An index is used
    // because insert may move the storage. Past the limit, what has been found so far is kept.
    for (size_t next = 0; next < walk.size(); ++next) {
        if (walk.size() > longestDropWalk) {
            EditorLogger::LogError("Infinite loop!");
            break;
        }
        const std::span<Tile* const> sources = walk[next]->GravityRiseDirectionTiles();
        walk.insert(walk.end(), sources.begin(), sources.end());
    }
}

// The tile has got nothing, and is owed a piece when it could take one.
void IncreaseDropCount(Tile& tile) {
    // Locked tiles and holes keep their count. A place that can take a piece goes from 0 to 1, one
    // blocked by something immovable falls back to 0, and one with a movable piece stays as it is.
    if (tile.CanPassThrough() || tile.IsLocked()) return;
    if (tile.CanPlacePiece()) {
        tile.SetDropCount(tile.DropCount() + 1);
    } else if (!tile.CanMove()) {
        tile.SetDropCount(0);
    }
}

// A piece on its way through a hole pays one off.
void DecreaseDropCount(Tile& tile) {
    if (tile.CanPassThrough() && tile.CanMove()) tile.SetDropCount(tile.DropCount() - 1);
}

void LogInteract(const Tile& tile, const Interactions& interactions) {
    std::vector<std::string> texts;
    for (const InteractionPtr& interaction : interactions)
        texts.push_back(interaction->ToString());
    EditorLogger::Log(fmt::format("Interact: {}, {}", tile.ToString(), fmt::join(texts, ",")));
}

}  // namespace

// -1 differs from the controller's count of gravity changes, so the next fall builds its walk anew
// from this board's tiles.
void PlayGameState::InitializeAfterLoad(PlayGameController& controller) {
    gravityChanges = -1;
    controller.UpdateDropEndTiles();
}

void PlayGameState::Initialize() {
    combo = 0;
    comboFrame = 0;
    stateChanged = false;
}

void PlayGameState::OnEnterState(PlayGameController& controller, StateParam param) {
    EditorLogger::Log("DropAndMatch.OnEnterState");
    Initialize();
    controller.ResetMatchStates();
    // With interactions given, falling waits for the next Update. Without them or WaitUpdate the
    // first pass runs here, and on a board at rest the state pops itself while still being pushed.
    if (auto* const interactions = std::get_if<Interactions>(&param)) {
        ExecuteInteractionInfos(controller, std::move(*interactions));
        return;
    }
    if (std::holds_alternative<WaitUpdate>(param)) return;
    ValidateEntities(controller);
    DropAndMatch(controller);
    if (IsBoardStable(controller)) controller.PopState(Result());
}

void PlayGameState::Update(PlayGameController& controller) {
    // Read before validating and again after it: only a board that was at rest and that the
    // validators left so ends the state.
    const bool wasStable = IsBoardStable(controller);
    // What has landed last may only now be where it counts.
    ValidateEntities(controller);
    if (wasStable && IsBoardStable(controller)) {
        controller.PopState(Result());
        return;
    }
    DropAndMatch(controller);
}

// The other must be of this class; the controller pairs states by equal index. Lists of tiles and
// inputs under way are not taken, as they belong to the original.
void PlayGameState::TakeOver(const GameState& other) {
    const auto& theirs = static_cast<const PlayGameState&>(other);
    canHandleInput = theirs.canHandleInput;
    stateChanged = theirs.stateChanged;
    isDropping = theirs.isDropping;
    dropFrame = theirs.dropFrame;
    combo = theirs.combo;
    comboFrame = theirs.comboFrame;
}

// With one move left and one tap under way, 1 >= 1 turns a second tap away; with three moves left
// up to three may run.
void PlayGameState::HandleUserInput(PlayGameController& controller, std::span<Tile* const> tiles) {
    // A swap uses its move only when it has been shown: two of them must not share the last one.
    if (!canHandleInput || (inputsUnderWay > 0 && inputsUnderWay >= controller.AllowedMove())) return;
    // The tiles are copied, because the task can outlive the caller's span.
    controller.Start(Interact(controller, {tiles.begin(), tiles.end()}));
}

engine::Task<> PlayGameState::Interact(PlayGameController& controller, std::vector<Tile*> tiles) {
    // Held by the coroutine itself, so the tap counts until its interactions have been started or
    // it ends by refusal or exception.
    const engine::RaisedCount underWay(inputsUnderWay);
    std::optional<Interactions> interactions = co_await controller.Interact(tiles);
    if (!interactions) co_return;
    if (EditorLogger::EnableLog() && !tiles.empty()) LogInteract(*tiles.front(), *interactions);
    ExecuteInteractionInfos(controller, std::move(*interactions));
}

void PlayGameState::ExecuteInteractionInfos(PlayGameController& controller, Interactions interactions) {
    for (InteractionPtr& interaction : interactions)
        ExecuteInteractionInfo(controller, std::move(interaction));
}

void PlayGameState::ExecuteInteractionInfo(PlayGameController& controller, InteractionPtr interaction) {
    dropFrame = 0;
    stateChanged = true;
    // Interactions of one frame share a combo: three matches in frame 40 may all get 2, and the
    // next in frame 46 gets 3. Entry sets comboFrame to 0 and frames count from 1, so the first
    // interaction gets 1.
    if (comboFrame != controller.FrameCount()) {
        comboFrame = controller.FrameCount();
        ++combo;
    }
    engine::Task<> effect;
    {
        interaction->PreExecute(controller);
        // What PreExecute locks is released also when the effect throws.
        const engine::ScopeExit release([&] { interaction->PostExecute(controller); });
        effect = interaction->Execute(controller, combo);
    }
    // The interaction lives until its effect has ended.
    controller.Start(Then(std::move(effect), [interaction = std::move(interaction)] {}));
}

void PlayGameState::ValidateEntities(PlayGameController& controller) {
    if (!controller.HasValidators()) return;
    for (Tile* tile : controller.Tiles())
        PlayTileExtension::ValidateEntities(*tile, controller);
}

// isDropping stays true from a pass in which something fell until one in which nothing did, so a
// fall that takes no time also keeps the state going.
bool PlayGameState::IsBoardStable(PlayGameController& controller) {
    return !isDropping && controller.IsBoardStable();
}

void PlayGameState::DropAndMatch(PlayGameController& controller) {
    if (EditorLogger::EnableLog())
        EditorLogger::Log("DropAndMatch: {}", std::ranges::count_if(controller.Tiles(), &Tile::IsLocked));
    FindDroppableTiles(controller);
    FindMatch(controller);
}

// -- falling

// Starts from the lowest tile of each fall path and goes on to where its pieces come from, path beside path.
void PlayGameState::FindDropWalk(PlayGameController& controller) {
    gravityChanges = controller.GravityChanges();
    dropWalk.clear();
    for (Tile* tile : controller.Tiles()) {
        const std::span<Tile* const> below = tile->GravityDirectionTiles();
        // A path starts at a tile from which no tile below draws. In a column of three only the
        // lowest qualifies; the upward walk adds the middle and the top.
        const auto feeds = [&](const Tile* other) {
            const std::span<Tile* const> sources = other->GravityRiseDirectionTiles();
            return std::find(sources.begin(), sources.end(), tile) != sources.end();
        };
        if (tile->CanDropped() && std::none_of(below.begin(), below.end(), feeds)) dropWalk.push_back(tile);
    }
    WalkUpward(dropWalk);
}

void PlayGameState::FindDroppableTiles(PlayGameController& controller) {
    if (gravityChanges != controller.GravityChanges()) FindDropWalk(controller);
    ++dropFrame;
    isDropping = false;
    // Debts from the last pass are wiped before new ones are counted; the flag saves the walk when
    // there were none.
    if (isOwing) {
        for (Tile* tile : controller.Tiles())
            tile->SetDropCount(0);
        isOwing = false;
    }
    straightDropList = dropWalk;
    for (size_t runs = 0; HasDroppable(); ++runs) {
        if (runs > longestDropWalk) {
            EditorLogger::LogError("Infinite loop!");
            break;
        }
        CheckDrop(controller);
    }
    straightDropList = {};
}

void PlayGameState::QueueStraightDrop(Tile& tile) {
    queuedWalk.assign(1, &tile);
    WalkUpward(queuedWalk);
    straightDropList = queuedWalk;
}

void PlayGameState::CheckDrop(PlayGameController& controller) {
    // The list is emptied before the loop, so tiles queued meanwhile wait for the next run and do
    // not disturb this one.
    for (Tile* tile : std::exchange(straightDropList, {})) {
        // Most tiles hold what they can hold: nothing falls into them and nothing is owed.
        if (tile->CanPlacePiece() || tile->CanPassThrough() || (isOwing && IsOwed(*tile))) {
            CheckStraightDrop(controller, *tile);
        }
    }
}

// The tile has a drop count, or has to take one off a tile above it.
bool PlayGameState::IsOwed(const Tile& tile) const {
    const std::span<Tile* const> sources = tile.GravityRiseDirectionTiles();
    return tile.DropCount() != 0 || std::any_of(sources.begin(), sources.end(),
                                                [](const Tile* source) { return source->DropCount() != 0; });
}

void PlayGameState::CheckStraightDrop(PlayGameController& controller, Tile& tile) {
    // Debts travel upward within one run. Say an empty tile lies under a hole with a piece above
    // it: the tile gets nothing, its count becomes 1 and is passed to the hole, which may now take
    // the piece. A movable piece in the hole then lowers its count by one.
    if (!DropFrom(tile, controller)) OnNotFoundStraightDrop(tile);
    DecreaseDropCount(tile);
    isOwing = isOwing || tile.DropCount() != 0;
    // What the tile is owed is owed by those above it.
    for (Tile* source : tile.GravityRiseDirectionTiles()) {
        if (source->DropCount() != tile.DropCount() && !WallChecker::HasWall(*source, tile) &&
            RectChecker::HasSpace(controller, *source, tile)) {
            source->SetDropCount(tile.DropCount());
        }
    }
}

void PlayGameState::OnNotFoundStraightDrop(Tile& tile) {
    IncreaseDropCount(tile);
}

void PlayGameState::FindDroppableTile(PlayGameController& controller, Tile& tile,
                                      std::vector<Tile*>& dropFromTiles) {
    if (tile.IsLocked() || tile.IsLockedDrop()) return;
    // A hole that pieces pass through takes one only while a tile below it is owed one.
    const bool takesPiece = tile.CanPassThrough() ? tile.DropCount() >= 1 && !tile.CanMove() && !tile.Piece()
                                                  : tile.CanPlacePiece();
    if (!takesPiece) return;
    const std::span<Tile* const> below = tile.GravityDirectionTiles();
    for (Tile* source : tile.GravityRiseDirectionTiles()) {
        if (source->IsLocked() || source->IsLockedDrop()) continue;
        // Where two tiles are above and below each other, a piece could go back and forth for
        // ever.
        if (std::find(below.begin(), below.end(), source) != below.end()) continue;
        if (dropFrame > lastPortalPass && source->EntrancePortal()) continue;
        // A source without a movable piece still counts when it can create one.
        if (!source->CanMove() && !source->HasCreator()) continue;
        if (WallChecker::HasWall(*source, tile) || !RectChecker::HasSpace(controller, *source, tile))
            continue;
        dropFromTiles.push_back(source);
    }
}

bool PlayGameState::DropFrom(Tile& tile, PlayGameController& controller) {
    dropSources.clear();
    FindDroppableTile(controller, tile, dropSources);
    Tile* const source = tile.SelectDropFromTile(dropSources);
    if (source) Drop(*source, tile, controller);
    return source != nullptr;
}

void PlayGameState::Drop(Tile& source, Tile& tile, PlayGameController& controller) {
    stateChanged = isDropping = true;
    Tile* from = &source;
    Tile* to = &tile;
    // Relocate may name other tiles than the two given. The new pair then holds for the entities
    // that follow, the last drop and the locks.
    for (Entity* entity :
         PlayTileExtension::GetOrCreateCanMoveEntities(source, controller, tile, SpawnRule())) {
        if (entity->Has(Trait::Rect)) {
            const RectExtension::Relocation moved = RectExtension::Relocate(*entity, controller, *from, *to);
            from = moved.from ? moved.from : from;
            to = moved.to ? moved.to : to;
        } else {
            from->RemoveEntity(entity);
            to->AddOrUpdateEntity(*entity);
        }
    }
    to->SetLastDropFromTile(*from);
    controller.Start(OnMoveAsync(*to, controller, *from));
}

engine::Task<> PlayGameState::OnMoveAsync(Tile& tile, PlayGameController& controller, Tile& dropFromTile) {
    // The tile stays locked until the reported move ends. A large piece needs a lock on each tile
    // it covers, and the closure keeps them until then.
    const Entity* const rect = tile.GetMovableRect();
    if (!rect)
        return LockWhile(tile, TileLock::Kind::Full, [&] { return controller.OnMove(dropFromTile, tile); });
    std::vector<TileLock> locks;
    for (Tile* covered : RectExtension::GetTiles(*rect->As<IRect>(), controller))
        locks.emplace_back(*covered);
    return Then(controller.OnMove(dropFromTile, tile), [locks = std::move(locks)] {});
}

// -- matching

void PlayGameState::FindMatch(PlayGameController& controller) {
    controller.TakeCheckedTiles(changedTiles);
    // In board order, whatever changed first.
    std::sort(changedTiles.begin(), changedTiles.end(),
              [](const Tile* a, const Tile* b) { return a->Index() < b->Index(); });
    // Tiles that cannot be judged yet leave the list but not for good: their marks bring them back
    // in a later scan and keep the board from counting as stable.
    std::erase_if(changedTiles, [&](Tile* tile) {
        if (IsChecked(controller, *tile)) return false;
        // A locked one gets its mark back with its release.
        if (!tile->IsLocked()) tile->SetChecked(true);
        return true;
    });
    EditorLogger::Log("FindMatch: {}", changedTiles.size());
    int matchedCount = 0;
    // An earlier condition is tried on all tiles before the next, so it has first claim. The match
    // is built anew each time, since interactions may have changed the tiles.
    for (MatchCondition* condition : controller.MatchConditions()) {
        for (Tile* tile : changedTiles) {
            if (tile->DropCount() != 0) continue;
            Pooled<MatchInteraction> match =
                InteractionHelper::CreateMatchData(controller, *tile, MatchOrigin::Scan);
            if (!condition->CanMatch(*match)) continue;
            match->SetMatchCondition(condition);
            // A match with 2 matched tiles adds 3, so two of them in one scan report a cascade of
            // 6.
            matchedCount += static_cast<int>(match->MatchedTiles().size()) + 1;
            ExecuteInteractionInfo(controller, std::move(match));
        }
    }
    if (matchedCount > 0) controller.OnCascade(matchedCount);
}

// Tells whether the tile can be judged now, not whether it carries a mark. It cannot while the
// match is temporary or a tile of it is owed a piece in a running fall.
bool PlayGameState::IsChecked(PlayGameController& controller, Tile& tile) {
    // Where a fall takes no time, no lock tells that a piece is only passing by.
    const auto mayFallOn = [this](const Tile* other) { return isDropping && other->DropCount() != 0; };
    if (tile.IsLocked() || mayFallOn(&tile)) return false;
    const Pooled<MatchInteraction> match =
        InteractionHelper::CreateMatchData(controller, tile, MatchOrigin::Scan);
    return !match->Temporary() && std::ranges::none_of(match->MatchedTiles(), mayFallOn);
}

// The marks must be taken all the same; left in place they would keep the board from ever being
// stable.
void SameMatchPlayGameState::FindMatch(PlayGameController& controller) {
    // A group is cleared only by a tap.
    controller.TakeCheckedTiles(changedTiles);
}

void SameMatchPlayGameState::ExecuteInteractionInfos(PlayGameController& controller,
                                                     Interactions interactions) {
    // A tap that made nothing has changed no group.
    if (interactions.empty()) return;
    PlayGameState::ExecuteInteractionInfos(controller, std::move(interactions));
    SameMatchTraverseUtility::RefreshColorGroups(controller);
}

// -- DROP

void DropGameState::OnEnterState(PlayGameController&, StateParam) {
    Initialize();
}

// Runs before the state below is restored, so its next scan finds the tiles that changed during
// the fall.
void DropGameState::OnLeaveState(PlayGameController&) {
    for (Tile* tile : unsearchedTiles)
        tile->SetChecked(true);
    unsearchedTiles.Clear();
}

void DropGameState::Update(PlayGameController& controller) {
    if (IsBoardStable(controller)) {
        controller.PopState();
        return;
    }
    // Marks are taken after each fall, as the board is not stable while there are any, and
    // remembered for OnLeaveState.
    FindDroppableTiles(controller);
    controller.TakeCheckedTiles(changedTiles);
    for (Tile* tile : changedTiles)
        unsearchedTiles.Add(*tile);
}

}  // namespace board
