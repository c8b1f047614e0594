#pragma once

#include "board/entities/special_pieces.h"

// The special pieces of the game. A large group leaves one; a tap or a hit sets it off, and a tap beside
// another merges the two.

namespace game {

template <typename Piece>
class GameSpecialPiece : public board::TapMerging<Piece> {
protected:
    template <typename... Arguments>
    explicit GameSpecialPiece(Arguments... arguments) : board::TapMerging<Piece>(arguments...) {
        this->Answer(board::Rule::CanGrow, false);
    }
};

// Clears its whole row or column.
class CustomLinePiece final : public board::EntityKind<CustomLinePiece, GameSpecialPiece<board::LinePiece>> {
public:
    CustomLinePiece(board::ColorIndex color, board::LineDirection lineDirection)
        : EntityKind(color, lineDirection) {}

    bool SeparateSpawnSettingByDisplayType() const override { return true; }
    void OnBeforeDestroy(board::PlayGameController& controller) override;
};

// Blows up the square around it.
class CustomBombPiece final : public board::EntityKind<CustomBombPiece, GameSpecialPiece<board::BombPiece>> {
public:
    static constexpr int explosionRange = 2;

    explicit CustomBombPiece(board::ColorIndex color) : EntityKind(color) {}

    // A rainbow has made it, and all its bombs share that blast.
    void SetRainbowAbility(board::Ability& blast) {
        SetAbility(&blast);
        isRainbow = true;
    }
    void OnBeforeDestroy(board::PlayGameController& controller) override;

private:
    bool isRainbow = false;
};

// Clears the cubes of its colour. A tap sets it off although it has one.
class CustomRainbowPiece final
    : public board::EntityKind<CustomRainbowPiece, GameSpecialPiece<board::ColoredRainbowPiece>> {
public:
    explicit CustomRainbowPiece(board::ColorIndex color) : EntityKind(color) {
        Answer(board::Rule::HasSingleTouchActivation, true);
    }

    // Breaks however often it is hit, but fires once.
    board::HitResult Hit(board::PlayGameController&, board::Tile&, board::HitType hitType,
                         board::Ability*) override;
    void OnCreateInGame(board::PlayGameController& controller) override;
    void OnBeforeDestroy(board::PlayGameController& controller) override;
};

// Flies to what the level needs hit, and hits what lies beside it too.
class CustomFlyAwayPiece final
    : public board::EntityKind<CustomFlyAwayPiece, GameSpecialPiece<board::FlyAwayPiece>> {
public:
    CustomFlyAwayPiece() : EntityKind(board::ColorIndex::NO_COLOR) {}

    // A rainbow has made it: it hits nothing but the tile where it lands.
    void SetRainbowAbility(board::Arena& arena);
    // What it fires where it lands; none until it takes off.
    board::Ability* LandAbility() const { return landAbility; }
    void SetLandAbility(board::Ability* ability) { landAbility = ability; }
    void OnBeforeDestroy(board::PlayGameController& controller) override;

protected:
    board::Entity* CopyTo(board::Arena& arena) const override;

private:
    board::Ability* landAbility = nullptr;
};

}  // namespace game
