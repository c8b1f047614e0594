#include "board/entities/boss/boss_piece.h"

#include "board/abilities/rearranging/hide_or_restore_ability.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <stdexcept>

namespace board {
namespace {

constexpr const char* noBossSetting = "BossGlobalSetting is null!!";

const BossGlobalSetting* FindBossSetting(const GameController& controller) {
    return controller.GetGlobalSetting<BossGlobalSetting>(GlobalSettingIndex::BOSS);
}

}  // namespace

const BossGlobalSetting& GetBossSetting(const GameController& controller) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    if (!setting) throw std::logic_error(noBossSetting);
    return *setting;
}

BossPiece::BossPiece(ColorIndex color, int width, int height)
    : EntityWithRect(EntityIndex::BOSS_PIECE, Layer::BOSS) {
    parameter->color = color;
    parameter->width = width;
    parameter->height = height;
    SetTraits({Trait::Boss, Trait::Color, Trait::Durability});
    Answer({Rule::PreventSwap, Rule::PreventMoveOnConveyor, Rule::PreventMatch, Rule::PreventGrow,
            Rule::PreventSpread},
           true);
    Answer(Rule::CanPlacePiece, false);
}

int BossPiece::CompareTo(const Entity* other) const {
    const BossPiece* const boss = other ? other->As<BossPiece>() : nullptr;
    if (!boss) return -1;
    if (const int byKind = Entity::CompareTo(other)) return byKind;
    return Difference(Color().Value(), boss->Color().Value());
}

HitResult BossPiece::SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*, Tile&,
                               board::Ability* hitAbility) {
    return CanSplashHitByHitType(hitType) ? CheckHit(controller, hitAbility) : HitResult::NONE;
}

HitResult BossPiece::CheckHit(PlayGameController& controller, board::Ability* hitAbility) {
    if (MatchState() != MatchState::READY || Durability() == 0) return HitResult::NONE;
    // One blast takes one point, however short a time its hit is shown.
    AddResistanceFromAbility(controller, hitAbility);
    SetDurability(Durability() - 1);
    return {.Changed = true, .Destroyed = Durability() <= 0, .PreventHit = true};
}

void BossPiece::OnBeforeDestroy(PlayGameController& controller) {
    SetAbility(controller.Arena().Make<HideOrRestoreAbility>(
        controller.GetRectAreaTiles(*this), HideOrRestoreAbility::Action::Restore, HideReason::BOSS_MOVE));
}

void BossPiece::OnCreateInGame(PlayGameController& controller) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    foundation::Debugger::Assert(setting != nullptr, noBossSetting);
    turns.justCreated = true;
    if (!setting) return;
    SetDurability(setting->Boss().health);
    SetColor(setting->SpawnColor());
    SetDirection(setting->Boss().spawnDirection);
}

void BossPiece::OnCreateAfterLoad(GameController& controller, Tile&) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    foundation::Debugger::Assert(setting != nullptr, noBossSetting);
    if (setting) SetDurability(setting->Boss().health);
}

void BossPiece::InitializeAfterCreateEntity(GameController& controller, Tile& tile) {
    EntityWithRect::InitializeAfterCreateEntity(controller, tile);
    PlayGameController* const play = controller.AsPlay();
    if (!play || !IsRootTile(tile) || !tile.HasEntity(*this)) return;
    turns.justCreated = false;
    const std::vector<Tile*> tiles = controller.GetRectAreaTiles(*this);
    for (Tile* covered : tiles) {
        for (Entity* entity : covered->Entities()) {
            if (entity != this) controller.OnChangeEntity(*covered, *entity);
        }
    }
    auto* const hide = controller.Arena().Make<HideOrRestoreAbility>(
        tiles, HideOrRestoreAbility::Action::Hide, HideReason::BOSS_MOVE);
    controller.Start(hide->Run(*play, {}));
}

bool BossPiece::OnWheelScrollCombination(GameController& controller, Tile& tile, int, int keyCode) {
    BossPiece* const boss = keyCode == 'b' ? tile.GetEntity<BossPiece>() : nullptr;
    if (!boss) return false;
    // A level file may hold any direction.
    boss->SetDirection(IsOrthogonal(boss->Direction()) ? NextClockwise(boss->Direction()) : Direction::DOWN);
    controller.OnChangeEntity(tile, *boss);
    return true;
}

}  // namespace board
