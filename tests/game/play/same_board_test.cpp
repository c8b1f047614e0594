#include "board/level/binary/record_serialization_manager.h"
#include "board/model/controller/headless_play.h"
#include "board/model/controller/instant_view.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/setup/custom_entity_catalogue.h"
#include "game/board/setup/custom_game_initializer.h"
#include "support/page_stage.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

// One tap, without a screen and on the player's: solver and measured levels play by his rules only if the
// board ends as the same one. Nothing new falls here, for new cubes draw their colours as tiles come free.

namespace game {
namespace {

constexpr board::Coordinate special{3, 3}, blocker{5, 3};

struct Tap {
    const char* name;
    std::string_view middle;  // the row of the tapped piece
};

constexpr Tap taps[]{
    {"match", "0124012"},     {"rocket", "012H012"},      {"bomb", "012B012"},
    {"rainbow", "012a012"},   {"two rockets", "012HV12"}, {"rocket and bomb", "012HB12"},
    {"two bombs", "012BB12"},
};

const board::Entity* placed = nullptr;

void PlaceBlocker(board::PlayGameController& play) {
    placed->Clone(play.Arena())->Apply(play, play.GetTile(blocker.Column, blocker.Row));
}

std::string LevelWith(std::string_view middle) {
    CustomPlayGameController drawn(std::make_shared<CustomGameInitializer>(), {.seed = 7});
    board::FillBoard(drawn, {"2301230", "1230123", "0124012", middle, "0123012", "3012301", "5501230"},
                     {.seed = 7, .prepare = PlaceBlocker});
    return board::RecordSerializationManager::Save(drawn);
}

// What stands on each tile, and how worn it is.
std::string Standing(const board::PlayGameController& play) {
    std::string tiles;
    for (const board::Tile* tile : play.Tiles()) {
        tiles += fmt::format("({}, {})", tile->X(), tile->Y());
        for (const board::Entity* entity : tile->Entities().Sorted()) {
            const auto* const durable = entity->As<board::IDurability>();
            tiles += fmt::format(" {}:{}:{}", board::Name(entity->Index()), entity->GetColor().Value(),
                                 durable ? durable->Durability() : 0);
        }
        tiles += '\n';
    }
    return tiles;
}

std::string PlayUnseen(const std::string& level, board::Coordinate tapped) {
    const engine::FrameLoop loop(engine::MakeVirtualClock());
    board::InstantView view;
    CustomPlayGameController play(std::make_shared<CustomGameInitializer>(), {.view = &view, .seed = 7});
    EXPECT_FALSE(board::RecordSerializationManager::Load(play, level).HasError());
    board::HeadlessPlay headless(play);
    headless.Start();
    headless.Tap(*play.GetTile(tapped.Column, tapped.Row));
    return Standing(play);
}

// It throws its cakes to where there is room just then.
constexpr board::EntityIndex showcase = board::EntityIndex::DESTROY_WITH_SPREAD_TREASURE_PIECE;

TEST(SameBoardTest, TheScreenChangesNothingOfATap) {
    board::Arena arena;
    const std::vector<board::CreatorDetail> creatable = CustomEntityCatalogue::CreatorEntities(arena);
    PageStage stage(0);
    for (const board::Entity* kind : CustomEntityCatalogue::EntityTemplates(arena, creatable)) {
        const bool wearsOff = kind->Layer() == board::Layer::PIECE && kind->Has(board::Trait::Durability);
        if (!wearsOff || kind->Index() == showcase) continue;
        placed = kind;
        for (const Tap& tap : taps) {
            SCOPED_TRACE(fmt::format("{} beside {}", tap.name, board::Name(kind->Index())));
            const std::string level = LevelWith(tap.middle);
            stage.Start({.levelBytes = level});
            // A board without a move has lost the last play.
            stage.loop.RunUntil([] { return !ui::PopupManager::IsChanging(); });
            ui::PopupManager::CloseAllImmediate();
            ASSERT_TRUE(stage.Settle());
            stage.TapTile(*stage.Board().GetTile(special.Column, special.Row));
            ASSERT_TRUE(stage.Settle());
            EXPECT_EQ(Standing(stage.Board()), PlayUnseen(level, special));
        }
    }
}

// Under the whole group, on the tile of the tap and around it.
void PlaceBubbles(board::PlayGameController& play) {
    for (int x = 0; x < play.Width(); ++x)
        play.Templates().Make<CustomNormalShade>(2)->Apply(play, play.GetTile(x, 4));
}

// Its beams land when the group has long made its own special piece.
TEST(SameBoardTest, ARainbowSparesThePieceOfTheGroupThatSetItOff) {
    PageStage stage(0);
    for (const auto& [row, made] : {std::pair("0000000", board::EntityIndex::RAINBOW_PIECE),
                                    {"1000021", board::EntityIndex::LINE_PIECE}}) {
        SCOPED_TRACE(row);
        CustomPlayGameController drawn(std::make_shared<CustomGameInitializer>(), {.seed = 7});
        board::FillBoard(drawn, {"1212121", "2121212", row, "12a0021", "2121212", "1212121", "0212120"},
                         {.seed = 7, .prepare = PlaceBubbles});
        const std::string level = board::RecordSerializationManager::Save(drawn);
        stage.Start({.levelBytes = level});
        ASSERT_TRUE(stage.Settle());
        stage.TapTile(*stage.Board().GetTile(3, 4));
        ASSERT_TRUE(stage.Settle());
        EXPECT_EQ(stage.Board().GetEntityCount(made), 1);
        EXPECT_EQ(Standing(stage.Board()), PlayUnseen(level, {3, 4}));
    }
}

}  // namespace
}  // namespace game
