#pragma once

#include "board/entities/colored.h"
#include "board/level/model/entity_parameters.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/piece.h"

namespace board {

// A special piece with a colour; NO_COLOR for one that belongs to no colour group.
template <typename T>
using ColoredSpecialPiece = Colored<SpecialPiece<T>>;

// A special piece that any hit sets off. A tap sets off a colourless one; one with a colour is matched.
template <typename T>
class FiringPiece : public ColoredSpecialPiece<T> {
public:
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        if (this->MatchState() != board::MatchState::READY) return HitResult::NONE;
        return {.Changed = true, .Destroyed = true, .PreventHit = false};
    }
    // Counts for cubes and for pieces of its own kind, of its colour or of any.
    bool IsValidMission(const Tile*, const Entity* missionEntity) const override {
        return this->IsWantedAs(EntityIndex::NORMAL_PIECE, missionEntity) ||
               this->IsWantedAs(this->Index(), missionEntity);
    }

protected:
    explicit FiringPiece(EntityIndex index, T parameter)
        : ColoredSpecialPiece<T>(index, std::move(parameter)) {
        this->AnswerByState(Rule::HasSingleTouchActivation);
    }
    bool AnswerNow(Rule rule) const override {
        return rule == Rule::HasSingleTouchActivation && this->Color() == ColorIndex::NO_COLOR;
    }
};

// A special piece for games in which a tap merges. The merge hits the tiles of its pieces, and decides itself
// what becomes of those: its hits pass them by.
template <typename Kind>
class TapMerging : public Kind {
public:
    using Kind::Kind;

    HitResult Hit(PlayGameController& controller, Tile& tile, HitType hitType,
                  board::Ability* hitAbility) override {
        if (hitType == HitType::CHAIN_MERGE) return HitResult::NONE;
        return Kind::Hit(controller, tile, hitType, hitAbility);
    }
};

// Clears its row or its column.
class LinePiece : public EntityKind<LinePiece, FiringPiece<ColorAndLineDirectionParameter>> {
public:
    LinePiece(ColorIndex color, LineDirection lineDirection)
        : EntityKind(EntityIndex::LINE_PIECE, {color, lineDirection}) {}

    // HORIZONTAL without a parameter record.
    board::LineDirection LineDirection() const {
        return parameter ? parameter->lineDirection : board::LineDirection::HORIZONTAL;
    }
    void SetLineDirection(board::LineDirection lineDirection);
    // RANDOM is drawn; any other stays.
    static board::LineDirection CalculateRandomLineDirection(PlayGameController& controller,
                                                             board::LineDirection lineDirection);

    // A direction that was left open is drawn when the piece comes to the board.
    void OnCreateInGame(PlayGameController& controller) override;
    void InitializeAfterCreateEntityInGame(PlayGameController& controller, Tile& tile) override;
    void OnBeforeDestroy(PlayGameController& controller) override;
    int CompareTo(const Entity* other) const override;
    std::string ToString() const override;
};

// Blows up what lies around it.
class BombPiece : public EntityKind<BombPiece, FiringPiece<ColorParameter>> {
public:
    explicit BombPiece(ColorIndex color) : EntityKind(EntityIndex::BOMB_PIECE, ColorParameter(color)) {}

    void OnBeforeDestroy(PlayGameController& controller) override;
};

// Takes off and hits what the level needs hit.
class FlyAwayPiece : public EntityKind<FlyAwayPiece, FiringPiece<ColorParameter>> {
public:
    explicit FlyAwayPiece(ColorIndex color, board::Ability* departureAbility = nullptr)
        : EntityKind(EntityIndex::FLY_AWAY_PIECE, ColorParameter(color)),
          departureAbility(departureAbility) {}

    // What it fires where it takes off, or none.
    board::Ability* DepartureAbility() const { return departureAbility; }
    void SetDepartureAbility(board::Ability* ability) { departureAbility = ability; }

    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    Entity* CopyTo(Arena& arena) const override;

private:
    board::Ability* departureAbility;
};

// Joins the colour group of its colour. Hits alone do nothing to it: games decide what sets it off.
class ColoredRainbowPiece : public ColoredSpecialPiece<ColorParameter> {
public:
    explicit ColoredRainbowPiece(ColorIndex color)
        : Colored(EntityIndex::RAINBOW_PIECE, ColorParameter(color)) {
        SetTraits({Trait::Color, Trait::ColoredRainbowPiece});
    }
    static ColoredRainbowPiece* From(Entity& entity) {
        return entity.Has(Trait::ColoredRainbowPiece) ? static_cast<ColoredRainbowPiece*>(&entity) : nullptr;
    }

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<ColoredRainbowPiece>(*this); }
};

}  // namespace board
