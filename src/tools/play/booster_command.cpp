/*
 * Brings start or picnic boosters onto a board or strikes one cell with the hammer. UseBooster
 * tells the forms apart by the second word. The board is only set going here; BoardSession checks
 * beforehand that the game is still on and lets it come to rest afterwards.
 */
#include "tools/play/booster_command.h"

#include "game/board/boosters/custom_hit_abilities.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "tools/play/board_edits.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace board;

static game::BoosterIndex BoosterNamed(std::string_view word) {
    using enum game::BoosterIndex;
    if (word == "line") return START_WITH_LINE_PIECE;
    if (word == "bomb") return START_WITH_BOMB_PIECE;
    if (word == "rainbow") return START_WITH_RAINBOW_PIECE;
    if (word == "fly") return DOUBLE_FLYER;
    throw WrongCommand(fmt::format("'{}' is none of line, bomb, rainbow and fly", word));
}

static void UseHammer(PlayGameController& board, Words words) {
    ExpectWords(words, 4, 4, "booster hammer X Y");
    const std::span<Tile* const> target =
        BoardEdits::Cell(board, words[2], words[3], Holes::Refused).AsSpan();
    // Made in the board's arena and not on the stack, so that it is still there while the strike
    // plays out after this function has returned.
    Ability& hammer = *board.Arena().Make<game::CustomHitOneTileAbility>(false, HitType::ABILITY);
    if (!board.CanUseAbility(hammer, target)) throw WrongCommand("there is nothing to strike");
    board.UseAbility(hammer, target);
}

void UseBooster(game::CustomPlayGameController& board, Words words) {
    if (words.size() > 1 && words[1] == "hammer") return UseHammer(board, words);
    if (words.size() < 3 || (words[1] != "start" && words[1] != "picnic"))
        throw WrongCommand("expected: booster start|picnic KIND... or booster hammer X Y");
    std::vector<game::BoosterIndex> boosters;
    // All names are looked up before the first booster is added, so one wrong name leaves the
    // board without any of them.
    std::ranges::transform(words.subspan(2), std::back_inserter(boosters), BoosterNamed);
    for (const game::BoosterIndex booster : boosters)
        words[1] == "start" ? board.AddStartBooster(booster) : board.AddPicnicBasketBooster(booster);
    // As at the start of a level.
    board.PushState(GameStateIndex::AFTER_PLAY, AfterPlayParam{.timePaused = true});
}

}  // namespace tools
