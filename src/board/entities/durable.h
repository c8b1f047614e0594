#pragma once

#include "board/model/grid/entity_kind.h"

#include <limits>

namespace board {

// A hit or a splash that has reached an entity.
struct IncomingHit {
    PlayGameController& controller;
    Tile& tile;  // the entity's, through which it came
    HitType type;
    Ability* ability;  // or none
};

// The hits next door that count for a kind.
enum class Splashes { None, Match, MatchAndRainbow };

// For kinds that have one rule, CheckHit, for every hit and for the splashes that count.
template <typename Base>
class Hittable : public Base {
public:
    HitResult Hit(PlayGameController& controller, Tile& parentTile, HitType hitType,
                  board::Ability* hitAbility) override {
        return CheckHit({controller, parentTile, hitType, hitAbility});
    }
    HitResult SplashHit(PlayGameController& controller, Tile&, HitType hitType, Entity*, Tile& parentTile,
                        board::Ability* hitAbility) override {
        return CanSplashHitByHitType(hitType) ? CheckHit({controller, parentTile, hitType, hitAbility})
                                              : HitResult::NONE;
    }
    bool CanSplashHitByHitType(HitType hitType) const override {
        if (hitType == HitType::MATCH) return splashes != Splashes::None;
        return splashes == Splashes::MatchAndRainbow && hitType == HitType::RAINBOW;
    }

protected:
    using Base::Base;

    virtual HitResult CheckHit(const IncomingHit& hit) = 0;
    // For constructors.
    void SetSplashes(Splashes counted) { splashes = counted; }
    // No earlier hit is still being shown.
    bool IsReady() const { return this->MatchState() == board::MatchState::READY; }

private:
    Splashes splashes = Splashes::None;
};

// When a kind keeps hits from what lies below it on its tile. One without durability left never does.
enum class Shield {
    Never,
    WhenWorn,  // those that it counts
    Always,    // also those that come while it is busy with an earlier one
};

// A kind that takes so many hits as its parameter record says. Base is a Hittable.
template <typename Base>
class Durable : public Base, public IDurability {
public:
    // The smallest int without a parameter record.
    int Durability() const override {
        return this->parameter ? this->parameter->durability : std::numeric_limits<int>::min();
    }
    void SetDurability(int durability) override {
        if (this->parameter) this->parameter->durability = durability;
    }
    IDurability* AsDurability() override { return this; }

protected:
    template <typename... Arguments>
    explicit Durable(EntityIndex index, Arguments... arguments) : Base(index, std::move(arguments)...) {}

    HitResult CheckHit(const IncomingHit&) override {
        if (this->IsReady()) return Wear();
        return shield == Shield::Always ? HitResult::PREVENT : HitResult::NONE;
    }
    // Takes a point, busy or not.
    HitResult Wear() {
        if (Durability() < 1) return HitResult::NONE;
        SetDurability(Durability() - 1);
        return {.Changed = true, .Destroyed = Durability() < 1, .PreventHit = shield != Shield::Never};
    }
    // For constructors.
    void SetShield(Shield newShield) { shield = newShield; }

private:
    Shield shield = Shield::Always;
};

}  // namespace board
