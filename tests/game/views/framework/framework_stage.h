#pragma once

#include "board/view/abilities/jump_move_ability_view.h"
#include "support/board_stage.h"
#include "support/complaints.h"
#include "support/framework_play.h"

#include <functional>

namespace board {

enum class Moves { Instant, Wait, Teleport };

// The framework's own play view, with nothing of the game's in it but the way that pieces fall.
class SketchBoardView final : public PlayGameView {
public:
    void BeforeGameUpdate() override;

    Moves moves = Moves::Instant;

protected:
    std::unique_ptr<IEntityMoveStrategy> CreateEntityMoveStrategy() override;

private:
    game::CustomMoveStrategies moveStrategies;
};

// A play of FrameworkGame on screen: portals, belts, bosses and all else that the game does not use. Its
// entities are sketched with the sprites that there are.
class FrameworkStage {
public:
    explicit FrameworkStage(Moves moves = Moves::Instant);
    ~FrameworkStage() { Close(); }

    // From tests/board/levels.
    void OpenLevel(const std::string& name);
    void OpenBinary(const std::string& level);
    // Laid out as for a play without a screen.
    void Open(const std::vector<std::string_view>& picture,
              const std::function<void(FrameworkPlay&)>& layOut = {});
    void Close();

    void RunFor(double seconds);
    // False when that doesn't come.
    bool RunUntil(const std::function<bool()>& condition);
    // Until the board waits for a tap or the play is over.
    bool Settle();
    void Tap(int x, int y);
    bool IsOver() const;
    // False when there is no move.
    bool TapBest();

    Tile& At(int x, int y) const { return *board->GetTile(x, y); }
    EntityView& PieceAt(int x, int y) const { return *view->GetEntityView(At(x, y), *At(x, y).Piece()); }
    // In tiles, where (0, 0) is the middle of the first.
    engine::Vec2 PlaceOf(const EntityView& shown) const;
    // Where the picture differs from the board at rest. Empty when it doesn't.
    std::string Differences() const;

    game::BoardStage world{{"00"}};
    game::Complaints complaints;
    JumpMoveAbilityView jumpView;
    std::shared_ptr<FrameworkGame> rules = std::make_shared<FrameworkGame>();
    SketchBoardView* view = nullptr;
    std::unique_ptr<PlayGameController> board;

private:
    void Start(const std::function<std::string()>& load);
};

}  // namespace board
