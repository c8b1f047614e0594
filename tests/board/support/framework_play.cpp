#include "support/framework_play.h"

#include "board/abilities/hit_one_tile_ability.h"
#include "board/model/grid/rect.h"

#include <stdexcept>

namespace board {

FrameworkPlay::FrameworkPlay(const std::vector<std::string_view>& picture, const BoardOptions& options)
    : game(std::make_shared<FrameworkGame>()),
      board(std::make_unique<PlayGameController>(
          game, PlayGameController::Options{.view = options.view ? options.view : &view,
                                            .configuration = options.configuration,
                                            .seed = options.seed})),
      play(*board) {
    game->shuffleRule = game->arena.Make<ZeroShuffleRule>();
    LayOutBoard(*board, picture, options);
}

void FrameworkPlay::Put(int x, int y, Entity& entity) {
    Tile& tile = At(x, y);
    if (IRect* const rect = entity.As<IRect>()) RectExtension::SetPivot(*rect, tile);
    if (entity.Answers(Rule::IsExcludePiece)) tile.RemoveEntity(Layer::PIECE);
    if (!isStarted) return tile.AddOrUpdateEntity(entity);
    entity.OnCreateInGame(*board);
    tile.SetEntity(entity, Ignore::Mission);
    board->FindColorGroups();
}

void FrameworkPlay::Drag(EntityIndex kind, const std::vector<Coordinate>& places) {
    Entity& tool = *board->CreateEntity(kind);
    std::vector<Tile*> tiles;
    for (const Coordinate place : places) {
        tiles.push_back(&At(place.Column, place.Row));
        tool.Apply(*board, tiles.back());
    }
    tool.DragFinished(*board, tiles);
}

Mission& FrameworkPlay::Goal(MissionIndex index, EntityIndex kind, std::optional<int> count) {
    Mission& mission = *game->missionTemplates.at(index)->Clone(board->Arena());
    mission.SetMissionEntity(game->templates.at(kind)->Clone(board->Templates()));
    if (auto* const goal = dynamic_cast<GoalParameter*>(mission.GetParameter())) {
        goal->SetAutoCalculated(!count);
        goal->SetGoal(count.value_or(0));
    }
    board->Missions().at(goals++) = &mission;
    return mission;
}

void FrameworkPlay::Start() {
    isStarted = true;
    for (GlobalSetting* setting : board->GlobalSettings())
        setting->InitializeAfterLoad(*board);
    board->InitializeAfterLoad();
    board->StartGame();
    Settle();
}

void FrameworkPlay::Tap(int x, int y) {
    if (!board->HandleUserInput(At(x, y).AsSpan())) throw std::logic_error("the tap was refused");
    Settle();
}

void FrameworkPlay::Hit(int x, int y, HitType hitType) {
    Fire<HitOneTileAbility>(x, y, false, hitType);
}

void FrameworkPlay::Fire(Ability& ability, int x, int y) {
    board->UseAbility(ability, At(x, y).AsSpan());
    Settle();
}

void FrameworkPlay::PassTurn() {
    board->PushState(GameStateIndex::AFTER_PLAY);
    Settle();
}

void FrameworkPlay::Settle() {
    if (!play.Settle()) throw std::logic_error("the board does not come to rest");
}

void FrameworkPlay::RunFor(double seconds) {
    for (const double end = loop.Time() + seconds; loop.Time() < end;) {
        loop.RunFrame();
        board->Update();
    }
}

}  // namespace board
