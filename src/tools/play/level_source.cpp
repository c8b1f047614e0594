/*
 * Turns a level file, a stored record or a pair of side lengths into a source from which any
 * number of separate plays can be made. Whatever it came from, the level is kept as a binary
 * record beside the game object of its rules. NewPlay builds a new controller each time and loads
 * that record into it, so no play changes the source or another play. The rules have to be set
 * before a board is built, because setting them creates the game that the board needs.
 */
#include "tools/play/level_source.h"

#include "board/level/binary/record_serialization_manager.h"
#include "board/level/convert/level_limits.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serialization_manager.h"
#include "board/setup/framework_game.h"
#include "board/swap/swap_game.h"
#include "engine/core/files.h"
#include "engine/core/parse_number.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/board/setup/custom_level_initializer.h"
#include "game/board/setup/custom_play_game_controller.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace tools {

using namespace foundation;

namespace {

// Only the controller of this game's own rules takes the level index; for the other rule sets it
// has no effect.
std::unique_ptr<board::PlayGameController> MakeController(std::shared_ptr<const board::IGameInitializer> game,
                                                          board::PlayGameController::Options options,
                                                          int levelIndex, RuleSet rules) {
    if (rules != RuleSet::Game) return std::make_unique<board::PlayGameController>(std::move(game), options);
    return std::make_unique<game::CustomPlayGameController>(std::move(game), options, levelIndex);
}

std::shared_ptr<const board::IGameInitializer> MakeGame(RuleSet rules) {
    using board::SwapOptions;
    switch (rules) {
        case RuleSet::Framework:
            return std::make_shared<const board::FrameworkGame>();
        case RuleSet::Swap:
            return std::make_shared<const board::SwapGame>();
        case RuleSet::SwapByJob:
            return std::make_shared<const board::SwapGame>(SwapOptions{.matcher = SwapOptions::Matcher::Job});
        // RuleSet::Game comes here.
        default:
            return std::make_shared<const game::CustomGameInitializer>();
    }
}

}  // namespace

// Members are built in the order of their declaration, so view exists before the controller gets
// its address, and is destroyed after it. The const pointer keeps a play from being moved, so that
// address stays valid.
LevelPlay::LevelPlay(std::shared_ptr<const board::IGameInitializer> game, int levelIndex, int seed,
                     RuleSet rules)
    : owned(MakeController(std::move(game), {.view = &view, .seed = seed}, levelIndex, rules)),
      board(*owned),
      headless(board) {}

// Sets both fields together, since NewPlay needs a controller and a game of the same rules.
void LevelSource::SetRules(RuleSet newRules) {
    rules = newRules;
    game = MakeGame(rules);
}

QorviResult<LevelSource> LevelSource::Read(const std::filesystem::path& file, RuleSet rules) {
    std::optional<std::string> content = engine::ReadFile(file);
    if (!content) return QorviResult<>::Failure(fmt::format("{} cannot be read", file.string()));

    LevelSource source;
    source.SetRules(rules);
    // "12.json" gives 12. A name that is no number, or a negative one, gives 0.
    source.number = std::max(engine::ParseNumber(file.stem().string()).value_or(0), 0);
    // Loaded only to find out whether the level is valid, and for text to convert it; the board is
    // dropped on return.
    board::StillBoard level(source.game);
    // Only the binary form holds zeros.
    const bool isText = content->find('\0') == std::string::npos;
    const QorviResult<> loaded = isText
                                     ? QorviResult<>(board::JsonSerializationManager::Load(level, *content))
                                     : board::RecordSerializationManager::Load(level, *content);
    if (loaded.HasError())
        return QorviResult<>::Failure(fmt::format("{}: {}", file.string(), loaded.message));
    // Text is saved anew in binary form, while a binary file keeps its bytes as they were read.
    // The content may be moved from only now, after loading.
    source.record = isText ? board::RecordSerializationManager::Save(level) : std::move(*content);
    return source;
}

// Loads nothing, so damage shows only when a play is made.
LevelSource LevelSource::OfRecord(std::string record, int number) {
    LevelSource source;
    source.SetRules(RuleSet::Game);
    source.record = std::move(record);
    source.number = number;
    return source;
}

QorviResult<LevelSource> LevelSource::Blank(int width, int height, RuleSet rules) {
    const auto isSide = [](int side) { return side >= 1 && side <= board::maxBoardSide; };
    if (!isSide(width) || !isSide(height)) {
        return QorviResult<>::Failure(fmt::format("a board has 1 to {} cells a side", board::maxBoardSide));
    }
    LevelSource source;
    source.SetRules(rules);
    board::StillBoard level(source.game);
    // The default level is this game's, whatever the rules; they decide only the game under the
    // board.
    game::CustomLevelInitializer().LoadDefaultLevel(level, width, height);
    source.record = board::RecordSerializationManager::Save(level);
    return source;
}

std::unique_ptr<LevelPlay> LevelSource::NewPlay(int seed, int timesLost) const {
    // Levels count from 1 but their index from 0: level 12 has index 11. A level without a number
    // gets index 0, as level 1 does.
    auto play = std::make_unique<LevelPlay>(game, std::max(number - 1, 0), seed, rules);
    play->board.CalculateDynamicDifficulty(timesLost, 0);
    const QorviResult<> loaded = board::RecordSerializationManager::Load(play->board, record);
    if (loaded.HasError()) throw std::runtime_error("the level is damaged: " + loaded.message);
    return play;
}

}  // namespace tools
