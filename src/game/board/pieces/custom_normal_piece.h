#pragma once

#include "board/model/grid/entity_kind.h"
#include "board/model/grid/normal_piece.h"

namespace game {

// The coloured cube that fills the board.
class CustomNormalPiece final : public board::EntityKind<CustomNormalPiece, board::NormalPiece> {
public:
    explicit CustomNormalPiece(board::ColorIndex color) : EntityKind(color) {}

    // It has counted for a mission: it flies to the goal and does not break.
    bool MissionAchieved() const { return missionAchieved; }
    // It carries a treat of the collect event.
    bool IsVuzezAriro() const { return isVuzezAriro; }
    void SetIsVuzezAriro(bool carriesTreat) { isVuzezAriro = carriesTreat; }

    void OnCreateInGame(board::PlayGameController& controller) override;
    board::HitResult Hit(board::PlayGameController& controller, board::Tile& parentTile,
                         board::HitType hitType, board::Ability* hitAbility) override;
    void OnAchieveMission(board::Mission*) override { missionAchieved = true; }
    // All cubes are of one kind, whatever their colour.
    int CompareTo(const board::Entity* other) const override;

private:
    bool isVuzezAriro = false;
    bool missionAchieved = false;
};

}  // namespace game
