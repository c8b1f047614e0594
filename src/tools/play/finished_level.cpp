/*
 * Judges a level's opening state before it is saved or built, and draws two text pictures by which
 * levels can be compared. The small checks read the controller through a const reference and
 * append errors or warnings to one shared result, which CheckLayout passes from one to the next.
 * CheckFinishedLevel runs the layout checks first and goes on to trial plays only if they found no
 * error. The pictures stand apart from the checks: they turn the tiles into strings that are equal
 * for boards that count as alike, and empty for boards too plain to compare.
 */
#include "tools/play/finished_level.h"

#include "board/level/model/normal_piece_global_setting.h"
#include "board/level/model/spawn_piece_global_setting.h"
#include "board/model/controller/game_controller.h"
#include "board/model/grid/drop_ends.h"
#include "board/model/grid/normal_piece.h"
#include "board/model/rules/mission.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/collectors/custom_direction_clear_blocker_piece.h"
#include "tools/play/trial_plays.h"

#include <algorithm>
#include <map>
#include <set>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace tools {

using namespace board;

namespace {

// What a phone shows, though it draws a high board smaller.
constexpr int mostColumns = 9, mostRows = 14;
// Bombs that set each other off go on for as long as new ones come.
constexpr int mostSpawnsInTurn = 20;

// The tiles of a way on which pieces fall round and round; none when every way ends.
std::vector<const Tile*> FindDropRing(const GameController& level) {
    // Tiles from which every way ends are struck off, until only those that lead into a ring are left.
    std::vector<bool> ends(level.Tiles().size());
    const auto goesOn = [&](const Tile* tile) { return !ends[static_cast<size_t>(tile->Index())]; };
    // Each pass strikes the tiles whose targets are all struck; a tile without targets goes in the
    // first pass. A strike may leave the tile before it without a way on, so it asks for another
    // pass, and a pass without strikes is the last. If A leads to B, B to C and C nowhere, then C
    // goes, then B, then A, and nothing is left.
    for (bool isShrinking = true; std::exchange(isShrinking, false);) {
        for (const Tile* tile : level.Tiles()) {
            if (!goesOn(tile) || std::ranges::any_of(tile->DropDirectionTiles(), goesOn)) continue;
            ends[static_cast<size_t>(tile->Index())] = isShrinking = true;
        }
    }
    const auto first = std::ranges::find_if(level.Tiles(), goesOn);
    if (first == level.Tiles().end()) return {};
    std::vector<const Tile*> way;
    const Tile* tile = *first;
    // A tile that is left has at least one target that is left too, or it would have been struck,
    // so find_if cannot fail here. As the board is finite, the walk must come back to a tile it
    // has been on, and there it stops.
    for (; !std::ranges::count(way, tile); tile = *std::ranges::find_if(tile->DropDirectionTiles(), goesOn))
        way.push_back(tile);
    // The walk may have begun on tiles that only lead into the ring. After A, B, C and B again,
    // way holds A, B, C and tile is B, so A is cut off and B, C are returned.
    way.erase(way.begin(), std::ranges::find(way, tile));
    return way;
}

// What waits for cubes of one colour, and for how many.
struct WantedCubes {
    // Worded for the message already: a goal by its label, a piece by its place.
    std::string by;
    ColorIndex color;
    // What the goal has left to collect, or the durability of the piece.
    int count;
};

std::string Place(std::string_view what, const Tile& tile) {
    return fmt::format("the {} at ({},{})", what, tile.X(), tile.Y());
}

// One colour may be listed several times, once for each goal or piece that wants it.
std::vector<WantedCubes> FindWantedCubes(const GameController& level) {
    std::vector<WantedCubes> wanted;
    for (const Mission* goal : level.Missions()) {
        const Entity* const counted = goal ? goal->MissionEntity() : nullptr;
        // A slot may hold no goal, and a goal may count no entity; both are passed over.
        if (counted && counted->Index() == EntityIndex::NORMAL_PIECE)
            wanted.push_back({fmt::format("the goal \"{}\"", GoalLabel(level, *goal)), counted->GetColor(),
                              goal->GetRemainCount(level)});
    }
    for (const Tile* tile : level.Tiles()) {
        const auto* const jam = tile->GetEntity<game::CustomCollectColorLock>();
        // Tiles of a jam without OnJam() add nothing here. A group in which no tile has it is
        // reported by CheckCollectors.
        if (jam && jam->OnJam()) wanted.push_back({Place("jam", *tile), jam->Color(), jam->Durability()});
        const auto* const arrow = tile->GetEntity<game::CustomDirectionClearBlockerPiece>();
        if (arrow && tile->IsRootInRect(*arrow))
            wanted.push_back({Place("direction block", *tile), arrow->Color(), arrow->Durability()});
    }
    return wanted;
}

// A colour is an index into the names: with six names 5 passes and 6 is an error. Negative values
// lie below the bound and are not reported.
void CheckColorsOnBoard(const GameController& level, LevelVerifyResult& result) {
    const std::vector<std::string>& known = level.Initializer().ColorNames();
    for (const Tile* tile : level.Tiles()) {
        for (const Entity* entity : tile->Entities()) {
            const int color = entity->GetColor().Value();
            if (color >= std::ssize(known))
                result.AddError(fmt::format("{} has the colour {}, and the game has 0 to {}",
                                            Place("piece", *tile), color, known.size() - 1));
        }
    }
}

// What the board holds may do for those who want few.
void CheckColors(const GameController& level, LevelVerifyResult& result) {
    const auto* const setting =
        level.GetGlobalSetting<NormalPieceGlobalSetting>(GlobalSettingIndex::NORMAL_PIECE);
    // Without this setting there are no priorities to judge by.
    if (!setting) return;
    // Grouped by colour, so that each colour gives one error that names everything that wants it.
    std::map<size_t, std::vector<std::string>> missing;
    for (const auto& [by, color, count] : FindWantedCubes(level)) {
        // A negative colour turns into a huge number here, so the bounds check that follows skips
        // it as it does colours beyond the table.
        const auto place = static_cast<size_t>(color.Value());
        if (place >= setting->Probabilities().size() || setting->Probabilities()[place] > 0) continue;
        const auto isOfColor = [&](const Tile* tile) {
            return tile->Piece() && tile->Piece()->Index() == EntityIndex::NORMAL_PIECE &&
                   tile->Piece()->GetColor() == color;
        };
        // Cubes that lie on the board already will do, even if no more fall: for a count of 5,
        // five cubes pass and four are an error. Each entry is compared by itself, not added to
        // others of its colour.
        if (std::ranges::count_if(level.Tiles(), isOfColor) < count)
            missing[place].push_back(fmt::format("{} ({})", by, count));
    }
    for (const auto& [place, wantedBy] : missing) {
        result.AddError(fmt::format("{} cubes never fall, but are wanted by {}: give the colour a priority",
                                    level.Initializer().ColorNames()[place], fmt::join(wantedBy, ", ")));
    }
}

// Both are painted without a count, and nothing else opens them.
void CheckCollectors(const GameController& level, LevelVerifyResult& result) {
    // Takes in every group, open ones too, because an open tile may come later in the loop than a
    // closed one. try_emplace keeps the first tile found, and that is the one the message names.
    std::map<int, const Tile*> closedJams;
    std::set<int> openGroups;
    for (const Tile* tile : level.Tiles()) {
        if (const auto* const jam = tile->GetEntity<game::CustomCollectColorLock>()) {
            closedJams.try_emplace(jam->Group(), tile);
            if (jam->OnJam()) openGroups.insert(jam->Group());
        }
        const auto* const arrow = tile->GetEntity<game::CustomDirectionClearBlockerPiece>();
        if (arrow && tile->IsRootInRect(*arrow) && arrow->Durability() < 1)
            result.AddError(Place("direction block", *tile) + " never fires: give it a count (D + wheel)");
    }
    for (const auto& [group, tile] : closedJams) {
        if (openGroups.contains(group)) continue;
        result.AddError(fmt::format("{} never opens: give one tile of its group {} a count (K + wheel)",
                                    Place("jam", *tile), group));
    }
}

void CheckJars(const GameController& level, LevelVerifyResult& result) {
    for (const Tile* tile : level.Tiles()) {
        const auto* const jar = tile->GetEntity<HitMissionBlockerPiece>();
        // Reads through jar, so it may run only when there is one; the condition below tests jar
        // first for that reason.
        const auto counts = [&](const Mission* goal) { return goal && goal->IsValid(tile, *jar); };
        if (jar && std::ranges::none_of(level.Missions(), counts))
            result.AddWarning(Place("cookie jar", *tile) + " stays for ever: no goal counts its cookies");
    }
}

// A cake is collected where falling ends, whatever mark the player sees there.
void CheckExits(const GameController& level, LevelVerifyResult& result) {
    const auto isForCakes = [](const Mission* goal) {
        return goal && goal->MissionEntity() && goal->MissionEntity()->Index() == EntityIndex::TREASURE_PIECE;
    };
    // The goals decide whether cakes matter, not the cakes that lie on the board.
    const bool hasCakes = std::ranges::any_of(level.Missions(), isForCakes);
    const std::vector<int> exits = FindDropEndTiles(level.Tiles());
    std::string unmarked;
    for (const Tile* tile : level.Tiles()) {
        const bool isMarked = tile->HasEntity(EntityIndex::TREASURE_GOAL);
        const bool isExit = std::ranges::count(exits, tile->Index()) > 0;
        // A mark where nothing is collected misleads the player, so it is an error with or without
        // a goal for cakes. An end without a mark matters only with such a goal, and all of these
        // share one warning.
        if (isMarked && !isExit)
            result.AddError(Place("exit", *tile) + " collects no cake: falling does not end there");
        if (!isMarked && isExit && hasCakes) unmarked += fmt::format(" ({},{})", tile->X(), tile->Y());
    }
    if (!unmarked.empty()) result.AddWarning("cakes are collected without an exit to be seen:" + unmarked);
}

void CheckGoals(const GameController& level, LevelVerifyResult& result) {
    const auto isToDo = [&](const Mission* mission) { return mission && mission->GetRemainCount(level) > 0; };
    // none_of is true for an empty list, so a level without goals, or with empty slots alone, ends
    // here too. Returning at once spares the designer a further warning for each goal that begins
    // at 0.
    if (std::ranges::none_of(level.Missions(), isToDo))
        return result.AddError("won before the first move: no goal has a number above 0");
    for (Mission* goal : level.Missions()) {
        if (!goal || isToDo(goal)) continue;
        // The cast gives null for a parameter of another type. Only a goal whose number is typed
        // in, not reckoned from the board, gets the advice to give it a number; for all others a
        // piece has to be put on the board.
        const auto* const typed = dynamic_cast<const GoalParameter*>(goal->GetParameter());
        result.AddWarning(fmt::format("the goal \"{}\" begins at 0, and looks done: {}",
                                      GoalLabel(level, *goal),
                                      typed && !typed->AutoCalculated() ? "give it a number, or tick \"Auto\""
                                                                        : "put one on the board"));
    }
}

void CheckSize(const GameController& level, LevelVerifyResult& result) {
    // The first element sets the type of the list, and the second is converted to it. Each side is
    // checked by itself, so a board of 10 by 15 gets two errors, and one of 9 by 14 none.
    for (const auto& [count, most, what] :
         {std::tuple(level.Width(), mostColumns, "columns"), {level.Height(), mostRows, "rows"}}) {
        if (count > most)
            result.AddError(fmt::format("the board has {} {}, and the screen shows {}", count, what, most));
    }
}

void CheckSpawns(const GameController& level, LevelVerifyResult& result) {
    for (GlobalSetting* setting : level.GlobalSettings()) {
        auto* const spawning = dynamic_cast<SpawnPieceGlobalSetting*>(setting);
        if (!spawning || !spawning->CreatorEntity()) continue;
        const auto& condition = static_cast<const SpawnConditionParameter&>(*spawning->GetParameter());
        // The larger number is the one held against the limit: a minCount of 3 with a
        // spawnCountPerTurn of 25 gives 25 and is refused, while 20 still passes.
        const int count = std::max(condition.minCount, condition.spawnCountPerTurn);
        if (count <= mostSpawnsInTurn) continue;
        result.AddError(fmt::format("{}: {} may fall in one turn, allow {} at most",
                                    spawning->CreatorEntity()->ToString(), count, mostSpawnsInTurn));
    }
}

}  // namespace

LevelVerifyResult CheckLayout(const GameController& level) {
    // Whatever is reckoned from the moves would be blamed in their place.
    if (level.AllowedMove() < 1) return {{}, {"the level has no moves"}};
    // The checks below add to this result, so the verifier's own messages come first and the
    // others follow in the order of the calls.
    LevelVerifyResult result = LevelVerifyUtility::CheckLevel(level);
    CheckGoals(level, result);
    CheckSize(level, result);
    CheckSpawns(level, result);
    // The tiles come in the order in which pieces pass them, so the message can be followed round
    // the board.
    std::string ring;
    for (const Tile* tile : FindDropRing(level))
        ring += fmt::format(" ({},{})", tile->X(), tile->Y());
    if (!ring.empty()) result.AddError("pieces fall in a ring:" + ring);
    CheckColorsOnBoard(level, result);
    CheckColors(level, result);
    CheckCollectors(level, result);
    CheckJars(level, result);
    CheckExits(level, result);
    return result;
}

LevelVerifyResult CheckFinishedLevel(GameController& level) {
    LevelVerifyResult result = CheckLayout(level);
    // What is known to be wrong explains more than a play that it spoils.
    if (!result.errorMessages.empty()) return result;
    // The trial plays run on boards loaded from a saved copy, so the level itself is not played.
    const LevelVerifyResult played = TryToWin(level);
    std::ranges::copy(played.warningMessages, std::back_inserter(result.warningMessages));
    // Overwriting loses nothing, since the return above has made sure that there were no errors.
    // Warnings may be there already, and so are appended instead.
    result.errorMessages = played.errorMessages;
    return result;
}

std::string LayoutPicture(const GameController& level) {
    std::string picture;
    bool hasOnlyCubes = true;
    for (const Tile* tile : level.Tiles()) {
        // Relies on the tiles coming row by row, each row from X 0 on.
        if (tile->X() == 0) picture += '\n';
        // all_of is true for a tile that holds nothing, so an empty visible tile is drawn like one
        // with a cube. A hidden tile, a cube and a blocker in a row give " .#".
        const bool isCube = std::ranges::all_of(tile->Entities(), [](const Entity* entity) {
            return entity->Index() == EntityIndex::NORMAL_PIECE;
        });
        picture += !tile->Visible() ? ' ' : isCube ? '.' : '#';
        hasOnlyCubes &= isCube || !tile->Visible();
    }
    return hasOnlyCubes ? "" : picture;
}

std::string FlowPicture(const GameController& level) {
    const auto draw = [&level](bool isMirrored) {
        std::string picture;
        for (const Tile* tile : level.Tiles()) {
            if (tile->X() == 0) picture += '\n';
            // Characters are still written from left to right, but taken from the other side: on a
            // board 9 wide, column 0 shows column 8.
            const int column = isMirrored ? level.Width() - 1 - tile->X() : tile->X();
            const Tile& shown = *level.GetTile(column, tile->Y());
            // Only the first direction of a tile is drawn. It has to be 0 to 7 to fit into one
            // digit.
            const int direction = static_cast<int>(*shown.DropDirections().begin());
            // Swaps left and right: 2 becomes 6 and 6 becomes 2, while 4 stays. The remainder
            // turns the 8 that comes of 0 back into 0.
            const int mirrored = (8 - direction) % 8;
            picture += !shown.Visible() ? ' ' : static_cast<char>('0' + (isMirrored ? mirrored : direction));
        }
        return picture;
    };
    const std::string picture = draw(false);
    // 0 is its own mirror image, so testing one of the two pictures is enough.
    const bool isAllFalling = picture.find_first_not_of("\n 0") == std::string::npos;
    // The smaller string stands for both, so a board and its mirror image give the same picture. A
    // row "02" mirrors to "60" and a row "60" to "02"; either way "02" is returned.
    return isAllFalling ? "" : std::min(picture, draw(true));
}

}  // namespace tools
