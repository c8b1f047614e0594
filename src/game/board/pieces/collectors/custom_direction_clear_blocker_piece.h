#pragma once

#include "board/entities/blockers/rect_blocker.h"
#include "board/entities/collectors/rect_turn.h"
#include "board/entities/colored.h"
#include "game/board/pieces/collectors/cube_collector.h"

#include <string>

namespace game {

// No hit harms it. It collects cubes of its colour, when its order is the lowest of that colour, and clears
// everything in its direction once it has enough.
class CustomDirectionClearBlockerPiece final
    : public board::EntityKind<CustomDirectionClearBlockerPiece,
                               board::Colored<board::DurableRectPiece<board::DirectionClearParameter>>>,
      public board::IValidateEntity {
public:
    explicit CustomDirectionClearBlockerPiece(board::ColorIndex color);

    board::Direction Direction() const { return Record().direction; }
    void SetDirection(board::Direction direction) { Record().direction = direction; }
    int Order() const { return Record().order; }
    void SetOrder(int order) { Record().order = order; }

    int GetMinOrder(board::PlayGameController& controller) const {
        return LowestCollecting(controller, *this, &CustomDirectionClearBlockerPiece::Order);
    }
    bool OnDestroyEntity(board::PlayGameController& controller, board::Tile& parentTile,
                         board::Tile& destroyedEntityTile, board::Entity& destroyedEntity) override;
    void Validate(board::Tile& tile, board::PlayGameController& controller) override;
    board::IValidateEntity* AsValidator() override { return this; }
    void OnBeforeDestroy(board::PlayGameController& controller) override;

    // About its rear tile, by as few quarters as keep it on the board; what stands in its way goes. False
    // when none does.
    bool TryRotate(board::GameController& controller, board::RectTurn turn);
    bool OnWheelScrollCombination(board::GameController& controller, board::Tile& tile, int scrollAmount,
                                  int keyCode) override;
    std::string GetTooltipComment() const override {
        return "- O + Wheel : Edit Order\n- D + Wheel : Edit Durability\n- R + Wheel : Edit Direction";
    }

protected:
    board::HitResult CheckHit(const board::IncomingHit&) override { return board::HitResult::NONE; }

private:
    engine::Task<> Fire(board::PlayGameController& controller, board::Tile& rootTile);
    void MoveTo(board::GameController& controller, const board::TurnedRect& turned);

    CubeFlights flights;
};

}  // namespace game
