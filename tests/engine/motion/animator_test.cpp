/*
 * Plays one small animation on an object with a face, a glow and a recording component, and looks
 * at the result frame by frame. The virtual clock moves 0.1 seconds per frame, so the expected
 * values follow from the key times. Further tests cover how states start, end and are put back
 * when objects are switched off, pooled or freed, which names are reported, and which mistakes in
 * the JSON are refused.
 */
#include "engine/motion/animator.h"

#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A track is a list of keys with a time, a value and perhaps an ease; a call has a time, an
// operation and perhaps an argument. "scale" means the animator's own object, "Face.angle" a
// child. After 0.1 seconds idle has turned the face by 10, and hit has reached scale 2.
constexpr const char* pieceAnimation = R"({
    "start": "idle",
    "triggers": {"disappear": "off"},
    "states": {
        "idle": {"tracks": {"Face.angle": [[0, 0], [0.2, 20, "Linear"], [0.4, 0, "Linear"]]}, "loops": true},
        "hit": {
            "length": 0.3,
            "next": "idle",
            "tracks": {
                "scale": [[0, 1], [0.2, 3, "Linear"]],
                "Face.sprite": [[0, "face_wow"], [0.2, "face_sad"]],
                "Glow.active": [[0, true], [0.2, false]]
            },
            "calls": [[0, "Begin"], [0.15, "Fail"], [0.2, "Break", " softly"]]
        },
        "off": {"tracks": {"scale": [[0, 1], [0.1, 0]]}}
    }
})";

class Piece final : public Component {
public:
    std::vector<std::string> calls;
    void Describe(Fields& fields) override {
        fields.Operation("Begin", [this] { calls.push_back("Begin"); });
        fields.Operation("Break", [this](const std::string& how) { calls.push_back("Break" + how); });
        // Throws in the middle of the hit state, to show that the later call to Break still comes.
        fields.Operation("Fail", [] { throw std::runtime_error("no such tile"); });
    }
};

class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        motion.animations.Add("piece", pieceAnimation);
        // The sprites have a name and no texture, which is enough since the tests compare names.
        for (const char* const name : {"face_calm", "face_wow", "face_sad"}) {
            auto sprite = std::make_shared<Sprite>();
            sprite->name = name;
            assets.sprites.Add(sprite);
        }
        face.SetSprite("face_calm");
        animator.SetAnimation("piece");
    }

    // Members are built in this order: the scene takes the assets, and the objects and components
    // below are created inside the scene.
    FrameLoop loop{MakeVirtualClock(0.1)};
    SceneAssets assets;
    Scene scene{assets};
    Motion motion;
    SceneObject& object = scene.Root().AddChild("Piece");
    SpriteDrawer& face = object.AddChild("Face").Add<SpriteDrawer>();
    SceneObject& glow = object.AddChild("Glow");
    Piece& piece = object.Add<Piece>();
    Animator& animator = object.Add<Animator>();
};

TEST_F(AnimatorTest, PlaysStatesAndPutsBackWhatTheNextOneLeavesAlone) {
    glow.SetActive(false);
    loop.RunFrame();
    EXPECT_NEAR(face.Object().LocalAngles().z, 10, 1e-3);
    animator.Play("hit");
    loop.RunFrame();
    // The hit state has no track for the angle, so it returns to 0 instead of staying at 10.
    EXPECT_EQ(face.Object().LocalAngles().z, 0);
    EXPECT_NEAR(object.LocalScale().x, 2, 1e-3);
    EXPECT_EQ(face.Shown()->name, "face_wow");
    EXPECT_TRUE(glow.IsActive());
    loop.RunFrame();
    EXPECT_EQ(face.Shown()->name, "face_sad");
    EXPECT_FALSE(glow.IsActive());
    // At 0.2 seconds the call at 0.15 has thrown without stopping the state or the calls after it.
    EXPECT_THAT(piece.calls, ElementsAre("Begin", "Break softly"));
    loop.RunFrame();
    // The third frame reaches the length of 0.3, so idle follows, and the face and scale that hit
    // had changed are back.
    EXPECT_EQ(animator.State()->name, "idle");
    EXPECT_EQ(face.Shown()->name, "face_calm");
    EXPECT_EQ(object.LocalScale().x, 1);
}

TEST_F(AnimatorTest, AStateThatPlaysGoesOn) {
    animator.Play("hit");
    loop.RunFrame();
    // Playing the running state again does not restart it: the second frame reaches 0.2, so Begin
    // is called once and Break is due.
    animator.Play("hit");
    loop.RunFrame();
    EXPECT_THAT(piece.calls, ElementsAre("Begin", "Break softly"));
}

TEST_F(AnimatorTest, TriggersStartTheirStateAndEndsStay) {
    animator.SetTrigger("disappear");
    loop.RunFrame();
    // One frame past the last key at 0.1; with neither a loop nor a next state, the scale stays at
    // 0.
    loop.RunFrame();
    EXPECT_EQ(animator.State()->name, "off");
    EXPECT_EQ(object.LocalScale().x, 0);
}

TEST_F(AnimatorTest, BeginsAnewWhenSwitchedOnOrAsAskedMeanwhile) {
    animator.Play("off");
    loop.RunFrame();
    object.SetActive(false);
    // Switching off puts back the scale that the state had brought to 0.
    EXPECT_EQ(object.LocalScale().x, 1);
    // Asked for while switched off, so it is kept and replaces the start state once. The next time
    // the object is switched on, idle begins again.
    animator.Play("hit");
    object.SetActive(true);
    EXPECT_EQ(animator.State()->name, "hit");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(animator.State()->name, "idle");
}

TEST_F(AnimatorTest, PlaysAgainAfterItsObjectWasInAPool) {
    animator.Play("hit");
    loop.RunFrame();
    object.SetActive(false);
    object.EndUse();
    object.SetActive(true);
    animator.Play("hit");
    loop.RunFrame();
    EXPECT_NEAR(object.LocalScale().x, 2, 1e-3);
    EXPECT_EQ(face.Shown()->name, "face_wow");
}

// As an effect does that comes out of its pool.
class Starter final : public Component {
public:
    explicit Starter(Animator& animator) : animator(animator) {}
    void WhenEnabled() override { animator.Play("hit"); }

private:
    Animator& animator;
};

TEST_F(AnimatorTest, AComponentMayChooseTheFirstState) {
    SceneObject& parent = scene.Root().AddChild("Effect");
    // Switched off before its parts are added, so that the starter and the child's animator are
    // enabled together by the one call below. The state the starter chooses must win over the
    // start state.
    parent.SetActive(false);
    SceneObject& child = parent.AddChild("Picture");
    auto& late = child.Add<Animator>();
    late.SetAnimation("piece");
    parent.Add<Starter>(late);
    parent.SetActive(true);
    ASSERT_TRUE(late.State());
    EXPECT_EQ(late.State()->name, "hit");
}

TEST_F(AnimatorTest, UnknownNamesAreReportedOnceAndChangeNothing) {
    std::vector<std::string> reports;
    const auto listening =
        Console::Listen([&](ConsoleEntry, std::string_view text) { reports.emplace_back(text); });
    animator.Play("Hit");
    // A second attempt at the same unknown name, which must not add a second report.
    animator.Play("Hit");
    Animator& other = scene.Root().AddChild("Other").Add<Animator>();
    other.SetAnimation("peace");
    other.Play("idle");
    // The refused name leaves the running state as it was.
    EXPECT_EQ(animator.State()->name, "idle");
    EXPECT_THAT(reports, ElementsAre(HasSubstr("piece/Hit"), HasSubstr("peace")));
}

TEST_F(AnimatorTest, AStateMaySwitchItsOwnObjectOff) {
    motion.animations.Add("notice", R"({"start": "show", "states": {
        "show": {"tracks": {"active": [[0, true], [0.2, false]], "scale": [[0, 2], [0.3, 3]]}}}})");
    animator.SetAnimation("notice");
    // The object goes off at 0.2, before the scale's last key at 0.3. Its scale must still be put
    // back, although its own animation switched it off.
    loop.RunFor(0.5);
    EXPECT_FALSE(object.IsSwitchedOn());
    EXPECT_EQ(object.LocalScale().x, 1);
}

// As an effect does that goes back to its pool when its page is hidden.
class EndsItsUse final : public Component {
public:
    void WhenDisabled() override { Object().EndUse(); }
};

TEST_F(AnimatorTest, PutsThingsBackThoughAnEarlierHookGaveItsObjectToAPool) {
    SceneObject& effect = scene.Root().AddChild("Effect");
    effect.Add<EndsItsUse>();
    object.SetParent(effect);
    animator.Play("off");
    loop.RunFor(0.2);
    // Disabling runs the hook that ends the effect's use while the animated child still has a
    // scale of 0 to put back.
    effect.SetActive(false);
    EXPECT_EQ(object.LocalScale().x, 1);
}

TEST(AnimationTest, MistakesNameTheirPlace) {
    // Each case pairs a faulty animation with a part of the message it must cause, usually the
    // path to the faulty value. In the last but one, two states without length lead to each other
    // and would never come to rest.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"states": {"hit": {"lenght": 1}}})", "(/states/hit/lenght)"},
        {R"({"states": {"hit": {"length": "1"}}})", "/states/hit/length"},
        {R"({"states": {"hit": {"tracks": {"Body.size": [[0, 1]]}}}})", "no property size"},
        {R"({"states": {"hit": {"tracks": {"scale": [[0, 1], [1, 2, "Fast"]]}}}})",
         "/scale/1) there is no ease Fast"},
        {R"({"start": "idel", "states": {}})", "(/start) there is no state idel"},
        {R"({"states": {"a": {"next": "b"}, "b": {"next": "a"}}})", "(/states/a/next) leads into a circle"},
        {"{", "line 1"},
    };
    for (const auto& [json, place] : cases) {
        try {
            ReadAnimation(json);
            // Records the failure without leaving the test, so the remaining cases still run.
            ADD_FAILURE() << json;
        } catch (const std::exception& error) {
            EXPECT_THAT(error.what(), HasSubstr(place));
        }
    }
}

TEST_F(AnimatorTest, AStatePlayedFromItsStartCallsAgain) {
    animator.Play("hit");
    loop.RunFrame();
    animator.Play("hit");
    animator.PlayFromStart("hit");
    loop.RunFrame();
    // The Play before it changes nothing; only PlayFromStart sets the time back. The second frame
    // is therefore at 0.1 again, with scale 2 and Break not yet due.
    EXPECT_THAT(piece.calls, ElementsAre("Begin", "Begin"));
    EXPECT_FLOAT_EQ(object.LocalScale().x, 2);
}

TEST_F(AnimatorTest, AFrozenOneKeepsItsPictureAndGoesOnFromThere) {
    loop.RunFrame();
    animator.SetFrozen(true);
    loop.RunFor(0.5);
    EXPECT_FLOAT_EQ(face.Object().LocalAngles().z, 10);
    animator.SetFrozen(false);
    loop.RunFrame();
    // The half second spent frozen does not count: the face goes on from 0.1 to 0.2 seconds, where
    // the angle is 20.
    EXPECT_FLOAT_EQ(face.Object().LocalAngles().z, 20);

    animator.SetFrozen(true);
    animator.Play("hit");
    loop.RunFor(0.5);
    // A state played while frozen shows its first picture, but even its call at time 0 is held
    // back.
    EXPECT_EQ(face.Shown()->name, "face_wow");
    EXPECT_THAT(piece.calls, ElementsAre());
}

}  // namespace
}  // namespace engine
