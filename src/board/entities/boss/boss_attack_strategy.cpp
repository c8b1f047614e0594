/*
 * Decides what a boss throws and how many pieces of it. CalculateTotalThrowCount sets a budget for
 * all bosses of the turn, and each CreateThrowAbility then draws from it, so the order of the
 * bosses decides who goes short. The thrown entity comes from the initializer's list, by the index
 * in the boss setting.
 */
#include "board/entities/boss/boss_attack_strategy.h"

#include "board/abilities/placing/spread_piece_abilities.h"
#include "board/entities/boss/boss_piece.h"
#include "board/entities/special_pieces.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace board {
namespace {

// Counts tiles, not pieces: a tile that has the kind both on it and hidden counts once.
int CountTilesWithHidden(const GameController& controller, EntityIndex kind) {
    return static_cast<int>(std::ranges::count_if(controller.Tiles(), [&](const Tile* tile) {
        return tile->HasEntity(kind) || std::ranges::count(tile->HiddenEntities(), kind, &Entity::Index) > 0;
    }));
}

// Only missions to destroy or hit exactly this entity limit the throws; the first one found
// decides.
const Mission* FindMissionToClear(const GameController& controller, const Entity& entity) {
    for (const Mission* mission : controller.Missions()) {
        if (!mission || entity.CompareTo(mission->MissionEntity()) != 0) continue;
        if (mission->Index() == MissionIndex::DESTROY_ENTITY ||
            mission->Index() == MissionIndex::HIT_ENTITY) {
            return mission;
        }
    }
    return nullptr;
}

}  // namespace

void BossAttackStrategy::ValidateData(const PlayGameController& controller) {
    const std::vector<CreatorDetail>& details = controller.Initializer().BossAttackEntities();
    if (details.empty()) throw std::logic_error("Initializer.BossAttackEntities == null");
    const int index = GetBossSetting(controller).Boss().attackEntityIndex;
    if (index < 0 || index >= std::ssize(details)) {
        throw std::out_of_range(fmt::format("attackEntityIndex={}, Initializer.BossAttackEntities.Count={}",
                                            index, details.size()));
    }
}

const Entity& BossAttackStrategy::GetAttackEntity(const PlayGameController& controller) {
    ValidateData(controller);
    const auto index = static_cast<size_t>(GetBossSetting(controller).Boss().attackEntityIndex);
    // ValidateData has just thrown on an empty list or an index out of range, so the access needs
    // no check.
    return *controller.Initializer().BossAttackEntities()[index].entity;
}

void BossAttackStrategy::CalculateTotalThrowCount(PlayGameController& controller,
                                                  std::span<BossPiece* const> bosses) {
    const Entity& thrown = GetAttackEntity(controller);
    const BossGlobalSettingParameter& setting = GetBossSetting(controller).Boss();
    int mostOnScreen = setting.maxAttackEntityOnScreen;
    if (const Mission* const mission = FindMissionToClear(controller, thrown)) {
        mostOnScreen = std::min(mostOnScreen, mission->GetRemainCount(controller));
    }
    // Two bosses with 3 tiles each want 6. If 10 may be on screen, the mission still needs 8 and 5
    // are there already, the budget is min(6, 8 - 5) = 3: the first boss throws 3, the second
    // none. With more on the board than allowed it goes below zero, which later reads as nothing
    // to throw.
    const int64_t wanted = std::max(setting.abilityTargetTileCount, 0) * std::ssize(bosses);
    remainThrowCountInThisTurn = static_cast<int>(
        std::min<int64_t>(wanted, mostOnScreen - CountTilesWithHidden(controller, thrown.Index())));
}

Ability* BossAttackStrategy::CreateThrowAbility(PlayGameController& controller, BossPiece&) {
    // All pieces of one throw are alike.
    Entity& thrown = *GetAttackEntity(controller).Clone(controller.Arena());
    // Colour and direction are set on the clone, so the initializer's entity keeps its RANDOM for
    // the next throw. This happens before the budget is checked, so moving that check up would
    // change which random draws are made.
    IColor* const colored = thrown.As<IColor>();
    if (colored && colored->Color() == ColorIndex::RANDOM)
        colored->SetColor(controller.CalculateRandomColor());
    if (LinePiece* const line = thrown.As<LinePiece>()) {
        line->SetLineDirection(LinePiece::CalculateRandomLineDirection(controller, line->LineDirection()));
    }
    if (remainThrowCountInThisTurn < 1) return nullptr;
    const int count =
        std::min(remainThrowCountInThisTurn, GetBossSetting(controller).Boss().abilityTargetTileCount);
    // Taken off when the ability is made, not when it runs, so the next boss already sees the
    // smaller budget.
    remainThrowCountInThisTurn -= count;
    return controller.Arena().Make<SpreadPieceNearbyAbility>(count, thrown, std::span<Tile* const>(), 0);
}

}  // namespace board
