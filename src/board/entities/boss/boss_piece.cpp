/*
 * Models the boss as a coloured, durable piece on a rectangle of tiles and ties its life to the
 * level's boss setting. A boss made in play takes health, colour and direction from that setting
 * and is marked as just created; one loaded with the level takes only the health. Once its root
 * tile holds it, the mark is cleared and the things beneath it are hidden. Its destruction sets
 * the matching restore, under the same hide reason.
 */
#include "board/entities/boss/boss_piece.h"

#include "board/abilities/rearranging/hide_or_restore_ability.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/play_game_controller.h"
#include "foundation/diagnostics/debugger.h"

#include <stdexcept>

namespace board {
namespace {

constexpr const char* noBossSetting = "BossGlobalSetting is null!!";

// None is an error, which is logged.
const BossGlobalSetting* FindBossSetting(const GameController& controller) {
    const auto* const setting = controller.GetGlobalSetting<BossGlobalSetting>(GlobalSettingIndex::BOSS);
    if (!setting) foundation::Debugger::Error(noBossSetting);
    return setting;
}

}  // namespace

// For callers that cannot go on without the setting: the lookup logs the error first, then this
// throws, so the reference returned is never a null one.
const BossGlobalSetting& GetBossSetting(const GameController& controller) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    if (!setting) throw std::logic_error(noBossSetting);
    return *setting;
}

BossPiece::BossPiece(ColorIndex color, int width, int height)
    : EntityKind(EntityIndex::BOSS_PIECE, Layer::BOSS) {
    parameter->color = color;
    parameter->width = width;
    parameter->height = height;
    SetTraits(Trait::Boss);
    SetSplashes(Splashes::MatchAndRainbow);
    SetShield(Shield::WhenWorn);
    Answer({Rule::PreventSwap, Rule::PreventMoveOnConveyor, Rule::PreventMatch, Rule::PreventGrow,
            Rule::PreventSpread},
           true);
    Answer(Rule::CanPlacePiece, false);
}

int BossPiece::CompareTo(const Entity* other) const {
    const BossPiece* const boss = other ? other->As<BossPiece>() : nullptr;
    // Null and entities of other kinds both give -1. Colour only breaks a tie that the base
    // comparison leaves, and it is read with Color() because GetColor() answers NONE for every
    // boss.
    if (!boss) return -1;
    if (const int byKind = Entity::CompareTo(other)) return byKind;
    return Difference(Color().Value(), boss->Color().Value());
}

HitResult BossPiece::CheckHit(const IncomingHit& hit) {
    const HitResult result = EntityKind::CheckHit(hit);
    // One blast takes one point, however short a time its hit is shown.
    if (result.Changed) AddResistanceFromAbility(hit.controller, hit.ability);
    return result;
}

void BossPiece::OnBeforeDestroy(PlayGameController& controller) {
    // The rectangle is read here, while the boss still has its position and size.
    SetAbility(controller.Arena().Make<HideOrRestoreAbility>(
        controller.GetRectAreaTiles(*this), HideOrRestoreAbility::Action::Restore, HideReason::BOSS_MOVE));
}

void BossPiece::OnCreateInGame(PlayGameController& controller) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    // Set ahead of the null check, so a boss made without a setting is marked too and merely keeps
    // the values it was cloned with.
    turns.justCreated = true;
    if (!setting) return;
    SetDurability(setting->Boss().health);
    SetColor(setting->SpawnColor());
    SetDirection(setting->Boss().spawnDirection);
}

void BossPiece::OnCreateAfterLoad(GameController& controller, Tile&) {
    const BossGlobalSetting* const setting = FindBossSetting(controller);
    if (setting) SetDurability(setting->Boss().health);
}

void BossPiece::InitializeAfterCreateEntity(GameController& controller, Tile& tile) {
    EntityKind::InitializeAfterCreateEntity(controller, tile);
    PlayGameController* const play = controller.AsPlay();
    // Only the root tile goes on, so a boss over several tiles hides them once. Outside play
    // nothing is hidden.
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
