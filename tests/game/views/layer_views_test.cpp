// The views of what is joined, locks, collects or spreads. Their joints are drawn to `screens/joined_*.png`.

#include "board/entities/paths/treasure.h"
#include "board/level/model/missions.h"
#include "board/model/controller/creator.h"
#include "board/view/mission_view.h"
#include "board/view/view_factory.h"
#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/window.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/pieces/blockers/group_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/collectors/custom_collect_color_piece.h"
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/pieces/locks/locks.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/board_stage.h"
#include "support/complaints.h"
#include "support/folders.h"

#include <functional>

#include <gmock/gmock.h>

namespace game {
namespace {

using board::Direction;
using board::PathType;
using testing::ElementsAre;
using testing::HasSubstr;

// Lay replaces the fixture's plain board by one painted with letters, ViewAt finds the view on one
// layer of a tile, and Part, SpriteOf and Sprites read what that view shows. Tests fetch their
// views after Lay, since it closes the stage on which earlier ones stood. The rows of a picture
// run from the top, while coordinates count from the bottom.
class LayerViewsTest : public testing::Test {
protected:
    using Maker = std::function<board::Entity*(board::Arena&, char)>;

    // On cubes, one entity for each letter; all stand before the first view is made, as in a level.
    void Lay(const std::vector<std::string_view>& picture, const Maker& make) {
        std::vector<std::string> cubes(picture.size());
        for (size_t row = 0; row < picture.size(); ++row) {
            // Like cubes lie in pairs, and each row is two colours further on: "00112233" stands
            // above "22334455". So no three alike form a line, and no cube has its own colour
            // above or below it.
            for (size_t x = 0; x < picture[row].size(); ++x)
                cubes[row] += static_cast<char>('0' + (x / 2 + 2 * row) % 6);
        }
        // Static, so that the lambda given to Open can reach it without a capture. It refers to
        // Lay's own arguments and may therefore be called only while Lay runs.
        static std::function<void(board::PlayGameController&)> prepare;
        prepare = [&](board::PlayGameController& controller) {
            for (board::Tile* tile : controller.Tiles()) {
                // Turns the picture over: with seven rows, y = 0 reads picture[6]. Its rows must
                // be equally long, as the letter is fetched without a range check.
                const char letter = picture[picture.size() - 1 - tile->Y()][tile->X()];
                if (letter != '.')
                    controller.Edit([&] { make(controller.Arena(), letter)->Apply(controller, tile); });
            }
        };
        stage.Close();
        stage.Open({cubes.begin(), cubes.end()}, {.prepare = [](auto& controller) { prepare(controller); }});
    }

    board::EntityView& ViewAt(int x, int y, board::Layer layer) const {
        return *stage.view->GetTileView(*stage.board->GetTile(x, y))->GetEntityView(layer);
    }
    static engine::SceneObject& Part(const board::EntityView& view, std::string_view name) {
        // A plain name is matched against everything drawn below the view, however deep; what no
        // drawable is called, such as the path "Game/Root", is left to Find. That result is
        // dereferenced unchecked, so the part must exist.
        for (engine::Drawable* drawn : view.Object().AllBelow<engine::Drawable>()) {
            if (drawn->Object().Name() == name) return drawn->Object();
        }
        return *view.Object().Find(name);
    }
    static std::string SpriteOf(const board::EntityView& view, std::string_view part) {
        return Part(view, part).Get<engine::SpriteDrawer>()->Shown()->name;
    }
    // Those that are to be seen and begin so.
    static std::vector<std::string> Sprites(const board::EntityView& view, std::string_view prefix) {
        std::vector<std::string> names;
        // Names come in the order of the walk, so ElementsAre also checks the order of the parts.
        // The prefix is cut off: "cloth_inner_top_left" becomes "inner_top_left" for "cloth_".
        for (const auto* sprite : view.Object().AllBelow<engine::SpriteDrawer>(engine::Search::Active)) {
            if (sprite->Shown()->name.starts_with(prefix))
                names.push_back(sprite->Shown()->name.substr(prefix.size()));
        }
        return names;
    }
    engine::SceneObject* Effect(std::string_view name) const {
        // The beginning of a name is enough, and inactive effects are passed over, so null means
        // that no such effect is showing.
        for (engine::SceneObject* effect : stage.view->EffectParent().Children()) {
            if (effect->IsActive() && effect->Name().starts_with(name)) return effect;
        }
        return nullptr;
    }
    void SaveScreen(const std::string& name) {
        stage.view->Object().Find("Missions")->SetActive(false);
        engine::Window window(engine::Display::InMemory(720, 1280), stage.scene, engine::Redraw::OnRequest);
        std::filesystem::create_directories(BuildFolder() / "screens");
        EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens" / (name + ".png")));
    }
    // A test that provokes a complaint on purpose has to take it itself before it ends, or it
    // fails here.
    void TearDown() override { EXPECT_EQ(complaints.Take(), ""); }

    // The letter is the group; a capital has the jar.
    static board::Entity* Jam(board::Arena& arena, char letter) {
        // 'a' gives 0, 'b' 1 and so on. The one number is both colour and group, so a jar and the
        // cloth of its letter belong together; a capital differs only in its durability of 2.
        const int group = std::tolower(letter) - 'a';
        auto* const lock = arena.Make<CustomCollectColorLock>(board::ColorIndex{group});
        lock->SetGroup(group);
        lock->SetDurability(std::isupper(letter) ? 2 : 0);
        return lock;
    }
    static board::Entity* Strip(board::Arena& arena, char letter) {
        const PathType type = letter == 'b'   ? PathType::BEGIN
                              : letter == 'm' ? PathType::MIDDLE
                                              : PathType::END;
        return arena.Make<CustomRollUp>(type, Direction::LEFT, Direction::RIGHT);
    }

    // A ring, an L, a lone one, and two groups that touch.
    const std::vector<std::string_view> shapes{"aAa.b...", "a.a.B..e", "aaa.bb..", "........",
                                               "cCdd.fff", "ccDd.fFf", ".cd..fff"};
    // Declared before stage, so that it is built first and destroyed last.
    Complaints complaints;
    BoardStage stage{{"012345", "123450", "234501", "345011"}};
};

TEST_F(LayerViewsTest, GumJoinsOnlyItsOwnGroup) {
    Lay(shapes, [](board::Arena& arena, char letter) {
        const int group = std::tolower(letter) - 'a';
        // Groups a to e get 5 down to 1, and f gets 5 again. The checks below show it: the c at
        // (1, 1) ends in "03" and the b at (5, 4) in "04", while the a at (0, 6) has no number.
        auto* const gum = arena.Make<CustomGroupBlockerPiece>(5 - group % 5);
        gum->SetGroup(group);
        return gum;
    });
    SaveScreen("joined_gum");
    const auto at = [&](int x, int y) { return Sprites(ViewAt(x, y, board::Layer::PIECE), "bubblegum_"); };
    EXPECT_THAT(at(0, 6),
                ElementsAre("corner_top_left", "vertical_bottom_left", "inner_bottom_right",
                            "horizontal_top_right", "extra_top_left_01", "extra_top_center", "drip"));
    // To the right of this c stands a D. The tile is taken, yet the right side gets straight edges
    // as if it were empty, because the groups differ.
    EXPECT_THAT(at(1, 1), ElementsAre("inner_flat_top_left", "inner_bottom_left", "vertical_bottom_right",
                                      "vertical_top_right", "drip", "03"));
    EXPECT_THAT(at(5, 4), ElementsAre("horizontal_corner_inner_top_left", "horizontal_bottom_left",
                                      "corner_bottom_right", "corner_top_right", "extra_top_left_02",
                                      "extra_top_right_01", "04"));
}

TEST_F(LayerViewsTest, MadeleinesShareATrayAndLeaveTheirMoulds) {
    Lay(shapes, [](board::Arena& arena, char letter) {
        auto* const madeleine = arena.Make<CustomTurnOnPiece>();
        madeleine->SetGroup(std::tolower(letter) - 'a');
        return madeleine;
    });
    stage.Hit(4, 4);
    stage.RunFor(1);
    SaveScreen("joined_madeleines");
    // The hit b has others of its group above and to the right. The first nine names read as three
    // rows of three from the top, with the rim on the left and at the bottom. With no prefix to
    // filter by, a madeleine left beside its mould would fail the match.
    EXPECT_THAT(
        Sprites(ViewAt(4, 4, board::Layer::PIECE), ""),
        ElementsAre("vertical_left", "flat", "flat", "vertical_left", "flat", "flat", "corner_bottom_left",
                    "horizontal_bottom", "horizontal_bottom", "tray_notch", "madeleine_mould"));
}

TEST_F(LayerViewsTest, GelatoFindsItsRimAgainWhenSomeOfItGoes) {
    Lay(shapes, [](board::Arena& arena, char) { return arena.Make<CustomPassableBlockerLock>(1); });
    SaveScreen("joined_gelato");
    const board::EntityView& middle = ViewAt(6, 1, board::Layer::LOCK);
    EXPECT_THAT(Sprites(middle, "jelato_"),
                ElementsAre("inner_top_left", "inner_bottom_left", "inner_bottom_right", "inner_top_right"));
    stage.Hit(6, 2);
    stage.RunFor(0.2);
    // The tile above is gone, but those to the left and upper left remain, so this quarter changes
    // from a full inner piece to one with an edge on top. The hit on the neighbour has to redraw
    // it, as this tile was not hit itself.
    EXPECT_EQ(SpriteOf(middle, "TopLeft"), "jelato_horizontal_corner_inner_top_left");
    EXPECT_EQ(Part(middle, "TopLeft").Get<engine::SpriteDrawer>()->Size(), engine::Vec2(38, 50));
}

TEST_F(LayerViewsTest, TheJarBurstsAndTheClothRollsUpFromTheBottom) {
    Lay(shapes, Jam);
    SaveScreen("joined_cloth");
    EXPECT_THAT(
        Sprites(ViewAt(1, 1, board::Layer::LOCK), "cloth_"),
        ElementsAre("inner_top_left", "inner_bottom_left", "vertical_bottom_right", "vertical_top_right"));

    Lay({"..aa", "..Aa", "..aa"}, Jam);
    const engine::Handle<board::EntityView> jar = &ViewAt(2, 1, board::Layer::LOCK);
    const engine::SceneObject &bottom = Part(ViewAt(2, 0, board::Layer::LOCK), "Game/Cloth"),
                              &top = Part(ViewAt(2, 2, board::Layer::LOCK), "Game/Cloth");
    const std::string& count = Part(*jar, "Count").Get<engine::TextLabel>()->Text();
    EXPECT_EQ(count, "2");
    // The top row of cubes is "0011", so the tap takes the two cubes of colour 0. That is the
    // colour of group a and just the 2 that the jar wants.
    stage.Tap(0, 2);
    // Runs frame by frame, for at most 300 / 60 = 5 seconds, and stops when the effect first
    // shows, so that the 0.13 below is counted from the start of the rolling.
    for (int frame = 0; frame < 300 && !Effect("CrashCloth"); ++frame)
        stage.RunFor(1.0 / 60);
    ASSERT_TRUE(Effect("CrashCloth"));
    EXPECT_TRUE(Effect("CrashCustomCollect_Red"));
    EXPECT_EQ(count, "0");
    // The cloth is two columns wide, 76 each, and the jar stands in the left one. The middle of
    // both columns is half a column, 38, to its right.
    EXPECT_EQ(Effect("CrashCloth")->Get<engine::SpriteDrawer>()->Size().x, 2 * 76);
    EXPECT_EQ(Effect("CrashCloth")->WorldPosition().x, jar->Object().WorldPosition().x + 38);
    stage.RunFor(0.13);
    SaveScreen("cloth_rolls_up");
    EXPECT_EQ(bottom.LocalScale().y, 0);
    EXPECT_EQ(top.LocalScale().y, 1);
    ASSERT_TRUE(stage.Settle());
    EXPECT_FALSE(jar);

    // Those views come back from the pool.
    Lay({"..a", "..A", "..a"}, Jam);
    // Rolling up left a scale of 0 on the cloth, which a view used again has to set back to 1 or
    // its cloth would stay hidden.
    for (int y = 0; y < 3; ++y)
        EXPECT_EQ(Part(ViewAt(2, y, board::Layer::LOCK), "Game/Cloth").LocalScale().y, 1);
    EXPECT_THAT(Sprites(ViewAt(2, 1, board::Layer::LOCK), "blocker_jam_"), ElementsAre("r"));
}

TEST_F(LayerViewsTest, TheGoalIsAJarOfTheColorThatAllJarsWant) {
    using board::ColorIndex;
    const auto goal = [this](const std::vector<std::string_view>& picture, ColorIndex open) {
        Lay(picture, Jam);
        board::Arena& arena = stage.board->Arena();
        auto& mission =
            *arena.Make<board::EliminateDurabilityEntityMission>(arena.Make<CustomCollectColorLock>(open));
        mission.AfterInitialize(*stage.board, stage.board->Tiles());
        const board::MissionView& view =
            board::ViewFactory::CreateMissionView(*stage.board, mission, stage.scene.Root());
        return Sprites(*view.EntityView(), "");
    };
    // A lock without a colour of its own takes its picture from the board: with B as the only jar
    // it is the yellow one, and a C beside it leads to the neutral "mission_jam". NONE and RANDOM
    // must come out alike.
    for (const ColorIndex open : {ColorIndex::NONE, ColorIndex::RANDOM}) {
        EXPECT_THAT(goal({"bB.", "..."}, open), ElementsAre("blocker_jam_y"));
        EXPECT_THAT(goal({"bB.", ".C."}, open), ElementsAre("mission_jam"));
    }
}

TEST_F(LayerViewsTest, AHitRunsBackAlongARollUp) {
    Lay({"bmme", "...."}, Strip);
    const auto at = [&](int x) -> board::EntityView& { return ViewAt(x, 1, board::Layer::PASS_THROUGH); };
    stage.Hit(0, 1);
    stage.RunFor(0.12);
    // Caught on its way: the second tile has moved more than 38 to the left while the first lies
    // still. The last check wants it back at its origin.
    EXPECT_LT(Part(at(1), "Game/Root").LocalPosition().x, -38);
    EXPECT_EQ(Part(at(0), "Strip").LocalPosition().x, 0);
    stage.RunFor(0.3);
    EXPECT_THAT(Sprites(at(0), "TapeJelly_"), ElementsAre("begin", "roll"));
    EXPECT_THAT(Sprites(at(2), "TapeJelly_"), ElementsAre("single"));
    EXPECT_EQ(Part(at(1), "Game/Root").LocalPosition(), engine::Vec3());
}

TEST_F(LayerViewsTest, AHitGoesOnceRoundARingOfRollUps) {
    // The input of the left tile points right and that of the right tile points left, so following
    // the inputs leads round in a circle with no BEGIN to stop at. A hit has to notice where it
    // has been, or its task would not finish.
    Lay({"><", ".."}, [](board::Arena& arena, char letter) {
        const Direction input = letter == '>' ? Direction::RIGHT : Direction::LEFT;
        return arena.Make<CustomRollUp>(PathType::MIDDLE, input, board::Opposite(input));
    });
    board::Tile& tile = *stage.board->GetTile(0, 1);
    // Called on the view directly, to get hold of the task and ask whether it is done.
    const engine::Task<> hit =
        stage.view->OnHitEntity(tile, *tile.GetEntity(board::Layer::PASS_THROUGH), board::HitType::MATCH);
    stage.RunFor(0.3);
    EXPECT_TRUE(hit.IsDone());
}

TEST_F(LayerViewsTest, TheShowcaseLosesItsGlassLateAndNeverForAStranger) {
    const CustomDestroyWithSpreadTreasurePiece cracked(3, 5, 2, 2);
    const board::EntityView& view = stage.Put(0, 0, cracked);
    stage.Hit(0, 0);
    stage.RunFor(0.25);
    EXPECT_THAT(Sprites(view, "showcase_"), ElementsAre("stand", "glass", "cracks", "awning"));
    EXPECT_FALSE(Effect("CrashDestroyWithSpreadTreasure03"));
    // Together with the wait above this makes 0.4 after the hit, so the glass has to go between
    // 0.25 and 0.4.
    stage.RunFor(0.15);
    EXPECT_THAT(Sprites(view, "showcase_"), ElementsAre("stand"));
    EXPECT_TRUE(Effect("CrashDestroyWithSpreadTreasure03"));
    stage.RunFor(2);

    stage.Put(2, 0, cracked);
    stage.Hit(2, 0);
    // The stage closes while the second showcase still has its glass to lose. That late step must
    // not reach the new showcase on the next stage, which is unhit and has to keep glass and
    // ribbon.
    stage.Close();
    stage.Open({"0123", "1233"});
    const board::EntityView& fresh = stage.Put(0, 0, CustomDestroyWithSpreadTreasurePiece(5, 5, 2, 2));
    stage.RunFor(0.1);
    EXPECT_THAT(Sprites(fresh, "showcase_"), ElementsAre("stand", "glass", "ribbon", "awning"));
    EXPECT_FALSE(Effect("CrashDestroyWithSpreadTreasure03"));
}

TEST_F(LayerViewsTest, JarsCloseUpAndEachFliesInItsOwnColourAlsoTheLast) {
    const engine::Handle<board::EntityView> machine = &stage.Put(1, 0, CustomCollectColorPiece(2, 2));
    auto& piece = static_cast<CustomCollectColorPiece&>(machine->Entity());
    const engine::Vec3 chute = Part(*machine, "Game/Bottom").WorldPosition(), goal{-200, 500, 0};
    std::vector<board::ViewHolder> jars;
    std::vector<engine::Task<>> flights;
    std::string colors;
    for (int hit = 0; hit < 2; ++hit) {
        stage.Hit(2, 1);
        // Index 0 is written as r and 1 as y. The order in which the jars come is not fixed, so it
        // is noted here and compared with the sprites at the end.
        colors += "ry"[piece.RemoveColorIndex()];
        // Made right after the hit, while the piece still names this colour. The next hit changes
        // the piece, and the jar already in flight must keep its own colour.
        const board::ViewHolder& jar = jars.emplace_back(
            &board::ViewFactory::CreateEntityView(nullptr, piece, board::DrawMode::MISSION));
        jar->Object().SetParent(stage.view->CameraOffset());
        flights.push_back(
            jar->React(jar->OnAchieveMission(*stage.view, goal, *stage.board->GetTile(2, 1), &piece)));
        EXPECT_EQ(jar->Object().WorldPosition().Flat(), chute.Flat());
        stage.RunFor(0.5);
        if (hit == 0)
            EXPECT_THAT(Sprites(*machine, "jellybean_"),
                        ElementsAre("machine", "crank", colors == "r" ? "y" : "r"));
    }
    EXPECT_FALSE(machine);
    // The last jar has now had 0.5 + 1.1 = 1.6 to fly and the first 2.1. The machine's view is
    // gone by then, so the last flight must do without it.
    stage.RunFor(1.1);
    for (size_t i = 0; i < jars.size(); ++i) {
        EXPECT_TRUE(flights[i].IsDone());
        EXPECT_EQ(SpriteOf(*jars[i].Get(), "Jar").back(), colors[i]);
        EXPECT_NEAR(jars[i]->Object().WorldPosition().y, goal.y, 0.1);
    }
}

TEST_F(LayerViewsTest, WhatHasADirectionIsTurnedToIt) {
    Lay({"....bmme", "........", "........", "........", "........", "........"}, Strip);
    struct Case {
        Direction direction;
        int x, y;
        engine::Vec2 exitPlace;
        float angle;
    };
    for (const auto& [direction, x, y, exitPlace, angle] : {Case{Direction::DOWN, 3, 0, {0, -60}, 270},
                                                            {Direction::UP, 1, 5, {0, 60}, 90},
                                                            {Direction::LEFT, 0, 2, {-60, 0}, 180},
                                                            {Direction::RIGHT, 7, 3, {60, 0}, 0}}) {
        EXPECT_EQ(Part(stage.Put(x, y, board::TreasureGoal(direction)), "Center").LocalPosition().Flat(),
                  exitPlace);
        board::Tile& other = *stage.board->GetTile(x, y == 0 ? 1 : y - 1);
        // This goal is made with DOWN, yet its exit must follow the drop direction set on the
        // tile.
        other.SetDropDirections({direction});
        EXPECT_EQ(Part(stage.Put(other.X(), other.Y(), board::TreasureGoal(Direction::DOWN)), "Center")
                      .LocalPosition()
                      .Flat(),
                  exitPlace)
            << "as painted";
        CustomDirectionClearBlockerPiece block(board::ColorIndex{static_cast<int>(direction) / 2});
        block.SetDirection(direction);
        block.SetDurability(12);
        const bool isLying = exitPlace.y == 0;
        block.SetWidth(isLying ? 2 : 1);
        block.SetHeight(isLying ? 1 : 2);
        // Places the four blocks so that they do not overlap: the upright ones for DOWN and UP at
        // (0, 0) and (1, 0), the lying ones for LEFT and RIGHT at (2, 2) and (2, 3).
        EXPECT_EQ(Part(stage.Put(isLying ? 2 : y / 5, isLying ? y : 0, block), "Game/Root").LocalAngles().z,
                  angle);
    }
    // These are laid out for the saved picture. Beyond that, the check in TearDown sees to it that
    // none of them logs a complaint.
    for (int y = 0; y < 3; ++y) {
        stage.Put(7, y,
                  CustomRollUp(std::array{PathType::BEGIN, PathType::MIDDLE, PathType::END}[y],
                               Direction::DOWN, Direction::UP));
        stage.Put(6, y + 1, CustomSpecialPassableBlockerLock(1));
        stage.Put(5, y, CustomNormalShade(1));
        stage.Put(4, y, CustomNormalShade(2));
        stage.Put(y, 4, CustomBlockerLock(1 + y % 2));
    }
    stage.Put(4, 4, CustomRollUp(PathType::SINGLE, Direction::RIGHT, Direction::LEFT));
    stage.RunFor(0.1);
    SaveScreen("directions_and_layers");
}

TEST_F(LayerViewsTest, ACreatorShowsItsOptionsOnlyToTheDesigner) {
    board::DefaultCreator creator(stage.board->Initializer().CreatorEntities());
    auto& selections =
        static_cast<board::CreatorParameter*>(creator.GetParameter())->creatorSelections.emplace();
    std::vector<std::string> icons{"editor_creator"};
    for (const board::CreatorDetail& detail : creator.CreatorDetails()) {
        selections.push_back({detail.entity, true});
        icons.push_back(detail.spriteName);
    }
    const auto shown = [&](board::DrawMode mode) {
        // The holder lives until the end of this statement, which is long enough because Sprites
        // returns copies of the names.
        return Sprites(
            *board::ViewHolder(&board::ViewFactory::CreateEntityView(nullptr, creator, mode)).Get(), "");
    };
    EXPECT_EQ(shown(board::DrawMode::EDITOR), icons);
    EXPECT_THAT(shown(board::DrawMode::GAME), ElementsAre());

    const CustomBlockerLock stranger(1);
    selections[0].selected = false;
    selections[2].createdEntity = &stranger;
    // The icons stand one place behind the selections, as "editor_creator" comes first. Selection
    // 0 is switched off and selection 2 names an entity that the creator does not offer, so of
    // three just selection 1 is left, which is icons[2].
    EXPECT_THAT(shown(board::DrawMode::EDITOR), ElementsAre(icons[0], icons[2]));
    EXPECT_THAT(complaints.Take(), HasSubstr("creatorDetail not found: "));
}

TEST_F(LayerViewsTest, WhatNobodyHasDrawnIsLoggedAndCanBeBroken) {
    const CustomBlockerLock cage(4);
    const CustomNormalShade bubbles(3);
    const CustomDestroyWithSpreadTreasurePiece showcase(12, 12, 2, 2);
    const CustomCollectColorPiece beans(6, 8);
    for (const board::Entity* kind : std::initializer_list<const board::Entity*>{&cage, &showcase, &beans}) {
        stage.Close();
        stage.Open({"0123", "1233"});
        const engine::Handle<board::EntityView> view = &stage.Put(0, 0, *kind);
        // Twelve hits suffice for the showcase made with 12; the handle turns false when the view
        // is gone and ends the loop sooner for the others.
        for (int hit = 0; hit < 12 && view; ++hit) {
            stage.Hit(0, 0);
            stage.RunFor(0.5);
        }
        stage.RunFor(1);
        EXPECT_FALSE(view) << kind->ToString();
        // Take also empties the log, so each kind has to bring its own complaint.
        EXPECT_THAT(complaints.Take(), HasSubstr("has no picture for durability"));
    }
    // Made with 3, it is still drawn, with the picture of 2.
    EXPECT_EQ(SpriteOf(stage.Put(2, 0, bubbles), "Bubbles"), "bubble_2");
    stage.Put(3, 0, CustomCollectColorLock(CustomColorIndex::RAINBOW));
    EXPECT_THAT(complaints.Take(), HasSubstr("has no picture for colour 999"));
}

}  // namespace
}  // namespace game
