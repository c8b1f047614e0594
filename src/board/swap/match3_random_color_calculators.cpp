#include "board/swap/match3_random_color_calculators.h"

#include "board/model/controller/play_game_controller.h"
#include "board/model/rules/editor_logger.h"
#include "board/model/rules/interaction_helper.h"

namespace board {
namespace {

constexpr int RANDOM_RETRY_COUNT = 100;
constexpr const char* noBoardWarning = "No colours were found that leave a move and no match";

struct OpenColor {
    Tile* tile;
    IColor* entity;
};

std::vector<OpenColor> FindOpenColors(const PlayGameController& controller) {
    std::vector<OpenColor> open;
    for (Tile* tile : controller.Tiles()) {
        for (Entity* entity : tile->Entities()) {
            IColor* const colored = entity->As<IColor>();
            if (colored && colored->Color() == ColorIndex::RANDOM) open.push_back({tile, colored});
        }
    }
    return open;
}

bool RepeatUntil(const std::function<bool()>& succeeds) {
    for (int attempt = 0; attempt < RANDOM_RETRY_COUNT; ++attempt) {
        if (succeeds()) return true;
    }
    return false;
}

// False when some piece is left in a match whatever its colour, or the board without a move. With `mayGiveUp`
// the rest is then left open.
bool TryColors(PlayGameController& controller, std::span<const OpenColor> open, bool mayGiveUp) {
    // What an earlier try has left would be in the way.
    for (const OpenColor& piece : open)
        piece.entity->SetColor(ColorIndex::RANDOM);
    bool isFreeOfMatches = true;
    for (const OpenColor& piece : open) {
        isFreeOfMatches &= RepeatUntil([&] {
            piece.entity->SetColor(controller.CalculateRandomColor());
            // An open piece under this entity seems to match its open neighbours.
            const bool isPieceOpen =
                piece.tile->Piece() && piece.tile->Piece()->GetColor() == ColorIndex::RANDOM;
            return isPieceOpen || !InteractionHelper::HasMatch(controller, *piece.tile);
        });
        if (!isFreeOfMatches && mayGiveUp) return false;
    }
    return isFreeOfMatches && InteractionHelper::IsInteractable(controller, std::nullopt);
}

void ColorOpenPieces(PlayGameController& controller, std::span<const OpenColor> open) {
    int triesLeft = RANDOM_RETRY_COUNT;
    if (!RepeatUntil([&] { return TryColors(controller, open, --triesLeft > 0); }))
        EditorLogger::LogWarning(noBoardWarning);
}

}  // namespace

void Match3RandomColorCalculator::Calculate(PlayGameController& controller) const {
    if (FindOpenColors(controller).empty()) return;
    const std::unique_ptr<PlayGameController> copy = controller.Clone();
    ColorOpenPieces(*copy, FindOpenColors(*copy));
    controller.CopyColorFrom(*copy);
}

void Match3NoCloneRandomColorCalculator::Calculate(PlayGameController& controller) const {
    const std::vector<OpenColor> open = FindOpenColors(controller);
    if (!open.empty()) ColorOpenPieces(controller, open);
}

}  // namespace board
