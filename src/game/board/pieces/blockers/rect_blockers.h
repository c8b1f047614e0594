#pragma once

#include "board/entities/blockers/rect_blockers.h"

namespace game {

// The kettle: falls, and lays bubbles around it when it breaks.
class CustomDestroyWithShadeBlockerPiece final
    : public board::EntityKind<CustomDestroyWithShadeBlockerPiece, board::DestroyWithShadeBlockerPiece> {
public:
    CustomDestroyWithShadeBlockerPiece(int durability, int durabilityMax, int width, int height);

    board::HitResult Hit(board::PlayGameController& controller, board::Tile& parentTile,
                         board::HitType hitType, board::Ability* ability) override;
    void MoveToCopy(board::BoardCopy&) override { hitAbility = nullptr; }

protected:
    board::Ability* CreateAbility(board::PlayGameController& controller) const override;

private:
    const board::Ability* hitAbility = nullptr;  // of the last direct hit
};

// The showcase: throws cakes when it breaks.
class CustomDestroyWithSpreadTreasurePiece final
    : public board::EntityKind<CustomDestroyWithSpreadTreasurePiece, board::DestroyWithSpreadTreasurePiece> {
public:
    CustomDestroyWithSpreadTreasurePiece(int durability, int durabilityMax, int width, int height)
        : EntityKind(durability, durabilityMax, width, height) {}

protected:
    board::Ability* GetSpreadAbility(board::PlayGameController& controller) const override;
};

// The gelato cup: leaves passable locks on its tiles and around them when it breaks.
class CustomDestroyWithPassableBlockerLockPiece final
    : public board::EntityKind<CustomDestroyWithPassableBlockerLockPiece,
                               board::EntityWithRectBlockerPiece<>> {
public:
    CustomDestroyWithPassableBlockerLockPiece(int durability, int durabilityMax, int width, int height);

    board::HitResult Hit(board::PlayGameController& controller, board::Tile& parentTile,
                         board::HitType hitType, board::Ability* ability) override;
    void OnBeforeDestroy(board::PlayGameController& controller) override;
    void MoveToCopy(board::BoardCopy&) override { hitAbility = nullptr; }

private:
    const board::Ability* hitAbility = nullptr;  // of the last direct hit
};

// The muffins: fire nothing. Their view shows a hit in no time, so that only the closed tiles keep a blast
// that passes slowly from counting again.
class CustomSpinHitPiece final : public board::EntityKind<CustomSpinHitPiece, board::SpinHitPiece> {
public:
    CustomSpinHitPiece(int durability, int maxDurability, int width, int height)
        : EntityKind(durability, maxDurability, width, height) {}

protected:
    board::HitResult CheckHit(const board::IncomingHit& hit) override;
};

// Only direct hits count for its outer layers; for the inner ones anything next door does too.
class CustomMixedBlockerPiece final
    : public board::EntityKind<CustomMixedBlockerPiece, board::DurableRectPiece<>> {
public:
    // A toast falls, a fridge stays.
    enum class Type { TOAST = 0, FRIDGE = 1 };

    CustomMixedBlockerPiece(int durability, Type type, int width, int height);

    // The number of inner layers.
    int MinDurability() const { return IsToast() ? 1 : 6; }
    bool CanSplashHitByHitType(board::HitType) const override { return Durability() <= MinDurability(); }

protected:
    bool AnswerNow(board::Rule rule) const override {
        return rule == board::Rule::CanMove ? IsToast() : EntityKind::AnswerNow(rule);
    }

private:
    bool IsToast() const { return DisplayType() == static_cast<int>(Type::TOAST); }
};

}  // namespace game
