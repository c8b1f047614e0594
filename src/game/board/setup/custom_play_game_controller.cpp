/*
 * Runs one play by adding work around the base controller's steps: loading, continuing, ending,
 * creating and destroying. Destroyed pieces go to the event counter, or to the bonus coins while
 * the bonus state is on. Input locks are counted, and the first also closes the holes in the board
 * until the last is released. Tiles whose colour groups have gone stale are only noted at first
 * and then refreshed together. A win that was not forced makes the bonus time due, and starting it
 * uses that up.
 */
#include "game/board/setup/custom_play_game_controller.h"

#include "game/board/boosters/booster_steps.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/continue_game_event.h"
#include "game/board/states/custom_after_play_game_state.h"

#include <algorithm>

namespace game {

// Goes one step out: the members of each tile's cached group are added, but the groups of those
// members are not followed. A tile without a cached group adds only itself.
static board::TileSet WithTheirGroups(std::span<board::Tile* const> tiles) {
    board::TileSet all;
    for (board::Tile* tile : tiles) {
        all.Add(*tile);
        if (const board::TileSet* const group = tile->CachedColorConnectedTiles()) {
            for (board::Tile* member : *group)
                all.Add(*member);
        }
    }
    return all;
}

CustomPlayGameController::CustomPlayGameController(std::shared_ptr<const board::IGameInitializer> initializer,
                                                   Options options, int levelIndex)
    : PlayGameController(std::move(initializer), options),
      levelIndex(levelIndex),
      lineDirections(levelIndex) {}

// What is not listed starts afresh in a copy: no input locks, no pauses, no shuffles counted, and
// a counter and coins bound to the copy. Cubes still flying in the original count as landed here,
// because no flight will report their landing to the copy.
CustomPlayGameController::CustomPlayGameController(const CustomPlayGameController& other)
    : PlayGameController(other),
      levelIndex(other.levelIndex),
      lineDirections(other.lineDirections),
      hasLandedCubes(other.IsCollecting()),
      isBonusTimeDue(other.isBonusTimeDue) {}

// The body runs while the members still exist, so a lock released here can still reach inputLocks
// and lockedHoles. In the base destructor it would be too late.
CustomPlayGameController::~CustomPlayGameController() {
    // Tasks and steps hold locks of this object.
    DestroySelf();
}

std::unique_ptr<board::PlayGameController> CustomPlayGameController::Clone() const {
    // Written with new because the copy constructor is protected, which std::make_unique could not
    // call.
    return std::unique_ptr<PlayGameController>(new CustomPlayGameController(*this));
}

void CustomPlayGameController::OnLoadCompleted() {
    // The board is seen before the play starts, and cubes show what their group would leave.
    FindColorGroups();
    // The index counts from 0, so the first level passes 1.
    eventCounter.HandOutTreats(levelIndex + 1);
    PlayGameController::OnLoadCompleted();
}

void CustomPlayGameController::ContinueGame(int moveToAddCount) {
    // First, for a board that cannot be played on is lost again within the call.
    for (IContinueGameEvent& subscriber : SubjectManager().GetSubject<IContinueGameEvent>())
        subscriber.OnContinueGame(moveToAddCount);
    PlayGameController::ContinueGame(moveToAddCount);
}

void CustomPlayGameController::OnGameEnd(bool isWin, bool isForced) {
    // Set before the base call, so that whatever this call sets off already finds the right
    // answer.
    isBonusTimeDue = isWin && !isForced;
    PlayGameController::OnGameEnd(isWin, isForced);
}

// Only the first lock walks the tiles. With two holders the count goes 1, 2, 1, 0, and the holes
// stay closed until the 0.
void CustomPlayGameController::LockInput() {
    if (++inputLocks > 1) return;
    for (board::Tile* tile : Tiles()) {
        // Creator tiles can be invisible too, as in the default level, so being hidden alone does
        // not make a tile a hole.
        if (!tile->Visible() && !tile->HasCreator()) {
            lockedHoles.emplace_back(*tile, board::TileLock::Kind::Drop);
        }
    }
}

// Each call must answer one LockInput, since the holes are released only when the count comes down
// to exactly 0.
void CustomPlayGameController::UnlockInput() {
    if (--inputLocks == 0) lockedHoles.clear();
}

void CustomPlayGameController::AddStartBooster(BoosterIndex index) {
    CustomAfterPlayGameState::Of(*this).Step<CustomCheckBoosterStep>().AddBooster(*this, index);
}

void CustomPlayGameController::AddPicnicBasketBooster(BoosterIndex index) {
    CustomAfterPlayGameState::Of(*this).Step<CustomCheckPicnicBasketStep>().AddBooster(*this, index);
}

// The effects are all started before the wait, so they run side by side. The spans only view the
// caller's arrays and are passed on without a copy: keep the arrays until the task ends.
engine::Task<> CustomPlayGameController::CreatePicnicBasketBooster(
    std::span<board::Tile* const> end, std::span<board::Entity* const> createdEntity) {
    std::vector<engine::Task<>> effects;
    for (IEventEffects& subscriber : SubjectManager().GetSubject<IEventEffects>())
        effects.push_back(subscriber.CreatePicnicBasketEffect(end, createdEntity));
    co_await engine::WaitAll(std::move(effects));
}

void CustomPlayGameController::RefreshColorGroups() {
    // A tile may have left its group since; finding the groups again changes them all.
    const board::TileSet affected = WithTheirGroups(staleColorGroups);
    staleColorGroups.clear();
    // Two passes, because in a single one the clearing of a later tile could drop a group that an
    // earlier search had just found.
    for (board::Tile* tile : affected)
        tile->ClearCachedColorConnectedTiles();
    for (board::Tile* tile : affected)
        tile->FindColorConnectedTiles(false);
    if (!View()) return;

    // Those that a landed cube has joined look different, too.
    for (board::Tile* tile : WithTheirGroups(affected))
        View()->OnUpdateEntity(*tile, tile->Piece());
}

board::Entity* CustomPlayGameController::CreateEntity(board::EntityIndex index) {
    board::Entity* const entity = PlayGameController::CreateEntity(index);
    if (entity && index == board::EntityIndex::NORMAL_PIECE) entity->OnCreateInGame(*this);
    return entity;
}

void CustomPlayGameController::SendCreateEntity(board::Tile& tile, board::Entity& entity, bool isLoading,
                                                bool ignoreMission) {
    if (!isLoading) eventCounter.CountCreated(tile, entity);
    PlayGameController::SendCreateEntity(tile, entity, isLoading, ignoreMission);
}

// Not a coroutine itself: the counting is done during the call, and only the base's task is left
// to wait for. In the bonus state the ignore flags are not consulted, so coins are counted even
// for a piece that missions ignore.
engine::Task<> CustomPlayGameController::SendDestroyEntity(board::Tile& tile, board::Entity& entity,
                                                           board::Ignored ignored, board::HitType hitType) {
    if (GetCurrentStateIndex() == board::GameStateIndex::BONUS) {
        bonusCoins.OnDestroyPiece(tile, entity);
    } else if (!ignored.Has(board::Ignore::Mission)) {
        eventCounter.CountDestroyed(tile, entity);
    }
    return PlayGameController::SendDestroyEntity(tile, entity, ignored, hitType);
}

// Acts only in the success state. The flag is cleared before the state is pushed, so a second call
// returns at once.
void CustomPlayGameController::StartBonusTime() {
    if (!isBonusTimeDue || GetCurrentStateIndex() != board::GameStateIndex::SUCCESS) return;
    isBonusTimeDue = false;
    bonusCoins.Begin();
    PushState(board::GameStateIndex::BONUS);
}

void CustomPlayGameController::StopBonusTime() {
    // Does nothing if the bonus time has already begun. If it is still due, it starts here, so
    // that leaving early takes the same way through the bonus state as skipping.
    StartBonusTime();
    // While the last coins fly the bonus time is over already, and paid.
    if (GetCurrentStateIndex() == board::GameStateIndex::BONUS) PopState();
    DestroySelf();
}

void CustomPlayGameController::OnStartBonusTimeHitBooster() {
    for (IBonusTimeEvent& subscriber : SubjectManager().GetSubject<IBonusTimeEvent>())
        subscriber.OnStartBonusTimeHitBooster();
}

void CustomPlayGameController::OnEndBonusTime() {
    SetAllowedMove(0);
    bonusCoins.End();
}

// Five pieces at combo 2 give 5 * 2 * 2 * 5 = 100. Three pieces give 0 at whatever combo, because
// of the factor matchedCount - 3.
int CustomPlayGameController::CalculateMatchScore(int matchedCount, int combo) const {
    return matchedCount * combo * (matchedCount - 3) * 5;
}

}  // namespace game
