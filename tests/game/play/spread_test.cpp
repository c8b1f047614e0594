// What blockers throw and collect, as it is shown: a picture of each goes to `screens/spread_*.png`.

#include "engine/motion/animator.h"
#include "game/board/pieces/blockers/custom_mission_entity_spreader.h"
#include "game/board/pieces/blockers/custom_treasure_piece.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/setup/custom_destroy_entity_mission.h"
#include "game/views/effects/spread_animator.h"
#include "game/views/play/custom_play_game_view.h"
#include "support/folders.h"
#include "support/logged_errors.h"
#include "support/page_stage.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using board::EntityIndex;
using board::PlayGameController;
using testing::IsEmpty;

// Returns what stands on the tile after Apply, not the object that was made, so a caller such as
// Jam() changes the entity that is in play. The layer of that tile must hold a Kind by then, for
// neither the lookup nor the cast is checked.
template <typename Kind, typename... Arguments>
Kind& PutKind(PlayGameController& play, int x, int y, Arguments... arguments) {
    Kind* const kind = play.Templates().Make<Kind>(arguments...);
    kind->Apply(play, play.GetTile(x, y));
    return *play.GetTile(x, y)->GetEntity(kind->Layer())->template As<Kind>();
}

// Adds to the missions the board already has. The mission is made in the arena of the play, and
// the list only receives the pointer.
void WantToo(PlayGameController& play, board::Entity* goal, int count) {
    auto* const mission = play.Arena().Make<CustomDestroyEntityMission>(goal);
    mission->SetGoal(count);
    play.Missions().push_back(mission);
}

void Showcase(PlayGameController& play) {
    PutKind<CustomDestroyWithSpreadTreasurePiece>(play, 1, 1, 1, 5, 2, 2);
    WantToo(play, play.Templates().Make<CustomTreasurePiece>(CustomTreasurePiece::Type::Cake), 3);
}

void Kettle(PlayGameController& play) {
    PutKind<CustomDestroyWithShadeBlockerPiece>(play, 1, 1, 1, 1, 1, 1);
}

void GelatoCup(PlayGameController& play) {
    PutKind<CustomDestroyWithPassableBlockerLockPiece>(play, 1, 1, 1, 1, 1, 1);
}

void Dispenser(PlayGameController& play) {
    // The same macaron is what the blocker throws and what the mission counts.
    auto* const macaron =
        play.Templates().Make<CustomMovableBlockerPiece>(1, CustomMovableBlockerPiece::Type::MACARON);
    PutKind<CustomMissionEntitySpreader>(play, 1, 1, macaron);
    WantToo(play, macaron, 5);
}

void Jam(PlayGameController& play) {
    PutKind<CustomCollectColorLock>(play, 4, 3, board::ColorIndex(0)).SetDurability(9);
}

// The pair at the left is the move; the one at the right keeps the board from being shuffled.
const std::vector<std::string_view> spreadBoard{"CCCCCC", "123415", "341235", "012341", "034123", "212341"};

// A stage with the board above and one blocker put on it by the given function, or none for
// nullptr. It tells views in flight from views on their tiles, and can save a picture.
class SpreadStage : public PageStage {
public:
    explicit SpreadStage(void (*prepare)(PlayGameController&))
        : PageStage(spreadBoard, {.prepare = prepare}) {}

    // Settles first, so that the tap meets a board at rest. The tile is the lower half of the pair
    // of colour 0 in the left column, rows 1 and 2 from the bottom, right beside a blocker at (1,
    // 1).
    void Move() {
        ASSERT_TRUE(Settle());
        TapTile(*Board().GetTile(0, 1));
    }
    // A thrown piece hangs directly under the camera offset while it is on its way, so only the
    // direct children are searched.
    std::vector<board::EntityView*> Flying(EntityIndex kind) const {
        std::vector<board::EntityView*> flying;
        for (const engine::SceneObject* child : page->View().CameraOffset().Children()) {
            auto* const view = child->Get<board::EntityView>();
            if (view && view->Entity().Index() == kind) flying.push_back(view);
        }
        return flying;
    }
    std::vector<board::EntityView*> Lying(EntityIndex kind) const {
        return page->View().GetEntityViews(kind);
    }
    // Draws the scene into a window in memory, so no screen is needed. Creating folders that
    // already exist is not an error.
    void Save(const std::string& name) {
        engine::Window window(engine::Display::InMemory(720, 1280), scene, engine::Redraw::OnRequest);
        std::filesystem::create_directories(BuildFolder() / "screens");
        EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens" / ("spread_" + name + ".png")));
    }
};

// Needs an animator on the view or below it; the result is dereferenced unchecked.
bool Plays(const board::EntityView* view, std::string_view state) {
    return view->Object().GetBelow<engine::Animator>()->State()->name == state;
}

TEST(SpreadTest, WhatIsThrownIsOnItsTileWhenItHasLanded) {
    const struct {
        const char* name;
        void (*prepare)(PlayGameController&);
        EntityIndex kind;
        size_t count;
        // The length of the flight, counted from the first moment a thrown piece is seen.
        double seconds;
    } cases[] = {{"cakes", Showcase, EntityIndex::TREASURE_PIECE, 3, 0.9},
                 {"macaron", Dispenser, EntityIndex::MOVABLE_BLOCKER_PIECE, 1, 0.7}};
    for (const auto& [name, prepare, kind, count, seconds] : cases) {
        SCOPED_TRACE(name);
        // Declared before the stage, so it still listens while the stage is taken down.
        const board::LoggedErrors errors;
        SpreadStage stage(prepare);
        stage.Move();
        ASSERT_TRUE(stage.loop.RunUntil([&] { return !stage.Flying(kind).empty(); }, 2));
        stage.loop.RunFor(0.3);
        stage.Save(name);
        // Together with the 0.3 above this stops 0.05 seconds before the landing: for the cakes
        // 0.3 + 0.55 = 0.85 of 0.9. The 0.12 further down lead to 0.97, just after it. A flight
        // that is too short or too long fails on one side.
        stage.loop.RunFor(seconds - 0.35);
        EXPECT_EQ(stage.Flying(kind).size(), count);
        EXPECT_THAT(stage.Lying(kind), IsEmpty());
        stage.loop.RunFor(0.12);
        EXPECT_THAT(stage.Flying(kind), IsEmpty());
        EXPECT_EQ(stage.Lying(kind).size(), count);
        ASSERT_TRUE(stage.Settle());
        EXPECT_THAT(stage.Differences(), IsEmpty());
        EXPECT_EQ(errors.Text(), "");
    }
}

TEST(SpreadTest, CakesSpareTheSpecialPieceOfTheMatchThatSetThemFree) {
    PageStage stage({"CCCCCC", "000015", "041235", "012341", "034123", "212341"}, {.prepare = Showcase});
    ASSERT_TRUE(stage.Settle());
    // The tap takes seven cubes of colour 0, four along row 4 and three down the left column,
    // which reaches the blocker at (1, 1). The group leaves a line piece and frees the cakes at
    // once, and none of them may land on that piece.
    stage.TapTile(*stage.Board().GetTile(0, 4));
    ASSERT_TRUE(stage.Settle());
    EXPECT_EQ(stage.page->View().GetEntityViews(EntityIndex::LINE_PIECE).size(), 1u);
}

void ColumnOfCakes(PlayGameController& play) {
    // Clears the missions first, so that the four cakes alone decide whether the level is won.
    play.Missions() = {};
    WantToo(play, play.Templates().Make<CustomTreasurePiece>(CustomTreasurePiece::Type::Cake), 4);
    for (int y = 1; y < 5; ++y)
        PutKind<CustomTreasurePiece>(play, 2, y, CustomTreasurePiece::Type::Cake);
    // Stands on top of the four cakes, which fill rows 1 to 4 of the column.
    PutKind<board::FixedBlockerPiece>(play, 2, 5, 3);
}

TEST(SpreadTest, TheLastOfAColumnOfCakesIsStillCollectedWithTheLastMove) {
    PageStage stage({"CCCC", "1212", "2121", "1212", "2121", "1212", "2100"},
                    {.moves = 1, .prepare = ColumnOfCakes});
    ASSERT_TRUE(stage.Settle());
    // Takes the pair at the bottom right, so the column loses its lowest cube and the cakes come
    // down. The only move is spent at that point, while cakes are still to be collected; the play
    // must wait for the fourth before it decides.
    stage.TapTile(*stage.Board().GetTile(2, 0));
    ASSERT_TRUE(stage.Settle());
    EXPECT_TRUE(stage.Board().IsMissionCompleted());
    EXPECT_EQ(stage.Board().GetEntityCount(EntityIndex::TREASURE_PIECE), 0);
}

TEST(SpreadTest, BubblesAndGelatoComeFromTheirBlockerAndRestInTheirPlaces) {
    for (const auto& [prepare, kind] :
         {std::pair{&Kettle, EntityIndex::NORMAL_SHADE}, {&GelatoCup, EntityIndex::PASSABLE_BLOCKER_LOCK}}) {
        SpreadStage stage(prepare);
        stage.Move();
        // Unlike thrown pieces, these belong to their tiles from the start and are only drawn at
        // the blocker. That is why they are looked for among the lying ones, and why each must
        // begin less than 1 away from it.
        ASSERT_TRUE(stage.loop.RunUntil([&] { return stage.Lying(kind).size() > 1; }, 2));
        const engine::Vec3 blocker =
            stage.page->View().GetTileView(*stage.Board().GetTile(1, 1))->Object().WorldPosition();
        for (const board::EntityView* view : stage.Lying(kind))
            EXPECT_LT((view->Object().WorldPosition() - blocker).Flat().Length(), 1);
        stage.loop.RunFor(0.12);
        stage.Save(kind == EntityIndex::NORMAL_SHADE ? "bubbles" : "gelato");
        stage.loop.RunFor(0.3);
        for (const board::EntityView* view : stage.Lying(kind)) {
            // Position and scale are relative to the parent, so zero and one mean that the
            // movement has left no remainder.
            EXPECT_EQ(view->Object().LocalPosition(), engine::Vec3());
            EXPECT_EQ(view->Object().LocalScale(), engine::Vec3(1, 1, 1));
            // Only bubbles have to play "shake"; for gelato the first half of the condition
            // already holds.
            EXPECT_TRUE(kind != EntityIndex::NORMAL_SHADE || Plays(view, "shake"));
        }
    }
}

TEST(SpreadTest, CubesDropIntoTheJamJar) {
    SpreadStage stage(Jam);
    stage.Move();
    stage.loop.RunFor(0.45);
    stage.Save("jam");
    const board::EntityView* const jam = stage.Lying(EntityIndex::COLLECT_COLOR_LOCK).at(0);
    // The jar has to react between 0.45 and 0.8 seconds after the tap.
    EXPECT_TRUE(stage.loop.RunUntil([jam] { return Plays(jam, "get"); }, 0.35));
    ASSERT_TRUE(stage.Settle());
    // The two cubes of the pair have the colour of the jar, so 9 goes down to 7.
    EXPECT_EQ(jam->Entity().As<board::IDurability>()->Durability(), 7);
}

TEST(SpreadTest, APlayThatIsLeftMeanwhileLeavesNothingBehind) {
    for (const auto prepare : {Showcase, Kettle, GelatoCup, Dispenser, Jam}) {
        const board::LoggedErrors errors;
        SpreadStage stage(prepare);
        // A copy taken before the first leave, from which each round starts the same level afresh.
        const PlayPageParam level = stage.page->Param();
        // The play is left right after the tap, in the middle of the movement and late in it.
        for (const double seconds : {0.02, 0.2, 0.6}) {
            stage.Start(level);
            stage.Move();
            stage.loop.RunFor(seconds);
            stage.page->OnDidLeave();
            // Goes on after the leave so that anything still running would come to its next step
            // and show up as an error or as an object in use.
            stage.loop.RunFor(1);
            EXPECT_EQ(stage.UsedObjects(), 0u) << seconds;
        }
        EXPECT_EQ(errors.Text(), "");
    }
}

TEST(SpreadTest, TheTilesOfAThrowThatCannotBeShownAreFreeAgain) {
    SpreadStage stage(Showcase);
    ASSERT_TRUE(stage.Settle());
    board::Tile& end = *stage.Board().GetTile(4, 4);
    // No template draws the framework's own cube.
    board::NormalPiece unknown(board::ColorIndex(0));
    // With nothing to draw, the task must be complete on return, without an error and without a
    // single frame.
    const engine::Task<> shown =
        stage.page->View().OnSpreadPiece(*stage.Board().GetTile(1, 1), end.AsSpan(), unknown, {});
    EXPECT_TRUE(shown.IsDone() && !shown.Error());
    // No landing will come to release this tile, so the throw that gives up has to do it.
    EXPECT_FALSE(end.IsLockedDrop());
}

TEST(SpreadTest, OtherPiecesSlideAndBubblesFloatToTheirTiles) {
    SpreadStage stage(nullptr);
    ASSERT_TRUE(stage.Settle());
    board::Tile &start = *stage.Board().GetTile(0, 0), &near = *stage.Board().GetTile(1, 1),
                &far = *stage.Board().GetTile(5, 4);
    std::vector<board::Tile*> reached;
    SpreadAnimator animator(stage.page->View(), start, [&](board::Tile& tile) { reached.push_back(&tile); });
    // The far tile is passed first, yet the near one is reached first: (1, 1) is about 1.4 tiles
    // from the start, (5, 4) about 6.4.
    const engine::Task<> bubbles = animator.MoveBubblesAsync({&far, &near});
    stage.loop.RunFor(1.1);
    EXPECT_THAT(reached, testing::ElementsAre(&near, &far));
    const engine::Task<> piece = animator.Animate({&near}, *start.Piece());
    // The target is locked as soon as the slide begins, before any time passes, and free again
    // once the piece has arrived.
    EXPECT_TRUE(near.IsLockedDrop());
    stage.loop.RunFor(1);
    EXPECT_THAT(reached, testing::ElementsAre(&near, &far, &near));
    EXPECT_FALSE(near.IsLockedDrop());
}

}  // namespace
}  // namespace game
