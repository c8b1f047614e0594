#include "support/plain_game.h"

#include "board/model/controller/after_play_game_state.h"
#include "board/model/controller/creator.h"
#include "board/model/controller/end_game_states.h"
#include "board/model/controller/play_game_state.h"
#include "board/model/controller/ready_game_state.h"
#include "board/model/grid/normal_piece.h"
#include "board/model/rules/interaction_helper.h"

namespace board {
namespace {

class ShuffleStep final : public AfterMatchStep {
public:
    engine::Task<StepResult> Activate(PlayGameController& controller, bool) override {
        const std::optional<BoardArea> area = controller.CreateCurrentCameraBoardArea();
        if (controller.IsMissionCompleted() || InteractionHelper::IsInteractable(controller, area)) {
            co_return StepResult::FINISHED;
        }
        controller.OnShuffle();
        co_return co_await ShuffleImplementation::Shuffle(controller, ShuffleReason::NO_MATCH, false);
    }
};

}  // namespace

PlainGame::PlainGame(int colorCount) : colorNames(static_cast<size_t>(colorCount), "colour") {
    missionTemplates[MissionIndex::DESTROY_ENTITY] = arena.Make<DestroyEntityMission>();
    AddTemplate<NormalPiece>(ColorIndex::RANDOM);
    AddTemplate<DefaultCreator>(creatorEntities);
    settings.push_back(arena.Make<NormalPieceGlobalSetting>(colorNames.size()));
    matchConditions.push_back(&sameMatch);
    scores.SetScores(EntityIndex::NORMAL_PIECE, {.difficultyPoint = 0, .destroyScore = 10});
    makeColorStrategy = [](PlayGameController&) { return std::make_unique<SimpleCreatorColorStrategy>(); };
    makeSteps = [] {
        std::vector<std::unique_ptr<AfterMatchStep>> steps;
        steps.push_back(std::make_unique<CheckColorConnectedStep>());
        steps.push_back(std::make_unique<ShuffleStep>());
        steps.push_back(std::make_unique<CheckColorConnectedStep>());
        return steps;
    };
    makeStates = [this] {
        std::vector<std::unique_ptr<GameState>> states;
        states.push_back(std::make_unique<ReadyGameState>());
        states.push_back(std::make_unique<SameMatchPlayGameState>());
        states.push_back(std::make_unique<AfterPlayGameState>(makeSteps()));
        states.push_back(std::make_unique<FailGameState>());
        states.push_back(std::make_unique<SuccessGameState>());
        return states;
    };
}

Tile* PlainGame::CreateTile(GameController& controller, int x, int y) const {
    return controller.Arena().Make<Tile>(controller, x, y);
}

Tile* PlainGame::CreateTile(GameController& controller, const Tile& tile) const {
    return controller.Arena().Make<Tile>(controller, tile);
}

std::unique_ptr<PlayGameController> LoadBoard(std::shared_ptr<const IGameInitializer> game,
                                              const std::vector<std::string_view>& picture,
                                              const BoardOptions& options) {
    auto controller = std::make_unique<PlayGameController>(
        game, PlayGameController::Options{.view = options.view, .seed = options.seed});
    controller->InitializeBeforeLoad();
    controller->SetWidth(static_cast<int>(picture.front().size()));
    controller->SetHeight(static_cast<int>(picture.size()));
    for (int y = 0; y < controller->Height(); ++y) {
        for (int x = 0; x < controller->Width(); ++x) {
            Tile& tile = *controller->CreateTile(x, y);
            controller->Tiles().push_back(&tile);
            const char symbol = picture[picture.size() - 1 - static_cast<size_t>(y)][static_cast<size_t>(x)];
            if (symbol == 'C') {
                tile.AddOrUpdateEntity(
                    *controller->GameController::CreateEntity(EntityIndex::DEFAULT_CREATOR));
            } else if (symbol == '?' || (symbol >= '0' && symbol <= '9')) {
                const ColorIndex color = symbol == '?' ? ColorIndex::RANDOM : ColorIndex(symbol - '0');
                Entity& piece = *controller->GameController::CreateEntity(EntityIndex::NORMAL_PIECE);
                piece.As<IColor>()->SetColor(color);
                tile.AddOrUpdateEntity(piece);
            }
            tile.SetVisible(symbol != 'C' && symbol != '#' && symbol != '|');
            tile.SetCanPassThroughPiece(symbol != 'C' && symbol != '#');
        }
    }
    controller->SetAllowedMove(options.moves);
    controller->SetInitialAllowedMove(options.moves);
    auto* const wanted = controller->Templates().Make<NormalPiece>(ColorIndex::ALL);
    auto* const mission = controller->Arena().Make<DestroyEntityMission>(wanted);
    mission->SetGoal(options.goal);
    controller->Missions() = {mission, nullptr, nullptr, nullptr};
    controller->InitializeAfterLoad();
    return controller;
}

std::vector<std::string_view> FullBoardPicture() {
    std::vector<std::string_view> picture(10, "?????????");
    picture.front() = "CCCCCCCCC";
    return picture;
}

std::vector<std::string> Picture(const PlayGameController& controller) {
    std::vector<std::string> picture(static_cast<size_t>(controller.Height()));
    for (const Tile* tile : controller.Tiles()) {
        char symbol = tile->Visible() ? '.' : tile->CanPassThroughPiece() ? '|' : '#';
        if (tile->HasCreator()) symbol = 'C';
        if (tile->Piece()) symbol = static_cast<char>('0' + tile->Piece()->GetColor().Value());
        picture[static_cast<size_t>(controller.Height() - 1 - tile->Y())] += symbol;
    }
    return picture;
}

}  // namespace board
