/*
 * Puts blockers on a small board, hits them and checks what a player would notice: the sprites
 * shown, the sounds and the effects. The fixture owns the pieces and the stage, and turns sprites
 * and effects into strings of names that the tests compare. Most tests go through a table of
 * pieces and open the board afresh for each, while views return to the pool and are used again, so
 * what an earlier piece leaves on a view would be seen. Unexpected log lines fail any test.
 */
#include "board/level/model/missions.h"
#include "board/view/view_factory.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/setup/custom_color_index.h"
#include "resources/pool/pool.h"
#include "resources/sound/qj_sound_helper.h"
#include "support/board_stage.h"
#include "support/complaints.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using board::DrawMode;
using resources::QJSoundHelper;
using testing::HasSubstr;
using Movable = CustomMovableBlockerPiece;
using Mixed = CustomMixedBlockerPiece;

class BlockerViewsTest : public testing::Test {
protected:
    // A test that expects complaints has to take them itself; what is left here counts as a
    // failure.
    ~BlockerViewsTest() override { EXPECT_EQ(complaints.Take(), ""); }

    template <typename Kind, typename... Arguments>
    Kind* Make(Arguments... arguments) {
        // The arena is declared before the stage, so the pieces outlive the board and the views
        // that refer to them.
        return arena.Make<Kind>(arguments...);
    }
    void Reopen(const board::BoardOptions& options = {}) {
        stage.Close();
        stage.Open(room, options);
    }
    // Spends a move on the cubes at (5, 0) without touching a blocker, for those that change from
    // move to move, and waits until the board is at rest.
    void MoveElsewhere() {
        stage.Tap(5, 0);
        EXPECT_TRUE(stage.Settle());
    }

    // The sprites that are to be seen, from back to front.
    static std::string Looks(const board::EntityView& view) {
        // Names are parted by spaces, as in "tart tart_cover". A sprite that is switched off is
        // left out, so hiding a layer changes the string.
        std::string names;
        for (const auto* sprite : view.Object().AllBelow<engine::SpriteDrawer>(engine::Search::Active))
            names += (names.empty() ? "" : " ") + sprite->Shown()->name;
        return names;
    }
    // Shows the entity in a second view that has seen no hit, as a measure for one that has.
    std::string LooksOfNew(board::Entity& entity, DrawMode mode = DrawMode::GAME) {
        const board::ViewHolder view(&board::ViewFactory::CreateEntityView(nullptr, entity, mode));
        stage.loop.RunFrame();
        return Looks(*view.Get());
    }
    // Names are joined without a space, so "CrashSpinHitPieceCrashSpinHitPieceBox" stands for two
    // effects.
    std::string Effects() const {
        std::string names;
        for (const engine::SceneObject* effect : stage.view->EffectParent().Children())
            names += effect->Name();
        return names;
    }
    // Gives the effects that the hit begins with.
    std::string HitAndHear(const std::string& sound) {
        // Silences earlier hits first, so that a playing sound can only come from this one.
        QJSoundHelper::StopAll();
        stage.Hit(1, 0);
        EXPECT_TRUE(QJSoundHelper::IsPlaying(sound)) << sound;
        // Read before the wait, because the effects are gone once they have played.
        const std::string effects = Effects();
        stage.RunFor(1.2);
        return effects;
    }

    // To the right are cubes for moves that touch nothing else.
    const std::vector<std::string_view> room{"....#33", "....#44", "....#55", "....#44", "....#55"};
    board::Arena arena;
    Complaints complaints;
    BoardStage stage{room};
};

TEST_F(BlockerViewsTest, EachHitHasItsSoundAndEffectAndLeavesTheLookOfTheNextStage) {
    using namespace CustomColorIndex;
    // One hit: the sound that must play and the effects that must start, empty if there are none.
    struct Step {
        std::string sound, effects;
    };
    const Step pudding{"muffin", "CrashSpinHitPiece"};
    // Each piece has as many steps as it takes hits to break, from full durability down to the
    // last.
    const std::vector<std::pair<board::Entity*, std::vector<Step>>> cases{
        {Make<Movable>(1, Movable::Type::MACARON), {{"macaron", "Crash_Macaron_W"}}},
        {Make<Movable>(3, Movable::Type::LEMONADE),
         {{"lemonade_create", ""}, {"lemonade_create", ""}, {"lemonade_earn", ""}}},
        {Make<Movable>(3, Movable::Type::BISQUIT),
         {{"biscuit2", "CrashBiscuit03"}, {"biscuit2", "CrashBiscuit02"}, {"biscuit1", "CrashBiscuit01"}}},
        {Make<Movable>(5, Movable::Type::COFFEE),
         {{"coffee5", ""}, {"coffee4", ""}, {"coffee3", ""}, {"coffee2", ""}, {"coffee1", ""}}},
        {Make<board::FixedBlockerPiece>(2), {{"waffle2", "Crash_Hotcake02"}, {"waffle1", "Crash_Hotcake01"}}},
        {Make<CustomFixedColorBlockerPiece>(BLUE, 2),
         {{"waffle2", "Crash_Hotcake02_B"}, {"waffle1", "Crash_Hotcake01_B"}}},
        {Make<CustomMixedColorBlockerPiece>(BLUE, 2),
         {{"waffle2", "Crash_Hotcake02_Blue"}, {"waffle1", "Crash_Hotcake01_Blue"}}},
        // It gets the view that the blue one has left in the pool.
        {Make<CustomMixedColorBlockerPiece>(RED, 1), {{"waffle1", "Crash_Hotcake01_Red"}}},
        {Make<CustomMovableColorBlockerPiece>(ORANGE), {{"macaron", "Crash_Macaron_O"}}},
        {Make<CustomMovableSpecialBlockerPiece>(1), {{"rabbit", "CrashMovableSpecialBlocker"}}},
        {Make<board::FixedSpecialRectBlockerPiece>(2, 4, 2, 2),
         {{"bigrabbit_match", "CrashMovableSpecialBlockerBig01"},
          {"bigrabbit_break", "CrashMovableSpecialBlockerBig02"}}},
        {Make<CustomHitReactionMobilityChangeableBlockerPiece>(2),
         {{"moussecup", "CrashMouseCup02"}, {"mousse", "CrashMouseCup01"}}},
        {Make<CustomRegenerateBlockerPiece>(board::RegenerateType::RegenerateAll, 2),
         {{"oven_on", ""}, {"oven_break", "CrashOven"}}},
        {Make<Mixed>(2, Mixed::Type::TOAST, 1, 1), {{"toaster", ""}, {"toast", ""}}},
        {Make<Mixed>(3, Mixed::Type::FRIDGE, 2, 2), {pudding, pudding, {"box", "CrashSpinHitPieceBox"}}},
        {Make<CustomSpinHitPiece>(2, 10, 2, 2), {pudding, {"box", "CrashSpinHitPieceCrashSpinHitPieceBox"}}},
        {Make<CustomGrowPiece>(1, 1), {{"chocolate_break", "CrashGrowPiece"}}},
    };
    for (const auto& [kind, steps] : cases) {
        SCOPED_TRACE(steps.back().sound);
        Reopen();
        // The handle turns false when the view goes, which is how the test sees that the piece is
        // broken.
        const engine::Handle<board::EntityView> view = &stage.Put(1, 0, *kind);
        stage.RunFor(0.1);
        for (const Step& step : steps) {
            ASSERT_TRUE(view);
            const std::string before = Looks(*view.Get());
            EXPECT_EQ(HitAndHear(step.sound), step.effects);
            // The last hit leaves no view to compare.
            if (!view) continue;
            EXPECT_NE(Looks(*view.Get()), before);
            // A hit must lead to the same look as a new view of the piece at its present
            // durability, with nothing left over from the stage before.
            EXPECT_EQ(Looks(*view.Get()), LooksOfNew(view->Entity()));
        }
        EXPECT_FALSE(view);
    }
}

TEST_F(BlockerViewsTest, WhatALevelAsksBeyondThePicturesIsLoggedAndStillPlays) {
    // Gives the entity back, so that it can be changed inside the table.
    const auto withLook = [](board::Entity* entity, int look) {
        entity->SetDisplayType(look);
        return entity;
    };
    const std::vector<std::pair<board::Entity*, std::string>> cases{
        {Make<Movable>(5, Movable::Type::LEMONADE), "durability 5"},
        {Make<Movable>(6, Movable::Type::BISQUIT), "durability 6"},
        {Make<Movable>(7, Movable::Type::COFFEE), "durability 7"},
        {withLook(Make<Movable>(2, Movable::Type::COFFEE), 9), "display type 9"},
        {Make<CustomFixedColorBlockerPiece>(CustomColorIndex::RAINBOW, 5), "durability 5"},
        {Make<board::FixedSpecialRectBlockerPiece>(6, 6, 2, 2), "durability 6"},
        {Make<CustomHitReactionMobilityChangeableBlockerPiece>(11), "durability 11"},
        {Make<CustomRegenerateBlockerPiece>(board::RegenerateType::RegenerateAll, 4), "durability 4"},
        {Make<CustomSpinHitPiece>(12, 12, 2, 2), "durability 12"},
        {Make<Mixed>(9, Mixed::Type::FRIDGE, 2, 2), "durability 9"},
        {Make<Mixed>(11, Mixed::Type::TOAST, 1, 1), "durability 11"},
        {withLook(Make<Mixed>(2, Mixed::Type::TOAST, 1, 1), -1), "display type -1"},
    };
    for (const auto& [kind, problem] : cases) {
        Reopen();
        const engine::Handle<board::EntityView> view = &stage.Put(1, 0, *kind);
        // The complaint comes when the piece is put on the board. Taking it empties the log, so
        // the check at the end covers the hits alone.
        EXPECT_THAT(complaints.Take(), HasSubstr("has no picture for " + problem));
        // The durability is read once, before the hits lower it. The piece has to last for exactly
        // that many, and to show something before each.
        for (int left = kind->As<board::IDurability>()->Durability(); left > 0; --left) {
            ASSERT_TRUE(view) << problem;
            EXPECT_NE(Looks(*view.Get()), "") << problem;
            stage.Hit(1, 0);
            stage.RunFor(0.6);
        }
        EXPECT_FALSE(view) << problem;
        EXPECT_EQ(complaints.Take(), "") << problem;
    }
}

TEST_F(BlockerViewsTest, GoalsShowWhatIsCollectedAndWhatWearsOffAsItStandsThere) {
    struct Case {
        board::Entity* kind;
        std::string goal;
        // Falls back to the goal, so a case names it only where the two differ. It reads the
        // member above and must stay below it.
        std::string flying = goal;
    };
    const std::vector<Case> cases{
        {Make<Movable>(2, Movable::Type::LEMONADE), "lemonade_jar lemonade_straw"},
        {Make<Movable>(4, Movable::Type::COFFEE), "coffee_cup"},
        {Make<Mixed>(2, Mixed::Type::TOAST, 1, 1), "toast"},
        {Make<Mixed>(7, Mixed::Type::FRIDGE, 2, 2), "pudding"},
        {Make<CustomRegenerateBlockerPiece>(board::RegenerateType::RegenerateAll, 2), "mission_gingerbread"},
        {Make<Movable>(3, Movable::Type::BISQUIT), "bisquit_01 bisquit_02 bisquit_03", "bisquit_01"},
        {Make<board::FixedBlockerPiece>(2), "blocker_waffle2 waffle_round", "blocker_waffle2"},
        {Make<board::FixedSpecialRectBlockerPiece>(4, 4, 2, 2), "bigchocolaterabbit_04",
         "bigchocolaterabbit_01"},
    };
    for (const auto& [kind, goal, flying] : cases) {
        EXPECT_EQ(LooksOfNew(*kind, DrawMode::MISSION_FOR_PLACEMENT), goal);
        // What flies to the goal is drawn as used up: three biscuits stand on the board as
        // bisquit_01 to bisquit_03, but only bisquit_01 flies.
        kind->As<board::IDurability>()->SetDurability(0);
        EXPECT_EQ(LooksOfNew(*kind, DrawMode::MISSION), flying);
    }
}

TEST_F(BlockerViewsTest, ALargeOneLiesOverTheMiddleOfItsTilesAndBreaksThere) {
    const board::EntityView& view = stage.Put(1, 0, *Make<board::FixedSpecialRectBlockerPiece>(1, 4, 3, 2));
    // The piece covers three by two tiles, so its middle lies one tile to the right of the first
    // tile's and half a tile up. With tiles of 76 by 80 that is 76 and 40.
    const engine::Vec2 middle = view.Object().WorldPosition().Flat() + engine::Vec2{76, 40};
    EXPECT_EQ(view.Object().Find("Root")->WorldPosition().Flat(), middle);
    // Hits the far corner of the piece, yet the effect has to appear in the middle.
    stage.Hit(3, 1);
    EXPECT_EQ(stage.view->EffectParent().Child(0).WorldPosition().Flat(), middle);
}

TEST_F(BlockerViewsTest, TheOvenGoesOutAgainAndTheTartOpensAndShuts) {
    const board::EntityView& oven =
        stage.Put(1, 0, *Make<CustomRegenerateBlockerPiece>(board::RegenerateType::RegenerateAll, 2));
    const board::EntityView& tart = stage.Put(3, 0, *Make<CustomMovableTurnInvincibleBlockerPiece>(true, 1));
    HitAndHear("oven_on");
    EXPECT_EQ(Looks(oven), "oven_off oven_on");
    EXPECT_EQ(Looks(tart), "tart tart_cover");
    // Every move turns the tart's cover, off after the first and on again after the second. By
    // then the oven has gone out too.
    MoveElsewhere();
    EXPECT_EQ(Looks(tart), "tart");
    MoveElsewhere();
    EXPECT_EQ(Looks(tart), "tart tart_cover");
    EXPECT_EQ(Looks(oven), "oven_off");
}

TEST_F(BlockerViewsTest, TheCookieJarAnswersEveryHitAndBreaksWithItsGoal) {
    // The jar breaks with its mission, so the mission has to be in place while the board is being
    // set up.
    Reopen({.prepare = [](board::PlayGameController& play) {
        auto* const cookies =
            play.Arena().Make<board::HitEntityMission>(play.Templates().Make<CustomHitMissionBlockerPiece>(
                CustomHitMissionBlockerPiece::Type::COOKIEJAR));
        // Two hits fill this goal. After them and one more move the jar must be gone.
        cookies->SetGoal(2);
        play.Missions()[1] = cookies;
    }});
    const engine::Handle<board::EntityView> jar =
        &stage.Put(1, 0, *Make<CustomHitMissionBlockerPiece>(CustomHitMissionBlockerPiece::Type::COOKIEJAR));
    HitAndHear("jar_match");
    HitAndHear("jar_match");
    MoveElsewhere();
    EXPECT_FALSE(jar);
}

TEST_F(BlockerViewsTest, WhatGoesUnseenMakesNoSoundAndNoEffect) {
    board::EntityView& view = stage.Put(1, 0, *Make<Movable>(1, Movable::Type::MACARON));
    // Without an effect there is nothing to wait for, so the task is done at once.
    EXPECT_TRUE(view.OnDestroyEntity(*stage.view, board::Ignore::Effect).IsDone());
    EXPECT_FALSE(QJSoundHelper::IsPlaying("macaron"));
    EXPECT_EQ(Effects(), "");
}

TEST_F(BlockerViewsTest, APieceOfTwoStagesMeltsAtItsLastHit) {
    CustomGrowPiece& piece = *Make<CustomGrowPiece>(2, 2);
    // Takes the view from the pool and sets it up by hand, off the board, so that hits can be
    // given to it directly.
    const board::ViewHolder view(resources::Pool::GetItem<board::EntityView>("PropagatePiece"));
    view->OnCreate(nullptr, piece, DrawMode::GAME, board::Layer::END, nullptr);
    const auto hitTo = [&](int durability) {
        // Lowered before the view is told, so the view sees the durability that is left after the
        // hit.
        piece.SetDurability(durability);
        return view->OnHit(*stage.view, *stage.board->GetTile(0), piece, board::HitType::MATCH);
    };
    EXPECT_EQ(Looks(*view.Get()), "chocolate_iced");
    EXPECT_TRUE(hitTo(1).IsDone());
    EXPECT_EQ(Looks(*view.Get()), "chocolate");
    // The first hit only changes the picture and is done at once. This one takes time, and its
    // task ends when the piece has shrunk to nothing.
    const engine::Task<> melting = hitTo(0);
    EXPECT_FALSE(melting.IsDone());
    stage.RunFor(0.4);
    EXPECT_TRUE(melting.IsDone());
    EXPECT_EQ(view->Object().LocalScale().x, 0);
}

TEST_F(BlockerViewsTest, ChocolateFlowsOverACubeFromItsNeighboursSideAndARestartLeavesNothing) {
    struct Growth {
        std::vector<std::string_view> picture;
        int fromX, fromY, toX, toY;
        // The direction from the cube to the chocolate beside it: growing from (0, 0) to (1, 0),
        // it comes in from the left, (-1, 0).
        engine::Vec2 side;
    };
    const std::vector<Growth> growths{
        {{"#####44", "01###55"}, 0, 0, 1, 0, {-1, 0}},
        {{"#####44", "01###55"}, 1, 0, 0, 0, {1, 0}},
        {{"1####44", "0####55"}, 0, 0, 0, 1, {0, -1}},
        {{"1####44", "0####55"}, 0, 1, 0, 0, {0, 1}},
    };
    stage.Close();
    for (const auto& [picture, fromX, fromY, toX, toY, side] : growths) {
        stage.Open(picture);
        stage.Put(fromX, fromY, *Make<CustomGrowPiece>(1, 1));
        stage.Tap(5, 0);
        const board::Tile& tile = *stage.board->GetTile(toX, toY);
        // Goes on in steps of a sixtieth of a second, for five seconds at most, and stops in the
        // step that puts chocolate on the tile. The check 0.05 seconds later then falls into the
        // middle of the flow.
        for (int frame = 0; frame < 300 && !tile.HasEntity(board::EntityIndex::GROW_PIECE); ++frame)
            stage.RunFor(1.0 / 60);
        ASSERT_TRUE(tile.HasEntity(board::EntityIndex::GROW_PIECE));
        stage.RunFor(0.05);
        const auto sprites =
            stage.view->GetTileView(tile)->Object().AllBelow<engine::SpriteDrawer>(engine::Search::Active);
        ASSERT_EQ(sprites.size(), 3u);
        // The cube is still there, and the chocolate lies over it as the last sprite.
        EXPECT_THAT(sprites[1]->Shown()->name, testing::StartsWith("block_"));
        // How far the chocolate has come depends on the moment, so only the direction of its
        // offset is compared.
        EXPECT_EQ(sprites[2]->Object().LocalPosition().Normalized().Flat(), side);
        // Closed while the chocolate is still flowing: a second later no pool item may be in use.
        stage.Close();
        stage.RunFor(1);
        EXPECT_THAT(resources::Pool::GetUsingItems(), testing::IsEmpty());
    }
}

}  // namespace
}  // namespace game
