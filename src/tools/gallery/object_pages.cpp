/*
 * Fills three gallery pages that show objects at work: their hooks and parents, the pool, and
 * deliberate mistakes with the console's answer. Looping sequences change the objects over time,
 * while readouts ask for the state again and again, so the two sides meet in the objects
 * themselves or in a shared counter. The lambdas hold references to parts of the page, which is
 * why each loop is tied to an object of that page as its target or owner.
 */
#include "engine/core/console.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/animator.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "resources/pool/pool.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <deque>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace tools {

using namespace engine;
using resources::Pool;

namespace {

// Notes its last hooks, and counts in a routine and in a free task.
class Witness final : public Component {
public:
    // The latest hook is at the back. The views point at string literals, so nothing needs to own
    // the text.
    std::deque<std::string_view> hooks;
    int byRoutine = 0, byTask = 0;

    // The free task is started once, here, whereas WhenEnabled starts a routine on each enabling.
    // byRoutine is not reset in between, so a new routine counts on from the old number.
    void WhenCreated() override {
        Note("created");
        scope.Run(Count(&byTask));
    }
    void WhenEnabled() override {
        Note("enabled");
        StartRoutine(Count(&byRoutine));
    }
    void WhenStarted() override { Note("started"); }
    void EachFrame() override { Note("frames"); }
    void WhenDisabled() override { Note("disabled"); }

private:
    // The increment stands in the loop's step, after the wait, so the first count comes after 0.1
    // seconds and then about ten follow per second. The pointer must stay valid for as long as
    // this runs.
    static Task<> Count(int* count) {
        for (;; ++*count)
            co_await Delay(0.1);
    }

    // Repeats in a row are noted once, or "frames" would soon push out the rest. With created,
    // enabled, started, frames and disabled held, a further enabled makes six, and created drops
    // out.
    void Note(std::string_view hook) {
        if (hooks.empty() || hooks.back() != hook) hooks.push_back(hook);
        if (hooks.size() > 5) hooks.pop_front();
    }

    // Declared last and so destroyed first, before the counter that its task writes to.
    TaskScope scope{"Witness"};
};

// Of a pooled cube.
struct Uses final : Component {
    int count = 0;
};

// Shows what the console hears.
class ConsoleView final : public Component {
public:
    // Needs a TextLabel on the same object. Each line heard is appended to the text already there,
    // and the subscription is kept as a member because the listener uses this component.
    void WhenCreated() override {
        listening = Console::Listen([this](ConsoleEntry, std::string_view line) {
            TextLabel& label = *Object().Get<TextLabel>();
            label.SetText(fmt::format("{}{}\n\n", label.Text(), line));
        });
    }

private:
    Subscription listening;
};

void ShowHooks(SceneObject& page) {
    // Two trays, one inside the other: the inner one is switched off and on, and the outer one
    // stays as the ground.
    SceneObject& parent =
        AddTray(AddTray(page, Rect::Around({0, 420}, {280, 150})), Rect::Around({}, {240, 120}));
    SceneObject& cube = AddSprite(parent, "block_g", {}).Object();
    const auto& witness = cube.Add<Witness>();
    Sequence switching;
    switching.AppendInterval(1).AppendCallback([&parent] { parent.SetActive(!parent.IsSwitchedOn()); });
    switching.SetLoops(endlessly).SetTarget(parent);
    AddCaption(page, "a cube whose parent is switched off and on", {0, 320});
    // Nothing here touches the cube's own switch, so the line sets that switch beside the activity
    // that also depends on the parent.
    AddReadout(page, {0, 270}, [&cube] {
        return fmt::format("its own switch is {}, and it is {}", cube.IsSwitchedOn() ? "on" : "off",
                           cube.IsActive() ? "active" : "not active");
    });
    AddReadout(page, {0, 225}, [&witness] { return fmt::format("{}", fmt::join(witness.hooks, ", ")); });
    AddReadout(page, {0, 180}, [&witness] {
        return fmt::format("its routine counted to {}, a free task to {}", witness.byRoutine, witness.byTask);
    });
    AddReadout(page, {0, 135}, [&page] {
        return fmt::format("a search finds {}, one for active objects {}", page.AllBelow<Witness>().size(),
                           page.AllBelow<Witness>(Search::Active).size());
    });
}

void ShowNewParent(SceneObject& page, KeepPlace keep, float y) {
    SceneObject& left = AddTray(page, Rect::Around({-160, y}, {150, 150}));
    SceneObject& right = AddTray(page, Rect::Around({160, y}, {110, 110}));
    // Turned and enlarged so that the two ways of keeping a place look different. The scale brings
    // its side from 110 to 143, close to the left tray's 150.
    right.SetLocalAngle(20);
    right.SetLocalScale(1.3f);
    SceneObject& cube = AddSprite(left, "block_r", {}).Object();
    left.SetName("the left tray");
    right.SetName("the right tray");
    Sequence moving;
    // The cube starts on the left, so the first move, after one second, goes to the right, and
    // from then on it alternates.
    moving.AppendInterval(1).AppendCallback(
        [&cube, &left, &right, keep] { cube.SetParent(cube.Parent() == &left ? right : left, keep); });
    moving.SetLoops(endlessly).SetTarget(cube);
    AddReadout(page, {0, y - 115}, [&cube, keep] {
        return fmt::format("below {}, keeping its {} place", cube.Parent()->Name(),
                           keep == KeepPlace::Local ? "local" : "world");
    });
}

std::string CountCopies(const char* item) {
    return fmt::format("{} in use, {} idle", Pool::GetUsingItems(item).size(),
                       Pool::GetPreparedItemCount(item));
}

}  // namespace

void ShowObjects(SceneObject& page) {
    ShowHooks(page);
    ShowNewParent(page, KeepPlace::Local, -40);
    ShowNewParent(page, KeepPlace::World, -320);
}

void ShowPools(SceneObject& page) {
    SceneObject& belt = AddTray(page, Rect::Around({0, 380}, {660, 130}));
    Pool::WarmUpItem("GalleryCube", 1);
    // A cube travels for 1.1 seconds and a new one is taken every 0.25, so four or five are under
    // way at a time, though just one was warmed up.
    Repeat(belt, 0.25, [&belt] {
        SceneObject& cube = Pool::GetItem("GalleryCube", &belt);
        // The counter is added when a cube has none and found again on later uses, so the number
        // belongs to the copy and not to the belt. It is raised before it is shown, so a first use
        // reads 1.
        cube.GetBelow<TextLabel>()->SetText(std::to_string(++cube.GetOrAdd<Uses>().count));
        // A cube that was used before ended its last trip at 270, so it is put back to the start
        // before the tween begins.
        cube.SetLocalPosition({-270, 0});
        MoveLocal(cube, {270, 0}, 1.1).SetEase(Ease::Linear).OnComplete([&cube] { Pool::Abandon(cube); });
    });
    AddCaption(page, "taken on the left, given back on the right; each counts its uses", {0, 285});
    AddReadout(page, {0, 240}, [] { return CountCopies("GalleryCube"); });

    SceneObject& stage = AddTray(page, Rect::Around({0, -110}, {660, 460}));
    Pool::WarmUpItem("Crash_Block_G", 1);
    Repeat(stage, 0.45, [&stage, count = 0]() mutable {
        SceneObject& effect = Pool::GetItem("Crash_Block_G", &stage);
        // The places go round as -190, 0, 190 and -190 again. Unlike the cubes, these effects are
        // not handed to Abandon here.
        effect.SetLocalPosition({static_cast<float>(count++ % 3 - 1) * 190, 80});
    });
    AddCaption(page, "effects by name play when taken, and go back by themselves", {0, -370});
    AddReadout(page, {0, -415}, [] { return CountCopies("Crash_Block_G"); });
}

void ShowMistakes(SceneObject& page) {
    AddCaption(page, "the console tells of each of them once while the game runs:", {0, 130});
    AddTray(page, {-330, -330, 660, 430});
    TextLabel& console = AddCaption(page, "", {0, -115});
    console.Object().Rect()->SetSize({620, 390});
    TextStyle style = console.Style();
    style.size = 22;
    style.alignment = {0, 1};
    style.wrap = true;
    console.SetStyle(style);
    // The view listens before the first mistake is made, so that the messages reach it.
    console.Object().Add<ConsoleView>();

    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("FaultyButton", R"({
        "LayoutRect": {"position": [-220, 380], "size": [160, 80]},
        "Image": {"sprite": "button_long_red"},
        "Button": {"target": "NoSuchObject"}
    })");
    AddCaption(page, "a reference\nthat leads nowhere", {-220, 290});
    AddTray(page, Rect::Around({0, 380}, {76, 80}));
    SpriteDrawer& drawer = AddSprite(page, "block_y", {0, 380});
    AddCaption(page, "a missing sprite", {0, 290});
    SceneObject& cube = page.AddChild("Cube");
    cube.SetLocalPosition({220, 380});
    AddSprite(cube, "block_b", {}).Object().SetName("Picture");
    cube.AddChild("Glow");
    auto& animator = cube.Add<Animator>();
    animator.SetAnimation("gallery_cube");
    AddCaption(page, "an unknown state", {220, 290});

    // Shared by the loop and the readout, as both outlive this function.
    const auto rounds = std::make_shared<int>();
    // The handle is empty in the first round. Later rounds destroy the former button before making
    // the next, so faulty buttons don't pile up on the page.
    Repeat(page, 0.25, [&, rounds, button = Handle<SceneObject>()]() mutable {
        if (button) button->Destroy();
        button = templates.Create("FaultyButton", page);
        drawer.SetSprite("no_such_sprite");
        animator.Play("Idle");
        ++*rounds;
    });
    AddReadout(page, {0, 215}, [rounds] { return fmt::format("each mistake was made {} times", *rounds); });
}

}  // namespace tools
