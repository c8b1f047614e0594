/*
 * Drives one play of a level, from loading to its end, and makes copies of it. Each frame and each
 * input goes to the state on top of a stack, and a popped state hands its result to the one below.
 * Marks on changed tiles, held locks and flights tell the states through IsBoardStable whether
 * anything is still going on. A copy takes over values, rebuilds what points into the board and
 * leaves the view behind.
 */
#include "board/model/controller/play_game_controller.h"

#include "board/abilities/ability.h"
#include "board/abilities/fly_away/fly_away_attack_data.h"
#include "board/level/model/entity_score_manager.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/normal_piece_global_setting.h"
#include "board/model/controller/board_copy.h"
#include "board/model/controller/color_calculator.h"
#include "board/model/controller/creator_color_strategy.h"
#include "board/model/controller/play_game_events.h"
#include "board/model/controller/play_game_state.h"
#include "board/model/grid/drop_ends.h"
#include "board/model/rules/configuration.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_pools.h"
#include "board/model/rules/interaction_strategy.h"
#include "board/model/rules/narrowness.h"
#include "board/model/rules/random_color_calculator.h"
#include "engine/core/random.h"
#include "engine/core/scope_guards.h"

#include <limits>
#include <unordered_set>

namespace board {
namespace {

int DrawSeed() {
    return engine::Random().Next(0, std::numeric_limits<int>::max());
}

}  // namespace

// The random source is seeded from the member, not from the options, so a drawn seed can be read
// back through Seed. This needs seed to be declared before random.
PlayGameController::PlayGameController(std::shared_ptr<const IGameInitializer> initializer, Options options)
    : GameController(std::move(initializer)),
      view(options.view),
      solverListener(options.solverListener),
      configuration(options.configuration ? options.configuration
                                          : &ConfigurationUtility::GetCurrentConfiguration()),
      seed(options.seed == -1 ? DrawSeed() : options.seed),
      random(seed),
      pools(std::make_unique<InteractionPools>()) {
    CreateStates();
}

// Members missing from this list start afresh: no view, no listener, no flights counted, no cached
// playing tiles. Without a narrowness calculator ComputeNarrowness gives 0 in a copy. The random
// source is taken as it stands, not seeded again.
PlayGameController::PlayGameController(const PlayGameController& other)
    : GameController(other),
      configuration(other.configuration),
      usedMove(other.usedMove),
      score(other.score),
      frameCount(other.frameCount),
      seed(other.seed),
      random(other.random),
      pools(std::make_unique<InteractionPools>()),
      dropEndTiles(other.dropEndTiles),
      lockCascade(other.lockCascade),
      continueCount(other.continueCount),
      failCount(other.failCount),
      winStreakCount(other.winStreakCount),
      currentDynamicDifficulty(other.currentDynamicDifficulty) {
    CopyContent(other);
    if (other.camera) {
        // The copy has a camera setting of its own, with missions of its own.
        const auto& theirs =
            other.GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA)->Details();
        const auto& mine = GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA)->Details();
        // The distance from the start of the original's list is the index: a camera at the third
        // entry gives 2, hence mine[2].
        camera = &mine[static_cast<size_t>(other.camera - theirs.data())];
    }
    BoardCopy copy(other, *this);
    MoveToCopy(other, copy);
    CreateStates();
    for (size_t index = 0; index < states.size(); ++index) {
        if (!states[index] || !other.states[index]) continue;
        states[index]->TakeOver(*other.states[index]);
        states[index]->MoveToCopy(copy);
    }
    if (other.creatorColorStrategy) CreatorColorStrategy().TakeOver(*other.creatorColorStrategy);
    // The stack is rebuilt from the copy's own state objects, bottom first. OnEnterState is not
    // called, since the states go on instead of starting.
    for (const GameState* state : other.currentStates)
        currentStates.push_back(State(state->Index()));
    for (const std::unique_ptr<GameState>& state : states) {
        if (state) state->InitializeAfterLoad(*this);
    }
}

PlayGameController::~PlayGameController() {
    DestroySelf();
}

// Uses new, because make_unique cannot reach the protected copy constructor. A derived class has
// to override this to be copied whole.
std::unique_ptr<PlayGameController> PlayGameController::Clone() const {
    return std::unique_ptr<PlayGameController>(new PlayGameController(*this));
}

// Entities go first, so that the registries can rely on their copies. References obtained from
// Registry before this call are no longer valid.
void PlayGameController::MoveToCopy(const PlayGameController& original, BoardCopy& copy) {
    copy.MoveEntities();
    registries.clear();
    for (const auto& [type, registry] : original.registries)
        registries[type] = registry->Clone(copy);
}

void PlayGameController::CreateStates() {
    for (std::unique_ptr<GameState>& state : Initializer().CreateStates()) {
        const auto index = static_cast<size_t>(state->Index());
        states[index] = std::move(state);
    }
}

// -- loading

void PlayGameController::OnLoadStarted() {
    CalculateDynamicDifficultyInternal();
    InitializeCurrentCameraDetailParameter();
    if (view) view->OnLoadStarted();
}

void PlayGameController::InitializeAfterCreateEntity() {
    usedMove = 0;
    registries.clear();
    for (Tile* tile : Tiles()) {
        const EntityArray standing = tile->Entities();
        for (Entity* entity : standing)
            entity->InitializeAfterCreateEntityInGame(*this, *tile);
    }
    // With every tile marked, the first scan for matches looks at the whole playing area and not
    // only at what moves later.
    for (Tile* tile : Tiles())
        tile->SetChecked(true);
    Initializer().RandomColorCalculator().Calculate(*this);
    GameController::InitializeAfterCreateEntity();
}

void PlayGameController::OnLoadCompleted() {
    // Before the first turn, of which it may want to hear.
    CreatorColorStrategy();
    for (const std::unique_ptr<GameState>& state : states) {
        if (state) state->InitializeAfterLoad(*this);
    }
    if (view) {
        for (Tile* tile : Tiles()) {
            for (Entity* entity : tile->Entities())
                view->OnUpdateEntity(*tile, entity);
        }
        view->OnLoadCompleted();
    }
    narrownessCalculator =
        std::make_unique<NarrownessCalculator>(*this, Initializer().NarrownessCalculationStrategies());
}

void PlayGameController::OnCreateTile(Tile& tile) {
    if (view) view->OnCreateTile(tile);
}

void PlayGameController::OnCreateMission(Mission& mission) {
    if (view) view->OnCreateMission(mission);
}

// Applies the change to the board with its hidden entities put back, then repeats the set-up:
// links, new entities, initialisation, missions, settings. What depends on the final shape comes
// last.
void PlayGameController::Edit(const std::function<void()>& change) {
    std::unordered_set<const Entity*> loaded;
    for (Tile* tile : Tiles()) {
        // Their boss hides them again, if it stays.
        tile->RestoreEntities(*this);
        loaded.insert(tile->Entities().begin(), tile->Entities().end());
    }
    {
        const engine::RaisedFlag editing(isEditing);
        change();
    }
    CalculateTileLinks();
    for (Tile* tile : Tiles()) {
        const EntityArray standing = tile->Entities();
        for (Entity* entity : standing) {
            // insert reports true only for a pointer not yet in the set. Entities added by the
            // change therefore get this call once, even when one stands on several tiles.
            if (loaded.insert(entity).second) entity->OnCreateAfterLoad(*this, *tile);
        }
    }
    // InitializeAfterCreateEntity sets the count to 0, so it is saved here and put back.
    const int moves = usedMove;
    InitializeAfterCreateEntity();
    usedMove = moves;
    InitializeAfterLoadMissions();
    InitializeAfterLoadGlobalSettings();
    UpdateDropEndTiles();
    FindColorGroups();
}

// -- running

void PlayGameController::StartGame() {
    EditorLogger::Log("StartGame");
    ClearAllState();
    for (GlobalSetting* setting : GlobalSettings())
        setting->OnStartGame(*this);
    // READY is entered first but lies below AFTER_PLAY, which gets the frames until it pops and
    // READY is restored.
    PushState(GameStateIndex::READY);
    PushState(GameStateIndex::AFTER_PLAY, AfterPlayParam{.timePaused = true});
}

// Only the top state gets the frame. The counter rises after it, so interactions started within
// one state update see the same number, and PlayGameState raises its combo once for them.
void PlayGameController::Update() {
    if (view) view->BeforeGameUpdate();
    if (!currentStates.empty()) currentStates.back()->Update(*this);
    ++frameCount;
    if (view) view->AfterGameUpdate();
}

// True means that the tap reached the top state, not that the state made use of it. A null tile
// refuses the tap; an empty list is handed on.
bool PlayGameController::HandleUserInput(std::span<Tile* const> touched) {
    if (AllowedMove() < 1 || IsMissionCompleted() || currentStates.empty()) return false;
    const auto inside = [&](const Tile* tile) { return tile && IsInsideCurrentCamera(*tile); };
    if (!std::all_of(touched.begin(), touched.end(), inside)) return false;
    currentStates.back()->HandleUserInput(*this, touched);
    return true;
}

engine::Task<std::optional<Interactions>> PlayGameController::Interact(std::span<Tile* const> touched) {
    return Initializer().InteractionStrategy().Interact(*this, touched);
}

bool PlayGameController::CanUseAbility(board::Ability& ability, std::span<Tile* const> targets) {
    const auto inside = [&](const Tile* tile) { return IsInsideCurrentCamera(*tile); };
    return std::all_of(targets.begin(), targets.end(), inside) && ability.CanUseAbility(*this, targets);
}

void PlayGameController::UseAbility(board::Ability& ability, std::span<Tile* const> targets) {
    if (!currentStates.empty()) currentStates.back()->UseAbility(*this, ability, targets);
}

// Moves and bombs are handled apart. With 5 to add and no moves left, 5 moves are added; with 3
// left and an exploded bomb the moves stay at 3 and the 5 go to AddTimeBombMove.
void PlayGameController::ContinueGame(int moveToAddCount) {
    ++continueCount;
    if (AllowedMove() == 0) AddAllowedMove(moveToAddCount);
    if (DidTimeBombExploded()) AddTimeBombMove(moveToAddCount);
    ClearAllState();
    PushState(GameStateIndex::READY);
    PushState(GameStateIndex::AFTER_PLAY, AfterPlayParam{.timePaused = true});
}

void PlayGameController::OnGameEnd(bool isWin, bool isForced) {
    if (view) view->OnGameEnd(isWin, score, isForced);
    if (solverListener) solverListener->OnGameEnd(isWin, score, isForced);
}

// The view is let go last, because states being disposed and tasks being ended may still report to
// it.
void PlayGameController::DestroySelf() {
    ClearAllState();
    EndTasks();
    view = nullptr;
}

// -- states

GameState* PlayGameController::State(GameStateIndex index) {
    const auto place = static_cast<size_t>(index);
    return place < states.size() ? states[place].get() : nullptr;
}

void PlayGameController::PushState(GameStateIndex index, StateParam param) {
    GameState* const state = State(index);
    if (!state) return;
    if (EditorLogger::EnableLog()) EditorLogger::Log("PushState: {}", Name(index));
    // The state is on the stack before it is entered, because OnEnterState may already pop it
    // again, as PlayGameState does on a board at rest.
    currentStates.push_back(state);
    state->OnEnterState(*this, std::move(param));
}

void PlayGameController::PopState(StateParam param) {
    if (EditorLogger::EnableLog())
        EditorLogger::Log("PopState: {}, {}", currentStates.size(), Name(GetCurrentStateIndex()));
    if (currentStates.empty()) return;
    // The reference outlives pop_back, since the objects belong to states. The popped state leaves
    // before the one below is restored, so marks it sets on tiles while leaving are there in time.
    GameState& popped = *currentStates.back();
    currentStates.pop_back();
    popped.OnLeaveState(*this);
    if (!currentStates.empty()) currentStates.back()->OnRestoreState(*this, popped.Index(), std::move(param));
}

// Goes from the top down without OnLeaveState or OnRestoreState, so no state resumes on the way.
// With three states the loop visits 2, 1, 0; with none the body is skipped.
void PlayGameController::ClearAllState() {
    for (size_t place = currentStates.size(); place-- > 0;)
        currentStates[place]->Dispose();
    currentStates.clear();
}

GameStateIndex PlayGameController::GetCurrentStateIndex() const {
    return currentStates.empty() ? GameStateIndex::NONE : currentStates.back()->Index();
}

void PlayGameController::ShowCurrentStates() const {
    EditorLogger::Log("ShowCurrentStates: {}", currentStates.size());
    for (const GameState* state : CurrentStates())
        EditorLogger::Log("    State: {}", Name(state->Index()));
}

void PlayGameController::EnableInputOnDrop() {
    if (GameState* const state = State(GameStateIndex::PLAY))
        static_cast<PlayGameState*>(state)->EnableHandleInput();
}

void PlayGameController::DisableInputOnDrop() {
    if (GameState* const state = State(GameStateIndex::PLAY))
        static_cast<PlayGameState*>(state)->DisableHandleInput();
}

bool PlayGameController::IsBoardStable() {
    if (HeldLocks() > 0) return false;
    // The count only saves the walk over the board when there is no flight. A flight matters while
    // some tile still counts it.
    if (comingFlyAwayCount > 0) {
        const auto isTarget = [](const Tile* tile) { return tile->FlyAwayCount() > 0; };
        if (std::any_of(Tiles().begin(), Tiles().end(), isTarget)) return false;
    }
    // Outside the camera too: a piece that has fallen there may be on its way in.
    return std::ranges::none_of(CheckedTiles(), &Tile::Checked);
}

// Marks outside the camera are cleared too but not reported; OnChangeCamera sets them again for
// its new area. Each mark is cleared right after its test, so a tile listed twice is given once.
void PlayGameController::TakeCheckedTiles(std::vector<Tile*>& changed) {
    changed.clear();
    for (Tile* tile : CheckedTiles()) {
        if (tile->Checked() && IsInsideCurrentCamera(*tile)) changed.push_back(tile);
        tile->SetChecked(false);
    }
    CheckedTiles().clear();
}

void PlayGameController::ResetMatchStates() {
    for (Tile* tile : PlayingTiles())
        tile->ResetMatchStates();
}

void PlayGameController::ClearAbilityResistance() {
    for (Tile* tile : ResistingTiles())
        tile->ClearAbilityResistance();
    ResistingTiles().clear();
}

// -- what belongs to this play

ICreatorColorStrategy& PlayGameController::CreatorColorStrategy() {
    if (!creatorColorStrategy) {
        creatorColorStrategy = Initializer().CreateCreatorColorStrategy(*this);
        if (!creatorColorStrategy) creatorColorStrategy = std::make_unique<CascadingCreatorColorStrategy>();
    }
    return *creatorColorStrategy;
}

// The result may be null, and then the initializer is asked again at the next call.
IFlyAwayPieceAttackStrategy* PlayGameController::FlyAwayPieceAttackStrategy() {
    if (!flyAwayPieceAttackStrategy)
        flyAwayPieceAttackStrategy = Initializer().CreateFlyAwayPieceAttackStrategy();
    return flyAwayPieceAttackStrategy.get();
}

InteractionPtr PlayGameController::GetBestInteraction() {
    InteractionPtr best;
    Initializer().InteractionStrategy().CreateInteractionInfos(
        *this, CreateCurrentCameraBoardArea(), [&](InteractionPtr offered) {
            // Strictly greater keeps the first of equals: priorities 3, 5, 5 give the first 5.
            if (!best || offered->Priority() > best->Priority()) {
                best = std::move(offered);
            }
            return true;
        });
    return best;
}

ColorIndex PlayGameController::CalculateRandomColor(std::span<const ColorIndex> excludeColors) {
    return ColorCalculator::CalculateRandomColor(*this, excludeColors);
}

// Locks nest: two calls of LockCascade need two of these. A surplus call is logged and leaves the
// count at 0.
void PlayGameController::UnlockCascade() {
    if (lockCascade == 0) {
        EditorLogger::LogError("lockCascade is already unlocked!!!");
        return;
    }
    --lockCascade;
}

int PlayGameController::GetCascadingRate() const {
    if (IsLockCascade()) return 0;
    // The first option that fits wins, so options must be sorted by rising remainMove. With
    // options for 5 and 10 and 7 moves left, the rate of 10 is used; with 12 left none fits.
    for (const CascadingOption& option :
         configuration->GetCascadingConfig(currentDynamicDifficulty).options) {
        if (option.remainMove >= AllowedMove()) return option.rate;
    }
    return std::numeric_limits<int>::min();
}

// -- difficulty

void PlayGameController::CalculateDynamicDifficulty(int playerFailCount, int playerWinStreakCount) {
    // Only stores the record. OnLoadStarted draws the conclusion, so this has to be called before.
    failCount = playerFailCount;
    winStreakCount = playerWinStreakCount;
    needCalculateDynamicDifficulty = true;
}

void PlayGameController::CalculateDynamicDifficultyInternal() {
    // Without a stored record the difficulty is NORMAL. With a limit of 3, two fails stay NORMAL
    // and three give EASY; the win streak has no say.
    const bool isEasier = needCalculateDynamicDifficulty && failCount >= configuration->maximumFailCount;
    currentDynamicDifficulty = isEasier ? DynamicDifficulty::EASY : DynamicDifficulty::NORMAL;
    if (auto* const colors = GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE)) {
        colors->ResetProbabilities(currentDynamicDifficulty);
    }
}

float PlayGameController::GetExpectedFailCount() const {
    const auto* const difficulty = GetGlobalSetting<DifficultyGlobalSetting>(GlobalSettingIndex::DIFFICULTY);
    if (!difficulty) throw std::logic_error("Need DifficultyGlobalSetting");
    return difficulty->ExpectedFailCount();
}

float PlayGameController::ComputeNarrowness(bool isWin, int remainMove) const {
    return narrownessCalculator ? narrownessCalculator->CalculateNarrowness(isWin, remainMove) : 0;
}

// -- camera

void PlayGameController::InitializeCurrentCameraDetailParameter() {
    // When there is no camera to choose, the pointer stays null, which means that the whole board
    // is played.
    auto* const cameras = GetGlobalSetting<CameraGlobalSetting>(GlobalSettingIndex::CAMERA);
    if (cameras && !cameras->Details().empty()) camera = &cameras->Details().front();
}

std::vector<Tile*> PlayGameController::GetPlayingTiles() const {
    std::vector<Tile*> inside;
    std::ranges::copy_if(Tiles(), std::back_inserter(inside),
                         [&](const Tile* tile) { return IsInsideCurrentCamera(*tile); });
    return inside;
}

// The span points into a cache that OnChangeCamera and CloneTilesFrom drop. ChangeCamera alone
// leaves the old list standing, which is why OnChangeCamera has to follow it.
std::span<Tile* const> PlayGameController::PlayingTiles() {
    if (!camera) return Tiles();
    if (!playingTiles) playingTiles = GetPlayingTiles();
    return *playingTiles;
}

bool PlayGameController::IsInsideCurrentCamera(const Tile& tile) const {
    return !camera || camera->IsInsideCamera(tile);
}

std::optional<BoardArea> PlayGameController::CreateCurrentCameraBoardArea() const {
    return camera ? std::optional(camera->CreateBoardArea()) : std::nullopt;
}

engine::Task<> PlayGameController::OnChangeCamera(BoardArea boardArea, bool withAnimation) {
    // TakeCheckedTiles may have cleared marks here while the area lay outside the camera, so its
    // tiles are marked anew for the next scan.
    for (Tile* tile : Tiles()) {
        if (boardArea.IsInside(*tile)) tile->SetChecked(true);
    }
    // The new area is played also when the way there could not be shown.
    const engine::ScopeExit arrival([this] { playingTiles.reset(); });
    if (view) {
        co_await view->ChangeCameraAsync(boardArea, withAnimation);
    }
}

const std::vector<int>& PlayGameController::DropEndTiles() {
    if (!dropEndTiles) dropEndTiles = FindDropEndTiles(Tiles());
    return *dropEndTiles;
}

// -- simulations

void PlayGameController::CloneTilesFrom(const PlayGameController& from) {
    // Tiles must stand before entities are moved onto them. Cached playing tiles and missions
    // refer to tiles as well, so they are brought up to date last.
    CopyTiles(from);
    BoardCopy copy(from, *this);
    MoveToCopy(from, copy);
    playingTiles.reset();
    for (Mission* mission : Missions()) {
        if (mission) mission->MoveToCopy(Tiles());
    }
}

// Pairs entities by tile index and layer. A missing tile, an empty layer or an entity without
// colour on either side is skipped.
void PlayGameController::CopyColorFrom(const PlayGameController& from) {
    for (const Tile* source : from.Tiles()) {
        const Tile* const tile = GetTile(source->Index());
        for (Entity* other : source->Entities()) {
            const IColor* const theirs = other->As<IColor>();
            Entity* const mine = theirs && tile ? tile->GetEntity(other->Layer()) : nullptr;
            if (IColor* const colored = mine ? mine->As<IColor>() : nullptr)
                colored->SetColor(theirs->Color());
        }
    }
}

}  // namespace board
