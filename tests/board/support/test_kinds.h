#pragma once

#include "board/level/model/entity_parameters.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/grid/entity_kind.h"
#include "board/model/grid/entity_with_rect.h"
#include "board/model/grid/normal_piece.h"

// Small kinds of entities that show one behaviour of the board each.

namespace board {

// Lies over a piece, shields it and breaks after so many hits. Holds the piece in place until the last one.
class Cover final : public EntityKind<Cover, EntityWithParameter<DurabilityParameter>>, public IDurability {
public:
    explicit Cover(int durability = 1) : EntityKind(EntityIndex::BLOCKER_LOCK, board::Layer::COVER) {
        parameter->durability = durability;
        Answer(Rule::PreventMatch, true);
        AnswerByState(Rule::PreventMove);
    }
    int Durability() const override { return parameter->durability; }
    void SetDurability(int durability) override { parameter->durability = durability; }
    IDurability* AsDurability() override { return this; }
    HitResult Hit(PlayGameController&, Tile&, HitType, board::Ability*) override {
        if (MatchState() != board::MatchState::READY) return HitResult::PREVENT;
        return {.Changed = true, .Destroyed = --parameter->durability <= 0, .PreventHit = true};
    }
    HitResult SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*, Tile& parentTile,
                        board::Ability* hitAbility) override {
        return Hit(controller, parentTile, hitType, hitAbility);
    }

protected:
    bool AnswerNow(Rule) const override { return parameter->durability > 1; }
};

// Takes up a rectangle of piece slots and falls as one.
class Crate final : public EntityKind<Crate, EntityWithRect<RectParameter>> {
public:
    Crate(int width, int height) : EntityKind(EntityIndex::TREASURE_PIECE, board::Layer::PIECE) {
        SetWidth(width);
        SetHeight(height);
        Answer(Rule::CanMove, true);
        Answer({Rule::CanPlacePiece, Rule::CanMatch}, false);
    }
};

// Anything that only has to stand on some layer.
class Thing final : public EntityKind<Thing, EntityWithParameter<ZeroParameter>> {
public:
    Thing(EntityIndex index, board::Layer layer, Rules yes = {}, Traits traits = {})
        : EntityKind(index, layer) {
        Answer(Rule::CanMove, false);
        Answer(yes, true);
        SetTraits(traits);
    }
};

// Refills with a colour that no board starts with.
class AlwaysNine final : public ICreatorColorStrategy {
public:
    ColorIndex CalculateRandomColor(PlayGameController&, Tile&, Tile&) override { return ColorIndex(9); }
};

}  // namespace board
