/*
 * Drives a board without a screen: it is laid out first, then started, then played one action at a
 * time. Taps, abilities and passed turns go to the controller, and Settle then plays on until the
 * board is at rest, so a caller looks at a finished result. Start divides the two phases, since
 * Put treats an entity differently before and after it.
 */
#include "support/staged_play.h"

#include "board/abilities/hit_one_tile_ability.h"
#include "board/model/grid/rect.h"

#include <stdexcept>

namespace board {

StagedPlay::StagedPlay(const MakeController& makeController, const std::vector<std::string_view>& picture,
                       const BoardOptions& options)
    : board(makeController({.view = options.view ? options.view : &view,
                            .configuration = options.configuration,
                            .seed = options.seed})),
      play(*board) {
    LayOutBoard(*board, picture, options);
}

void StagedPlay::Put(int x, int y, Entity& entity) {
    Tile& tile = At(x, y);
    if (IRect* const rect = entity.As<IRect>()) RectExtension::SetPivot(*rect, tile);
    if (entity.Answers(Rule::IsExcludePiece)) tile.RemoveEntity(Layer::PIECE);
    // Before Start the entity is only laid down, as the board's set-up is still to come.
    // Afterwards it has to be told of its creation, and the colour groups are found anew because
    // it may join or part some.
    if (!isStarted) return tile.AddOrUpdateEntity(entity);
    entity.OnCreateInGame(*board);
    tile.SetEntity(entity, Ignore::Mission);
    board->FindColorGroups();
}

void StagedPlay::Drag(EntityIndex kind, const std::vector<Coordinate>& places) {
    Entity& tool = *board->CreateEntity(kind);
    std::vector<Tile*> tiles;
    for (const Coordinate place : places) {
        tiles.push_back(&At(place.Column, place.Row));
        tool.Apply(*board, tiles.back());
    }
    tool.DragFinished(*board, tiles);
}

// The first call overwrites slot 0, the next one slot 1, and at() throws when there is no slot
// left. Without a count the goal is 0 and marked for calculation.
Mission& StagedPlay::Goal(MissionIndex index, EntityIndex kind, std::optional<int> count) {
    Mission& mission = *board->Initializer().MissionTemplates().at(index)->Clone(board->Arena());
    mission.SetMissionEntity(board->Initializer().EntityTemplates().at(kind)->Clone(board->Templates()));
    if (auto* const goal = dynamic_cast<GoalParameter*>(mission.GetParameter())) {
        goal->SetAutoCalculated(!count);
        goal->SetGoal(count.value_or(0));
    }
    board->Missions().at(goals++) = &mission;
    return mission;
}

void StagedPlay::Start() {
    isStarted = true;
    for (GlobalSetting* setting : board->GlobalSettings())
        setting->InitializeAfterLoad(*board);
    board->InitializeAfterLoad();
    board->StartGame();
    Settle();
}

void StagedPlay::Tap(int x, int y) {
    if (!board->HandleUserInput(At(x, y).AsSpan())) throw std::logic_error("the tap was refused");
    Settle();
}

void StagedPlay::Hit(int x, int y, HitType hitType) {
    Fire<HitOneTileAbility>(x, y, false, hitType);
}

void StagedPlay::Fire(Ability& ability, int x, int y) {
    board->UseAbility(ability, At(x, y).AsSpan());
    Settle();
}

void StagedPlay::PassTurn() {
    board->PushState(GameStateIndex::AFTER_PLAY);
    Settle();
}

void StagedPlay::Settle() {
    if (!play.Settle()) throw std::logic_error("the board does not come to rest");
}

void StagedPlay::RunFor(double seconds) {
    // The end is fixed before the first frame, so the last frame may overshoot it; zero seconds
    // run none.
    for (const double end = loop.Time() + seconds; loop.Time() < end;) {
        loop.RunFrame();
        board->Update();
    }
}

}  // namespace board
