#include "support/board_stage.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/model/controller/play_tile_extension.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "engine/motion/components.h"
#include "engine/scene/components.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/ui/components.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/ui/widgets/components.h"
#include "game/views/components.h"
#include "game/views/cubes/custom_normal_piece_view.h"
#include "resources/pool/pool.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {

using namespace engine;

static SceneAssets LoadAssets() {
    RegisterSceneComponents();
    RegisterUiComponents();
    RegisterMotionComponents();
    RegisterWidgetComponents();
    RegisterViewComponents();
    return SceneAssets(Resources::Root());
}

BoardStage::BoardStage(const std::vector<std::string_view>& picture, const board::BoardOptions& options)
    : audio(Resources::Root() / "sounds"), assets(LoadAssets()), scene(assets), motion(Resources::Root()) {
    scene.Root().AddChild("Pools").Add<resources::PoolManager>();
    SceneObject* const object = assets.templates.Create("Board", scene.Root());
    object->AddChild("Missions");
    view = &object->Add<PlainBoardView>();
    // The goal of a board from text counts the framework's plain cubes.
    resources::Pool::RegisterPool("NormalPiece", "CustomNormalPiece");
    Open(picture, options);
}

void BoardStage::Open(const std::vector<std::string_view>& picture, const board::BoardOptions& options) {
    Start(options.seed, [&] { board::FillBoard(*board, picture, options); });
}

void BoardStage::OpenLevel(int number, int seed) {
    const auto bytes = ReadFile(Resources::Root() / fmt::format("levels/{}.bytes", number));
    ASSERT_TRUE(bytes);
    Start(seed, [&] { EXPECT_EQ(board::RecordSerializationManager::Load(*board, *bytes).message, ""); });
}

template <typename Load>
void BoardStage::Start(int seed, Load load) {
    static const auto initializer = std::make_shared<const CustomGameInitializer>();
    const board::PlayGameController::Options play{.view = view, .seed = seed};
    board = std::make_unique<CustomPlayGameController>(initializer, play);
    view->Initialize(*board);
    load();
    board->StartGame();
    EXPECT_TRUE(Settle());
}

void BoardStage::Close() {
    if (!board) return;
    board->DestroySelf();
    view->ClearAll();
    board.reset();
}

void BoardStage::RunFor(double seconds) {
    const double end = loop.Time() + seconds - 1e-9;
    while (loop.Time() < end) {
        if (board && board->CanPlay()) board->Update();
        loop.RunFrame();
    }
}

bool BoardStage::Settle() {
    const double latest = loop.Time() + 20;
    while (loop.Time() < latest) {
        RunFor(1.0 / 60);
        if (board->HasRunningTasks() || board->GetCurrentStateIndex() != board::GameStateIndex::READY)
            continue;
        // Pieces still bounce.
        RunFor(0.5);
        return true;
    }
    return false;
}

void BoardStage::Tap(int x, int y) {
    EXPECT_TRUE(board->HandleUserInput(board->GetTile(x, y)->AsSpan()));
}

board::EntityView& BoardStage::Put(int x, int y, const board::Entity& kind) {
    board::Tile& origin = *board->GetTile(x, y);
    board->Edit([&] { kind.Clone(board->Arena())->Apply(*board, &origin); });
    // An edit is not shown by itself.
    for (board::Tile* tile : board->Tiles()) {
        board::TileView& tileView = *view->GetTileView(*tile);
        for (board::EntityView* shown : board::TileView::Views(tileView.EntityViews())) {
            if (!tile->HasEntity(shown->Entity())) tileView.DestroyEntityView(*shown);
        }
        for (board::Entity* entity : tile->Entities()) {
            if (tileView.GetEntityView(*entity)) continue;
            if (tile == &origin) {
                view->OnCreateEntity(*tile, *entity);
            } else {
                view->OnAddEntity(origin, *tile, *entity);
            }
        }
    }
    for (board::TileView* tileView : view->AllTileViews())
        tileView->UpdateAllEntities(board::Layer::END);
    return *view->GetEntityView(origin, *origin.GetEntity(kind.Layer()));
}

void BoardStage::Hit(int x, int y, board::HitType hitType) {
    board::PlayTileExtension::Hit(*board->GetTile(x, y), *board, hitType, nullptr, false);
}

template <typename Letter>
std::vector<std::string> BoardStage::Picture(Letter letter) const {
    std::vector<std::string> rows;
    for (int y = board->Height() - 1; y >= 0; --y) {
        rows.emplace_back();
        for (int x = 0; x < board->Width(); ++x) {
            const board::Tile& tile = *board->GetTile(x, y);
            rows.back() += tile.Piece() ? letter(tile, *tile.Piece()) : '.';
        }
    }
    return rows;
}

std::vector<std::string> BoardStage::BoardPicture() const {
    return Picture([](const board::Tile&, const board::Entity& piece) {
        return piece.Has(board::Trait::NormalPiece) ? *ColorLetter(piece.GetColor()) : '*';
    });
}

std::vector<std::string> BoardStage::ShownPicture() const {
    return Picture([this](const board::Tile& tile, const board::Entity& piece) {
        const board::EntityView* const piecesView = view->GetEntityView(tile, piece);
        if (!piecesView || piecesView->Object().LocalPosition() != Vec3() ||
            piecesView->Object().LocalScale() != Vec3(1, 1, 1)) {
            return '!';
        }
        if (!piece.Has(board::Trait::NormalPiece)) return '*';
        return piecesView->Object().Get<SpriteDrawer>()->Shown()->name.back();
    });
}

}  // namespace game
