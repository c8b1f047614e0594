// What only other games than this one show. Pictures of it go to `screens/framework_*.png`.

#include "board/abilities/area_hit_abilities.h"
#include "board/abilities/rainbow/rainbow_convert_abilities.h"
#include "board/abilities/ray_hit_abilities.h"
#include "board/abilities/rearranging/jump_move_ability.h"
#include "board/entities/boss/boss_piece.h"
#include "board/entities/collectors/collect_color_lock.h"
#include "board/entities/panels/color_changers.h"
#include "board/entities/panels/switch_panel.h"
#include "board/entities/paths/climbers.h"
#include "board/entities/paths/portals.h"
#include "board/view/move/composite_entity_move_strategy.h"
#include "board/view/move/teleport_entity_move_strategy.h"
#include "board/view/utility/default_effect.h"
#include "engine/motion/object_tweens.h"
#include "framework/framework_stage.h"
#include "resources/pool/pool.h"
#include "support/mixed_level.h"
#include "support/pictures.h"

#include <map>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace board {
namespace {

using engine::Vec2;
using testing::IsEmpty;

void Photograph(FrameworkStage& stage, const std::string& name) {
    game::SavePicture(stage.world.scene, "framework_" + name);
}

// Plays up to the given number of turns on an open level and compares the picture after each one.
// It then closes the level in the middle of a move. A failed ASSERT leaves this function but not
// the test that called it, so the caller's loop goes on to its next level.
void PlayAndCompare(FrameworkStage& stage, int turns) {
    ASSERT_EQ(stage.Differences(), "") << "at the start";
    for (int turn = 1; turn <= turns && stage.TapBest(); ++turn) {
        ASSERT_TRUE(stage.Settle()) << "turn " << turn;
        // A finished board is not compared, as its picture may belong to the ending.
        if (stage.IsOver()) break;
        ASSERT_EQ(stage.Differences(), "") << "turn " << turn;
    }
    // In the middle of a turn.
    stage.TapBest();
    // Long enough for pieces to be under way and too short to wait for them. Closing now must
    // still give back what the pool lent, including views in motion.
    stage.RunFor(0.7);
    stage.Close();
    EXPECT_THAT(resources::Pool::GetUsingItems(), IsEmpty());
}

class PlaybackTest : public testing::TestWithParam<Moves> {
protected:
    // One stage serves a whole test, so each level after the first also starts from what the last
    // Close left behind.
    FrameworkStage stage{GetParam()};
};

TEST_P(PlaybackTest, LevelsWithBossesCamerasAndSpreadersLookAsTheyAre) {
    for (const char* level :
         {"boss", "boss_entry", "camera_areas", "camera_chase", "mystery", "reverse_gravity", "spreaders"}) {
        SCOPED_TRACE(level);
        // The complaints of this level are taken at the end of its round, so the trace names the
        // level they came from.
        stage.OpenLevel(level);
        PlayAndCompare(stage, 6);
        EXPECT_EQ(stage.complaints.Take(), "");
    }
}

TEST_P(PlaybackTest, SoDoesEveryKindThatMovesCollectsOrRecolours) {
    using enum EntityIndex;
    const std::vector<std::vector<EntityIndex>> mixes{
        {NORMAL_CONVEYOR, CLOCKWISE_CONVEYOR},
        {CLIMBER_PIECE, TREASURE_PIECE},
        {SWITCH_PANEL, CHANGE_COLOR_PANEL},
        {COLLECT_COLOR_PIECE, COLLECT_COLOR_LOCK, EAT_COLOR_PIECE},
        {MOVING_MOLE_PIECE},
        {PERMANENT_ROAD, FOLLOWER_RECEIVER_PIECE, FOLLOWER_SENDER_PIECE},
        {LINE_PIECE, BOMB_PIECE, FLY_AWAY_PIECE, CROSS_PIECE, RAINBOW_PIECE},
    };
    for (const auto& kinds : mixes) {
        SCOPED_TRACE(Name(kinds[0]));
        // The level is made from the stage's own rules, so that its kinds are those for which the
        // stage has sketches.
        stage.OpenBinary(MixedLevel(stage.rules, kinds, kinds[0] == MOVING_MOLE_PIECE ? 60 : 10, 1));
        PlayAndCompare(stage, 4);
    }
}

std::string NameOfMoves(const testing::TestParamInfo<Moves>& info) {
    // The names are picked by the value of the enum, so they have to follow its order, and a new
    // way of moving needs a name here too. They become part of the test names, which allow
    // letters, digits and little else.
    return std::array{"Instant", "Wait", "Teleport"}[static_cast<size_t>(info.param)];
}

INSTANTIATE_TEST_SUITE_P(Strategies, PlaybackTest,
                         testing::Values(Moves::Instant, Moves::Wait, Moves::Teleport), NameOfMoves);

TEST(PortalViewTest, APieceShrinksIntoOnePortalAndGrowsOutOfTheOther) {
    FrameworkStage stage;
    // The first string is the top row, so the piece marked 0 is at (0, 0). Clearing the column of
    // 4s makes room for it below the exit at (2, 3).
    stage.Open({"1#4", "2#4", "3#4", "0#4"}, [](FrameworkPlay& play) {
        play.Put<EntrancePortal>(0, 0, Direction::DOWN, 1);
        play.Put<ExitPortal>(2, 3, Direction::UP, 1);
    });
    // The reference is kept throughout: the same view has to make the whole way, not a new one at
    // the far end.
    const EntityView& piece = stage.PieceAt(0, 0);
    const auto scale = [&] { return piece.Object().LocalScale().x; };
    stage.Tap(2, 0);
    // Waits until the shrinking shows. The piece is still in column 0 but already below the middle
    // of its tile, on its way down into the entrance.
    ASSERT_TRUE(
        stage.RunUntil([&] { return piece.MovingState() == MovingState::PORTAL_IN && scale() < 0.8f; }));
    EXPECT_NEAR(stage.PlaceOf(piece).x, 0, 0.01);
    EXPECT_LT(stage.PlaceOf(piece).y, 0);
    Photograph(stage, "portal_1");
    // The piece is now in the other column and above the middle of row 3, so it comes out of the
    // exit from outside the tile.
    ASSERT_TRUE(stage.RunUntil([&] { return piece.MovingState() == MovingState::PORTAL_OUT; }));
    EXPECT_NEAR(stage.PlaceOf(piece).x, 2, 0.01);
    EXPECT_GT(stage.PlaceOf(piece).y, 3);
    Photograph(stage, "portal_2");
    // Between rows 3 and 2 it has left the portal, and the scale has to be exactly 1 again, not
    // merely close to it.
    ASSERT_TRUE(stage.RunUntil([&] { return stage.PlaceOf(piece).y < 2; }));
    EXPECT_EQ(scale(), 1) << "it falls on at full size";
    Photograph(stage, "portal_3");
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(&stage.PieceAt(2, 0), &piece);
    EXPECT_EQ(stage.Differences(), "");
}

TEST(ConveyorViewTest, RidersSlideOnAndTheLastOneComesInAtTheStartWhileItsCopyLeaves) {
    FrameworkStage stage;
    // The belt fills the bottom row from left to right. The pair of 5s above is there to be
    // tapped, so that a turn passes without touching the riders.
    stage.Open({"55##", "####", "0123"}, [](FrameworkPlay& play) {
        play.Drag(EntityIndex::NORMAL_CONVEYOR, {{0, 0}, {1, 0}, {2, 0}, {3, 0}});
    });
    const EntityView& first = stage.PieceAt(0, 0);
    const EntityView& last = stage.PieceAt(3, 0);
    Photograph(stage, "conveyor_1");
    stage.Tap(0, 2);
    // Stops while the riders are between tiles. The place where this happens depends on the frame,
    // so the other places are worked out from it.
    ASSERT_TRUE(stage.RunUntil([&] { return stage.PlaceOf(first).x > 0.4f; }));
    const float way = stage.PlaceOf(first).x;
    std::vector<float> places;
    for (const EntityView* shown : stage.view->CameraOffset().AllBelow<EntityView>()) {
        // Compares entities rather than views, because for a while two views show the same one.
        if (&shown->Entity() == &last.Entity()) places.push_back(stage.PlaceOf(*shown).x);
    }
    // The last rider leaves for place 4 while it also comes in from place -1. If the first has
    // gone 0.4 of a tile, the two are at -0.6 and 3.4.
    EXPECT_THAT(places, testing::UnorderedElementsAre(testing::FloatNear(way - 1, 0.01f),
                                                      testing::FloatNear(way + 3, 0.01f)));
    Photograph(stage, "conveyor_2");
    ASSERT_TRUE(stage.Settle());
    // The view that came in at the start is the original. The copy that left must be gone, or
    // Differences would call it left over.
    EXPECT_EQ(&stage.PieceAt(0, 0), &last);
    EXPECT_EQ(stage.Differences(), "");
    Photograph(stage, "conveyor_3");
}

TEST(PortalViewTest, AClimberTakesThemTheOtherWayRound) {
    FrameworkStage stage;
    // The portals are the same kinds as for falling, but the climber starts at the exit and has
    // the entrance as its goal. Clearing the 5s on the right only lets a turn pass.
    stage.Open({"1#2#5", "3#0#5"}, [](FrameworkPlay& play) {
        play.Put<EntrancePortal>(0, 0, Direction::DOWN, 1);
        play.Put<ExitPortal>(2, 1, Direction::UP, 1);
        play.Put<ClimberPiece>(2, 1, ColorIndex(2));
    });
    const EntityView& climber = stage.PieceAt(2, 1);
    stage.Tap(4, 0);
    // It rises out of the top of its tile, so it enters the exit portal from below and stays in
    // column 2.
    ASSERT_TRUE(stage.RunUntil([&] { return stage.PlaceOf(climber).y > 1.3f; }));
    EXPECT_NEAR(stage.PlaceOf(climber).x, 2, 0.01);
    ASSERT_TRUE(stage.RunUntil([&] { return climber.MovingState() == MovingState::PORTAL_OUT; }));
    // It comes back from under row 0, the side where a falling piece would have gone in.
    EXPECT_LT(stage.PlaceOf(climber).y, 0);
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(&stage.PieceAt(0, 0), &climber);
    EXPECT_EQ(stage.Differences(), "");
}

TEST(PanelViewTest, SwitchesPassPiecesOnPanelsRecolourThemAndCollectorsDrawThemIn) {
    FrameworkStage stage;
    // The tapped 5s match the colour of the lock at (4, 2). The switches are on the bottom row
    // with orders 1, 2 and 3, and the recolouring panel is under the piece at (4, 0).
    stage.Open({"55##1", "#####", "012#3"}, [](FrameworkPlay& play) {
        for (int x = 0; x < 3; ++x)
            play.Put<SwitchPanel>(x, 0, 0).SetOrder(x + 1);
        play.Put<ChangeColorPanel>(4, 0, ColorIndex(4));
        play.Put<CollectColorLock>(4, 2, 3, ColorIndex(5));
    });
    const EntityView& passed = stage.PieceAt(0, 0);
    const Entity& collected = *stage.At(0, 2).Piece();
    // Looks for the entity and not for a certain view, since another view may carry it to the
    // lock. Beyond place 2 it has left its tile at 0 and is on its way to 4.
    const auto isFlying = [&](const EntityView* shown) {
        return &shown->Entity() == &collected && stage.PlaceOf(*shown).x > 2;
    };
    stage.Tap(0, 2);
    ASSERT_TRUE(stage.RunUntil(
        [&] { return std::ranges::any_of(stage.view->CameraOffset().AllBelow<EntityView>(), isFlying); }));
    Photograph(stage, "panels_1");
    // The condition is checked after each frame, so the piece is caught soon after 0.3 and must
    // still be short of 0.7. A jump straight to the next tile would fail here.
    ASSERT_TRUE(stage.RunUntil([&] { return stage.PlaceOf(passed).x > 0.3f; }));
    EXPECT_LT(stage.PlaceOf(passed).x, 0.7f);
    Photograph(stage, "panels_2");
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(&stage.PieceAt(1, 0), &passed);
    // The piece began as colour 3, so this can only hold if the panel has acted.
    EXPECT_EQ(stage.At(4, 0).Piece()->GetColor(), ColorIndex(4));
    EXPECT_EQ(stage.Differences(), "");
    Photograph(stage, "panels_3");
}

TEST(SpreadViewTest, CopiesAreThrownTogetherAndReportedWhereTheyLand) {
    FrameworkStage stage;
    stage.Open({"123", "045"});
    // The farther tile comes first on purpose: the landings are compared in this order, and the
    // distance must not change it.
    const std::vector<Tile*> ends{&stage.At(2, 1), &stage.At(2, 0)};
    std::vector<Tile*> landed;
    const engine::Task<> thrown = stage.view->OnSpreadPiece(stage.At(0, 0), ends, *stage.At(0, 0).Piece(),
                                                            [&](Tile& tile) { landed.push_back(&tile); });
    stage.RunFor(0.5);
    Photograph(stage, "spread");
    // At 0.65 seconds both copies are still in the air, and by 0.75 both have landed. They share
    // one flight time.
    stage.RunFor(0.15);
    EXPECT_THAT(landed, IsEmpty());
    stage.RunFor(0.1);
    EXPECT_EQ(landed, ends);
    // The call concerns the view alone and the board has not changed, so the copies must leave
    // nothing behind.
    EXPECT_EQ(stage.Differences(), "");
}

TEST(MoveStrategyTest, TheBoardWaitsForEachStepOfAPathAndForADirectedMove) {
    FrameworkStage stage(Moves::Wait);
    stage.Open({"012", "345"});
    EntityView& piece = stage.PieceAt(0, 0);
    // The path is a loop that ends where it began. The model can stay as it is, and the picture
    // has to agree with it again at the end.
    const std::vector<Tile*> path{&stage.At(0, 0), &stage.At(1, 0), &stage.At(1, 1), &stage.At(0, 1),
                                  &stage.At(0, 0)};
    const engine::Task<> round = stage.view->OnConveyorEntity(*path[0], piece.Entity(), path);
    // The corner opposite the start is seen on the way, which shows that the steps are really
    // walked and not skipped.
    ASSERT_TRUE(stage.RunUntil([&] { return (stage.PlaceOf(piece) - Vec2{1, 1}).Length() < 0.1f; }));
    ASSERT_TRUE(stage.RunUntil([&] { return round.IsDone(); }));
    EXPECT_EQ(stage.Differences(), "");

    // At the speed of a swap, 200 a second.
    piece.Object().SetLocalPosition({-100, 0});
    // The piece returns from -100 to the middle of its tile. At this speed it is at -50 after 0.25
    // seconds and arrives at 0.5, so the second check comes at 0.55. The tolerance of 4 is about
    // one frame of travel.
    const engine::Task<> directed = piece.MoveWithDirection({1, 0}, MovingReason::SWAP);
    stage.RunFor(0.25);
    EXPECT_NEAR(piece.Object().LocalPosition().x, -50, 4);
    EXPECT_FALSE(directed.IsDone());
    stage.RunFor(0.3);
    EXPECT_TRUE(directed.IsDone());
    EXPECT_EQ(stage.Differences(), "");

    const engine::Task<> cutShort = stage.view->OnMove(stage.At(2, 1), stage.At(2, 0));
    EXPECT_FALSE(cutShort.IsDone());
    // The moving view already belongs to the tile it is heading for. Destroying it has to finish
    // the task at once, with no frame in between, or whoever awaits the move would be left
    // waiting.
    stage.view->GetTileView(stage.At(2, 0))->DestroyAllEntityViews();
    EXPECT_TRUE(cutShort.IsDone());
}

TEST(MoveStrategyTest, AViewThatFailsInItsFrameIsNamedAndHoldsUpNoOtherTile) {
    // A move component that does nothing except throw when the view prepares its frame, to see how
    // far one failure spreads.
    struct Failing final : IEntityMoveComponent {
        void OnCreate(EntityView&, Tile*) override {}
        void OnDestroy() override {}
        void Move(Tile&, Tile&) override {}
        void Conveyor(Tile&, Tile&) override {}
        void OnWillBeforeGameUpdate(PlayGameView&, TileView&) override { throw std::runtime_error("stuck"); }
    };
    FrameworkStage stage(Moves::Wait);
    stage.Open({"012", "345"});
    std::vector<std::unique_ptr<IEntityMoveComponent>> components;
    components.push_back(std::make_unique<Failing>());
    // Creates the same view anew with a strategy that adds the failing component to a teleport, so
    // that just this tile is affected.
    stage.PieceAt(0, 0).OnCreate(&stage.At(0, 0), *stage.At(0, 0).Piece(), DrawMode::GAME, Layer::END,
                                 std::make_unique<CompositeEntityMoveStrategy>(
                                     std::make_unique<TeleportEntityMoveStrategy>(), std::move(components)));
    // Ten units at 200 a second take 0.05 seconds. The neighbour has to arrive within the 0.1 run
    // below, even though the first tile throws in the same frames.
    stage.PieceAt(1, 0).Object().SetLocalPosition({-10, 0});
    const engine::Task<> other = stage.PieceAt(1, 0).MoveWithDirection({1, 0}, MovingReason::SWAP);
    stage.RunFor(0.1);
    EXPECT_TRUE(other.IsDone());
    // The dots match the brackets around the names. The message has to say which tile and which
    // entity failed, as well as what was thrown.
    EXPECT_THAT(stage.complaints.Take(),
                testing::ContainsRegex("UpdateMove EXCEPTION: on .TILE.0,0.*NORMAL_PIECE.*stuck"));
}

TEST(TileViewTest, ItsPieceShrinksAwayAndGrowsBackAndTweensEndTogether) {
    FrameworkStage stage;
    stage.Open({"012", "345"});
    TileView& tile = *stage.view->GetTileView(stage.At(1, 0));
    engine::SceneObject& piece = stage.PieceAt(1, 0).Object();
    const Tile* shrunk = nullptr;
    // The callback is expected between 0.2 and 0.35 seconds, after the piece has shrunk to
    // nothing, and it must name the tile it belongs to.
    tile.Shrink([&](Tile& reported) { shrunk = &reported; });
    stage.RunFor(0.2);
    EXPECT_EQ(shrunk, nullptr);
    stage.RunFor(0.15);
    EXPECT_EQ(shrunk, &stage.At(1, 0));
    EXPECT_EQ(piece.LocalScale().x, 0);

    // The reverse takes as long, but is followed through its task instead of a callback. The scale
    // has to be back at exactly 1, or Differences would report the piece as out of place.
    const engine::Task<> grown = tile.Enlarge();
    stage.RunFor(0.2);
    EXPECT_FALSE(grown.IsDone());
    stage.RunFor(0.15);
    EXPECT_TRUE(grown.IsDone());
    EXPECT_EQ(stage.Differences(), "");

    // The start is one row above the tile and two more places are added for the third in line,
    // which makes three tile heights. Naming the class calls its own version, even if a derived
    // view overrides it.
    const engine::Vec3 thirdInARow =
        tile.TileView::GetLocalPosition(*stage.view, stage.At(1, 1), tile.Tile(), 2);
    EXPECT_EQ(thirdInARow.y, 3 * stage.view->TileSize().y);

    bool haveEnded = false;
    // The lengths differ so that the two ends can be told apart. At 0.3 seconds the scaling is
    // done and the move is not, and the callback has to wait for the longer one.
    const std::array tweens{engine::ScaleTo(piece, 2, 0.2), engine::MoveLocal(piece, {10, 0, 0}, 0.4)};
    stage.view->OnPlayTweens(tweens, [&] { haveEnded = true; });
    stage.RunFor(0.3);
    EXPECT_EQ(piece.LocalScale().x, 2);
    EXPECT_FALSE(haveEnded);
    stage.RunFor(0.15);
    EXPECT_TRUE(haveEnded);
}

TEST(BossViewTest, ABossLeavesTheScreenAndComesBack) {
    FrameworkStage stage;
    stage.OpenLevel("boss");
    // A handle to the view is kept because, later on, no tile lists it while the boss is away.
    const engine::Handle<EntityView> boss = stage.view->GetEntityViews(EntityIndex::BOSS_PIECE).at(0);
    // High enough that the hits of the turns below do not finish the boss before it has left.
    boss->Entity().As<IDurability>()->SetDurability(100);
    const auto fromMiddle = [&] { return std::abs(boss->Object().WorldPosition().x); };
    Photograph(stage, "boss_1");
    // It takes two jumps to reach the edge.
    for (int turn = 0; turn < 2; ++turn) {
        ASSERT_TRUE(stage.TapBest());
        ASSERT_TRUE(stage.Settle());
    }
    Photograph(stage, "boss_2");
    ASSERT_TRUE(stage.TapBest());
    // The distance is taken without its sign, so it does not matter on which side the boss leaves.
    ASSERT_TRUE(stage.RunUntil([&] { return fromMiddle() > 200; }));
    Photograph(stage, "boss_3");
    // 600 units from the middle is far outside the picture. By then the boss must have been taken
    // off its tiles, although its view still exists.
    ASSERT_TRUE(stage.RunUntil([&] { return fromMiddle() > 360 + 240; }));
    EXPECT_THAT(stage.view->GetEntityViews(EntityIndex::BOSS_PIECE), IsEmpty());
    Photograph(stage, "boss_4");
    ASSERT_TRUE(stage.Settle());
    // It covers four tiles and is found once on each. All four must give the view from the start,
    // so the boss has come back and was not made anew.
    EXPECT_THAT(stage.view->GetEntityViews(EntityIndex::BOSS_PIECE),
                testing::ElementsAre(boss.Get(), boss.Get(), boss.Get(), boss.Get()));
    EXPECT_EQ(stage.Differences(), "");
    Photograph(stage, "boss_5");
}

TEST(BossViewTest, AFreshBossWithoutADirectionGrowsInItsPlace) {
    FrameworkStage stage;
    stage.Open({"012", "345", "012"});
    auto& boss = *stage.board->Arena().Make<BossPiece>(ColorIndex::ALL, 2, 2);
    // The pivot is the lower left tile. From (1, 0), a size of 2 by 2 reaches up to (2, 1), which
    // is checked below.
    RectExtension::SetPivot(boss, stage.At(1, 0));
    // No starting tile is given, so there is no direction to jump from. The ability is a local
    // that runs as a task, so it has to stay alive until Settle returns.
    JumpMoveAbility jump({.targetEntity = &boss, .toTile = &stage.At(1, 0)}, nullptr, nullptr,
                         &stage.jumpView);
    stage.board->Start(jump.Run(*stage.board, {}));
    ASSERT_TRUE(stage.Settle());
    EXPECT_TRUE(stage.At(2, 1).HasEntity(boss));
    EXPECT_EQ(stage.Differences(), "");
    EXPECT_EQ(stage.complaints.Take(), "");
}

TEST(CameraViewTest, TheBoardGlidesToTheNextAreaWhenOneIsCleared) {
    FrameworkStage stage;
    stage.OpenLevel("camera_areas");
    const auto height = [&] { return stage.view->CameraOffset().LocalPosition().y; };
    // The offset is given in rows of 80 units. The board starts six rows down and ends two rows
    // down once the first area is cleared.
    EXPECT_EQ(height(), -6 * 80);
    Photograph(stage, "camera_1");
    const auto rests = [&] {
        return stage.board->GetCurrentStateIndex() == GameStateIndex::READY &&
               !stage.board->HasRunningTasks();
    };
    // Plays until the offset first changes. A turn ends either at rest or with the start of the
    // glide, so the loop stops at the beginning of the movement and not after it. Having no move
    // left fails the test instead of looping for ever.
    while (height() == -6 * 80) {
        ASSERT_TRUE(stage.TapBest());
        ASSERT_TRUE(stage.RunUntil([&] { return rests() || height() != -6 * 80; }));
    }
    // The way from -480 to -160 has its middle at -320. After 0.3 seconds the board must be within
    // 80 of that, which a sudden jump would miss.
    stage.RunFor(0.3);
    EXPECT_GT(height(), -5 * 80);
    EXPECT_LT(height(), -3 * 80);
    Photograph(stage, "camera_2");
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(height(), -2 * 80);
    Photograph(stage, "camera_3");
}

TEST(AbilityTimingTest, EachKindOfAbilityReachesItsTilesInItsOwnTime) {
    FrameworkStage stage;
    stage.Open({"01234", "12340"});
    RemoveLineAbility line(LineDirection::HORIZONTAL, true);
    RemoveDiagonalCrossAbility cross(ColorIndex::NO_COLOR);
    RemoveRhombusBombAbility bomb(2, true);
    RainbowLineAbility rainbow;
    // The times in seconds at which the tile at 0 and the one at 4 are reported and the whole task
    // ends, then the number of effects left. For the line and the cross they fit 0.06 a tile: 1 x
    // 0.06 for the nearest and 5 x 0.06 = 0.3 for the farthest. The rainbow reports at once but
    // still takes 0.3 to end. The line comes last because its effect outlives its case and would
    // be counted in the ones after it.
    const struct {
        Ability& ability;
        double near, far, end;
        size_t effects;
    } cases[]{{cross, 0.06, 0.3, 0.3, 0},
              {bomb, 0.02, 0.02, 0.02, 0},
              {rainbow, 0, 0, 0.3, 0},
              {line, 0.06, 0.3, 0.3, 1}};
    const std::vector<Tile*> tiles{&stage.At(0, 0), &stage.At(4, 0)};
    for (const auto& expected : cases) {
        const double start = stage.world.loop.Time();
        std::map<int, double> reached;
        // Tiles are told apart by their column, and times count from the start of the case because
        // the loop's clock runs on.
        const engine::Task<> shown = stage.view->OnPrepareAbility(
            expected.ability, tiles[0]->AsSpan(), tiles,
            [&](Tile& tile) { reached[tile.X()] = stage.world.loop.Time() - start; });
        ASSERT_TRUE(stage.RunUntil([&] { return shown.IsDone(); }));
        // The tolerance is a little more than one frame, since a report can come no finer than
        // that. A tile that was not reported at all makes at() throw.
        EXPECT_NEAR(reached.at(0), expected.near, 0.02);
        EXPECT_NEAR(reached.at(4), expected.far, 0.02);
        EXPECT_NEAR(stage.world.loop.Time() - start, expected.end, 0.02);
        ASSERT_EQ(stage.view->EffectParent().AllBelow<DefaultEffect>().size(), expected.effects);
    }
    // The effect of the line is still there to be measured: for a horizontal line it is turned by
    // a quarter. A second later it must have removed itself.
    EXPECT_EQ(stage.view->EffectParent().Child(0).LocalAngles().z, 90);
    stage.RunFor(1);
    EXPECT_EQ(stage.view->EffectParent().ChildCount(), 0);
}

}  // namespace
}  // namespace board
