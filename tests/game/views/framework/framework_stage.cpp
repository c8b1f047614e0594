/*
 * Plays levels of the framework's own rules on a real scene and compares the picture with the
 * board. The constructor replaces the view template of each kind in the rules with one sketch,
 * wires the jump view into the boss steps and adds the board view. Opening a level closes the
 * previous one, makes a controller, loads the data into it and runs frames until it rests. From
 * then on a test taps, runs the loop, and asks Differences whether the views agree with the model.
 * The controller and its views live until Close, which the next opening and the destructor both
 * call.
 */
#include "framework/framework_stage.h"

#include "board/entities/boss/check_boss_step.h"
#include "board/level/binary/record_serialization_manager.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/model/rules/interaction.h"
#include "board/model/rules/shuffle.h"
#include "board/view/move/teleport_entity_move_strategy.h"
#include "board/view/move/wait_entity_move_strategy.h"
#include "board/view/view_factory.h"
#include "engine/core/files.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "resources/pool/pool.h"
#include "support/folders.h"

#include <set>

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace board {

using namespace engine;

namespace {

// Draws an entity with one sprite on the child that the Sketch template gives it. The orders stack
// the kinds: other layers at -2, belts at -1, pieces at 0, portals at 1 and large pieces at 2.
class SketchView final : public EntityView {
public:
    void OnCreate(Tile* tile, board::Entity& newEntity, board::DrawMode mode, Layer visibleMaxLayer,
                  std::unique_ptr<IEntityMoveStrategy> strategy) override {
        EntityView::OnCreate(tile, newEntity, mode, visibleMaxLayer, std::move(strategy));
        OnUpdate(tile, newEntity, visibleMaxLayer);
    }

    void OnUpdate(Tile*, board::Entity& shown, Layer) override {
        // The branches below turn or shift the picture, so it goes back to its place first.
        // Otherwise an update could keep the angle or offset of the one before.
        Object().Child(0).ResetPlace();
        const std::optional<char> letter = game::ColorLetter(shown.GetColor());
        // The goals are not shown.
        Object().Child(0).SetActive(DrawMode() == DrawMode::GAME);
        if (shown.Has(Trait::NormalPiece) && letter) {
            // Differences reads the colour back from the last character of this name, so the
            // letter has to stay at the end.
            Show(fmt::format("block_{}", *letter), {62, 66}, 0);
        } else if (const IConveyor* const belt = shown.As<IConveyor>()) {
            Show("gravity_arrow", {104, 96}, -1);
            // Each step of the output direction is an eighth of a turn: a value of 2 gives 180 -
            // 90 = 90 degrees.
            Object().Child(0).SetLocalAngle(180 - 45 * static_cast<float>(belt->Output()));
        } else if (shown.As<IPortal>()) {
            Show("effect_ring", {90, 26}, 1);
            // The ring sits near the edge where a piece passes: the lower one for an entrance, the
            // upper one for an exit.
            Object().Child(0).SetLocalPosition({0, shown.Has(Trait::EntrancePortal) ? -32.f : 32.f});
        } else if (const IRect* const rect = shown.As<IRect>(); rect && DrawMode() == DrawMode::GAME) {
            const Vec2 tile{76, 80};
            const Vec2 size =
                tile * Vec2{static_cast<float>(rect->Width()), static_cast<float>(rect->Height())};
            Show("chest_small", size, 2);
            // The view stands on the lower left tile, so the picture moves to the middle of the
            // area. For 2 by 2 tiles the size is 152 by 160 and the shift is (38, 40); for a
            // single tile it is zero.
            Object().Child(0).SetLocalPosition((size - tile) / 2);
        } else {
            Show("doily", {74, 74}, shown.Layer() == Layer::PIECE ? 0 : -2);
        }
    }

private:
    void Show(const std::string& sprite, Vec2 size, int order) {
        auto& picture = *Object().GetBelow<SpriteDrawer>();
        picture.SetSprite(sprite);
        picture.SetSize(size);
        picture.SetSortingOrder(order);
    }
};

}  // namespace

void SketchBoardView::BeforeGameUpdate() {
    // The strategies are told first, so that they are ready for whatever the base view does in
    // this step.
    moveStrategies.BeforeGameUpdate(Controller());
    PlayGameView::BeforeGameUpdate();
}

std::unique_ptr<IEntityMoveStrategy> SketchBoardView::CreateEntityMoveStrategy() {
    if (moves == Moves::Wait)
        return std::make_unique<WaitEntityMoveStrategy>(SpeedEntityMoveStrategy::Speeds{});
    if (moves == Moves::Teleport) return std::make_unique<TeleportEntityMoveStrategy>();
    // Instant falls through to the game's own strategies. The choice is read at each call, so
    // changing it affects views made later and not those already there.
    return moveStrategies.CreateEntityMoveStrategy();
}

FrameworkStage::FrameworkStage(Moves moves) {
    // The stage comes with a small board of the game, which has to make room for the one opened
    // here.
    world.Close();
    RegisterComponent<SketchView>("SketchView");
    world.assets.templates.Add(
        "Sketch", R"({"SketchView": {}, "children": [{"name": "Picture", "SpriteDrawer": {}}]})");
    for (const auto& [index, kind] : rules->templates) {
        // The name is freed before it is registered again, now leading to the sketch. The factory
        // can go on asking by the usual names.
        resources::Pool::UnregisterPool(ViewFactory::TemplateNameOf(*kind));
        resources::Pool::RegisterPool(ViewFactory::TemplateNameOf(*kind), "Sketch");
    }
    // The capture copies the old function before the assignment, so the new one calls that and not
    // itself. It also holds this stage, which must outlive the use of these rules.
    rules->makeSteps = [this, makeSteps = rules->makeSteps] {
        auto steps = makeSteps();
        for (const auto& step : steps) {
            if (auto* const bosses = dynamic_cast<CheckBossStep*>(step.get())) bosses->SetJumpView(&jumpView);
        }
        return steps;
    };
    world.scene.Root().AddChild("Background").Add<SpriteDrawer>().SetSprite("background_play");
    SceneObject& object = *world.assets.templates.Create("Board", world.scene.Root());
    object.AddChild("Missions").SetActive(false);
    view = &object.Add<SketchBoardView>();
    view->moves = moves;
    // Drops what the setup reported, so that a test reads complaints from its own play.
    complaints.Take();
}

void FrameworkStage::OpenLevel(const std::string& name) {
    const std::string level = ReadFile(SourceFolder() / "tests/board/levels" / (name + ".json")).value();
    // The board is looked up when Start calls this, by which time it is the new one.
    Start([&] { return JsonSerializationManager::Load(*board, level).message; });
}

void FrameworkStage::OpenBinary(const std::string& level) {
    Start([&] { return RecordSerializationManager::Load(*board, level).message; });
}

void FrameworkStage::Open(const std::vector<std::string_view>& picture,
                          const std::function<void(FrameworkPlay&)>& layOut) {
    // The picture is built on a board of its own and passed on as saved bytes. References that
    // layOut obtains therefore belong to that board and not to the one on screen.
    const auto paint = [&] {
        FrameworkPlay play(picture);
        if (layOut) layOut(play);
        return RecordSerializationManager::Save(*play.board);
    };
    // This stays in the rules, so levels opened later on the same stage get it too.
    rules->shuffleRule = rules->arena.Make<ZeroShuffleRule>();
    OpenBinary(paint());
}

void FrameworkStage::Start(const std::function<std::string()>& load) {
    Close();
    board = std::make_unique<PlayGameController>(rules, PlayGameController::Options{.view = view, .seed = 1});
    // The view is connected before loading, so it is there when entities arrive. A failed load
    // returns before the game is started.
    view->Initialize(*board);
    ASSERT_EQ(load(), "");
    board->StartGame();
    EXPECT_TRUE(Settle());
}

void FrameworkStage::Close() {
    // Makes a second call harmless. Below, the views are cleared while the controller still
    // exists.
    if (!board) return;
    board->DestroySelf();
    view->ClearAll();
    board.reset();
}

void FrameworkStage::RunFor(double seconds) {
    // The small margin keeps rounding from adding a frame when the time is a whole number of
    // frames.
    const double end = world.loop.Time() + seconds - 1e-9;
    while (world.loop.Time() < end) {
        if (board && board->CanPlay()) board->Update();
        world.loop.RunFrame();
    }
}

bool FrameworkStage::RunUntil(const std::function<bool()>& condition) {
    // Gives up after 1800 frames, 30 seconds. A frame runs before the first check, so a tap just
    // made gets a chance to start its work.
    for (int frame = 0; frame < 30 * 60; ++frame) {
        RunFor(1.0 / 60);
        if (condition()) return true;
    }
    return false;
}

bool FrameworkStage::Settle() {
    const bool rests = RunUntil([this] {
        return IsOver() ||
               (!board->HasRunningTasks() && board->GetCurrentStateIndex() == GameStateIndex::READY);
    });
    // Pieces still bounce, and goals fly.
    RunFor(1.1);
    return rests;
}

void FrameworkStage::Tap(int x, int y) {
    EXPECT_TRUE(board->HandleUserInput(At(x, y).AsSpan()));
}

bool FrameworkStage::IsOver() const {
    const GameStateIndex state = board->GetCurrentStateIndex();
    return state == GameStateIndex::SUCCESS || state == GameStateIndex::FAIL;
}

bool FrameworkStage::TapBest() {
    if (IsOver()) return false;
    const auto best = board->GetBestInteraction();
    // One tile of the best move is enough. A refused tap gives false, just as a missing move does.
    return best && board->HandleUserInput(best->InputTiles()[0]->AsSpan());
}

Vec2 FrameworkStage::PlaceOf(const EntityView& shown) const {
    // Measured inside the camera's offset, so gliding does not change the result. With tiles of 76
    // by 80, the point (190, 40) gives (2.5, 0.5) and, less the half, (2, 0).
    return view->CameraOffset().PointFromWorld(shown.Object().WorldPosition()).Flat() / view->TileSize() -
           Vec2{0.5f, 0.5f};
}

std::string FrameworkStage::Differences() const {
    std::string text;
    // Gathers the views that the board accounts for. An entity over several tiles adds the same
    // view again, which a set absorbs.
    std::set<const EntityView*> expected;
    for (const Tile* tile : board->Tiles()) {
        const auto note = [&](const Entity& entity, const char* what) {
            text += fmt::format("{} on ({}, {}) {}\n", Name(entity.Index()), tile->X(), tile->Y(), what);
        };
        for (const Entity* entity : tile->HiddenEntities()) {
            const EntityView* const shown = view->GetEntityView(*tile, *entity);
            expected.insert(shown);
            // A hidden entity must have a view that is switched off, so a missing view is noted as
            // well.
            if (!shown || shown->Object().IsActive()) note(*entity, "is not hidden");
        }
        for (const Entity* entity : tile->Entities()) {
            const EntityView* const shown = view->GetEntityView(*tile, *entity);
            expected.insert(shown);
            const IRect* const rect = entity->As<IRect>();
            // A large entity is met on each of its tiles but stands at its own corner, so that
            // corner is compared.
            const Vec2 place{static_cast<float>(rect ? rect->X() : tile->X()),
                             static_cast<float>(rect ? rect->Y() : tile->Y())};
            const std::optional<char> letter = game::ColorLetter(entity->GetColor());
            if (!shown || !shown->Object().IsActive()) {
                note(*entity, "is not shown");
            } else if ((PlaceOf(*shown) - place).Length() > 0.01f || shown->Object().LocalScale().x != 1) {
                note(*entity, "is out of place");
            } else if (entity->Has(Trait::NormalPiece) && letter &&
                       shown->Object().GetBelow<SpriteDrawer>()->Shown()->name.back() != *letter) {
                note(*entity, "has another colour");
            }
        }
    }
    for (const EntityView* shown : view->CameraOffset().AllBelow<EntityView>()) {
        // Catches copies and views of removed entities that no tile owns any more.
        if (!expected.contains(shown))
            text += fmt::format("{} is left over\n", Name(shown->Entity().Index()));
    }
    return text;
}

}  // namespace board
