/*
 * Runs one boss turn: attacks first, then the planning of all jumps, then the jumps themselves.
 * Planning already changes the board, since each boss that will jump is lifted off its tiles and
 * given its new pivot before the next one looks for room. The turn counter in the step and the
 * turns remembered in each boss together decide who is due, so the two must stay in step.
 */
#include "board/entities/boss/check_boss_step.h"

#include "board/abilities/rearranging/jump_move_ability.h"
#include "board/entities/boss/boss_piece.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/then.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

namespace board {
namespace {

// Either the setting asks for bosses regardless of missions, or some mission is about an entity
// with the boss trait. Without a setting only the missions count.
bool AreNewBossesWanted(const PlayGameController& controller) {
    const auto* const setting = controller.GetGlobalSetting<BossGlobalSetting>(GlobalSettingIndex::BOSS);
    return (setting && setting->Boss().spawnEvenIfNotInMission) ||
           std::ranges::any_of(controller.Missions(), [](const Mission* mission) {
               return mission && mission->MissionEntity() && mission->MissionEntity()->Has(Trait::Boss);
           });
}

SpawnPieceGlobalSetting* FindBossSpawnSetting(const PlayGameController& controller) {
    const auto& templates = controller.Initializer().EntityTemplates();
    const auto boss = templates.find(EntityIndex::BOSS_PIECE);
    return boss == templates.end() ? nullptr : controller.GetSpawnPieceGlobalSetting(*boss->second);
}

// So that the bosses that move after it keep out of its new lane.
void Aim(BossPiece& boss, const JumpMoveData& jump) {
    RectExtension::SetPivot(boss, *jump.toTile);
    if (jump.IsOutAndIn()) boss.SetDirection(jump.newMoveDirection);
}

}  // namespace

engine::Task<StepResult> CheckBossStep::Activate(PlayGameController& controller, bool timePaused) {
    // Leaving here does not advance the turn counter, so the bosses' waiting times stand still as
    // well.
    if (timePaused || controller.Initializer().BossAttackEntities().empty() ||
        controller.IsMissionCompleted()) {
        co_return StepResult::FINISHED;
    }
    engine::Task<> attacks = Attack(controller);
    // Awaiting a failed task would carry its error into this coroutine and end it before the
    // jumps.
    if (attacks.Error()) {
        // Bosses that have nothing to throw still move.
        controller.Start(std::move(attacks));
    } else {
        co_await attacks;
    }
    // Move notes the current turn in each jumping boss before it returns its task. The counter may
    // therefore go up only after the call, but need not wait for the jumps to end.
    engine::Task<> jumps = Move(controller, PlanJumps(controller));
    ++currentTurn;
    co_await jumps;
    co_return StepResult::FINISHED;
}

bool CheckBossStep::IsValidForStep(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::BOSS_PIECE);
}

void CheckBossStep::TakeOver(const AfterMatchStep& other) {
    const auto& theirs = static_cast<const CheckBossStep&>(other);
    // The bosses remember turns of this counter. If it began again at 1, a boss that last moved on
    // turn 7 would give 1 - 7 = -6 and stay put until the count caught up.
    currentTurn = theirs.currentTurn;
    bossesMet = theirs.bossesMet;
}

CheckBossStep::Bosses CheckBossStep::FindBosses(const PlayGameController& controller) {
    Bosses bosses;
    for (const Tile* tile : controller.Tiles()) {
        BossPiece* const boss = tile->Entities().Has(Trait::Boss) ? tile->GetEntity<BossPiece>() : nullptr;
        // One that is breaking gives its tiles back where it stands.
        if (!boss || !boss->IsRootTile(*tile) || boss->MatchState() != MatchState::READY) continue;
        // Numbers are given once, in tile order at the first meeting, and kept from then on, so a
        // boss that has jumped elsewhere keeps its place in the sort below.
        if (boss->History().order == 0) boss->History().order = ++bossesMet;
        bosses.push_back(boss);
    }
    std::ranges::sort(bosses, {}, [](const BossPiece* boss) { return boss->History().order; });
    return bosses;
}

engine::Task<> CheckBossStep::Attack(PlayGameController& controller) {
    const Bosses bosses = FindBosses(controller);
    // Comes before the setting is fetched, since that throws when there is none.
    if (bosses.empty()) co_return;
    // Receives all the bosses found, due or not, before the first attack is created.
    attackStrategy->CalculateTotalThrowCount(controller, bosses);
    const int interval = GetBossSetting(controller).Boss().abilityInterval;
    TaskGroup attacks;
    for (BossPiece* boss : bosses) {
        // With an interval of 2 and no attack yet, turns 1 and 2 are skipped and turn 3 attacks (3
        // - 0 > 2). The next attack falls on turn 6, so the period is the interval plus one.
        if (currentTurn - boss->History().lastAttackTurn <= interval) continue;
        // Noted before the strategy is asked, so a boss that gets no ability still waits out the
        // interval.
        boss->History().lastAttackTurn = currentTurn;
        if (Ability* const attack = attackStrategy->CreateAbilityOnBeforeJump(controller, *boss)) {
            attacks.Add(attack->Run(controller, controller.GetTile(boss->X(), boss->Y())->AsSpan()));
        }
    }
    co_await attacks.End();
}

std::vector<JumpMoveData> CheckBossStep::PlanJumps(PlayGameController& controller) {
    std::vector<JumpMoveData> moveDatas;
    Bosses bosses = FindBosses(controller);
    // The newcomer is planned first and joins the list, so the others choose their jumps with it
    // in view.
    if (const std::optional<JumpMoveData> entry = Spawn(controller, bosses)) moveDatas.push_back(*entry);
    for (BossPiece* boss : bosses) {
        if (const std::optional<JumpMoveData> jump = CheckMove(controller, *boss, bosses)) {
            moveDatas.push_back(*jump);
        }
    }
    return moveDatas;
}

std::optional<JumpMoveData> CheckBossStep::Spawn(PlayGameController& controller, Bosses& bosses) {
    if (!AreNewBossesWanted(controller)) return std::nullopt;
    SpawnPieceGlobalSetting* const spawnSetting = FindBossSpawnSetting(controller);
    if (!spawnSetting)
        foundation::Debugger::Error("The level wants bosses, but has no spawn setting for them");
    if (!spawnSetting || !spawnSetting->CanSpawn(controller)) return std::nullopt;

    BossPiece& boss = *spawnSetting->CreatorEntity()->Clone(controller.Arena())->As<BossPiece>();
    boss.OnCreateInGame(controller);
    const std::optional<JumpMoveData> entry = moveStrategy->CreateMoveData(controller, boss, bosses);
    // Without a way in, the clone is left unused, and neither a spawn nor an order number is spent
    // on it.
    if (!entry) return std::nullopt;
    Aim(boss, *entry);
    spawnSetting->AddSpawnCount();
    boss.History().order = ++bossesMet;
    bosses.push_back(&boss);
    return entry;
}

std::optional<JumpMoveData> CheckBossStep::CheckMove(PlayGameController& controller, BossPiece& boss,
                                                     const Bosses& bosses) {
    // A newcomer is in the list too, but its entry is already planned. Clearing the mark here
    // skips it this once.
    if (std::exchange(boss.History().justCreated, false)) return std::nullopt;
    if (currentTurn - boss.History().lastMoveTurn <= GetBossSetting(controller).Boss().moveInterval) {
        return std::nullopt;
    }
    // The boss is taken off its own tiles so that it does not stand in the way of its own search.
    // The list is made before Aim changes the pivot, and puts the boss back when no jump is found.
    const std::vector<Tile*> tiles = RectExtension::GetTiles(boss, controller);
    for (Tile* tile : tiles)
        tile->RemoveEntity(&boss);
    const std::optional<JumpMoveData> jump = moveStrategy->CreateMoveData(controller, boss, bosses);
    if (jump) {
        Aim(boss, *jump);
    } else {
        for (Tile* tile : tiles)
            tile->AddOrUpdateEntity(boss);
    }
    return jump;
}

engine::Task<> CheckBossStep::Move(PlayGameController& controller,
                                   const std::vector<JumpMoveData>& moveDatas) {
    TaskGroup jumps;
    for (const JumpMoveData& jump : moveDatas) {
        // Covers entries as well, so a newcomer's waiting time counts from the turn it came in.
        jump.targetEntity->As<BossPiece>()->History().lastMoveTurn = currentTurn;
        Ability* const onJump = attackStrategy->CreateAbilityOnJumpTiles(controller, jump);
        Ability* const onLand = attackStrategy->CreateAbilityOnLandTiles(controller, jump);
        jumps.Add(
            controller.Arena().Make<JumpMoveAbility>(jump, onJump, onLand, jumpView)->Run(controller, {}));
    }
    return jumps.End();
}

}  // namespace board
