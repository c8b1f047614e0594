/*
 * Leads a headless game by typed lines and answers each with JSON. Answer splits the line; "cell"
 * and "hints" only look at the board, while everything else goes through Run and is answered with
 * the state of the whole board. Moves, boosters and edits end in Settle, so that the answer shows
 * a board at rest. Edits are tried on a clone before they reach the real board. A WrongCommand
 * thrown anywhere on the way becomes the error answer.
 */
#include "tools/play/board_session.h"

#include "board/level/convert/level_limits.h"
#include "board/model/rules/interaction_strategy.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "tools/play/board_edits.h"
#include "tools/play/booster_command.h"
#include "tools/play/entity_words.h"

#include <algorithm>
#include <vector>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

namespace tools {

using namespace board;
using Json = nlohmann::ordered_json;

// The names here, the branches in Answer and Run and the list in Run's error message are kept in
// step by hand.
const char* const BoardSession::commands =
    "  tap X Y                        taps a cell; (0, 0) is the lower left one\n"
    "  swap X1 Y1 X2 Y2               drags a piece to its neighbour, in a game of swaps\n"
    "  hints                          lists the possible moves with their priorities\n"
    "  put X Y KIND [FIELD=VALUE ...] places an entity: a number or name such as LINE_PIECE\n"
    "  drag KIND X Y X Y ... [FIELD=VALUE ...]\n"
    "                                 lays a road, belt or roll-up along these corners\n"
    "  goal KIND N [destroy|hit|fill|eliminate] [FIELD=VALUE ...]\n"
    "                                 sets a mission; the first one takes the place of the level's\n"
    "  goal LABEL [N]                 the same by its label in the editor; without N, all on the board\n"
    "  cell X Y                       tells what stands there, with its fields\n"
    "  booster start|picnic KIND...   brings boosters along: line, bomb, rainbow or fly\n"
    "  booster hammer X Y             strikes a cell, which costs no move\n"
    "  moves N                        sets the moves that are left\n"
    "  continue N                     goes on after a loss with N more moves\n"
    "  show                           tells how the board stands\n"
    "A field is any that `cell` tells, or color, type, size (2x2), direction, target, count, group,\n"
    "colors, or a creator's options (their places in its list, from 1). A type is a number, or macaron,\n"
    "lemonade, bisquit, coffee, toast, fridge, cookiejar or test34.\n"
    "Values are numbers, true and false, red, yellow, green, blue, purple, orange, none, random, all,\n"
    "up, down, left, right, h and v, or lists with commas. A colour, h or v may stand alone.\n";

namespace {

int MoveCount(std::string_view word) {
    const int moves = Number(word);
    if (moves >= 1 && moves <= maxAllowedMove) return moves;
    throw WrongCommand(fmt::format("moves go from 1 to {}", maxAllowedMove));
}

// A hole is "#", an empty cell "." and several entities are joined by "+" in the tile's own order.
// No symbol contains a blank, so a row can be split at its blanks into columns again.
std::string TileSymbol(const Tile& tile) {
    if (!tile.Visible()) return "#";
    if (tile.Entities().empty()) return ".";
    std::vector<std::string> symbols;
    for (const Entity* entity : tile.Entities())
        symbols.push_back(Symbol(*entity));
    return fmt::format("{}", fmt::join(symbols, "+"));
}

}  // namespace

BoardSession::BoardSession(std::unique_ptr<LevelPlay> newPlay) : play(std::move(newPlay)) {
    // Subscribed before Start, so that shuffles during the start are counted too. The counter is
    // declared before play in the class and is therefore destroyed after the board that reports to
    // it.
    play->board.SubjectManager().SubscribeSubjects(shuffles);
    play->headless.Start();
}

std::string BoardSession::Answer(std::string_view command) {
    try {
        const std::vector<std::string_view> words = SplitWords(command);
        if (!words.empty() && words.front() == "cell") return DescribeCell(words);
        if (!words.empty() && words.front() == "hints") return DescribeHints(words);
        Run(words);
        return Describe();
    } catch (const WrongCommand& wrong) {
        // The message may quote what was typed, and that need not be valid UTF-8. By default dump
        // would throw on it; this way bad bytes are replaced and the tester still gets an answer.
        return Json{{"error", wrong.what()}}.dump(-1, ' ', false, Json::error_handler_t::replace);
    }
}

void BoardSession::Run(Words words) {
    // An empty line gets an empty name, which matches no command and ends in the error below.
    const std::string_view name = words.empty() ? "" : words.front();
    if (name == "tap") return Tap(words);
    if (name == "swap") return Swap(words);
    if (name == "put") return Edit([&](PlayGameController& board) { BoardEdits::Put(board, words); });
    if (name == "drag") return Edit([&](PlayGameController& board) { BoardEdits::Drag(board, words); });
    if (name == "goal") return SetGoal(words);
    if (name == "booster") return Booster(words);
    if (name == "moves") return SetMoves(words);
    if (name == "continue") return Continue(words);
    if (name != "show")
        throw WrongCommand(
            "expected tap, put, drag, goal, cell, swap, hints, booster, moves, continue or show");
    // Nothing more to do for "show", since Answer describes the board after every command that Run
    // carries out.
    ExpectWords(words, 1, 1, "show");
}

void BoardSession::Tap(Words words) {
    ExpectWords(words, 3, 3, "tap X Y");
    Touch(BoardEdits::Cell(play->board, words[1], words[2], Holes::Refused).AsSpan());
}

void BoardSession::Swap(Words words) {
    ExpectWords(words, 5, 5, "swap X1 Y1 X2 Y2");
    // Checked before the cells, so that other games refuse a swap whatever its numbers are.
    if (play->board.Initializer().GameType() != GameType::Match3)
        throw WrongCommand("these rules have no swaps");
    // The array is a temporary that lives until Touch returns, which is as long as the span on it
    // is used.
    Touch(std::array{&BoardEdits::Cell(play->board, words[1], words[2], Holes::Refused),
                     &BoardEdits::Cell(play->board, words[3], words[4], Holes::Refused)});
}

// The common end of taps and swaps: one tile is a tap, two are a swap. An ended game is refused
// before any input reaches the board.
void BoardSession::Touch(std::span<Tile* const> tiles) {
    if (play->headless.HasEnded()) throw WrongCommand("the game is over");
    play->board.HandleUserInput(tiles);
    Settle();
}

void BoardSession::Booster(Words words) {
    // Boosters belong to the custom controller alone, so a board of any other type is refused
    // here.
    auto* const board = dynamic_cast<game::CustomPlayGameController*>(&play->board);
    if (!board) throw WrongCommand("these rules have no boosters");
    if (play->headless.HasEnded()) throw WrongCommand("the game is over");
    UseBooster(*board, words);
    Settle();
}

// Sets the counter without letting the game run, unlike the other commands that change the board.
void BoardSession::SetMoves(Words words) {
    ExpectWords(words, 2, 2, "moves N");
    const int moves = MoveCount(words[1]);
    if (play->headless.HasEnded()) throw WrongCommand("the game is over");
    play->board.SetAllowedMove(moves);
}

void BoardSession::Continue(Words words) {
    ExpectWords(words, 2, 2, "continue N");
    const int moves = MoveCount(words[1]);
    // Asks for a loss and not just for an end, so a won game is refused as well as a running one.
    if (!play->headless.HasLost()) throw WrongCommand("only a lost game goes on");
    play->board.ContinueGame(moves);
    Settle();
}

void BoardSession::SetGoal(Words words) {
    // The first goal typed clears the level's own, and later ones are added to it. The choice is
    // made once, so that the clone and the real board are treated alike.
    const OtherGoals others = hasOwnGoal ? OtherGoals::Stay : OtherGoals::Go;
    Edit([&](PlayGameController& board) { BoardEdits::SetGoal(board, words, others); });
    // Set only after the edit has gone through. If the first goal is refused, the next one still
    // takes the place of the level's goals.
    hasOwnGoal = true;
}

// Some edits turn out to be wrong only when they are half done, so a copy goes first.
void BoardSession::Edit(const std::function<void(PlayGameController&)>& edit) {
    try {
        // The clone lasts only for this statement. The edit runs twice and must therefore find its
        // tiles and entities anew from the board it is given, and keep none from the trial.
        edit(*play->board.Clone());
    } catch (const std::exception& refusal) {
        throw WrongCommand(refusal.what());
    }
    edit(play->board);
    Settle();
}

void BoardSession::Settle() {
    // A false result means that the board never came to rest; the tester then gets this error in
    // place of a description.
    if (!play->headless.Settle()) throw WrongCommand("the board does not come to rest");
}

std::string BoardSession::Describe() const {
    const PlayGameController& board = play->board;
    Json missions = Json::array();
    for (const Mission* mission : board.Missions()) {
        // Free mission slots are null and are left out of the answer.
        if (!mission) continue;
        const Entity* const counted = mission->MissionEntity();
        // A mission without an entity is told as kind 0, and a goal that was exceeded as 0 left,
        // not as a negative number.
        missions.push_back({{"kind", counted ? static_cast<int>(counted->Index()) : 0},
                            {"left", std::max(mission->GetRemainCount(board), 0)}});
    }
    Json rows = Json::array();
    // Rows go from top to bottom as on a screen, while y grows upwards. On a board 9 high the
    // first row is y = 8 and the last is y = 0.
    for (int y = board.Height() - 1; y >= 0; --y) {
        std::vector<std::string> cells;
        for (int x = 0; x < board.Width(); ++x)
            cells.push_back(TileSymbol(*board.GetTile(x, y)));
        rows.push_back(fmt::format("{}", fmt::join(cells, " ")));
    }
    // The keys keep this order, as Json is the ordered kind. The shuffles are counted from the
    // start of the session and not per command.
    return Json{{"state", Name(board.GetCurrentStateIndex())},
                {"moves", board.AllowedMove()},
                {"score", board.Score()},
                {"missions", std::move(missions)},
                {"rows", std::move(rows)},
                {"events", {{"shuffles", shuffles.count}}}}
        .dump();
}

std::string BoardSession::DescribeHints(Words words) const {
    ExpectWords(words, 1, 1, "hints");
    Json hints = Json::array();
    const auto add = [&](const InteractionPtr& offered) {
        // The hint is written as a command that can be typed back: two tiles at (1, 2) and (2, 2)
        // give "swap 1 2 2 2", a single one gives a tap.
        std::string command = offered->InputTiles().size() == 2 ? "swap" : "tap";
        for (const Tile* tile : offered->InputTiles())
            command += fmt::format(" {} {}", tile->X(), tile->Y());
        hints.push_back({{"command", command}, {"priority", offered->Priority()}});
        return true;
    };
    // Only moves within the camera's current part of the board are asked for.
    play->board.Initializer().InteractionStrategy().CreateInteractionInfos(
        play->board, play->board.CreateCurrentCameraBoardArea(), add);
    return Json{{"hints", std::move(hints)}}.dump();
}

std::string BoardSession::DescribeCell(Words words) const {
    ExpectWords(words, 3, 3, "cell X Y");
    // Holes are allowed, since looking changes nothing; "visible" then tells that the cell is one.
    const Tile& tile = BoardEdits::Cell(play->board, words[1], words[2], Holes::Allowed);
    const auto describe = [&](const auto& entities) {
        Json list = Json::array();
        for (const Entity* entity : entities)
            list.push_back(DescribeEntity(play->board, *entity));
        return list;
    };
    return Json{{"visible", tile.Visible()},
                {"entities", describe(tile.Entities())},
                {"hidden", describe(tile.HiddenEntities())}}
        .dump();
}

}  // namespace tools
