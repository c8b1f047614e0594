/*
 * Builds, scores and runs the match around one selected tile. CreateDefault takes a pooled object
 * and sets its tiles, then a rule is chosen and fills the group with what it takes. PreExecute,
 * Execute and PostExecute then work on that same group, so the tiles and the rule must be settled
 * before the first of them.
 */
#include "board/model/rules/match_interaction.h"

#include "board/abilities/match_ability.h"
#include "board/level/model/entity_score_manager.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/interaction_helper.h"
#include "board/model/rules/interaction_pools.h"
#include "board/model/rules/match_condition.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {

Pooled<MatchInteraction> MatchInteraction::CreateDefault(PlayGameController& controller, MatchOrigin origin,
                                                         std::span<Tile* const> tiles) {
    Pooled<MatchInteraction> match = controller.Pools().matches.Get();
    match->origin = origin;
    match->SetTiles(tiles);
    return match;
}

// The first tile becomes the selected one and its piece is remembered as it stands now. The group
// starts with that tile alone, so a match that no rule accepts still has one tile to lock and
// unlock.
void MatchInteraction::SetTiles(std::span<Tile* const> tiles) {
    if (tiles.empty()) return;
    selectedTile = tiles.front();
    selectedPiece = selectedTile->Piece();
    SetInputTiles(tiles);
    group.assign(1, selectedTile);
    matchedCount = 0;
}

// The order of the controller's rules decides, since the first that accepts wins. If none does,
// the match keeps the state that SetTiles gave it.
void MatchInteraction::ApplyMatchCondition(PlayGameController& controller) {
    const auto& conditions = controller.MatchConditions();
    const auto accepting = std::ranges::find_if(
        conditions, [this](const board::MatchCondition* condition) { return condition->CanMatch(*this); });
    if (accepting != conditions.end()) SetMatchCondition(*accepting);
}

// The count is taken before the selected tile is appended, which lets MatchedTiles return the
// front of the group without it. If a rule adds three tiles, matchedCount is 3 and the group holds
// 4. A null rule leaves just the selected tile.
void MatchInteraction::SetMatchCondition(const board::MatchCondition* condition) {
    matchCondition = condition;
    group.clear();
    if (condition) condition->GetMatchedTiles(*this, group);
    matchedCount = group.size();
    group.push_back(selectedTile);
    const TileSet* const connected = selectedTile ? selectedTile->CachedColorConnectedTiles() : nullptr;
    connectedCount = connected ? static_cast<int>(connected->size()) : 0;
}

bool MatchInteraction::CanInfectSpread() const {
    return addSpread || std::ranges::any_of(group, [](const Tile* tile) { return tile->CanInfectSpread(); });
}

// Each tile is the selected one once, so the result holds none, one or two matches.
std::vector<Pooled<MatchInteraction>> MatchInteraction::Generate(PlayGameController& controller, Tile& a,
                                                                 Tile& b) {
    std::vector<Pooled<MatchInteraction>> matches;
    for (const std::array<Tile*, 2>& tiles : {std::array{&a, &b}, std::array{&b, &a}}) {
        auto match = InteractionHelper::CreateMatchData(controller, *tiles[0], MatchOrigin::Input);
        // Replaces the input of the single tile with the whole swap, selected tile first, so that
        // the direction of the swap can be read from it.
        match->SetInputTiles(tiles);
        if (match->MatchCondition()) matches.push_back(std::move(match));
    }
    return matches;
}

// Swaps for the length of the search and swaps back before returning. Nothing may wait or return
// in between, or the board would stay changed.
std::vector<Pooled<MatchInteraction>> MatchInteraction::GenerateBySwap(PlayGameController& controller,
                                                                       Tile& a, Tile& b) {
    InteractionHelper::SwapMovableEntity(a, b);
    auto matches = Generate(controller, a, b);
    InteractionHelper::SwapMovableEntity(a, b);
    return matches;
}

// A rule with hint priority 10 that takes 4 tiles besides the selected one ranks 14.
int MatchInteraction::Priority() const {
    return matchCondition ? matchCondition->GetHintPriority(*this) + static_cast<int>(matchedCount) : 0;
}

void MatchInteraction::PreExecute(PlayGameController&) {
    for (Tile* tile : group)
        tile->Lock();
}

// The view and the score come first, at the moment of the call, because the score is read from the
// pieces on the tiles before the ability starts. The selected tile must be set.
engine::Task<> MatchInteraction::Execute(PlayGameController& controller, int combo) {
    if (IPlayGameView* const view = controller.View()) view->OnMatch(*selectedTile, MatchedTiles());
    CalculateScore(controller, combo);
    return controller.Arena().Make<MatchAbility>(*this)->Run(controller, {});
}

// Undoes the locks of PreExecute tile by tile, so the group must not change between the two.
void MatchInteraction::PostExecute(PlayGameController&) {
    for (Tile* tile : group)
        tile->Unlock();
}

void MatchInteraction::CalculateScore(PlayGameController& controller, int combo) {
    const EntityScoreManager& scores = controller.Initializer().EntityScores();
    int destroyedScore = 0;
    for (const Tile* tile : group) {
        Entity* const piece = tile->Piece();
        // A piece that an earlier match has counted may still be on its way out.
        if (!piece || piece->DidCalculatedScore()) continue;
        // In a group of 4 with one piece already counted, three destroy scores are added here, yet
        // the size passed on below is still 4.
        destroyedScore += scores.GetDestroyScore(piece->Index());
        piece->SetDidCalculatedScore(true);
    }
    controller.AddMatchScore(static_cast<int>(group.size()), combo, destroyedScore, group, selectedPiece);
}

std::string MatchInteraction::ToString() const {
    return fmt::format("(MatchConditionData: {}, tile: {}, {})",
                       matchCondition ? typeid(*matchCondition).name() : "",
                       selectedTile ? selectedTile->ToString() : "", fmt::ptr(this));
}

// Clears what the last use left in the pooled object. The origin is not reset here, as
// CreateDefault sets it right after.
void MatchInteraction::OnPrepared() {
    matchCondition = nullptr;
    temporary = false;
    addSpread = false;
    selectedTile = nullptr;
    selectedPiece = nullptr;
    inputTiles.clear();
    group.clear();
    matchedCount = 0;
    connectedCount = 0;
    for (std::vector<Tile*>& run : runs)
        run.clear();
}

}  // namespace board
