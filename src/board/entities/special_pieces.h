#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/grid/piece.h"

namespace board {

// A special piece with a colour; NO_COLOR for one that belongs to no colour group.
template <typename T>
class ColoredSpecialPiece : public SpecialPiece<T>, public IColor {
public:
    // RANDOM without a parameter record.
    ColorIndex Color() const override {
        return this->parameter ? this->parameter->color : ColorIndex::RANDOM;
    }
    void SetColor(ColorIndex color) override {
        if (!this->parameter) this->parameter.emplace();
        this->parameter->color = color;
    }
    ColorIndex GetColor() const override { return Color(); }
    IColor* AsColor() override { return this; }

protected:
    explicit ColoredSpecialPiece(EntityIndex index, T parameter)
        : SpecialPiece<T>(index, std::move(parameter)) {
        this->SetTraits(Trait::Color);
    }
};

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
        if (!missionEntity) return false;
        const EntityIndex wanted = missionEntity->Index();
        if (wanted != EntityIndex::NORMAL_PIECE && wanted != this->Index()) return false;
        const IColor* const colored = missionEntity->As<IColor>();
        return colored && (colored->Color() == ColorIndex::ALL || colored->Color() == this->Color());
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

// Clears its row or its column.
class LinePiece : public FiringPiece<ColorAndLineDirectionParameter> {
public:
    LinePiece(ColorIndex color, LineDirection lineDirection)
        : FiringPiece(EntityIndex::LINE_PIECE, {color, lineDirection}) {}
    static LinePiece* From(Entity& entity) {
        return entity.Index() == EntityIndex::LINE_PIECE ? static_cast<LinePiece*>(&entity) : nullptr;
    }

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

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<LinePiece>(*this); }
};

// Blows up what lies around it.
class BombPiece : public FiringPiece<ColorParameter> {
public:
    explicit BombPiece(ColorIndex color) : FiringPiece(EntityIndex::BOMB_PIECE, ColorParameter(color)) {}
    static BombPiece* From(Entity& entity) {
        return entity.Index() == EntityIndex::BOMB_PIECE ? static_cast<BombPiece*>(&entity) : nullptr;
    }

    void OnBeforeDestroy(PlayGameController& controller) override;

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<BombPiece>(*this); }
};

// Takes off and hits what the level needs hit.
class FlyAwayPiece : public FiringPiece<ColorParameter> {
public:
    explicit FlyAwayPiece(ColorIndex color, board::Ability* departureAbility = nullptr)
        : FiringPiece(EntityIndex::FLY_AWAY_PIECE, ColorParameter(color)),
          departureAbility(departureAbility) {}
    static FlyAwayPiece* From(Entity& entity) {
        return entity.Index() == EntityIndex::FLY_AWAY_PIECE ? static_cast<FlyAwayPiece*>(&entity) : nullptr;
    }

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
        : ColoredSpecialPiece(EntityIndex::RAINBOW_PIECE, ColorParameter(color)) {
        SetTraits(Trait::ColoredRainbowPiece);
    }
    static ColoredRainbowPiece* From(Entity& entity) {
        return entity.Has(Trait::ColoredRainbowPiece) ? static_cast<ColoredRainbowPiece*>(&entity) : nullptr;
    }

protected:
    Entity* CopyTo(Arena& arena) const override { return arena.Make<ColoredRainbowPiece>(*this); }
};

}  // namespace board
