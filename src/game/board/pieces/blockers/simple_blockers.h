#pragma once

#include "board/entities/blockers/changing_blockers.h"
#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/blockers/grow_pieces.h"

// The blockers of one tile that have no colour and no group.
namespace game {

// Falls, and matches beside it wear it down. Its types differ only in their looks and their layers.
class CustomMovableBlockerPiece final
    : public board::EntityKind<CustomMovableBlockerPiece, board::MovableBlockerPiece> {
public:
    enum class Type { MACARON = 0, LEMONADE = 1, BISQUIT = 2, COFFEE = 3 };

    CustomMovableBlockerPiece(int durability, Type type);

    bool SeparateSpawnSettingByDisplayType() const override { return true; }
};

// The chocolate rabbit: falls, and only direct hits count.
class CustomMovableSpecialBlockerPiece final
    : public board::EntityKind<CustomMovableSpecialBlockerPiece, board::MovableSpecialBlockerPiece> {
public:
    explicit CustomMovableSpecialBlockerPiece(int durability) : EntityKind(durability) {}
};

// The tart: open in every second move.
class CustomMovableTurnInvincibleBlockerPiece final
    : public board::EntityKind<CustomMovableTurnInvincibleBlockerPiece,
                               board::MovableTurnInvincibleBlockerPiece> {
public:
    CustomMovableTurnInvincibleBlockerPiece(bool isInvincibleOnSpawn, int durability)
        : EntityKind(isInvincibleOnSpawn, durability) {}
};

// The gingerbread man: heals in a move that leaves him alone.
class CustomRegenerateBlockerPiece final
    : public board::EntityKind<CustomRegenerateBlockerPiece, board::RegenerateBlockerPiece> {
public:
    CustomRegenerateBlockerPiece(board::RegenerateType regenerateType, int durability);
};

// The mousse cup: falls until only its last layer is left.
class CustomHitReactionMobilityChangeableBlockerPiece final
    : public board::EntityKind<CustomHitReactionMobilityChangeableBlockerPiece, board::DurableBlocker<>> {
public:
    explicit CustomHitReactionMobilityChangeableBlockerPiece(int durability);

protected:
    bool AnswerNow(board::Rule) const override { return Durability() >= 2; }
};

// The cookie jar gives a cookie for every hit; the other type only for direct ones.
class CustomHitMissionBlockerPiece final
    : public board::EntityKind<CustomHitMissionBlockerPiece, board::HitMissionBlockerPiece> {
public:
    enum class Type { COOKIEJAR = 0, TEST34 = 1 };

    explicit CustomHitMissionBlockerPiece(Type type) { SetDisplayType(static_cast<int>(type)); }

    bool CanSplashHitByHitType(board::HitType hitType) const override;
};

// The chocolate that spreads.
class CustomGrowPiece final : public board::EntityKind<CustomGrowPiece, board::GrowPiece> {
public:
    CustomGrowPiece(int durability, int maxDurability);

    // The piece whose place it took, or none: the view shows it beneath until this one has grown.
    board::Entity* Overgrown() const { return overgrown; }
    void SetOvergrown(board::Entity* piece) { overgrown = piece; }

    bool CanSplashHitByHitType(board::HitType hitType) const override {
        return hitType == board::HitType::MATCH || hitType == board::HitType::RAINBOW;
    }
    void MoveToCopy(board::BoardCopy&) override { overgrown = nullptr; }

private:
    board::Entity* overgrown = nullptr;
};

}  // namespace game
