/*
 * Builds the pages for tweens, ways to interrupt a tween, animators, particle effects and sounds.
 * Tweens, endings and effects repeat by themselves, sounds wait for buttons, and the animators do
 * both. The endings page is the intricate part: in each Runner one routine awaits a tween, another
 * cuts in after 0.6 seconds, and a readout shows the story that results. Many callbacks hold
 * references to components of the page, not copies.
 */
#include "engine/audio/audio_source.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/motion/ways.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "resources/sound/qj_sound_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

namespace tools {

using namespace engine;
using resources::QJSoundHelper;

namespace {

// The name serves twice, for the child object and for the effect to set. Nothing is started here;
// callers decide when it plays.
ParticleEffect& AddEffect(SceneObject& parent, std::string_view name, Vec2 position) {
    SceneObject& object = parent.AddChild(std::string(name));
    object.SetLocalPosition(position);
    auto& effect = object.Add<ParticleEffect>();
    effect.SetSortingLayer("GameEffect");
    effect.SetEffect(name);
    return effect;
}

// The cube that answers when its animation calls.
class Burster final : public Component {
public:
    explicit Burster(ParticleEffect& effect) : effect(effect) {}
    void Describe(Fields& fields) override {
        // Offers Play under the name Burst, and the animation must use that same name to call it.
        fields.Operation("Burst", [this] { effect.Play(); });
    }

private:
    ParticleEffect& effect;
};

void PlayEverySecond(ParticleEffect& effect) {
    Repeat(effect.Object(), 1, [&effect] { effect.Play(); });
}

// A cube that sets out for the end of its tray again and again, and is interrupted on its way.
class Runner final : public Component {
public:
    // Kill, Complete and Overruled act on the movement itself. The other three cancel the token
    // and differ in the way Wait awaits the tween.
    enum class Ending { Kill, Complete, LeaveRunning, OrComplete, OrStop, Overruled };

    explicit Runner(Ending ending) : ending(ending) {}

    const std::string& Story() const { return story; }

    // Starts a round from scratch: old story gone, cube back at -150, new tween, new token. The
    // routines come last, since Wait and Interrupt use run and cancellation.
    void SetOut() {
        story.clear();
        Object().SetLocalPosition({-150, 0});
        // At an even 150 a second the cube has come from -150 to -60 when Interrupt cuts in at 0.6
        // seconds.
        run = MoveLocal(Object(), Axis::X, 150, 2).SetEase(Ease::Linear);
        run.OnComplete([this] { Note("called back"); });
        // The last round may have cancelled its source, so each round gets a fresh one.
        cancellation = CancellationSource();
        StartRoutine(Wait(cancellation.Token()));
        StartRoutine(Interrupt());
    }

private:
    Task<> Wait(CancellationToken token) {
        if (ending == Ending::OrComplete) {
            co_await run.OrComplete(token);
        } else if (ending == Ending::OrStop) {
            co_await run.OrStop(token);
        } else {
            // Also the branch for Kill, Complete and Overruled, for which Interrupt doesn't cancel
            // the token.
            co_await run.OrLeaveRunning(token);
        }
        Note("the wait ended");
    }

    Task<> Interrupt() {
        co_await Delay(0.6);
        if (ending == Ending::Kill) {
            run.Kill();
        } else if (ending == Ending::Complete) {
            run.Complete();
        } else if (ending == Ending::Overruled) {
            // A second tween on the same axis of the same object, with no call to run itself. It
            // is due to end at 0.6 + 1.6 = 2.2 seconds.
            MoveLocal(Object(), Axis::X, -150, 1.6);
        } else {
            cancellation.Cancel();
        }
    }

    // Joins the notes in the order they arrive, so the text shows which came first, as in "called
    // back, the wait ended".
    void Note(const char* what) { story += (story.empty() ? "" : ", ") + std::string(what); }

    Ending ending;
    Tween run;
    CancellationSource cancellation;
    std::string story;
};

// How many channels of the sound are to be heard.
int CountChannels(Scene& scene, std::string_view clip) {
    // IsPlaying is tested first, so the clip of a silent source isn't touched. Two sources playing
    // the same clip count as two.
    return static_cast<int>(std::ranges::count_if(
        scene.Root().AllBelow<AudioSource>(),
        [clip](const AudioSource* source) { return source->IsPlaying() && source->Clip()->Name() == clip; }));
}

}  // namespace

void ShowTweens(SceneObject& page) {
    const std::array<std::pair<const char*, Easing>, 7> lanes{{{"Linear", Ease::Linear},
                                                               {"OutQuad", Ease::OutQuad},
                                                               {"InOutSine", Ease::InOutSine},
                                                               {"InBack", Ease::InBack},
                                                               {"OutBack", Ease::OutBack},
                                                               {"OutElastic", Ease::OutElastic},
                                                               {"OutBounce", Ease::OutBounce}}};
    for (size_t i = 0; i < lanes.size(); ++i) {
        const float y = 490 - 58 * static_cast<float>(i);
        AddCaption(page, lanes[i].first, {-270, y});
        AddTray(page, {-130, y - 5, 370, 10});
        SceneObject& star = AddSprite(page, "star", {-130, y}).Object();
        star.SetLocalScale(0.5f);
        Sequence run;
        run.Append(MoveLocal(star, {240, y}, 1).SetEase(lanes[i].second)).AppendInterval(0.3);
        run.SetLoops(endlessly, LoopType::Yoyo).SetTarget(star);
    }

    // Wraps a tween in an endless loop with a pause. Tweens that end elsewhere than they began are
    // given Yoyo, because Restart would make them jump back.
    const auto again = [&page](Tween tween, double pause, LoopType type) {
        Sequence loop;
        loop.Append(std::move(tween)).AppendInterval(pause).SetLoops(endlessly, type).SetTarget(page);
    };
    SceneObject& jumping = AddSprite(page, "block_r", {-250, 0}).Object();
    again(JumpLocal(jumping, {-90, 0}, 60, 2, 1).SetEase(Ease::Linear), 0.2, LoopType::Yoyo);
    AddCaption(page, "jumps", {-170, -65});
    again(PunchScale(AddSprite(page, "block_y", {70, 0}).Object(), {0.3f, 0.3f}, 0.6), 0.4,
          LoopType::Restart);
    AddCaption(page, "punched", {70, -65});
    again(ShakePosition(AddSprite(page, "block_g", {230, 0}).Object(), 20, 0.6, 25), 0.4, LoopType::Restart);
    AddCaption(page, "shaken", {230, -65});

    LayoutRect& panel = *AddImage(page, "panel", Rect::Around({-190, -160}, {90, 80})).Object().Rect();
    again(ResizeTo(panel, {230, 80}, 1), 0.2, LoopType::Yoyo);
    AddCaption(page, "size", {-190, -225});
    again(TintTo(AddSprite(page, "block_y", {70, -160}), {1, 0.4f, 0.4f}, 1), 0.2, LoopType::Yoyo);
    AddCaption(page, "colour", {70, -225});
    again(FadeTo(AddSprite(page, "block_p", {230, -160}), 0.15f, 1), 0.2, LoopType::Yoyo);
    AddCaption(page, "opacity", {230, -225});

    const Vec3 start(-260, -460), control1(-260, -240), control2(260, -240), end(260, -460);
    const BezierWay way(start, control1, control2, end);
    // Both ends are included, so 21 stars mark 0, 0.05 and so on up to 1, along the same control
    // points the flight uses.
    for (int i = 0; i <= 20; ++i)
        AddSprite(page, "effect_star", way(i / 20.0).Flat()).Object().SetLocalScale(0.3f);
    // CurveLocal gets no start, so the picture must already stand where the curve begins.
    SceneObject& flying = AddSprite(page, "flyaway_b", start.Flat()).Object();
    AddEffect(flying, "gallery_trail", {}).Play();
    Sequence flight;
    flight.Append(CurveLocal(flying, control1, control2, end, 1.4).SetEase(Ease::InOutSine));
    // Joined, not appended: the full turn runs beside the curve and takes the same 1.4 seconds.
    flight.Join(RotateBy(flying, -360, 1.4));
    again(flight, 0.3, LoopType::Yoyo);
    AddCaption(page, "turning along a curve, by even steps", {0, -460});
}

void ShowEndings(SceneObject& page) {
    using enum Runner::Ending;
    const std::array<std::pair<const char*, Runner::Ending>, 6> lanes{
        {{"killed", Kill},
         {"completed", Complete},
         {"cancelled:\nOrLeaveRunning", LeaveRunning},
         {"cancelled:\nOrComplete", OrComplete},
         {"cancelled:\nOrStop", OrStop},
         {"a later tween\nleads it back", Overruled}}};
    float y = 450;
    for (const auto& [name, ending] : lanes) {
        AddCaption(page, name, {-230, y});
        SceneObject& tray = AddTray(page, Rect::Around({110, y}, {400, 96}));
        auto& runner = AddSprite(tray, "block_o", {}).Object().Add<Runner>(ending);
        // Three seconds leave room for the longest round, 2 seconds of running or 2.2 when a later
        // tween takes over, before SetOut resets everything.
        Repeat(page, 3, [&runner] { runner.SetOut(); });
        AddReadout(page, {110, y - 70}, [&runner] { return runner.Story(); });
        y -= 160;
    }
    AddCaption(page, "a task waits for each run, which is interrupted after a third of its way", {0, -480});
}

void ShowAnimators(SceneObject& page) {
    SceneObject& cube = page.AddChild("Cube");
    cube.SetLocalPosition({0, 200});
    cube.SetLocalScale(2);
    SceneObject& glow = AddSprite(cube, "effect_rays", {}).Object();
    glow.SetName("Glow");
    glow.SetLocalScale(0.7f);
    glow.SetActive(false);
    AddSprite(cube, "block_b", {}).Object().SetName("Picture");
    // The effect hangs on the page at the cube's position, not on the cube, so it doesn't take on
    // the cube's scale of 2.
    cube.Add<Burster>(AddEffect(page, "gallery_shards", {0, 200}));
    auto& animator = cube.Add<Animator>();
    animator.SetAnimation("gallery_cube");
    // A state has to be playing before the readout below follows State() to its name.
    animator.Play("change");
    AddCaption(page, "one animation, five states", {0, 60});
    AddReadout(page, {0, 20}, [&animator] { return "plays \"" + animator.State()->name + "\""; });

    float x = -225;
    for (const char* const state : {"hit", "change", "off", "idle"}) {
        OnClick(AddButton(page, state, Rect::Around({x, -60}, {140, 80})),
                [&animator, state] { animator.Play(state); });
        x += 150;
    }
    x = -225;
    for (const double speed : {0.0, 0.25, 1.0, 2.0}) {
        SceneObject& other = page.AddChild("Other");
        other.SetLocalPosition({x, -250});
        AddSprite(other, "block_p", {}).Object().SetName("Picture");
        AddSprite(other, "effect_rays", {}).Object().SetName("Glow");
        // Here the glow was added second, so it is child 1.
        other.Child(1).SetActive(false);
        auto& slower = other.Add<Animator>();
        slower.SetAnimation("gallery_cube");
        slower.SetSpeed(speed);
        // At speed 0 the cube stands still however often it is told to play.
        Repeat(other, 0.5, [&slower] { slower.Play("hit"); });
        AddCaption(page, fmt::format("speed {}", speed), {x, -330});
        x += 150;
    }
    AddCaption(page, "told to play \"hit\" twice a second: while it plays, it goes on", {0, -380});
}

void ShowEffects(SceneObject& page) {
    AddSprite(page, "block_r", {-170, 330}).SetOpacity(0.3f);
    PlayEverySecond(AddEffect(page, "gallery_shards", {-170, 330}));
    AddCaption(page, "a cube breaks", {-170, 200});

    AddSprite(page, "rainbow_r", {170, 330});
    // Started once, as it has no end; the other two effects here are replayed each second.
    AddEffect(page, "gallery_sparkles", {170, 330}).Play();
    AddCaption(page, "sparkles without end", {170, 200});

    PlayEverySecond(AddEffect(page, "gallery_confetti", {0, -200}));
    AddCaption(page, "confetti", {0, -490});
}

void ShowSounds(SceneObject& page) {
    const auto add = [&](const std::string& text, Vec2 place, std::string_view color,
                         std::function<void()> action) {
        OnClick(AddButton(page, text, Rect::Around(place, {200, 76}), color), std::move(action));
    };
    const std::array effects{"match2",  "match5",   "match9", "firecracker", "bomb",
                             "rainbow", "coin_get", "clear",  "wrong"};
    for (size_t i = 0; i < effects.size(); ++i) {
        // Three to a row, with the integer division i / 3 giving the row: index 4 is column 1, row
        // 1, so it lands at 0, 330.
        const Vec2 place{-215 + 215 * static_cast<float>(i % 3), 420 - 90 * static_cast<float>(i / 3)};
        add(effects[i], place, "blue", [name = effects[i]] { QJSoundHelper::Play(name); });
    }
    AddCaption(page, "effects", {0, 180});
    add("lower", {-215, 110}, "yellow", [] { QJSoundHelper::Play("match5", false, 0.6f); });
    add("higher", {0, 110}, "yellow", [] { QJSoundHelper::Play("match5", false, 1.6f); });
    add("softly", {215, 110}, "yellow", [] { QJSoundHelper::Play("match5", 0.2f); });
    AddCaption(page, "pitch and volume", {0, 50});
    add("shop", {-215, -40}, "pink", [] { QJSoundHelper::PlayBGM("bgm_main"); });
    add("level", {0, -40}, "pink", [] { QJSoundHelper::PlayBGM("bgm_play"); });
    add("quiet", {215, -40}, "pink", [] { QJSoundHelper::StopBGM(); });
    AddCaption(page, "music changes with a fade", {0, -100});

    // Set before the button can be used; its five plays in one click then compete for two
    // channels.
    QJSoundHelper::SetMaxChannelForClip("match3", 2);
    add("five at once", {-110, -200}, "green", [] {
        for (int i = 0; i < 5; ++i)
            QJSoundHelper::Play("match3");
    });
    add("once a second", {110, -200}, "green", [] { QJSoundHelper::Play("match4", false, 1, 1); });
    AddCaption(page, "a limit of two channels, and a shortest interval", {0, -260});
    AddReadout(page, {0, -350}, [&scene = page.GetScene()] {
        std::string heard;
        // Goes through the clip names and leaves out those with no playing source. Two channels of
        // match3 alone read "playing:  match3 × 2".
        for (const std::string& clip : Audio::Current().ClipNames()) {
            if (const int count = CountChannels(scene, clip)) heard += fmt::format("  {} × {}", clip, count);
        }
        return heard.empty() ? "silence" : "playing:" + heard;
    });
}

}  // namespace tools
