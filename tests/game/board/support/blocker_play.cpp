/*
 * Builds a staged board with a reserve move beside the picture, and lets a test spend a move there
 * or read how much an entity still withstands. The constructor widens the picture before the base
 * class sees it; TapElsewhere later recolours the added columns.
 */
#include "blocker_play.h"

#include "game/board/pieces/custom_normal_piece.h"
#include "game/board/setup/custom_color_index.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"

namespace game {
namespace {

std::unique_ptr<board::PlayGameController> MakeBlockerController(board::PlayGameController::Options options) {
    static const auto initializer = std::make_shared<const CustomGameInitializer>();
    return std::make_unique<CustomPlayGameController>(initializer, options);
}

// Owns the widened rows, for example "11" becomes "11#55". The conversion returns views into them,
// so the object must outlive their use; as a temporary in the constructor call it lasts until the
// base is built.
struct WithSpareMove {
    explicit WithSpareMove(const std::vector<std::string_view>& picture) {
        for (const std::string_view row : picture)
            rows.push_back(std::string(row) + "#55");
    }
    operator std::vector<std::string_view>() const { return {rows.begin(), rows.end()}; }

    std::vector<std::string> rows;
};

}  // namespace

BlockerPlay::BlockerPlay(const std::vector<std::string_view>& picture, const board::BoardOptions& options)
    : StagedPlay(MakeBlockerController, WithSpareMove(picture), options) {}

void BlockerPlay::TapElsewhere() {
    // Apart from the others, so that it leaves no special piece and they stay.
    const int right = board->Width() - 1;
    for (const int x : {right - 1, right}) {
        for (int y = 0; y < board->Height(); ++y)
            At(x, y).AddOrUpdateEntity(*board->Arena().Make<CustomNormalPiece>(
                y == 0 ? CustomColorIndex::PURPLE : CustomColorIndex::ORANGE));
    }
    // The pieces were swapped by hand, so the groups must be found anew before the tap on the
    // purple pair.
    board->FindColorGroups();
    Tap(right, 0);
}

// Gives 0 for an empty layer as well as for an entity without durability.
int BlockerPlay::Durability(int x, int y, board::Layer layer) const {
    const board::Entity* const entity = At(x, y).GetEntity(layer);
    const auto* const durable = entity ? entity->As<board::IDurability>() : nullptr;
    return durable ? durable->Durability() : 0;
}

}  // namespace game
