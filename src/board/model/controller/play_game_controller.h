#pragma once

#include "board/model/controller/board_area.h"
#include "board/model/controller/dynamic_difficulty.h"
#include "board/model/controller/game_controller.h"
#include "board/model/controller/game_state.h"
#include "board/model/controller/kestrune_random.h"
#include "board/model/controller/play_registry.h"
#include "board/model/rules/interaction.h"
#include "foundation/core/subject_manager.h"

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <typeindex>

namespace board {

class CameraDetailParameter;
class ICreatorColorStrategy;
class InteractionPools;
class NarrownessCalculator;
struct Configuration;

// Hears how a play ended, without a view.
class ISolverListener {
public:
    virtual void OnGameEnd(bool isWin, int score, bool isForced) = 0;

protected:
    ~ISolverListener() = default;
};

// One play of one level. It owns the board, the stack of game states that Update advances by a frame, the
// moves and the score, the random source and the event bus, and reports everything that happens to the view.
// The states decide what a frame does.
//
// A copy (Clone) is for trying things out: it has the same board and goes on with the same random numbers,
// but has no view and shares nothing that changes.
class PlayGameController : public GameController {
public:
    struct Options {
        IPlayGameView* view = nullptr;
        const Configuration* configuration = nullptr;  // none for the current one
        ISolverListener* solverListener = nullptr;
        int seed = -1;  // -1 for a fresh one
    };

    PlayGameController(std::shared_ptr<const IGameInitializer> initializer, Options options);
    ~PlayGameController() override;

    virtual std::unique_ptr<PlayGameController> Clone() const;
    PlayGameController* AsPlay() final { return this; }

    // -- running. Nothing of it may be called after DestroySelf.
    virtual void StartGame();
    // One frame.
    void Update();
    // A tap. False, and nothing happens, without moves, with the missions done or outside the camera.
    bool HandleUserInput(std::span<Tile* const> touched);
    bool CanUseAbility(board::Ability& ability, std::span<Tile* const> targets);
    void UseAbility(board::Ability& ability, std::span<Tile* const> targets);
    virtual void ContinueGame(int moveToAddCount);
    virtual void OnGameEnd(bool isWin, bool isForced);
    // Closes the play: ends its tasks and lets go of the view. The object itself goes when its owner lets it.
    void DestroySelf();
    // Turns a tap into interactions; none when it is refused.
    virtual engine::Task<std::optional<Interactions>> Interact(std::span<Tile* const> touched);

    // -- states
    // An index without a state does nothing.
    void PushState(GameStateIndex index, StateParam param = {});
    void PopState(StateParam param = {});
    void ClearAllState();
    GameStateIndex GetCurrentStateIndex() const;
    // From the top of the stack down.
    std::vector<GameState*> CurrentStates() const { return {currentStates.rbegin(), currentStates.rend()}; }
    // Into the board's log.
    void ShowCurrentStates() const;
    bool CanPlay() const { return !currentStates.empty(); }
    GameState* State(GameStateIndex index);
    void EnableInputOnDrop();
    void DisableInputOnDrop();

    // -- the play
    IPlayGameView* View() const { return view; }
    IGameView* GameView() const override { return view; }
    int UsedMove() const { return usedMove; }
    int Score() const { return score; }
    int64_t FrameCount() const { return frameCount; }
    int Seed() const { return seed; }
    int ContinueCount() const { return continueCount; }
    KestruneRandom& Random() { return random; }
    const KestruneRandom& Random() const { return random; }
    foundation::SubjectManager& SubjectManager() { return subjectManager; }
    engine::CancellationToken CancellationToken() const { return TaskToken(); }
    const board::Configuration& CurrentConfiguration() const { return *configuration; }
    const std::vector<MatchCondition*>& MatchConditions() const { return Initializer().MatchConditions(); }
    InteractionPools& Pools() { return *pools; }
    ICreatorColorStrategy& CreatorColorStrategy();
    IFlyAwayPieceAttackStrategy* FlyAwayPieceAttackStrategy();
    // This play's one of that class. Empty when the level is loaded; a copy of the play has a copy of it.
    template <std::derived_from<PlayRegistry> T>
    T& Registry() {
        std::unique_ptr<PlayRegistry>& registry = registries[typeid(T)];
        if (!registry) registry = std::make_unique<T>();
        return static_cast<T&>(*registry);
    }
    Entity* CreateEntity(EntityIndex index) override;
    using GameController::CreateEntity;

    // -- reports
    void SendCreateEntity(Tile& tile, Entity& entity, bool isLoading, bool ignoreMission) override;
    engine::Task<> SendDestroyEntity(Tile& tile, Entity& entity, Ignored ignored, HitType hitType) override;
    // Score and missions of a hit.
    void SendHitEntity(Tile& tile, Entity& entity, HitType hitType);
    void OnHit(Tile& tile, Entity& entity, HitType hitType, board::Ability* hitAbility);
    void OnSplashHit(Tile& tile, Tile& caller, HitType hitType, Entity* hitEntity, Entity& entity,
                     board::Ability* hitAbility);
    engine::Task<> OnHitEntity(Tile& tile, Entity& entity, HitType hitType);
    engine::Task<> OnMove(Tile& dropFromTile, Tile& tile);
    engine::Task<> OnConvert(Tile& tile, Entity& entity, Entity* previousEntity);
    engine::Task<> OnCreateBooster(Tile& tile, Entity& entity, Entity* previousEntity,
                                   CreateBoosterReason reason);
    void OnChangeEntity(Tile& tile, Entity& entity) override;
    void OnChangeEntity(Tile& start, Tile& end, Entity& entity);
    void OnAddEntity(Tile& tile, Tile& extraTile, Entity& entity) override;
    void OnUpdateTile(Tile& tile) override;
    void OnChangeAllowedMove(int newAllowedMove) override;
    void OnShuffle();
    void OnCascade(int count);
    // Puts the entities on the tile and gives those that had to make room.
    EntityArray MoveEntities(Tile& toTile, std::span<Entity* const> moveEntities);
    engine::Task<> OnMoveEntities(Tile& fromTile, Tile& toTile, std::span<Entity* const> moveEntities);
    // As above, with drops into the tile held back meanwhile.
    engine::Task<> OnMoveEntitiesAsync(Tile& fromTile, Tile& toTile, std::span<Entity* const> moveEntities);

    // -- score, moves, missions
    void AddScore(int addedScore);
    void AddScoreWithTile(int addedScore, Tile& tile, Entity* entity);
    void AddScoreWithList(int addedScore, std::span<Tile* const> scoredTiles, Entity* entity);
    void AddMatchScore(int matchedCount, int combo, int destroyedScore, std::span<Tile* const> scoredTiles,
                       Entity* entity);
    virtual int CalculateMatchScore(int /*matchedCount*/, int /*combo*/) const { return 0; }
    void DecreaseAllowedMove(bool increaseUsedMove = true);
    void HandleMissionResult(Tile* tile, Entity* entity, MissionResult missionResult, Mission& mission);
    // Also true without missions.
    bool IsMissionCompleted() const;
    int GetTotalRemainMissionCount() const;
    int GetTotalInitialMissionCount() const;
    bool DidTimeBombExploded() const;

    // -- flights heading for an entity; the board is not stable while there are any
    void AddComingFlyAway(Entity& target, FlyAwayAttackData& flight);
    void RemoveComingFlyAway(Entity& target, FlyAwayAttackData& flight);

    // -- camera and playing tiles
    std::span<Tile* const> PlayingTiles();
    bool IsInsideCurrentCamera(const Tile& tile) const final;
    // One of the camera setting's areas, or none. Whoever moves or changes it calls OnChangeCamera next.
    CameraDetailParameter* CurrentCameraDetailParameter() const { return camera; }
    void ChangeCamera(CameraDetailParameter* nextCamera) { camera = nextCamera; }
    std::optional<BoardArea> CreateCurrentCameraBoardArea() const;
    engine::Task<> OnChangeCamera(BoardArea boardArea, bool withAnimation);
    // Where falling pieces come to rest.
    const std::vector<int>& DropEndTiles();
    // The board has changed its shape.
    void UpdateDropEndTiles() { dropEndTiles.reset(); }

    // -- colours and hints
    // Weighted by the level's settings; exclusions that leave no colour are dropped.
    ColorIndex CalculateRandomColor(std::span<const ColorIndex> excludeColors = {});
    // Percent; the smallest int for none.
    int GetCascadingRate() const;
    void LockCascade() { ++lockCascade; }
    void UnlockCascade();
    bool IsLockCascade() const { return lockCascade > 0; }
    // The caller gets the one with the highest priority, or none.
    InteractionPtr GetBestInteraction();

    // -- difficulty
    // Before loading: the player's record on this level.
    void CalculateDynamicDifficulty(int playerFailCount, int playerWinStreakCount);
    DynamicDifficulty CurrentDynamicDifficulty() const { return currentDynamicDifficulty; }
    void SetCurrentDynamicDifficulty(DynamicDifficulty difficulty) { currentDynamicDifficulty = difficulty; }
    int FailCount() const { return failCount; }
    int WinStreakCount() const { return winStreakCount; }
    float GetExpectedFailCount() const;
    // How close the end was to the other outcome, up to 1.
    float ComputeNarrowness(bool isWin, int remainMove) const;

    // For tools without a screen: changes a board at rest as the editor would. Nothing of it counts or is
    // shown, and afterwards the board is set up as if it had been loaded so.
    void Edit(const std::function<void()>& change);

    // -- for simulations
    void CloneTilesFrom(const PlayGameController& from);
    // Between boards of the same layout.
    void CopyColorFrom(const PlayGameController& from);

    // What keeps PLAY going: locks that are held, flights on their way, tiles to look at.
    bool IsBoardStable();
    // Gives the playing tiles that changed since the last call, in no special order, and clears all marks.
    void TakeCheckedTiles(std::vector<Tile*>& changed);
    void ResetMatchStates();
    // All abilities may hit all tiles again.
    void ClearAbilityResistance();

protected:
    // For Clone: a copy without a view. A derived class copies what it added.
    PlayGameController(const PlayGameController& other);

    void OnLoadStarted() override;
    void OnLoadCompleted() override;
    void OnCreateTile(Tile& tile) override;
    void OnCreateMission(Mission& mission) override;
    void InitializeAfterCreateEntity() override;

private:
    template <typename Report>
    void ReportToMissions(Tile& tile, Entity& entity, Report report);
    void CreateStates();
    void MoveToCopy(const PlayGameController& original, BoardCopy& copy);
    void CalculateDynamicDifficultyInternal();
    void InitializeCurrentCameraDetailParameter();
    std::vector<Tile*> GetPlayingTiles() const;
    // An entity scores once, however often it is reported. All kinds of hit score the same.
    int CalculateScoreByHitType(Entity& destroyedEntity, HitType hitType) const;
    void AddTimeBombMove(int moves);

    IPlayGameView* view = nullptr;
    ISolverListener* solverListener = nullptr;
    const board::Configuration* configuration = nullptr;
    std::vector<GameState*> currentStates;
    std::array<std::unique_ptr<GameState>, gameStateCount> states;
    int usedMove = 0;
    int score = 0;
    int64_t frameCount = 1;
    int seed = 0;
    KestruneRandom random;
    foundation::SubjectManager subjectManager;
    std::unique_ptr<InteractionPools> pools;
    std::unique_ptr<ICreatorColorStrategy> creatorColorStrategy;
    std::shared_ptr<IFlyAwayPieceAttackStrategy> flyAwayPieceAttackStrategy;
    std::unique_ptr<NarrownessCalculator> narrownessCalculator;
    std::map<std::type_index, std::unique_ptr<PlayRegistry>> registries;
    CameraDetailParameter* camera = nullptr;
    std::optional<std::vector<Tile*>> playingTiles;
    std::optional<std::vector<int>> dropEndTiles;
    int comingFlyAwayCount = 0;
    int lockCascade = 0;
    int continueCount = 0;
    int failCount = 0;
    int winStreakCount = 0;
    bool needCalculateDynamicDifficulty = false;
    bool isEditing = false;
    DynamicDifficulty currentDynamicDifficulty = DynamicDifficulty::NORMAL;
};

}  // namespace board
