/*
 * Turns a level into one row of text cells and supplies the header that goes with it. ReadLevel
 * appends the cells strictly from left to right: numbers and author, settings, board size,
 * missions, and then one cell for each entry of entityColumns. Header lists its titles in the same
 * order, and nothing but this order ties a cell to its title. A change to one of the two therefore
 * needs the same change in the other, and moveColumn depends on it as well.
 */
#include "tools/editor/sheets/level_summary.h"

#include "board/entities/blockers/durable_blockers.h"
#include "board/entities/blockers/rect_blockers.h"
#include "board/level/model/global_settings.h"
#include "board/model/controller/creator.h"
#include "board/model/rules/mission.h"
#include "game/board/pieces/blockers/color_blockers.h"
#include "game/board/pieces/blockers/custom_mission_entity_spreader.h"
#include "game/board/pieces/blockers/custom_roll_up.h"
#include "game/board/pieces/blockers/custom_treasure_piece.h"
#include "game/board/pieces/blockers/group_blockers.h"
#include "game/board/pieces/blockers/rect_blockers.h"
#include "game/board/pieces/blockers/simple_blockers.h"
#include "game/board/pieces/collectors/custom_collect_color_lock.h"
#include "game/board/pieces/collectors/custom_collect_color_piece.h"
#include "game/board/pieces/locks/custom_normal_shade.h"
#include "game/board/pieces/locks/locks.h"
#include "tools/editor/sheets/count_readers.h"

namespace tools::LevelSummary {
namespace {

using namespace board;
using namespace game;
using foundation::CsvRow;

constexpr int levelsInEpisode = 20;

// One column of the entity part: its title, the function that fills its cell, and what that
// function should count. Where isDropped is null, creators have no influence on the cell.
struct EntityColumn {
    const char* header;
    // A plain function pointer keeps the table constexpr. The static Read functions of the count
    // readers fit it.
    void (*read)(CsvRow&, const GameController&, int displayType);
    int displayType = anyDisplayType;
    // A kind that creators drop shows as present even when none stands on the board.
    bool (*isDropped)(const Entity&) = nullptr;
};

// Holds for kinds derived from T as well, just as EntityOfKind does when it counts the board.
template <typename T>
bool IsA(const Entity& entity) {
    return dynamic_cast<const T*>(&entity) != nullptr;
}

// One kind selects the reader that heeds the display type and counts a large entity once, at its
// root tile. Two kinds select the reader that counts the tiles holding either, and that one
// ignores the display type.
template <typename... Kinds>
constexpr auto count = CustomCountReader<Kinds...>::Read;

// The order here is the order of the columns, in the header and in the rows alike. One class can
// fill several columns by display type: CustomMovableBlockerPiece has four, for the types 0 to 3.
constexpr EntityColumn entityColumns[]{
    {"마카롱", count<CustomMovableBlockerPiece>, 0, IsA<CustomMovableBlockerPiece>},
    {"와플", count<FixedBlockerPiece>},
    {"버블", count<CustomNormalShade>},
    {"머핀", count<CustomSpinHitPiece>},
    {"젤라또", count<CustomPassableBlockerLock, CustomDestroyWithPassableBlockerLockPiece>},
    {"케이크", count<CustomTreasurePiece, CustomDestroyWithSpreadTreasurePiece>, anyDisplayType,
     IsA<CustomTreasurePiece>},
    {"쿠키병", count<CustomHitMissionBlockerPiece>},
    {"케이지", count<CustomBlockerLock>},
    {"레모네이드", count<CustomMovableBlockerPiece>, 1, IsA<CustomMovableBlockerPiece>},
    {"컬러 마카롱", count<CustomMovableColorBlockerPiece>, anyDisplayType,
     IsA<CustomMovableColorBlockerPiece>},
    {"초콜릿 토끼", count<CustomMovableSpecialBlockerPiece>, anyDisplayType,
     IsA<CustomMovableSpecialBlockerPiece>},
    {"케이크 쇼케이스", count<CustomDestroyWithSpreadTreasurePiece>},
    {"롤 젤리", count<CustomRollUp>},
    {"컬러 와플", count<CustomFixedColorBlockerPiece>},
    {"비스킷", count<CustomMovableBlockerPiece>, 2, IsA<CustomMovableBlockerPiece>},
    {"증식 초콜릿", count<CustomGrowPiece>},
    {"젤리빈", count<CustomCollectColorPiece>},
    {"진저맨", count<CustomRegenerateBlockerPiece>, anyDisplayType, IsA<CustomRegenerateBlockerPiece>},
    {"풍선껌 팝", count<CustomGroupBlockerPiece>},
    {"큰 초콜릿 토끼", count<FixedSpecialRectBlockerPiece>},
    {"무스컵", count<CustomHitReactionMobilityChangeableBlockerPiece>},
    {"젤라토 컵", count<CustomDestroyWithPassableBlockerLockPiece>},
    {"토스트", count<CustomMixedBlockerPiece>, 0},
    {"잼", count<CustomCollectColorLock>},
    {"주전자", count<CustomDestroyWithShadeBlockerPiece>},
    {"마들렌", count<CustomTurnOnPiece>},
    {"마카롱 디스팬서", count<CustomMissionEntitySpreader>},
    {"커피", count<CustomMovableBlockerPiece>, 3},
    {"타르트", count<CustomMovableTurnInvincibleBlockerPiece>},
    {"얼음", count<CustomSpecialPassableBlockerLock>},
};

// Tells whether a default creator on the board has an entity of this column selected. The display
// type has to fit too, unless the column takes any.
bool CheckDefaultCreator(const GameController& level, const EntityColumn& column) {
    // Calls column.isDropped without a test, so it may run only after the null check in the return
    // below.
    const auto isOfColumn = [&](const CreatorSelectionParameter& option) {
        const Entity* const entity = option.createdEntity;
        return option.selected && entity && column.isDropped(*entity) &&
               (column.displayType == anyDisplayType || column.displayType == entity->DisplayType());
    };
    // A column without isDropped ends here, before the tiles are searched.
    return column.isDropped && std::ranges::any_of(level.Tiles(), [&](const Tile* tile) {
               const Entity* const creator = EntityOfKind<DefaultCreator>(*tile);
               const auto* const record =
                   creator ? static_cast<const CreatorParameter*>(creator->GetParameter()) : nullptr;
               // A tile without a default creator, or a creator without a list of selections, adds
               // nothing.
               return record && record->creatorSelections &&
                      std::ranges::any_of(*record->creatorSelections, isOfColumn);
           });
}

template <typename T>
const T& RecordOf(const GameController& level, GlobalSettingIndex index) {
    // The cast is to a reference, so a record of another type throws std::bad_cast instead of
    // giving null.
    return dynamic_cast<const T&>(*level.FindGlobalSetting(index)->GetParameter());
}

// Fills the cells from "IsTutorial" to "Orange". Three cells stand before these and three flags
// come first, which puts the moves in column 7, where the importer reads them.
void AppendSettings(std::vector<std::string>& cells, const GameController& level) {
    const auto& difficulty = RecordOf<DifficultyParameter>(level, GlobalSettingIndex::DIFFICULTY);
    for (const bool flag : {difficulty.isTutorial, difficulty.hard, difficulty.veryHard})
        cells.push_back(flag ? "True" : "False");
    cells.push_back(std::to_string(level.AllowedMove()));

    // Indexed by the value of the enum, so the names have to keep its order. A value beyond the
    // third makes at() throw.
    constexpr std::array priorityNames{"NONE", "LOW", "HIGH"};
    const auto& priorities =
        RecordOf<NormalPieceGlobalSettingParameter>(level, GlobalSettingIndex::NORMAL_PIECE)
            .colorPriorities.value();
    // The number of colours in play: six priorities of which two are NONE give "4".
    cells.push_back(std::to_string(std::ssize(priorities) -
                                   std::ranges::count(priorities, NormalPieceColorPriority::NONE)));
    // The header has six colour titles, so it takes exactly six priorities to keep the later cells
    // under their own titles.
    for (const NormalPieceColorPriority priority : priorities)
        cells.push_back(priorityNames.at(static_cast<size_t>(priority)));
}

void AppendMissions(std::vector<std::string>& cells, const GameController& level) {
    const auto& menu = level.Initializer().Missions();
    // Every slot gives two cells, an empty slot included, so that the next mission stays in its
    // columns. The header has room for four slots.
    for (const Mission* mission : level.Missions()) {
        const auto named = std::ranges::find_if(
            menu, [&](const auto& entry) { return entry.value && entry.value->Equals(mission); });
        // A mission that the menu does not list gets a blank name but still shows its remaining
        // count.
        cells.push_back(named == menu.end() ? "" : named->name);
        cells.push_back(mission ? std::to_string(mission->GetRemainCount(level)) : "");
    }
}

}  // namespace

std::vector<std::string> Header() {
    std::vector<std::string> header{
        "Episode", "Global", "Author", "IsTutorial", "IsHard", "IsSuperHard", "Move",        "Color",
        "Red",     "Yellow", "Green",  "Blue",       "Purple", "Orange",      "Board Width", "Board Height",
        "미션1",   "미션1#", "미션2",  "미션2#",     "미션3",  "미션3#",      "미션4",       "미션4#"};
    // The fixed titles take 24 columns, so the first entity stands in column 25.
    for (const EntityColumn& column : entityColumns)
        header.push_back(column.header);
    return header;
}

std::vector<std::string> ReadLevel(const GameController& level, int number) {
    CsvRow row;
    // Another name for the row's own fields: the helpers append through it and the column readers
    // through row, both to the same list.
    std::vector<std::string>& cells = row.fields;
    // Dividing number - 1 keeps the last level in its episode: 20 gives 19 / 20 + 1 = 1, and 21
    // gives 2.
    cells = {std::to_string((number - 1) / levelsInEpisode + 1), std::to_string(number), level.Author()};
    AppendSettings(cells, level);
    cells.insert(cells.end(), {std::to_string(level.Width()), std::to_string(level.Height())});
    AppendMissions(cells, level);
    for (const EntityColumn& column : entityColumns) {
        column.read(row, level, column.displayType);
        // Each reader appends exactly one cell, so back() is the cell of this column. The "1"
        // marks the kind as present and is no count; a real count is never replaced.
        if (cells.back() == "0" && CheckDefaultCreator(level, column)) cells.back() = "1";
    }
    return cells;
}

}  // namespace tools::LevelSummary
