#pragma once

#include "board/entities/colored.h"
#include "board/entities/durable.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_with_rect.h"

namespace board {

class BossGlobalSetting;

// Stands above everything else on a rectangle of tiles, and hides what is there until it jumps on or breaks.
// The level's boss setting says how many hits it takes; CheckBossStep moves it.
class BossPiece : public EntityKind<BossPiece, Colored<Durable<Hittable<EntityWithRect<BossParameter>>>>> {
public:
    // What the step remembers of it.
    struct Turns {
        int order = 0;  // among the bosses of its play, from 1; 0 until the step has met it
        int lastAttackTurn = 0;
        int lastMoveTurn = 0;
        bool justCreated = false;  // made in play, and still to come onto the board
    };

    BossPiece(ColorIndex color, int width, int height);

    // Nothing collects it by its colour.
    ColorIndex GetColor() const override { return ColorIndex::NONE; }
    board::Direction Direction() const { return parameter ? parameter->direction : Direction::DOWN; }
    void SetDirection(board::Direction direction) { Record().direction = direction; }
    Turns& History() { return turns; }
    const Turns& History() const { return turns; }

    int CompareTo(const Entity* other) const override;
    bool PreventMultiHitByAbility(const board::Ability*) const override { return true; }
    void OnBeforeDestroy(PlayGameController& controller) override;

    void OnCreateInGame(PlayGameController& controller) override;
    void OnCreateAfterLoad(GameController& controller, Tile& tile) override;
    void InitializeAfterCreateEntity(GameController& controller, Tile& tile) override;

    std::string GetTooltipComment() const override { return "- B + Wheel : Edit Direction"; }
    bool OnWheelScrollCombination(GameController& controller, Tile& tile, int scrollAmount,
                                  int keyCode) override;

protected:
    HitResult CheckHit(const IncomingHit& hit) override;

private:
    Turns turns;
};

// Throws std::logic_error when the level has none.
const BossGlobalSetting& GetBossSetting(const GameController& controller);

}  // namespace board
