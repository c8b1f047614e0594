#pragma once

#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/views/board/custom_move_strategies.h"
#include "game/views/effects/effect_game_view.h"

namespace game {

class BoardBounds;
class IGameListener;
class MissionHolder;
class MovesPanel;

// Draws a play of this game: the board with its frame, the goals and the moves above it, and what flies
// between them.
class CustomPlayGameView final : public EffectGameView, public IBonusTimeEvent {
public:
    // For each play, before its level is loaded. The listener lives as long as the view.
    void Initialize(CustomPlayGameController& newController, IGameListener& newListener);
    void ClearAll() override;
    CustomPlayGameController& Play() const { return CustomPlayGameController::From(Controller()); }

    // Where the board stands at rest.
    static constexpr engine::Vec3 restPosition{0, -25, 0};
    // A shake that runs already starts anew.
    void ShakeBoard() override;

    game::MissionHolder& MissionHolder() const { return *missionHolder; }
    game::MovesPanel& MovesPanel() const { return *movesPanel; }

    // -- the course of the play
    void BeforeGameUpdate() override;
    void OnLoadCompleted() override;
    void OnChangeAllowedMove(int newAllowedMove) override;
    void OnGameEnd(bool isWin, int score, bool isForced) override;
    engine::Task<> MoveCamera(board::BoardArea boardArea, bool withAnimation) override;
    void SendEndMoveCamera() override;

    // -- goals
    void OnCreateMission(board::Mission& mission) override;
    int GetMissionAnimatorCount() const { return flyingGoalItems; }
    // Until no item is on its way to the goals.
    engine::Task<> WaitForMissionsToFinishMoving();

    // -- matches, and what they make
    void OnMatch(board::Tile& selectedTile, std::span<board::Tile* const> matchedTiles) override;
    engine::Task<> OnMakeEntity(board::Tile& parentTile, board::Entity& madeEntity,
                                board::MakeEntityReason reason) override;
    engine::Task<> OnConvert(board::Tile& tile, board::Entity& entity,
                             board::Entity* previousEntity) override;
    engine::Task<> OnSendBooster(board::Tile& tile, double seconds) override;
    engine::Task<> OnCreateBooster(board::Tile& tile, board::Entity& entity, board::Entity* previousEntity,
                                   board::CreateBoosterReason reason) override;
    engine::Task<> OnShuffle(std::span<const board::ShuffleHistory> shuffleHistories,
                             board::ShuffleReason reason) override;
    engine::Task<> OnSwap(board::Tile& from, board::Tile& to, board::SwapReason reason) override;
    engine::Task<> OnChangeColor(board::Tile& tile, board::Entity& changedEntity) override;

    // -- what blockers collect
    engine::Task<> OnCollectEntity(board::Tile& startTile, board::Entity& entity, board::Tile& endTile,
                                   board::Entity& collectEntity, int displayDurability, int order) override;

    // -- after a win
    void OnStartBonusTime(int clearReward) override;
    engine::Task<> OnDestroyBonusPiece(board::Tile& tile, int clearReward) override;
    void OnEndBonusTime(int clearReward) override;

    void Describe(engine::Fields& fields) override;

protected:
    std::unique_ptr<board::IEntityMoveStrategy> CreateEntityMoveStrategy() override {
        return moveStrategies.CreateEntityMoveStrategy();
    }
    engine::Task<> AnimateAchievedMission(board::Mission& mission, board::Tile& tile,
                                          board::Entity* removedEntity) override;
    engine::Tween MoveShuffledView(board::EntityView& view) override;
    // A plain cube of its colour, whatever it was.
    board::ViewHolder CreateEntityViewForCollect(board::Entity& entity,
                                                 const board::Tile& startTile) override;
    void OnSpecialPieceActs() override { pivotTile = nullptr; }

private:
    using PlayGameView::Initialize;

    void LayOutMissions();
    void SetTopUIScale(float aspectRatio);
    void OnPlayerMove(int movesLeft);
    // Whether the item flies to its goal. The others count on the spot.
    static bool IsMissionAnimatable(const board::Tile& tile, const board::Entity* goal);
    void ShowArrival(engine::Vec3 worldPosition);
    // Nothing moves on while the player sees what came together.
    engine::Task<> InputLockAsync();

    IGameListener* listener = nullptr;
    BoardBounds* boardBounds = nullptr;
    game::MissionHolder* missionHolder = nullptr;
    engine::SceneObject* missionRow = nullptr;
    game::MovesPanel* movesPanel = nullptr;
    engine::SceneObject* topUIRoot = nullptr;

    CustomMoveStrategies moveStrategies;
    int allowedMove = 0;  // as last shown
    // Where the last group came together, if it did: what is collected of it sets out there.
    const board::Tile* pivotTile = nullptr;
    int flyingGoalItems = 0;
    double lastArrival = -1;
    engine::Tween shake;
};

}  // namespace game
