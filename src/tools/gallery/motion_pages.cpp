#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/sprite_drawer.h"
#include "engine/ui/button.h"
#include "resources/sound/qj_sound_helper.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <array>

namespace tools {

using namespace engine;
using resources::QJSoundHelper;

namespace {

// Keeps what a page's buttons do for as long as the page.
class Clicks final : public Component {
public:
    void On(Button& button, std::function<void()> action) {
        held.push_back(button.OnClick(std::move(action)));
    }

private:
    std::vector<Subscription> held;
};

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
        fields.Operation("Burst", [this] { effect.Play(); });
    }

private:
    ParticleEffect& effect;
};

void PlayEverySecond(ParticleEffect& effect) {
    Sequence again;
    again.AppendCallback([&effect] { effect.Play(); })
        .AppendInterval(1)
        .SetLoops(endlessly)
        .SetTarget(effect.Object());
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
        const float y = 440 - 62 * static_cast<float>(i);
        AddCaption(page, lanes[i].first, {-240, y});
        SceneObject& star = AddSprite(page, "star", {-130, y}).Object();
        star.SetLocalScale(0.5f);
        Sequence run;
        run.Append(MoveLocal(star, {240, y}, 1).SetEase(lanes[i].second)).AppendInterval(0.3);
        run.SetLoops(endlessly, LoopType::Yoyo).SetTarget(star);
    }

    SceneObject& jumping = AddSprite(page, "block_r", {-250, -70}).Object();
    Sequence jumps;
    jumps.Append(JumpLocal(jumping, {-90, -70}, 60, 2, 1).SetEase(Ease::Linear)).AppendInterval(0.2);
    jumps.SetLoops(endlessly, LoopType::Yoyo).SetTarget(jumping);
    AddCaption(page, "jumps", {-170, -125});

    SceneObject& punched = AddSprite(page, "block_y", {50, -60}).Object();
    Sequence punches;
    punches.Append(PunchScale(punched, {0.3f, 0.3f}, 0.6))
        .AppendInterval(0.4)
        .SetLoops(endlessly)
        .SetTarget(punched);
    AddCaption(page, "punched", {50, -125});

    SceneObject& shaken = AddSprite(page, "block_g", {200, -60}).Object();
    Sequence shakes;
    shakes.Append(ShakePosition(shaken, 20, 0.6, 25))
        .AppendInterval(0.4)
        .SetLoops(endlessly)
        .SetTarget(shaken);
    AddCaption(page, "shaken", {200, -125});

    SceneObject& flying = AddSprite(page, "flyaway_b", {-260, -400}).Object();
    AddEffect(flying, "gallery_trail", {}).Play();
    Sequence flight;
    flight.Append(CurveLocal(flying, {-260, -120}, {250, -120}, {250, -400}, 1.4).SetEase(Ease::InOutSine));
    flight.Join(RotateBy(flying, -360, 1.4))
        .AppendInterval(0.3)
        .SetLoops(endlessly, LoopType::Yoyo)
        .SetTarget(flying);
    AddCaption(page, "along a curve", {0, -440});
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
    cube.Add<Burster>(AddEffect(page, "gallery_shards", {0, 200}));
    auto& animator = cube.Add<Animator>();
    animator.SetAnimation("gallery_cube");
    animator.Play("change");
    AddCaption(page, "one animation, five states", {0, 60});

    auto& clicks = page.Add<Clicks>();
    float x = -225;
    for (const char* const state : {"hit", "change", "off", "idle"}) {
        clicks.On(AddButton(page, state, Rect::Around({x, -60}, {140, 80})),
                  [&animator, state] { animator.Play(state); });
        x += 150;
    }
    x = -225;
    for (const double speed : {0.0, 0.25, 1.0, 2.0}) {
        SceneObject& other = page.AddChild("Other");
        other.SetLocalPosition({x, -250});
        AddSprite(other, "block_p", {}).Object().SetName("Picture");
        AddSprite(other, "effect_rays", {}).Object().SetName("Glow");
        other.Child(1).SetActive(false);
        auto& slower = other.Add<Animator>();
        slower.SetAnimation("gallery_cube");
        slower.SetSpeed(speed);
        AddCaption(page, "speed " + std::to_string(speed).substr(0, 4), {x, -330});
        x += 150;
    }
}

void ShowEffects(SceneObject& page) {
    AddSprite(page, "block_r", {-170, 330}).SetOpacity(0.3f);
    PlayEverySecond(AddEffect(page, "gallery_shards", {-170, 330}));
    AddCaption(page, "a cube breaks", {-170, 200});

    AddSprite(page, "rainbow_r", {170, 330});
    AddEffect(page, "gallery_sparkles", {170, 330}).Play();
    AddCaption(page, "sparkles without end", {170, 200});

    PlayEverySecond(AddEffect(page, "gallery_confetti", {0, -300}));
    AddCaption(page, "confetti", {0, -350});
}

void ShowSounds(SceneObject& page) {
    auto& clicks = page.Add<Clicks>();
    const auto add = [&](const std::string& text, Vec2 place, std::string_view color,
                         std::function<void()> action) {
        clicks.On(AddButton(page, text, Rect::Around(place, {200, 76}), color), std::move(action));
    };
    const std::array effects{"match2",  "match5",   "match9", "firecracker", "bomb",
                             "rainbow", "coin_get", "clear",  "wrong"};
    for (size_t i = 0; i < effects.size(); ++i) {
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
}

}  // namespace tools
