#include "board/level/verify/level_verifiers.h"

#include "board/level/model/global_settings.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator.h"
#include "support/level_game.h"

#include <gmock/gmock.h>

namespace board {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Road final : public EntityWithParameter<PathParameter> {
public:
    Road(PathType type, Direction input, Direction output)
        : EntityWithParameter(EntityIndex::PERMANENT_ROAD, board::Layer::ROAD) {
        parameter->type = type;
        parameter->input = input;
        parameter->output = output;
    }

protected:
    Entity* CopyTo(board::Arena& arena) const override { return arena.Make<Road>(*this); }
};

class LevelVerifiersTest : public testing::Test {
protected:
    void Place(int x, int y, Entity& entity) { board->GetTile(x, y)->AddOrUpdateEntity(entity); }
    template <typename T>
    void AddMission(Entity* entity, int goal) {
        auto* const mission = board->Arena().Make<T>(entity);
        mission->SetGoal(goal);
        mission->AfterInitialize(*board, board->Tiles());
        board->Missions().front() = mission;
    }
    template <typename Verify>
    std::vector<std::string> Errors() const {
        return Verify().CheckLevel(*board).errorMessages;
    }

    std::shared_ptr<LevelGame> game = std::make_shared<LevelGame>();
    Jar* jar = game->AddTemplate<Jar>(2);
    std::unique_ptr<PlayGameController> board = LoadBoard(game, {"CCC", "012", "012"});
};

}  // namespace

TEST_F(LevelVerifiersTest, HitMissionsNeedEnoughHits) {
    AddMission<HitEntityMission>(jar, 5);
    Place(0, 0, *board->Arena().Make<Jar>(2));
    Place(1, 0, *board->Arena().Make<Jar>(2));
    EXPECT_THAT(Errors<HitEntityMissionVerify>(),
                ElementsAre("미션 클리어 가능 여부 확인 필요: MOVABLE_BLOCKER_PIECE"));

    Place(2, 0, *board->Arena().Make<Jar>(2));
    EXPECT_THAT(Errors<HitEntityMissionVerify>(), IsEmpty());
}

TEST_F(LevelVerifiersTest, DestroyMissionsNeedASource) {
    AddMission<DestroyEntityMission>(jar, 3);
    Place(0, 0, *board->Arena().Make<Jar>(2));
    EXPECT_EQ(Errors<DestroyEntityMissionVerify>().size(), 1u);

    // A creator that makes jars, and a setting that lets it.
    CreatorParameter selections;
    selections.creatorSelections = {{jar, true}};
    board->GetTile(0, 2)->GetEntity(EntityIndex::DEFAULT_CREATOR)->SetParameter(&selections);
    EXPECT_EQ(Errors<DestroyEntityMissionVerify>().size(), 1u);
    board->GlobalSettings().push_back(board->Arena().Make<SpawnPieceGlobalSetting>(jar));
    EXPECT_THAT(Errors<DestroyEntityMissionVerify>(), IsEmpty());

    AddMission<DestroyEntityMission>(board->GetTile(1, 0)->Piece(), 500);
    EXPECT_THAT(Errors<DestroyEntityMissionVerify>(), IsEmpty()) << "cubes never run out";
}

TEST_F(LevelVerifiersTest, StarsRise) {
    auto& setting = *board->FindGlobalSetting(GlobalSettingIndex::SCORE);
    ScoreParameter stars;
    const auto errorsFor = [&](std::vector<int> scores) {
        stars.scores = std::move(scores);
        setting.SetParameter(&stars);
        return Errors<ScoreVerify>();
    };
    EXPECT_THAT(errorsFor({100, 200, 300}), IsEmpty());
    EXPECT_THAT(errorsFor({100, 200, 200}), ElementsAre("스코어세팅이 증가하지 않음"));
    EXPECT_THAT(errorsFor({0, 0, 0}), ElementsAre("스코어가 모두 0임 (미션: NORMAL_PIECE)"));
}

TEST_F(LevelVerifiersTest, PathsBeginAndEnd) {
    using enum Direction;
    Road begin(PathType::BEGIN, NONE, RIGHT), middle(PathType::MIDDLE, LEFT, RIGHT),
        end(PathType::END, LEFT, NONE);
    Place(0, 0, begin);
    Place(1, 0, middle);
    Place(2, 0, end);
    EXPECT_THAT(Errors<PathEntityVerify>(), IsEmpty());

    board->GetTile(2, 0)->RemoveEntity(Layer::ROAD);
    EXPECT_THAT(Errors<PathEntityVerify>(), ElementsAre("[Tile(0,0)] 연결이 끊어진 장치가 있습니다."));
}

TEST_F(LevelVerifiersTest, ClosedPathsAreWhole) {
    using enum Direction;
    Road corners[] = {{PathType::MIDDLE, UP, RIGHT},
                      {PathType::MIDDLE, LEFT, UP},
                      {PathType::MIDDLE, DOWN, LEFT},
                      {PathType::MIDDLE, RIGHT, DOWN}};
    Place(0, 0, corners[0]);
    Place(1, 0, corners[1]);
    Place(1, 1, corners[2]);
    Place(0, 1, corners[3]);
    EXPECT_THAT(Errors<PathEntityVerify>(), IsEmpty());
}

TEST_F(LevelVerifiersTest, CreatorsAndHolesStayClear) {
    EXPECT_THAT(LevelVerifyUtility::CheckLevel(*board).errorMessages, testing::SizeIs(1)) << "only the stars";
    Place(0, 2, *board->Arena().Make<Jar>(1));

    EXPECT_THAT(Errors<CreatorVerify>(),
                ElementsAre(testing::HasSubstr("Creator가 있는 타일에 다른 장치가 있습니다.([TILE(0,2)")));
    EXPECT_EQ(Errors<InvisibleTileVerify>().size(), 1u);
}

}  // namespace board
