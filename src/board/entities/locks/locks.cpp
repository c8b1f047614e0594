/*
 * Builds the locks that lie over a piece, which differ mainly in the rules that their constructors
 * answer. FixedChangeableLock also remembers a piece, and must be given its tile through one of
 * its two creation calls before its answers can follow that piece. Its hits pass the piece's own
 * test first and then wear down the lock.
 */
#include "board/entities/locks/locks.h"

#include "board/model/controller/board_copy.h"
#include "board/model/grid/tile.h"

#include <fmt/format.h>

namespace board {

BlockerLock::BlockerLock(int durability) : EntityKind(EntityIndex::BLOCKER_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMove, Rule::PreventMatch, Rule::PreventShuffle, Rule::PreventSpread}, true);
    SetSplashes(Splashes::MatchAndRainbow);
}

PassableBlockerLock::PassableBlockerLock(int durability)
    : EntityKind(EntityIndex::PASSABLE_BLOCKER_LOCK, durability) {
    Answer(Rule::CanMove, false);
    // PreventSwap stands here in place of BlockerLock's PreventMove, so pieces can still fall
    // through but not be swapped.
    Answer({Rule::PreventSwap, Rule::PreventMatch, Rule::PreventShuffle, Rule::PreventSpread}, true);
    SetSplashes(Splashes::MatchAndRainbow);
}

void PassableBlockerLock::SetDurability(int durability) {
    // With a DurabilityMax of 1, a 3 is stored as 1 and a -1 as 0.
    EntityKind::SetDurability(std::clamp(durability, 0, DurabilityMax()));
}

FixedMatchLock::FixedMatchLock(int durability) : EntityKind(EntityIndex::FIXED_MATCH_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMove, Rule::PreventSwap, Rule::PreventSplashHit, Rule::PreventShuffle,
            Rule::PreventSpread},
           true);
}

UnmovableMatchLock::UnmovableMatchLock(int durability)
    : EntityKind(EntityIndex::UNMOVABLE_MATCH_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMove, Rule::PreventSwap, Rule::CanMatch}, true);
    SetSplashes(Splashes::MatchAndRainbow);
}

std::string UnmovableMatchLock::ToString() const {
    return fmt::format("(UnmovableMatchLock: {})", Durability());
}

MovableMatchLock::MovableMatchLock(int durability) : EntityKind(EntityIndex::MOVABLE_MATCH_LOCK, durability) {
    Answer({Rule::PreventSwap, Rule::PreventSplashHit, Rule::PreventShuffle, Rule::PreventSpread}, true);
}

std::string MovableMatchLock::ToString() const {
    return fmt::format("(MovableMatchLock: {})", Durability());
}

PassThroughMatchLock::PassThroughMatchLock(int durability)
    : EntityKind(EntityIndex::PASS_THROUGH_MATCH_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventSwap, Rule::PreventSplashHit, Rule::PreventSpread}, true);
}

HitResult PassThroughMatchLock::CheckHit(const IncomingHit&) {
    return Wear();
}

FixedChangeableLock::FixedChangeableLock(int durability)
    : EntityKind(EntityIndex::FIXED_CHANGEABLE_LOCK, durability) {
    Answer(Rule::CanMove, false);
    Answer({Rule::PreventMove, Rule::PreventSwap, Rule::PreventShuffle, Rule::PreventSpread}, true);
    // These two answers are left to AnswerNow, since they depend on the piece under the lock.
    AnswerByState({Rule::CanMatch, Rule::PreventSplashHit});
}

bool FixedChangeableLock::AnswerNow(Rule rule) const {
    // Without a piece, CanMatch gets false and PreventSplashHit true, so a lock over nothing
    // neither matches nor takes splashes.
    return lockedPiece ? lockedPiece->Answers(rule) : rule == Rule::PreventSplashHit;
}

HitResult FixedChangeableLock::SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*,
                                         Tile& parentTile, board::Ability* hitAbility) {
    // The piece judges the hit type, but the lock takes the wear.
    if (!lockedPiece || !lockedPiece->CanSplashHitByHitType(hitType)) return HitResult::NONE;
    return CheckHit({controller, parentTile, hitType, hitAbility});
}

void FixedChangeableLock::OnCreateInGameOnTile(PlayGameController&, Tile& tile) {
    lockedPiece = tile.Piece();
}

void FixedChangeableLock::InitializeAfterCreateEntityInGame(PlayGameController&, Tile& tile) {
    lockedPiece = tile.Piece();
}

void FixedChangeableLock::MoveToCopy(BoardCopy& copy) {
    // The pointer still refers to the piece on the source board. It has to be exchanged for that
    // piece's counterpart, or the copy would answer by a piece of another board.
    lockedPiece = copy.Of(lockedPiece);
}

}  // namespace board
