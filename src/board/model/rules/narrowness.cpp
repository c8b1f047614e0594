/*
 * Measures how much of the missions is left and turns it into a fraction of the whole. For each
 * mission the calculator asks its strategies in order, takes the first answer and adds it to the
 * total. The total taken in the constructor is the yardstick for a lost level; a won level is
 * measured by its moves instead. Strategies keep no state, so two shared constant objects serve
 * all calculators.
 */
#include "board/model/rules/narrowness.h"

#include "board/model/controller/play_game_controller.h"

#include <algorithm>

namespace board {
namespace {

// Treasures count by the rows that they still have to fall.
class TreasurePieceNarrownessCalculationStrategy final : public INarrownessCalculationStrategy {
public:
    std::optional<int> TryCalculateMissionScore(const Mission& mission,
                                                const PlayGameController& controller) const override {
        const Entity* const kind = mission.MissionEntity();
        if (!kind || kind->Index() != EntityIndex::TREASURE_PIECE) return std::nullopt;
        int score = 0;
        int onBoard = 0;
        for (const Tile* tile : controller.Tiles()) {
            if (!tile->HasEntity(EntityIndex::TREASURE_PIECE)) continue;
            // A treasure in row 0 still counts 1. With height 9, three left to collect and
            // treasures at rows 4 and 0, the score is 5 + 1 for those two and 9 for the one to
            // come, 15 in all.
            score += tile->Y() + 1;
            ++onBoard;
        }
        // The board may hold more treasures than the mission still needs; the difference must not
        // lower the score.
        const int toCome = std::max(0, mission.GetRemainCount(controller) - onBoard);
        return score + toCome * controller.Height();
    }
};

// Knows every mission: what breaks bit by bit counts by its durability, everything else by its number.
class DefaultNarrownessCalculationStrategy final : public INarrownessCalculationStrategy {
public:
    std::optional<int> TryCalculateMissionScore(const Mission& mission,
                                                const PlayGameController& controller) const override {
        const Entity* const kind = mission.MissionEntity();
        // These count each hit by themselves.
        const bool countsHits = mission.Index() == MissionIndex::HIT_ENTITY ||
                                mission.Index() == MissionIndex::ELIMINATE_DURABILITY_ENTITY;
        if (!kind || !kind->Has(Trait::Durability) || countsHits) return mission.GetRemainCount(controller);
        // For these kinds the remaining number would hide partial progress: an entity hit once but
        // not yet destroyed leaves it unchanged, while its durability has dropped.
        return CalculateDestroyDurabilityEntityMissionScore(*kind, mission.GetRemainCount(controller),
                                                            controller);
    }

private:
    static int CalculateDestroyDurabilityEntityMissionScore(const Entity& kind, int remainCount,
                                                            const PlayGameController& controller) {
        int durability = 0;
        int onBoard = 0;
        for (const Tile* tile : controller.Tiles()) {
            const Entity* const entity = tile->GetEntity(kind.Index());
            if (!entity) continue;
            // An entity that covers several tiles counts on its origin.
            if (const IRect* const rect = entity->As<IRect>(); rect && !tile->IsRootInRect(*rect)) continue;
            if (const IDurability* const durable = entity->As<IDurability>())
                durability += durable->Durability();
            ++onBoard;
        }
        // Enough stand on the board, so nothing is added for later ones. The sum covers all that
        // stand there, even beyond the number needed.
        if (remainCount <= onBoard) return durability;

        // The missing ones are valued by the template that a creator would spawn. If no creator
        // makes this kind, just the board counts.
        const auto& created = controller.Initializer().CreatorEntities();
        const auto found = std::ranges::find_if(
            created, [&](const CreatorDetail& detail) { return detail.entity->CompareTo(&kind) == 0; });
        if (found == created.end()) return durability;
        const IDurability* const durable = std::as_const(*found->entity).As<IDurability>();
        // With 3 left, one on the board at durability 2 and a template of durability 3, the score
        // is 2 + 3 * 2 = 8.
        return durability + (durable ? durable->Durability() * (remainCount - onBoard) : 0);
    }
};

const TreasurePieceNarrownessCalculationStrategy treasureStrategy;
const DefaultNarrownessCalculationStrategy defaultStrategy;

}  // namespace

NarrownessCalculator::NarrownessCalculator(const PlayGameController& controller,
                                           std::vector<const INarrownessCalculationStrategy*> gameStrategies)
    : controller(controller), strategies(std::move(gameStrategies)) {
    strategies.push_back(&treasureStrategy);
    // Must stay last: it answers for every mission, so a strategy behind it would never be asked.
    strategies.push_back(&defaultStrategy);
    // Needs the complete list of strategies, and the missions as they stand before play.
    initialMissionScore = CalculateMissionScore();
}

int NarrownessCalculator::CalculateMissionScore() const {
    int total = 0;
    for (const Mission* mission : controller.Missions()) {
        if (!mission) continue;
        for (const INarrownessCalculationStrategy* strategy : strategies) {
            const std::optional<int> score = strategy->TryCalculateMissionScore(*mission, controller);
            // A score of 0 is an answer too and ends the search; just an empty result passes the
            // mission on.
            if (!score) continue;
            total += *score;
            break;
        }
    }
    return total;
}

// Won with 5 of 20 moves left gives 1 - 5/20 = 0.75; lost with 3 of 30 points left gives 0.9. The
// result falls below 0 if more is left than there was at the start. A whole of 0 gives 0 and
// avoids the division.
float NarrownessCalculator::CalculateNarrowness(bool isWin, int remainMove) const {
    const int left = isWin ? remainMove : CalculateMissionScore();
    const int whole = isWin ? controller.InitialAllowedMove() : initialMissionScore;
    return whole == 0 ? 0 : 1 - static_cast<float>(left) / static_cast<float>(whole);
}

}  // namespace board
