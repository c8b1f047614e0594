#include "tools/play/board_session.h"

#include "board/entities/special_pieces.h"
#include "board/level/convert/level_limits.h"
#include "engine/core/parse_number.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

namespace tools {

using namespace board;
using Json = nlohmann::ordered_json;

const char* const BoardSession::commands =
    "  tap X Y                        taps a cell; (0, 0) is the lower left one\n"
    "  put X Y KIND [COLOUR] [h|v]    places an entity: a number or name such as LINE_PIECE;\n"
    "                                 red, yellow, green, blue, purple, orange or none\n"
    "  moves N                        sets the moves that are left\n"
    "  continue N                     goes on after a loss with N more moves\n"
    "  show                           tells how the board stands\n";

namespace {

// What the tester typed cannot be done. Ends up as the answer.
struct WrongCommand : std::runtime_error {
    using runtime_error::runtime_error;
};

constexpr std::array<std::string_view, 6> colorNames{"red", "yellow", "green", "blue", "purple", "orange"};

std::vector<std::string_view> SplitWords(std::string_view line) {
    constexpr std::string_view blanks = " \t\r";
    std::vector<std::string_view> words;
    while (true) {
        const size_t start = line.find_first_not_of(blanks);
        if (start == std::string_view::npos) return words;
        line.remove_prefix(start);
        const size_t length = std::min(line.find_first_of(blanks), line.size());
        words.push_back(line.substr(0, length));
        line.remove_prefix(length);
    }
}

int Number(std::string_view word) {
    if (const std::optional<int> number = engine::ParseNumber(word)) return *number;
    throw WrongCommand(fmt::format("'{}' is no whole number", word));
}

int MoveCount(std::string_view word) {
    const int moves = Number(word);
    if (moves >= 1 && moves <= maxAllowedMove) return moves;
    throw WrongCommand(fmt::format("moves go from 1 to {}", maxAllowedMove));
}

void ExpectWords(std::span<const std::string_view> words, size_t least, size_t most, const char* form) {
    if (words.size() < least || words.size() > most) throw WrongCommand(fmt::format("expected: {}", form));
}

EntityIndex Kind(std::string_view word, const IGameInitializer& game) {
    const std::optional<int> number = engine::ParseNumber(word);
    const EntityIndex kind = number ? static_cast<EntityIndex>(*number) : FindEntityIndex(word);
    if (game.EntityTemplates().contains(kind)) return kind;
    throw WrongCommand(fmt::format("the game has no entity '{}'", word));
}

bool IsLineDirection(std::string_view word) {
    return word == "h" || word == "v";
}

// Sets what the word says: a colour or a direction.
void Refine(Entity& entity, std::string_view word) {
    if (IsLineDirection(word)) {
        LinePiece* const line = entity.As<LinePiece>();
        if (!line) throw WrongCommand(fmt::format("{} has no direction", Name(entity.Index())));
        line->SetLineDirection(word == "h" ? LineDirection::HORIZONTAL : LineDirection::VERTICAL);
        return;
    }
    const auto name = std::ranges::find(colorNames, word);
    if (name == colorNames.end() && word != "none")
        throw WrongCommand(fmt::format("'{}' is neither a colour nor h or v", word));
    IColor* const colored = entity.As<IColor>();
    if (!colored && word == "none") return;
    if (!colored) throw WrongCommand(fmt::format("{} has no colour", Name(entity.Index())));
    colored->SetColor(word == "none" ? ColorIndex::NO_COLOR
                                     : ColorIndex(static_cast<int>(name - colorNames.begin())));
}

std::string Symbol(const Entity& entity) {
    const int color = entity.GetColor().Value();
    const bool isNamed = color >= 0 && color < static_cast<int>(colorNames.size());
    const std::string letter = isNamed ? std::string(1, colorNames[static_cast<size_t>(color)][0]) : "";
    switch (entity.Index()) {
        case EntityIndex::NORMAL_PIECE:
            if (isNamed) return letter;
            break;
        case EntityIndex::LINE_PIECE:
            return entity.As<LinePiece>()->LineDirection() == LineDirection::VERTICAL ? "line-v" : "line-h";
        case EntityIndex::BOMB_PIECE:
            return "bomb";
        case EntityIndex::FLY_AWAY_PIECE:
            return "fly";
        case EntityIndex::RAINBOW_PIECE:
            return isNamed ? "rainbow-" + letter : "rainbow";
        default:
            break;
    }
    return fmt::to_string(static_cast<int>(entity.Index()));
}

std::string Symbol(const Tile& tile) {
    if (!tile.Visible()) return "#";
    if (tile.Entities().empty()) return ".";
    std::vector<std::string> symbols;
    for (const Entity* entity : tile.Entities())
        symbols.push_back(Symbol(*entity));
    return fmt::format("{}", fmt::join(symbols, "+"));
}

}  // namespace

BoardSession::BoardSession(std::unique_ptr<LevelPlay> newPlay) : play(std::move(newPlay)) {
    play->headless.Start();
}

std::string BoardSession::Answer(std::string_view command) {
    try {
        Run(SplitWords(command));
        return Describe();
    } catch (const WrongCommand& wrong) {
        return Json{{"error", wrong.what()}}.dump(-1, ' ', false, Json::error_handler_t::replace);
    }
}

void BoardSession::Run(Words words) {
    const std::string_view name = words.empty() ? "" : words.front();
    if (name == "tap") return Tap(words);
    if (name == "put") return Put(words);
    if (name == "moves") return SetMoves(words);
    if (name == "continue") return Continue(words);
    if (name != "show") throw WrongCommand("expected tap, put, moves, continue or show");
    ExpectWords(words, 1, 1, "show");
}

void BoardSession::Tap(Words words) {
    ExpectWords(words, 3, 3, "tap X Y");
    Tile& tile = Cell(words[1], words[2]);
    if (play->headless.HasEnded()) throw WrongCommand("the game is over");
    play->board.HandleUserInput(tile.AsSpan());
    Settle();
}

void BoardSession::Put(Words words) {
    const bool isSaidTwice = words.size() == 6 && IsLineDirection(words[4]) == IsLineDirection(words[5]);
    ExpectWords(words, 4, isSaidTwice ? 5 : 6, "put X Y KIND [COLOUR] [h|v]");
    Tile& tile = Cell(words[1], words[2]);
    // Nothing may be drawn before the command has proved right.
    Entity& entity = *play->board.GameController::CreateEntity(Kind(words[3], play->board.Initializer()));
    for (const std::string_view word : words.subspan(4))
        Refine(entity, word);
    entity.OnCreateInGame(play->board);
    // What makes room was not destroyed by the player.
    tile.DestroyEntityForce(entity.Layer(), Ignore::Mission);
    if (entity.Answers(Rule::IsExcludePiece)) tile.DestroyEntityForce(Layer::PIECE, Ignore::Mission);
    entity.Apply(play->board, &tile);
    play->board.FindColorGroups();
    Settle();
}

void BoardSession::SetMoves(Words words) {
    ExpectWords(words, 2, 2, "moves N");
    const int moves = MoveCount(words[1]);
    if (play->headless.HasEnded()) throw WrongCommand("the game is over");
    play->board.SetAllowedMove(moves);
}

void BoardSession::Continue(Words words) {
    ExpectWords(words, 2, 2, "continue N");
    const int moves = MoveCount(words[1]);
    if (!play->headless.HasLost()) throw WrongCommand("only a lost game goes on");
    play->board.ContinueGame(moves);
    Settle();
}

Tile& BoardSession::Cell(std::string_view x, std::string_view y) const {
    Tile* const tile = play->board.GetTile(Number(x), Number(y));
    if (!tile || !tile->Visible()) throw WrongCommand(fmt::format("there is no cell at {} {}", x, y));
    return *tile;
}

void BoardSession::Settle() {
    if (!play->headless.Settle()) throw WrongCommand("the board does not come to rest");
}

std::string BoardSession::Describe() const {
    const game::CustomPlayGameController& board = play->board;
    Json missions = Json::array();
    for (const Mission* mission : board.Missions()) {
        if (!mission) continue;
        const Entity* const counted = mission->MissionEntity();
        missions.push_back({{"kind", counted ? static_cast<int>(counted->Index()) : 0},
                            {"left", std::max(mission->GetRemainCount(board), 0)}});
    }
    Json rows = Json::array();
    for (int y = board.Height() - 1; y >= 0; --y) {
        std::vector<std::string> cells;
        for (int x = 0; x < board.Width(); ++x)
            cells.push_back(Symbol(*board.GetTile(x, y)));
        rows.push_back(fmt::format("{}", fmt::join(cells, " ")));
    }
    return Json{{"state", Name(board.GetCurrentStateIndex())},
                {"moves", board.AllowedMove()},
                {"score", board.Score()},
                {"missions", std::move(missions)},
                {"rows", std::move(rows)},
                {"events", {{"shuffles", board.ShuffleCount()}}}}
        .dump();
}

}  // namespace tools
