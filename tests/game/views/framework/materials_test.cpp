/*
 * Tests the small decorations around the board: moving materials, masking, burst colours, goal
 * icons and sounds. Objects are mostly written as JSON, turned into templates by the fixture and
 * created under the scene's root, where the stage's loop drives them. Tests run the loop for set
 * times and read values back from the drawers. What the components report is collected by the
 * fixture, and taking it also empties it, so each Take covers what came since the last.
 */
#include "board/entities/special_pieces.h"
#include "board/entities/specials/cross_pieces.h"
#include "board/entities/specials/rainbow_piece.h"
#include "board/level/model/missions.h"
#include "board/view/utility/component_extension.h"
#include "board/view/utility/material_cache_manager.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/drawing/material_drawer.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/board/setup/custom_color_index.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/views/board/crash_two_two_effect_handler.h"
#include "game/views/goals/custom_view_factory.h"
#include "support/board_stage.h"
#include "support/complaints.h"
#include "support/pictures.h"

#include <set>

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using engine::SceneObject;
using testing::HasSubstr;

class DecorationTest : public testing::Test {
protected:
    DecorationTest() {
        stage.view->Object().SetActive(false);
        stage.scene.Root().AddChild("Background").Add<engine::SpriteDrawer>().SetSprite("background_play");
    }

    // Each call needs a template name of its own, so the counter goes up first: Made1, Made2 and
    // so on.
    SceneObject& Make(const std::string& json) {
        const std::string name = fmt::format("Made{}", ++made);
        stage.assets.templates.Add(name, json);
        return *stage.assets.templates.Create(name, stage.scene.Root());
    }
    // A star with that component, in the next place of a column.
    engine::MaterialDrawer& Star(const std::string& component, const std::string& more = "") {
        // The height is worked out before Make raises the counter, so the first star is at 450,
        // the second at 270 and the fifth at -270. At 160 tall they don't overlap.
        return *Make(fmt::format(R"({{"position": [0, {}], "LayoutRect": {{"size": [160, 160]}},
                                     "MaterialDrawer": {{"sprite": "star"{}}}, {}}})",
                                 450 - made * 180, more, component))
                    .Get<engine::MaterialDrawer>();
    }

    BoardStage stage{{"00"}};
    Complaints complaints;
    int made = 0;
};

TEST_F(DecorationTest, ShinesSweepAndTexturesStreamThenRestAndBeginAgain) {
    const auto& trophy = Star(R"("TrophyShineHandelr": {})", R"(, "shine": "effect_sweep")");
    const auto& down = Star(R"("UVStreamController": {"TextureName": "_MainTex", "xSpeed": 2, "ySpeed": 0})");
    const auto& turn =
        Star(R"("UVStreamController": {"TextureName": "_MainTex", "RotationSpeed": 6.28, "delayTime": 1})");
    const auto& both =
        Star(R"("UVStreamController02": {"TextureName": "_MainTex", "xoffsetStart": 0.25, "xoffsetEnd": 0})");
    const auto& beam = Star(
        R"("UVStreamMain": {"TextureName": "_MainTex", "XSpeed": 1, "mapTillingToScale": true, "scaleParent": "."})");
    // The scale is changed after creation, so the tiling has to follow it later. The texture scale
    // of (3, 1) is checked at the end.
    beam.Object().SetLocalScale({3, 1, 1});
    const SceneObject& rays = Make(R"({"ShineRotate": {"zSpeed": 90}})");
    const auto offset = [](const engine::MaterialDrawer& material) {
        return material.TextureOffset("_MainTex");
    };

    // Half a second in, the moving values are well away from their ends, which tells motion from
    // rest.
    stage.loop.RunFor(0.5);
    SavePicture(stage.scene, "materials");
    // A round takes two seconds, so the samples are at 0.5 and 2.5 seconds. Getting the same
    // values twice shows that the cycles begin again.
    for (const double round : {0, 1}) {
        SCOPED_TRACE(round);
        EXPECT_NEAR(trophy.Float("_TintAlpha"), 0.5, 0.08);
        EXPECT_NEAR(trophy.TextureOffset("_MainTex2").x, 0, 0.15);
        // At 2 a second, half a second covers one whole texture, which looks the same as no
        // offset.
        EXPECT_NEAR(offset(down).x, 0, 0.15);
        EXPECT_NEAR(turn.Float("_UVRotation"), 0, 0.5);
        EXPECT_NEAR(offset(both).x, 0, 0.04) << "it waits at its end";
        EXPECT_NEAR(offset(both).y, 0.5, 0.08);
        // At 1 a second the offset is 0.5 after half a second, and 2.5 comes back to 0.5 once
        // whole textures are dropped.
        EXPECT_NEAR(offset(beam).x, 0.5, 0.08);
        // This one turns on without resting: 90 degrees a second give 45 at the first sample and
        // 225 at the second.
        EXPECT_NEAR(rays.LocalAngles().z, 45 + 180 * round, 4);
        stage.loop.RunFor(1);
        EXPECT_NEAR(trophy.Float("_TintAlpha"), 1, 0.03) << "it rests";
        stage.loop.RunFor(1);
    }
    EXPECT_EQ(beam.TextureScale("_MainTex"), (engine::Vec2{3, 1}));
    EXPECT_EQ(complaints.Take(), "");
}

TEST_F(DecorationTest, AStreamThatIsSetUpBadlyIsReportedAndHoldsNothing) {
    Star(
        R"("UVStreamController02": {"TextureName": "_MainTex", "xSpeedDefault": 0, "ySpeedDefault": 0, "delayTime": 0})");
    // With no speed and no delay the stream has nothing to wait for. That this call returns at all
    // is the check that it does not hold up the frame.
    stage.loop.RunFor(0.1);
    // No frame runs before the complaint is taken, so it has to be made during creation.
    Star(R"("UVStreamMain": {"TextureName": "_Other"})");
    EXPECT_THAT(complaints.Take(), HasSubstr("no texture \"_Other\""));
    Make(R"({"TrophyShineHandelr": {}})");
    EXPECT_THAT(complaints.Take(), HasSubstr("has no MaterialDrawer"));
}

TEST_F(DecorationTest, MaterialsThatTheTableLacksComeFromTheScene) {
    // Free is listed twice and Late comes after the repeat. The repeat is reported and the list is
    // read no further, which is why Late cannot be found below.
    Make(R"({"MaterialCacheManager": {"materials": ["Free", "Free", "Late"]}, "children": [
        {"name": "Free", "SceneMaterial": {"masking": "none"}}, {"name": "Late", "SceneMaterial": {"masking": "outside"}}]})");
    EXPECT_THAT(complaints.Take(), HasSubstr("two materials Free"));
    auto& sprite = stage.scene.Root().AddChild("Sprite").Add<engine::SpriteDrawer>();
    board::ApplyMaterial("Free", sprite);
    // A name that is not found leaves the sprite as it was, so the masking of Free is still there
    // afterwards.
    board::ApplyMaterial("Late", sprite);
    EXPECT_EQ(sprite.MaskedBy(), engine::Masking::None);
    EXPECT_EQ(complaints.Take(), "<color=red>CANNOT FIND MATERIAL: Late</color>\n");
}

TEST_F(DecorationTest, APiecesMaterialSparesItsEffects) {
    SceneObject& object = Make(R"({"children": [{"name": "Body", "SpriteDrawer": {}},
        {"name": "[Effect] Glow", "children": [{"name": "Ray", "SpriteDrawer": {}}]}]})");
    auto& view = object.Add<board::EntityView>();
    // The renderers are gathered once the children exist, and the material is set after that. It
    // reaches the body but not the ray, whose parent's name begins with [Effect]. The sorting
    // layer is the same for both.
    view.ResetRenderers("GameEffect");
    view.SetMaterial(board::MaskMaterial::free);
    const auto& body = *object.Find("Body")->Get<engine::SpriteDrawer>();
    const auto& ray = *object.Find("[Effect] Glow/Ray")->Get<engine::SpriteDrawer>();
    EXPECT_EQ(body.MaskedBy(), engine::Masking::None);
    EXPECT_EQ(ray.MaskedBy(), engine::Masking::Inside);
    EXPECT_EQ(body.SortingLayer(), ray.SortingLayer());
}

TEST_F(DecorationTest, TheBurstOfAFlyAwayTakesTheColourOfACube) {
    const SceneObject& burst = EffectHandler::CreateEffect("CrashTwoTwo", stage.scene.Root(), {})->Object();
    // The second call has no colour to give and must not wipe out the blue of the first.
    for (const board::ColorIndex color : {CustomColorIndex::BLUE, board::ColorIndex::NO_COLOR})
        burst.Get<CrashTwoTwoEffectHandler>()->ChangeMaterial(color);
    EXPECT_EQ(burst.Find("Splinters")->Get<engine::ParticleEffect>()->Tint(), engine::ParseColor("#1f7be8"));
    stage.loop.RunFor(0.25);
    SavePicture(stage.scene, "crash_two_two");
}

TEST_F(DecorationTest, EachPairOfSpecialPiecesHasAGoalIconInOneOrder) {
    constexpr auto none = board::ColorIndex::NO_COLOR;
    board::LinePiece line(none, board::LineDirection::VERTICAL);
    board::BombPiece bomb(none);
    board::RainbowPiece rainbow;
    board::CrossPiece cross(none);
    // The null at the end stands for a missing piece, which must not lead to an icon in either
    // place.
    const std::array<board::Entity*, 5> pieces{&line, &bomb, &rainbow, &cross, nullptr};
    std::set<std::string> names;
    for (size_t i = 0; i < 25; ++i) {
        // Goes through the 25 ordered pairs: 7 is first 1 and second 2, the bomb with the rainbow,
        // while 11 is the same two the other way round.
        const size_t first = i / 5, second = i % 5;
        board::MergeSpecialPieceMission mission(pieces[first], pieces[second]);
        const engine::SpriteRef icon = CustomViewFactory::GetGoalSprite(mission);
        // An icon is expected when the first does not come after the second and neither is null,
        // which makes ten pairs. So 7 has one and 11 has none.
        ASSERT_EQ(icon != nullptr, first <= second && second < 4) << first << " and " << second;
        if (!icon) continue;
        // Inserting fails for a name already seen, so two pairs cannot share an icon.
        EXPECT_TRUE(names.insert(icon->name).second);
        SceneObject& shown = stage.scene.Root().AddChild(icon->name);
        shown.Add<engine::SpriteDrawer>().SetSprite(icon);
        // Sets the icons out in steps of 150 around the middle, from (-225, 225) for the first
        // pair to (225, -225) for the last, so the picture shows a triangle.
        shown.SetLocalPosition(
            {static_cast<float>(second) * 150 - 225, 225 - static_cast<float>(first) * 150});
        shown.SetLocalScale(2);
    }
    SavePicture(stage.scene, "merge_goals");
}

TEST_F(DecorationTest, AnimationsReachTheirSoundsAndLateCallsEndWithTheirObject) {
    const SceneObject& object = Make(R"({"AnimatorSound": {}, "ClearRibbon": {}})");
    // Components are taken by position, so the order of the keys in the JSON matters here.
    engine::Component& sound = *object.Components()[0];
    EXPECT_TRUE(object.Components()[1]->Call("Enter") && sound.Call("PlaySound", "wrong"));
    EXPECT_EQ(complaints.Take(), "");
    // A name without a sound is reported, unlike the one played before.
    sound.Call("PlaySound", "unheard");
    EXPECT_THAT(complaints.Take(), HasSubstr("unheard"));

    std::string calls;
    // The calls are asked for in the reverse of the order in which they fall due, so the text
    // shows that time decides.
    board::ComponentExtension::CallOnNext(sound, 0.5, [&] { calls += "too late"; });
    board::ComponentExtension::CallOnNext(sound, 0.2, [&] { calls += "later"; });
    board::ComponentExtension::CallOnNextFrame(sound, [&] { calls += "next, "; });
    stage.loop.RunFor(0.3);
    // At 0.3 seconds the last call is still waiting. Switching the object off has to cancel it,
    // although the loop runs on to 0.6, past its time.
    sound.Object().SetActive(false);
    stage.loop.RunFor(0.3);
    EXPECT_EQ(calls, "next, later");
}

}  // namespace
}  // namespace game
