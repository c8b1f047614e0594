/*
 * Runs each level check against a 3x3 board that is loaded anew for every test, and compares the
 * messages or their number. A test changes the board by placing entities, replacing the mission or
 * adding settings. Errors and Warnings build a new verifier at each call and read the board as it
 * stands, so one test can break a level and mend it step by step. What an earlier step placed or
 * set stays for the later ones.
 */
#include "board/level/verify/level_verifiers.h"

#include "board/entities/paths/portals.h"
#include "board/level/model/global_settings.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/creator.h"
#include "board/model/grid/entity_kind.h"
#include "support/level_game.h"
#include "support/test_kinds.h"

#include <gmock/gmock.h>

namespace board {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Input and output name the sides where the path enters and leaves the tile. NONE stands for the
// side that a beginning or an end does not have.
class Road final : public EntityKind<Road, EntityWithParameter<PathParameter>> {
public:
    Road(PathType type, Direction input, Direction output)
        : EntityKind(EntityIndex::PERMANENT_ROAD, board::Layer::ROAD) {
        parameter->type = type;
        parameter->input = input;
        parameter->output = output;
    }
};

// Of any kind, with the parameter that a check reads.
template <typename T>
class Holder final : public EntityKind<Holder<T>, EntityWithParameter<T>> {
public:
    // The base depends on T, so it is named through Holder; the bare name would find the template
    // in the namespace, not this base.
    Holder(EntityIndex index, board::Layer layer, T values) : Holder::EntityKind(index, layer, values) {}
};

class TimeBomb final : public EntityKind<TimeBomb, EntityWithParameter<TimeBombParameter>>, public ITimeBomb {
public:
    explicit TimeBomb(int count) : EntityKind(EntityIndex::TIME_BOMB_PIECE, board::Layer::PIECE) {
        SetTimeCount(count);
    }
    int TimeCount() const override { return parameter->timeCount; }
    void SetTimeCount(int count) override { parameter->timeCount = count; }
    ITimeBomb* AsTimeBomb() override { return this; }
};

class LevelVerifiersTest : public testing::Test {
protected:
    void Place(int x, int y, Entity& entity) { board->GetTile(x, y)->AddOrUpdateEntity(entity); }
    template <typename T = Thing, typename... Arguments>
    T& Put(int x, int y, Arguments... arguments) {
        T& entity = *board->Arena().Make<T>(arguments...);
        Place(x, y, entity);
        return entity;
    }
    template <typename T, typename... Arguments>
    T& AddSetting(Arguments&&... arguments) {
        T* const setting = board->Arena().Make<T>(std::forward<Arguments>(arguments)...);
        board->GlobalSettings().push_back(setting);
        return *setting;
    }
    // Only the creator at (0,2) gets the selection. That alone makes nothing spawnable: a matching
    // SpawnPieceGlobalSetting is needed too, as DestroyMissionsNeedASource shows.
    void LetCreatorMake(const Entity* entity) {
        CreatorParameter selections;
        selections.creatorSelections = {{entity, true}};
        board->GetTile(0, 2)->GetEntity(EntityIndex::DEFAULT_CREATOR)->SetParameter(&selections);
    }
    // Replaces the first mission instead of adding one, so the list must not be empty, and a
    // second call drops the mission of the first. The goal is set before AfterInitialize runs.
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
    template <typename Verify>
    std::vector<std::string> Warnings() const {
        return Verify().CheckLevel(*board).warningMessages;
    }

    // Members are built in this order and need it: the jar has to be a template of the game before
    // the board is loaded from that game.
    std::shared_ptr<LevelGame> game = std::make_shared<LevelGame>();
    Jar* jar = game->AddTemplate<Jar>(2);
    std::unique_ptr<PlayGameController> board = LoadBoard(game, {"CCC", "012", "012"});
};

}  // namespace

TEST_F(LevelVerifiersTest, HitMissionsNeedEnoughHits) {
    // Each jar takes two hits. Two of them give 4, short of the goal of 5, and the third raises
    // this to 6.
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
    LetCreatorMake(jar);
    EXPECT_EQ(Errors<DestroyEntityMissionVerify>().size(), 1u);
    AddSetting<SpawnPieceGlobalSetting>(jar);
    EXPECT_THAT(Errors<DestroyEntityMissionVerify>(), IsEmpty());

    // Tile (1,0) still holds a cube. Creators make cubes without a selection, so even 500 can be
    // reached.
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
    // Three zeros do not rise either, yet only the message about zeros comes, so the two are not
    // reported together.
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

    // The gap is at (2,0), but the message names (0,0), where the path begins.
    board->GetTile(2, 0)->RemoveEntity(Layer::ROAD);
    EXPECT_THAT(Errors<PathEntityVerify>(), ElementsAre("[Tile(0,0)] 연결이 끊어진 장치가 있습니다."));

    // The end goes back first, so that only the beginning is missing. The message then names the
    // middle, and the end adds none of its own.
    Place(2, 0, end);
    board->GetTile(0, 0)->RemoveEntity(Layer::ROAD);
    EXPECT_THAT(Errors<PathEntityVerify>(), ElementsAre("[Tile(1,0)] 연결이 끊어진 장치가 있습니다."));
}

TEST_F(LevelVerifiersTest, ClosedPathsAreWhole) {
    using enum Direction;
    // A ring without beginning or end: (0,0), (1,0), (1,1), (0,1) and back. UP leads to the higher
    // y, and each output meets the opposite input of the next tile.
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
                ElementsAre(HasSubstr("Creator가 있는 타일에 다른 장치가 있습니다.([TILE(0,2)")));
    EXPECT_EQ(Errors<InvisibleTileVerify>().size(), 1u);
}

TEST_F(LevelVerifiersTest, SomeKindsDoNotShareATile) {
    Put(0, 0, EntityIndex::BOSS_PIECE, Layer::BOSS, Rules(Rule::PreventBossMove));
    Put(1, 0, EntityIndex::DURABLE_COVER, Layer::COVER);
    Put(2, 0, EntityIndex::NORMAL_SHADE, Layer::SHADE);
    EXPECT_THAT(Errors<BossPieceOverlapVerify>(), IsEmpty());
    EXPECT_THAT(Errors<DurableCoverVerify>(), IsEmpty());
    EXPECT_THAT(Errors<ShadePlacementVerify>(), IsEmpty());

    // Only the pieces change; boss, cover and shade stay on their own layers. The same blocker now
    // breaks a different check on each tile, and each check reports just its own.
    for (int x = 0; x < 3; ++x)
        Put(x, 0, EntityIndex::PERMANENT_BLOCKER_PIECE, Layer::PIECE, Rules(Rule::PreventBossMove));
    EXPECT_THAT(
        Errors<BossPieceOverlapVerify>(),
        ElementsAre("[Tile(0,0)] 보스장치와 PERMANENT_BLOCKER_PIECE 장치는 같은 타일에 배치될 수 없습니다."));
    EXPECT_THAT(Errors<DurableCoverVerify>(), ElementsAre(HasSubstr("있습니다. ([TILE(1,0)")));
    EXPECT_THAT(Errors<ShadePlacementVerify>(), ElementsAre(HasSubstr("Tile(2,0)가 shade가")));
}

TEST_F(LevelVerifiersTest, LocksOpenInAnOrderOfTheirOwn) {
    const auto putLock = [&](int x, int rootX, int order) {
        CollectColorLockParameter lock;
        lock.x = rootX;
        lock.order = order;
        Put<Holder<CollectColorLockParameter>>(x, 0, EntityIndex::COLLECT_COLOR_LOCK, Layer::LOCK, lock);
    };
    putLock(0, 0, 1);
    putLock(1, 0, 1);  // the other half of the first
    putLock(2, 2, 2);
    EXPECT_THAT(Errors<CollectColorLockVerify>(), IsEmpty());

    // Order 1 now belongs to two roots, 0 and 2. Tiles 0 and 1 share it as well, but through one
    // root, which is allowed.
    putLock(2, 2, 1);
    EXPECT_THAT(Errors<CollectColorLockVerify>(), ElementsAre(HasSubstr("Order가 있습니다. ([TILE(2,0)")));
}

TEST_F(LevelVerifiersTest, FillMissionsNeedAGoalAndRoom) {
    Thing shade(EntityIndex::NORMAL_SHADE, Layer::SHADE);
    // A goal of 0 asks for nothing, and 10 is more than the nine tiles of the board, creator row
    // included. Exactly 9 is accepted.
    for (const auto& [goal, errors] : {std::pair{0, 1u}, {9, 0u}, {10, 1u}}) {
        AddMission<FillEntityMission>(&shade, goal);
        EXPECT_EQ(Errors<FillEntityMissionVerify>().size(), errors) << goal;
    }
}

TEST_F(LevelVerifiersTest, PuzzlesAreBothOnTheBoardAndWanted) {
    Entity& puzzle = Put(0, 0, EntityIndex::PUZZLE, Layer::PUZZLE);
    EXPECT_THAT(Warnings<PuzzleVerify>(), ElementsAre("보드에 퍼즐이 있는데 미션에 없음"));
    AddMission<DestroyEntityMission>(&puzzle, 1);
    EXPECT_THAT(Warnings<PuzzleVerify>(), IsEmpty());
    EXPECT_THAT(Errors<PuzzleVerify>(), IsEmpty());
    board->GetTile(0, 0)->RemoveEntity(Layer::PUZZLE);
    EXPECT_THAT(Errors<PuzzleVerify>(), ElementsAre("미션에 퍼즐이 있는데 보드에 없음"));
}

TEST_F(LevelVerifiersTest, PortalsComeInPairsAndLeadSomewhere) {
    const auto putPortal = [&](int x, int y, EntityIndex side, int target) {
        if (side == EntityIndex::EXIT_PORTAL) {
            Put<ExitPortal>(x, y, Direction::UP, target);
        } else {
            Put<EntrancePortal>(x, y, Direction::DOWN, target);
        }
        // A portal changes where pieces fall, so the directions that the tiles keep are worked out
        // anew after each one is placed.
        for (Tile* tile : board->Tiles())
            tile->CalculateDropDirectionTiles();
    };
    putPortal(0, 0, EntityIndex::ENTRANCE_PORTAL, 1);
    putPortal(1, 1, EntityIndex::EXIT_PORTAL, 1);
    EXPECT_THAT(Errors<PortalVerify>(), IsEmpty());
    EXPECT_THAT(Warnings<PortalVerify>(), IsEmpty());

    // What comes out falls into it again.
    putPortal(1, 0, EntityIndex::ENTRANCE_PORTAL, 1);
    // The entrance at (1,0) lies right under the exit at (1,1), so a piece that leaves the exit
    // falls in and comes out there again. It is also the second entrance with number 1 for a
    // single exit, hence both warnings. Two drop directions on the portal at (0,0) cause the
    // second error.
    board->GetTile(0, 0)->SetDropDirections({Direction::DOWN, Direction::DOWN_LEFT});
    EXPECT_THAT(Errors<PortalVerify>(),
                ElementsAre("Portal infinite loop!!", "인덱스 0 타일이 포탈인데 드랍 방향이 두 개 이상임"));
    EXPECT_THAT(Warnings<PortalVerify>(),
                ElementsAre("같은 인덱스인 EntrancePortal이 두개 이상 있음", "포탈 짝이 맞지 않음!!"));
}

TEST_F(LevelVerifiersTest, SpreadersAndMysteriesNeedTheirSettings) {
    Put(0, 0, EntityIndex::PERMANENT_PIECE_SPREADER, Layer::PIECE);
    Put(1, 0, EntityIndex::MYSTERY_PIECE, Layer::PIECE);
    EXPECT_THAT(Warnings<PermanentPieceSpreaderVerify>(),
                ElementsAre("나무 장치가 있는데, 글로벌세팅이 null임"));
    EXPECT_THAT(Errors<MysteryPieceVerify>(), ElementsAre(HasSubstr("MysteryGlobalSetting이 없습니다")));

    // The jar is listed but given no weight. That satisfies the check for the mystery piece, yet
    // it adds no source of jars for the mission.
    AddSetting<MysteryGlobalSetting>(std::vector<const Entity*>{jar});
    AddMission<DestroyEntityMission>(jar, 3);
    EXPECT_THAT(Errors<MysteryPieceVerify>(), IsEmpty());
    EXPECT_EQ(Errors<DestroyEntityMissionVerify>().size(), 1u) << "a weight of 0 makes no jar";

    const std::vector<CreatorDetail> spread{{"jar", jar, 1, ""}};
    AddSetting<SpreaderGlobalSetting>(spread);
    EXPECT_TRUE(LevelVerifyUtility::IsSpawnable(*board, *jar));
    // With the setting in place the warning does not go away; it now names what is set.
    EXPECT_THAT(Warnings<PermanentPieceSpreaderVerify>(),
                ElementsAre(HasSubstr("설정되있음: MOVABLE_BLOCKER_PIECE")));
}

TEST_F(LevelVerifiersTest, ABossOnTheBoardThrowsThoughNoCreatorMakesBosses) {
    game->bossAttackEntities = {{"jar", jar, 0, ""}};
    Put(0, 0, EntityIndex::BOSS_PIECE, Layer::PIECE);
    EXPECT_FALSE(LevelVerifyUtility::IsSpawnable(*board, *jar)) << "no setting says what it throws";

    // The list of what a boss throws is not enough; a setting with a number of target tiles has to
    // exist as well.
    BossGlobalSettingParameter firstAttack;
    firstAttack.abilityTargetTileCount = 3;
    AddSetting<BossGlobalSetting>().SetParameter(&firstAttack);
    EXPECT_TRUE(LevelVerifyUtility::IsSpawnable(*board, *jar));
}

TEST_F(LevelVerifiersTest, ClimbersComeFromTheirChangerAlone) {
    const Thing climber(EntityIndex::CLIMBER_PIECE, Layer::PIECE);
    // A selected creator and a spawn setting are all that a jar needs, but for a climber they do
    // not count. Only the changer on the board makes the difference.
    LetCreatorMake(&climber);
    AddSetting<SpawnPieceGlobalSetting>(&climber);
    EXPECT_FALSE(LevelVerifyUtility::IsSpawnable(*board, climber));
    Put(0, 0, EntityIndex::CLIMBER_CHANGER, Layer::CLIMBER_CHANGER);
    EXPECT_TRUE(LevelVerifyUtility::IsSpawnable(*board, climber));
}

TEST_F(LevelVerifiersTest, TimeBombsCountDownWithinTheLevel) {
    // The level has 30 moves, so 29 fits while 35 and 40 do not. Still just one warning comes, for
    // 35, not one for each bomb.
    Put<TimeBomb>(0, 0, 29);
    Put<TimeBomb>(1, 0, 35);
    Put<TimeBomb>(2, 0, 40);
    EXPECT_THAT(Warnings<TimeBombCountVerify>(),
                ElementsAre("무브수(30)보다 높은 카운트(35)를 가진 타임밤이 있습니다."));
    EXPECT_THAT(Errors<TimeBombPieceCreationVerify>(), IsEmpty()) << "none is made";

    const TimeBomb* const bomb = game->AddTemplate<TimeBomb>(0);
    LetCreatorMake(bomb);
    AddSetting<SpawnPieceGlobalSetting>(bomb);
    EXPECT_THAT(Errors<TimeBombPieceCreationVerify>(), ElementsAre(HasSubstr("is not EXIST!!!")));
    auto& setting = AddSetting<TimeBombGlobalSetting>();
    EXPECT_THAT(Errors<TimeBombPieceCreationVerify>(), ElementsAre(HasSubstr("IS ZERO!!!")));

    TimeBombGlobalSettingParameter slow;
    // A count of 30 is no error, but it equals the 30 moves and already draws a warning.
    slow.creationTimeCount = 30;
    setting.SetParameter(&slow);
    EXPECT_THAT(Errors<TimeBombPieceCreationVerify>(), IsEmpty());
    // The placed bomb with 35 is still there and gives its own warning, so this one is looked for
    // among several.
    EXPECT_THAT(Warnings<TimeBombCountVerify>(), testing::Contains(HasSubstr("세팅값(30)이 무브수(30)보다")));
}

}  // namespace board
