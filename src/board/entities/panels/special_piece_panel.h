#pragma once

#include "board/entities/after_match_step.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/controller/creator_detail.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_parameter.h"

namespace board {

// Puts a special piece on its tile at the start, and after every move that has emptied it.
class CreateSpecialPiecePanel
    : public EntityKind<CreateSpecialPiecePanel, EntityWithParameter<MysteryParameter>> {
public:
    // Each of the game's special pieces, with a weight of 0.
    explicit CreateSpecialPiecePanel(const std::vector<CreatorDetail>& specialPieceEntities);

    // By weight; without any weight all are as likely. None from an empty list.
    static const Entity* Pick(PlayGameController& controller, const MysteryParameter& parameter);
    void CreatePiece(PlayGameController& controller, Tile& tile);

    // Levels store the weights alone, in the order of the game's special pieces.
    void OnCreateAfterLoad(GameController& controller, Tile& tile) override;
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
};

class CheckSpecialPieceCreatorStep : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool timePaused) override;
    using AfterMatchStep::IsValidForStep;
    bool IsValidForStep(const Tile& tile) const override;
    bool RunsInSimulation() const override { return false; }
};

}  // namespace board
