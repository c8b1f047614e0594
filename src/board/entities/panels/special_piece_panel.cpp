/*
 * Fills tiles that hold a special-piece panel with pieces drawn by weight. A panel keeps its
 * weights by position, and OnCreateAfterLoad joins them to the level's list of special pieces,
 * which has to happen before a loaded panel draws. A tile without a piece gets one when the panel
 * is set up in a game, and later ones come from the step. The step makes the pieces first, then
 * has the colours calculated, then lets the view show them.
 */
#include "board/entities/panels/special_piece_panel.h"

#include "board/abilities/placing/create_entity_abilities.h"
#include "board/model/controller/play_game_controller.h"
#include "board/model/controller/probability_counter.h"
#include "board/model/controller/then.h"
#include "board/model/rules/random_color_calculator.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace board {
namespace {

void LogPanelError(const Tile& tile, std::string_view what) {
    foundation::Debugger::Error(
        fmt::format("The special-piece panel at ({}, {}) {}", tile.X(), tile.Y(), what));
}

// A piece that is hidden for now still takes the place, so the step must not make another.
bool HasPieceEvenIfHidden(const Tile& tile) {
    return tile.Piece() || std::ranges::count(tile.HiddenEntities(), Layer::PIECE, &Entity::Layer) > 0;
}

}  // namespace

CreateSpecialPiecePanel::CreateSpecialPiecePanel(const std::vector<CreatorDetail>& specialPieceEntities)
    : EntityKind(EntityIndex::CREATE_SPECIAL_PIECE_PANEL, Layer::PANEL) {
    // One slot for each special piece, in list order, with a weight of 0.
    for (const CreatorDetail& detail : specialPieceEntities)
        parameter->generatableEntities.push_back({detail.entity, 0});
    Answer({Rule::CanMove, Rule::CanPlacePiece}, false);
    Answer({Rule::PreventMove, Rule::PreventSwap, Rule::PreventSpread, Rule::PreventGrow}, true);
}

void CreateSpecialPiecePanel::OnCreateAfterLoad(GameController& controller, Tile& tile) {
    if (!parameter) return;
    const std::vector<CreatorDetail>& pieces = controller.Initializer().SpecialPieceEntities();
    std::vector<MysteryProbability>& entries = parameter->generatableEntities;
    if (entries.size() > pieces.size()) {
        LogPanelError(tile,
                      fmt::format("has {} weights for {} special pieces", entries.size(), pieces.size()));
        // With 5 weights for 3 pieces the last two are dropped, which keeps the index below within
        // the list of pieces. With 2 weights the third piece is just never drawn.
        entries.resize(pieces.size());
    }
    for (size_t place = 0; place < entries.size(); ++place) {
        entries[place].entity = pieces[place].entity;
        if (entries[place].probability < 0)
            LogPanelError(tile, fmt::format("has a weight of {}", entries[place].probability));
    }
}

void CreateSpecialPiecePanel::InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) {
    if (!tile.Piece()) CreatePiece(controller, tile);
}

const Entity* CreateSpecialPiecePanel::Pick(PlayGameController& controller,
                                            const MysteryParameter& parameter) {
    const std::vector<MysteryProbability>& entries = parameter.generatableEntities;
    if (entries.empty()) return nullptr;
    ProbabilityCounter<const Entity*> weighted(controller.Random());
    for (const auto& [entity, probability] : entries)
        weighted.Add(probability, entity);
    // Without a valid weighted draw the weights are ignored, and the pick falls on one of the
    // entries by index.
    if (weighted.IsValid()) return weighted.Get();
    // For 3 entries the index must be 0 to 2, so this counts on Next leaving out its upper bound.
    return entries[static_cast<size_t>(controller.Random().Next(0, static_cast<int>(entries.size())))].entity;
}

void CreateSpecialPiecePanel::CreatePiece(PlayGameController& controller, Tile& tile) {
    const Entity* const picked = parameter ? Pick(controller, *parameter) : nullptr;
    // Covers both a missing parameter and an empty list of entries; the tile then gets no piece.
    if (!picked) return LogPanelError(tile, "has nothing to make");
    Entity& piece = *picked->Clone(controller.Arena());
    // Nothing else would draw the direction of a line that leaves it open.
    piece.OnCreateInGame(controller);
    // Started, not awaited, so the caller goes on without waiting for the ability to end.
    controller.Start(controller.Arena().Make<CreateEntityAbility>(piece)->Run(controller, tile.AsSpan()));
}

bool CheckSpecialPieceCreatorStep::IsValidForStep(const Tile& tile) const {
    return tile.HasEntity(EntityIndex::CREATE_SPECIAL_PIECE_PANEL);
}

engine::Task<StepResult> CheckSpecialPieceCreatorStep::Activate(PlayGameController& controller,
                                                                bool timePaused) {
    if (timePaused) co_return StepResult::FINISHED;
    const std::vector<Tile*> tiles = ValidTiles(controller.PlayingTiles());
    if (tiles.empty()) co_return StepResult::FINISHED;
    for (Tile* tile : tiles) {
        auto* const panel = tile->GetEntity<CreateSpecialPiecePanel>();
        if (panel && !HasPieceEvenIfHidden(*tile)) panel->CreatePiece(controller, *tile);
    }
    // Comes after the loop that makes the pieces, so that the calculation can take them all in,
    // and before the view is told about them.
    controller.Initializer().RandomColorCalculator().Calculate(controller);

    IPlayGameView* const view = controller.View();
    TaskGroup appearing;
    for (Tile* tile : tiles) {
        if (!view || !tile->Piece()) continue;
        view->OnUpdateEntity(*tile, tile->Piece());
        appearing.Add(
            view->OnMakeEntity(*tile, *tile->Piece(), MakeEntityReason::SPECIAL_PIECE_CREATOR_PANEL));
    }
    co_await appearing.End();
    co_return StepResult::FINISHED;
}

}  // namespace board
