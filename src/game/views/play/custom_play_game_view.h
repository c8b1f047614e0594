#pragma once

#include "game/board/events/collect_events.h"
#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/bonus_time_event.h"
#include "game/board/setup/continue_game_event.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/views/board/custom_move_strategies.h"
#include "game/views/effects/effect_game_view.h"
#include "game/views/goals/mission_get_effect_handler.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Canvas;
}

namespace game {

class BoardBounds;
class IGameListener;
class MainCharacterView;
class MissionHolder;
class MovesPanel;
struct Theme;

// Draws a play of this game: the board with its frame, the goals, the moves and the chef above it, and what
// flies between them.
class CustomPlayGameView final : public EffectGameView,
                                 public IBonusTimeEvent,
                                 public IContinueGameEvent,
                                 public IEventEffects {
public:
    // For each play, before its level is loaded. The listener lives as long as the view.
    void Initialize(CustomPlayGameController& newController, IGameListener& newListener);
    void ClearAll() override;
    CustomPlayGameController& Play() const { return CustomPlayGameController::From(Controller()); }

    // Where the board stands at rest.
    static constexpr engine::Vec3 restPosition{0, -25, 0};
    // A shake that runs already starts anew.
    void ShakeBoard() override;
    void ShakeBoardTornado();
    // Draws the frame around the tiles that are shown now.
    void CalculateDashBound();

    game::MissionHolder& MissionHolder() const { return *missionHolder; }
    game::MovesPanel& MovesPanel() const { return *movesPanel; }

    // -- what is drawn over what. The goals follow their panel.
    void SetTopUILayer(const std::string& layerName);
    void SetMainCharaterLayer(const std::string& layerName);
    void SetBottomUILayer(bool useRainbow) override;
    // None while the page has none.
    const Theme* CurrentTheme() const;

    // -- the chef. Once he worries about the last moves, special pieces no longer cheer him up.
    void ShowMainCharacterAnimation(std::string_view state) override;
    void SetMainCharacterContinueState();

    // -- the course of the play
    void BeforeGameUpdate() override;
    void OnLoadCompleted() override;
    void OnChangeAllowedMove(int newAllowedMove) override;
    void OnGameEnd(bool isWin, int score, bool isForced) override;
    void OnContinueGame(int addMoveCount) override;
    void OnCombo(int combo) override;
    engine::Task<> MoveCamera(board::BoardArea boardArea, bool withAnimation) override;
    void SendEndMoveCamera() override;
    engine::SpriteRef CreateMaskSprite(int border) const override;

    // -- goals
    void OnCreateMission(board::Mission& mission) override;
    std::vector<board::Mission*> GetCurrentMissions() const;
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

    // -- what the timed events bring and count
    engine::Task<> CreatePicnicBasketEffect(std::span<board::Tile* const> end,
                                            std::span<board::Entity* const> createdEntity) override;
    void CreateZazoviZarerEffect(board::Tile& tile) override;
    void CreateVuzezAriroEffect(board::Tile& tile) override;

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

private:
    using PlayGameView::Initialize;

    void UpdateMissionsScale();
    void SetViewScale(float aspectRatio);
    void SetTopUIScale(float aspectRatio);
    void Shake(float strength, double seconds, int vibrato, engine::Ease ease);
    void ResetUIPosition();
    void OnPlayerMove(int movesLeft);
    void ShowLast5Move();
    void ShowLast3Move();
    engine::Task<> JumpFromBasket(engine::Vec3 basket, board::Tile& tile, board::Entity& booster);
    // Whether the item flies to its goal. The others count on the spot.
    static bool IsMissionAnimatable(const board::Tile& tile, const board::MissionView& goal);

    float PitchOfNextSpecial();
    // Nothing moves on while the player sees what came together.
    engine::Task<> InputLockAsync();

    IGameListener* listener = nullptr;
    BoardBounds* boardBounds = nullptr;
    game::MissionHolder* missionHolder = nullptr;
    engine::SceneObject* missionRow = nullptr;
    game::MovesPanel* movesPanel = nullptr;
    MainCharacterView* mainCharacterView = nullptr;
    engine::Canvas* topUICanvas = nullptr;
    engine::SceneObject* topUIRoot = nullptr;

    CustomMoveStrategies moveStrategies;
    int allowedMove = 0;  // as last shown
    // Where a group is just coming together, and its tiles: what is collected of them sets out there.
    const board::Tile* pivotTile = nullptr;
    std::vector<const board::Tile*> gatheredTiles;
    // What the cubes in flight show, by colour: the board's arena would keep one for every flight.
    std::map<int, CustomNormalPiece> flyingCubes;
    bool isShowLast3Move = false;
    int specialsInRow = 0;
    double lastSpecialAt = 0;
    engine::Tween calmingDown;  // of the chef, after a special piece
    int flyingGoalItems = 0;
    MissionGetEffectHandler missionGetEffect;
    engine::Tween shake;
};

}  // namespace game
