// Every kind, look, stage and colour of the game: drawn to `screens/contact_sheet_*.png` for the eye, and
// worn down on a board, so that whatever a view asks for in vain is heard of.

#include "board/level/model/missions.h"
#include "board/view/view_factory.h"
#include "engine/core/stack_trace.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/window.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/board_stage.h"
#include "support/complaints.h"
#include "support/folders.h"

#include <algorithm>

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using board::DrawMode;
using board::Entity;

std::string KindName(const Entity& entity) {
    // Keeps what follows the last colon, so game::CustomRollUp becomes CustomRollUp. Without a
    // colon rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    const std::string name = engine::NameOf(typeid(entity));
    return name.substr(name.rfind(':') + 1);
}

// What a level can hold although the editor's palette doesn't offer it.
std::vector<Entity*> BeyondThePalette(board::Arena& arena) {
    using enum CustomMovableBlockerPiece::Type;
    using namespace CustomColorIndex;
    std::vector<Entity*> entities{
        arena.Make<CustomMovableBlockerPiece>(3, LEMONADE),
        arena.Make<CustomMovableBlockerPiece>(4, BISQUIT),
        arena.Make<CustomMovableBlockerPiece>(5, COFFEE),
        arena.Make<CustomRollUp>(board::PathType::SINGLE, board::Direction::LEFT, board::Direction::RIGHT),
    };
    // Six colours with two durabilities each add twelve entities to the four above.
    for (const board::ColorIndex color : {RED, YELLOW, GREEN, BLUE, PURPLE, ORANGE}) {
        for (const int durability : {2, 3})
            entities.push_back(arena.Make<CustomFixedColorBlockerPiece>(color, durability));
    }
    return entities;
}

// A jar takes hits only for its goal.
void AskForCookies(board::PlayGameController& play) {
    using enum CustomHitMissionBlockerPiece::Type;
    // The slot starts at 1, so the two goals go to slots 1 and 2 and slot 0 keeps what it has.
    for (size_t slot = 1; const auto type : {COOKIEJAR, TEST34}) {
        auto* const goal = play.Arena().Make<board::HitEntityMission>(
            play.Templates().Make<CustomHitMissionBlockerPiece>(type));
        goal->SetGoal(1);
        play.Missions()[slot++] = goal;
    }
}

// Gathers one list of specimens that the tests walk through, and offers two ways to show one:
// Place puts it on a board of its own, Draw makes a view of it. Members are built in the order
// they are declared, and the constructor's body relies on game and arena being ready.
class ContactSheetTest : public testing::Test {
protected:
    ContactSheetTest() {
        specimens = game->ForPlacementEntities();
        const std::vector<Entity*> more = BeyondThePalette(arena);
        specimens.insert(specimens.end(), more.begin(), more.end());
        for (const auto& [index, entity] : game->EntityTemplates())
            specimens.push_back(entity);
        std::erase_if(specimens, [](const Entity* entity) { return KindName(*entity) == "BlankModifier"; });
        // Puts specimens with the same index side by side, ordered by display type. The stable
        // sort keeps the order of gathering where both are equal.
        std::ranges::stable_sort(specimens, {}, [](const Entity* entity) {
            return std::pair(entity->Index(), entity->DisplayType());
        });
    }

    // On a small board of its own, as a level holds it. None for a tool, which changes a tile and is gone.
    Entity* Place(Entity& specimen, DrawMode mode) {
        // The board is kept in boards until the test ends, because the returned entity belongs to
        // it and a view may still show it. Draw finds this board again with boards.back(), so no
        // other Place may come in between.
        auto& own = *boards.emplace_back(
            std::make_unique<CustomPlayGameController>(game, board::PlayGameController::Options{.seed = 1}));
        board::FillBoard(own, room, {});
        own.Edit([&] { specimen.Apply(own, own.GetTile(1, 1)); });
        // Looks on the specimen's own layer, since a tile can hold entities on several. Null here
        // means that applying the specimen left nothing to draw.
        Entity* const placed = own.GetTile(1, 1)->GetEntity(specimen.Layer());
        // Only a play draws the colours that are left open.
        if (auto* const color = placed ? placed->As<board::IColor>() : nullptr;
            color && mode != DrawMode::GAME)
            color->SetColor(specimen.GetColor());
        return placed;
    }

    // Palette and mission modes draw the specimen itself, without a tile. The game and editor
    // modes place it first and draw what then stands on the tile, so only these two can return
    // null.
    board::EntityView* Draw(Entity& specimen, DrawMode mode) {
        if (mode != DrawMode::GAME && mode != DrawMode::EDITOR)
            return &board::ViewFactory::CreateEntityView(nullptr, specimen, mode);
        Entity* const placed = Place(specimen, mode);
        if (!placed) return nullptr;
        board::Tile* const tile = boards.back()->GetTile(1, 1);
        board::EntityView& view = board::ViewFactory::CreateEntityView(tile, *placed, mode);
        view.OnUpdate(tile, *placed, board::Layer::END);
        return &view;
    }

    // To the right are cubes for moves that touch nothing else.
    const std::vector<std::string_view> room{"....#44", "....#55", "....#44", "....#55"};
    const std::shared_ptr<const CustomGameInitializer> game = std::make_shared<const CustomGameInitializer>();
    // Declared before specimens, so the entities made here are still there when the list of
    // pointers goes.
    board::Arena arena;
    std::vector<Entity*> specimens;
    std::vector<std::unique_ptr<CustomPlayGameController>> boards;
    // Stands before stage, so it exists while the stage is built and until it is torn down.
    Complaints complaints;
    // Reads room while it is built, so room has to be declared above it.
    BoardStage stage{room};
};

// Lays things out in lines, each on as many cells as it covers.
class Sheet {
public:
    explicit Sheet(engine::Scene& scene) : page(scene.Root().AddChild("Sheet")) {
        page.SetLocalScale(0.5f);
        page.SetLocalPosition({-330, 610});
        auto& paper = page.AddChild("Paper").Add<engine::SpriteDrawer>();
        paper.SetSprite("panel");
        paper.SetSize({6000, 6000});
    }
    ~Sheet() {
        // The views are found through the page, so they have to go before the page does.
        for (board::EntityView* view : page.AllBelow<board::EntityView>())
            view->DestroySelf();
        page.Destroy();
    }

    // Takes the size in cells and places the view with its cells at the next free spot, going from
    // left to right and then down.
    void Add(board::EntityView& view, int width, int height) {
        constexpr float pageWidth = 1400, gap = 6;
        const engine::Vec2 tile{CustomGameInitializer::tileWidth, CustomGameInitializer::tileHeight};
        const engine::Vec2 size = tile * engine::Vec2{static_cast<float>(width), static_cast<float>(height)};
        // Starts a new line when the view would cross the right edge. The exchange hands over the
        // height of the finished line and sets it to 0 for the next: after a line two tiles high,
        // y drops by two tile heights and the gap.
        if (next.x + size.x > pageWidth) next = {0, next.y - std::exchange(lineHeight, 0) - gap};
        // The origin is the lowest left cell, while next.y marks the top cell of the line. A view
        // one tile high starts at next.y itself, one of two tiles starts a tile lower, so their
        // tops are level.
        const engine::Vec2 origin{next.x, next.y - size.y + tile.y};
        for (int i = 0; i < width * height; ++i) {
            engine::SceneObject& cell = page.AddChild("Cell");
            // Cells fill from the lower left, row by row upwards: in a view of 2 by 2, cell 3 is
            // column 1, row 1.
            const int column = i % width, row = i / width;
            cell.SetLocalPosition(origin +
                                  tile * engine::Vec2{static_cast<float>(column), static_cast<float>(row)});
            cell.Add<engine::SpriteDrawer>().SetSprite("board_cell");
        }
        // The parent comes first because the local position counts from it.
        view.Object().SetParent(page);
        view.Object().SetLocalPosition(origin);
        next.x += size.x + gap;
        lineHeight = std::max(lineHeight, size.y);
    }
    // Next.y falls from 0, so its negative plus the current line's height is the height used so
    // far. At y -2400 a line of 100 still fits with 2500, while one of 130 makes 2530 and is too
    // much.
    bool IsOverfull() const { return lineHeight - next.y > 2520; }

private:
    engine::SceneObject& page;
    engine::Vec2 next;
    float lineHeight = 0;
};

TEST_F(ContactSheetTest, EverythingIsDrawnInEveryMode) {
    // Hides the stage's own board, which would otherwise be in the pictures too.
    stage.view->Object().SetActive(false);
    engine::Window window(engine::Display::InMemory(1440, 2560), stage.scene, engine::Redraw::OnRequest);
    std::filesystem::create_directories(BuildFolder() / "screens");
    for (const auto& [mode, name] : {std::pair{DrawMode::GAME, "game"},
                                     {DrawMode::EDITOR, "editor"},
                                     {DrawMode::EDITOR_FOR_PLACEMENT, "palette"},
                                     {DrawMode::MISSION, "flight"},
                                     {DrawMode::MISSION_FOR_PLACEMENT, "goal"}}) {
        // Lives for one mode, and its destructor clears the page before the next picture.
        Sheet sheet(stage.scene);
        // Icons fill one cell even when the piece itself covers several on a board.
        const bool isIcon = mode == DrawMode::EDITOR_FOR_PLACEMENT || mode == DrawMode::MISSION_FOR_PLACEMENT;
        for (Entity* specimen : specimens) {
            board::EntityView* const view = Draw(*specimen, mode);
            if (!view) continue;
            const auto* const rect = isIcon ? nullptr : specimen->As<board::IRect>();
            sheet.Add(*view, rect ? rect->Width() : 1, rect ? rect->Height() : 1);
            // Asked after each specimen, so that a failure names the kind and the mode that caused
            // it.
            EXPECT_EQ(complaints.Take(), "") << KindName(*specimen) << " in " << name;
        }
        stage.loop.RunFor(0.1);
        EXPECT_FALSE(sheet.IsOverfull());
        EXPECT_TRUE(
            window.SavePicture(BuildFolder() / "screens" / fmt::format("contact_sheet_{}.png", name)));
        EXPECT_EQ(complaints.Take(), "") << name;
    }
}

TEST_F(ContactSheetTest, EveryGoalHasAPicture) {
    for (const auto& [name, mission] : game->Missions()) {
        // Some names have no mission, and some missions give no entity; both are passed over.
        Entity* const goal = mission ? mission->CreateMissionEntity(*stage.board) : nullptr;
        if (!goal) continue;
        for (const DrawMode mode : {DrawMode::MISSION, DrawMode::MISSION_FOR_PLACEMENT}) {
            const board::ViewHolder view(Draw(*goal, mode));
            const auto sprites = view->Object().AllBelow<engine::SpriteDrawer>(engine::Search::Active);
            // One active sprite with an image is enough, since a view may also hold drawers that
            // are empty at the moment.
            EXPECT_TRUE(std::ranges::any_of(sprites, [](const auto* sprite) { return !!sprite->Shown(); }))
                << name;
            EXPECT_EQ(complaints.Take(), "") << name;
        }
    }
}

TEST_F(ContactSheetTest, EverythingIsWornDownWithAllItsSoundsAndEffects) {
    // Ends the loop for pieces that hits don't remove.
    constexpr int mostHits = 12;
    for (Entity* specimen : specimens) {
        // The palette's strip gets its course from a drag.
        const auto* const strip = specimen->As<CustomRollUp>();
        // Place serves as a trial here: a specimen that leaves nothing on a tile can't be hit. Its
        // board isn't used further, as the hits happen on the stage.
        if ((strip && strip->Type() == board::PathType::NONE) || !Place(*specimen, DrawMode::GAME)) continue;
        stage.Close();
        stage.Open(room, {.prepare = AskForCookies});
        // A handle, because the hits may destroy the view. The loops test it before going on,
        // which a plain pointer wouldn't allow.
        const engine::Handle<board::EntityView> view = &stage.Put(1, 0, *specimen);
        for (int hit = 0; hit < mostHits && view; ++hit) {
            stage.Hit(1, 0);
            stage.RunFor(0.6);
            // Some heal, open or shut between two moves.
            for (int move = 0; hit == 0 && view && move < 2; ++move) {
                // The right side holds four separate pairs, one on top of the other. The first
                // move takes the 5 pair at the bottom, the 4 pair drops into its place, and the
                // second move at the same spot takes that.
                stage.Tap(5, 0);
                ASSERT_TRUE(stage.Settle()) << KindName(*specimen);
            }
        }
        EXPECT_EQ(complaints.Take(), "") << KindName(*specimen);
    }
}

}  // namespace
}  // namespace game
