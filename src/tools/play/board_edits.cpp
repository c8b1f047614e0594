/*
 * Carries out the put, drag and goal commands on a board. Each turns its words into an entity or
 * mission and into cells or a mission slot, and then makes the change inside controller.Edit. Most
 * refusals come before that, but Put and Drag look at the board once more afterwards, since only
 * then is it known whether the entity took hold. They can therefore throw after the board has
 * changed, which is why BoardSession runs them on a clone first.
 */
#include "tools/play/board_edits.h"

#include "board/level/convert/level_limits.h"
#include "engine/core/parse_number.h"
#include "tools/play/entity_words.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace tools::BoardEdits {

using namespace board;

namespace {

// A missing tile is refused in both modes; Holes::Allowed only lets an invisible one through.
// Callers get a reference and need no check of their own.
Tile& CellAt(const GameController& controller, int x, int y, Holes holes) {
    Tile* const tile = controller.GetTile(x, y);
    if (!tile || (!tile->Visible() && holes == Holes::Refused))
        throw WrongCommand(fmt::format("there is no cell at {} {}", x, y));
    return *tile;
}

// It changes a tile and does not stay on it.
bool IsEditorTool(const Entity& entity) {
    return entity.Layer() == Layer::NONE && !entity.GetParameter();
}

// A tool passes without a look at the tile, since it leaves nothing behind. Any other entity needs
// a layer, and its kind must be among the tile's entities or the hidden ones. Kinds are compared
// by index, not by object.
void ExpectPlaced(const Tile& tile, const Entity& entity) {
    const auto isOfKind = [&](const Entity* hidden) { return hidden->Index() == entity.Index(); };
    const bool isThere =
        tile.HasEntity(entity.Index()) || std::ranges::any_of(tile.HiddenEntities(), isOfKind);
    if (IsEditorTool(entity) || (isThere && entity.Layer() != Layer::NONE)) return;
    throw WrongCommand(fmt::format("{} cannot stand at {} {}", Name(entity.Index()), tile.X(), tile.Y()));
}

// The origin is the corner with the lowest x and y. A 2x2 entity at 3 4 covers (3, 4), (3, 5), (4,
// 4) and (4, 5), in this order. A hole or the board's edge under any of them throws.
std::vector<Tile*> CoveredCells(const GameController& controller, const Tile& origin, const IRect& rect) {
    std::vector<Tile*> cells;
    for (int x = 0; x < rect.Width(); ++x) {
        for (int y = 0; y < rect.Height(); ++y)
            cells.push_back(&CellAt(controller, origin.X() + x, origin.Y() + y, Holes::Refused));
    }
    return cells;
}

// Every cell on the straight ways from corner to corner.
std::vector<Tile*> DraggedCells(const GameController& controller, Words corners) {
    // The list starts with the first corner, and each further corner adds the cells after the last
    // one reached. So 0 0 2 0 2 1 gives (0, 0), (1, 0), (2, 0), (2, 1), with no corner twice.
    std::vector<Tile*> cells{&Cell(controller, corners[0], corners[1], Holes::Refused)};
    for (size_t place = 2; place < corners.size(); place += 2) {
        const Tile& corner = Cell(controller, corners[place], corners[place + 1], Holes::Refused);
        const Direction direction = cells.back()->GetDirection(corner);
        if (direction == Direction::NONE)
            throw WrongCommand(fmt::format("no straight way leads on to {} {}", corner.X(), corner.Y()));
        // Ends only on the corner itself, compared by address. This relies on the check above,
        // which turns away corners that no straight way leads to.
        while (cells.back() != &corner) {
            const Tile& next = *cells.back()->Neighbor(direction);
            // Looked up again through CellAt, so that a hole in the middle of a way is refused and
            // not just one at a corner.
            cells.push_back(&CellAt(controller, next.X(), next.Y(), Holes::Refused));
        }
    }
    return cells;
}

// For the kinds that are not there to be destroyed.
MissionIndex UsualMission(EntityIndex kind) {
    switch (kind) {
        case EntityIndex::HIT_MISSION_BLOCKER_PIECE:
        case EntityIndex::PERMANENT_BLOCKER_PIECE:
        case EntityIndex::PERMANENT_RECHARGEABLE_BLOCKER_PIECE:
            return MissionIndex::HIT_ENTITY;
        case EntityIndex::SPREAD:
            return MissionIndex::FILL_ENTITY;
        case EntityIndex::SCORE_DISPLAYER:
            return MissionIndex::REACH_TO_SCORE;
        default:
            return MissionIndex::DESTROY_ENTITY;
    }
}

// A goal shares its upper bound with the moves of a level. Zero and negative counts are refused.
int GoalCount(std::string_view word) {
    const int count = Number(word);
    if (count >= 1 && count <= maxAllowedMove) return count;
    throw WrongCommand(fmt::format("a goal goes from 1 to {}", maxAllowedMove));
}

// The goal of the editor's menu that the words name, with a count or without; none when they name none.
Mission* MakeLabelledMission(PlayGameController& controller, Words words) {
    // A last word counts as the number only if another word stands before it, so a single number
    // is still looked up as a label.
    const bool hasCount = words.size() > 1 && engine::ParseNumber(words.back()).has_value();
    // The bool takes away one word or none: of "Red Box 12" the label is "Red Box" and the count
    // 12.
    const std::string label = fmt::format("{}", fmt::join(words.first(words.size() - hasCount), " "));
    const std::vector<Named<Mission>>& menu = controller.Initializer().Missions();
    const auto entry = std::ranges::find(menu, label, &Named<Mission>::name);
    if (entry == menu.end() || !entry->value) return nullptr;

    // Both the mission and its entity are cloned, so that the goal can be changed without touching
    // the entry in the menu.
    Mission& mission = *entry->value->Clone(controller.Arena());
    mission.SetMissionEntity(mission.MissionEntity()->Clone(controller.Templates()));
    GoalParameter goal;
    goal.SetAutoCalculated(!hasCount);
    if (hasCount) goal.SetGoal(GoalCount(words.back()));
    // Only a mission whose parameter is a GoalParameter gets the count; the others are left as
    // they were cloned.
    if (mission.GetParameterType() == typeid(goal)) mission.SetParameter(&goal);
    return &mission;
}

Mission& MakeMission(PlayGameController& controller, std::string_view kind, int count, Words rest) {
    static const std::map<std::string_view, MissionIndex> names{
        {"destroy", MissionIndex::DESTROY_ENTITY},
        {"hit", MissionIndex::HIT_ENTITY},
        {"fill", MissionIndex::FILL_ENTITY},
        {"eliminate", MissionIndex::ELIMINATE_ENTITY}};
    // Only the first word after the count can name the mission. The test for an empty rest must
    // come first, as front() needs an element.
    const auto named = rest.empty() ? names.end() : names.find(rest.front());
    // The bool skips the mission's name when there is one: of "hit red" only "red" is a field,
    // while "red" alone is passed on whole.
    Entity& counted =
        MakeEntity(controller, controller.Templates(), kind, rest.subspan(named != names.end()));
    IColor* const colored = counted.As<IColor>();
    // Nothing is drawn at random for a goal, so a kind that would get a random colour is counted
    // in all colours.
    if (colored && colored->Color() == ColorIndex::RANDOM) colored->SetColor(ColorIndex::ALL);

    const auto& templates = controller.Initializer().MissionTemplates();
    const auto found = templates.find(named != names.end() ? named->second : UsualMission(counted.Index()));
    if (found == templates.end()) throw WrongCommand("the game has no such mission");
    Mission& mission = *found->second->Clone(controller.Arena());
    mission.SetMissionEntity(&counted);
    GoalParameter goal;
    goal.SetGoal(count);
    if (mission.GetParameterType() == typeid(goal)) mission.SetParameter(&goal);
    return mission;
}

}  // namespace

Tile& Cell(const GameController& controller, std::string_view x, std::string_view y, Holes holes) {
    return CellAt(controller, Number(x), Number(y), holes);
}

void Put(PlayGameController& controller, Words words) {
    // The upper bound is the number of words itself, so any number of fields may follow.
    ExpectWords(words, 4, words.size(), "put X Y KIND [FIELD=VALUE ...]");
    Entity& entity = MakeEntity(controller, controller.Arena(), words[3], words.subspan(4));
    // Tools, creators and walls may be put on an invisible tile; everything else needs a visible
    // one.
    const bool standsOnHoles =
        IsEditorTool(entity) || entity.Answers(Rule::IsCreator) || entity.Has(Trait::Wall);
    Tile& tile = Cell(controller, words[1], words[2], standsOnHoles ? Holes::Allowed : Holes::Refused);
    const IRect* const rect = entity.As<IRect>();
    const std::vector<Tile*> cells = rect ? CoveredCells(controller, tile, *rect) : std::vector{&tile};
    controller.Edit([&] {
        // First, for some kinds would take over from what they are painted on.
        for (Tile* cell : cells)
            cell->DestroyEntityForce(entity.Layer());
        // Apply gets the origin alone, even for an entity with a size, whose layer has just been
        // cleared on all the cells it covers.
        entity.Apply(controller, &tile);
        // If Apply left the layer empty at the origin, an entity with a size gets a second chance
        // as the end of a drag over all its cells.
        if (rect && !tile.HasLayer(entity.Layer())) entity.DragFinished(controller, cells);
    });
    ExpectPlaced(tile, entity);
}

void Drag(PlayGameController& controller, Words words) {
    constexpr const char* form = "drag KIND X Y X Y ... [FIELD=VALUE ...]";
    // Six words are the least: the command, the kind and two corners of two numbers.
    ExpectWords(words, 6, words.size(), form);
    const Words rest = words.subspan(2);
    const auto isNumber = [](std::string_view word) { return engine::ParseNumber(word).has_value(); };
    // The corners are the unbroken run of numbers after the kind, and the first other word starts
    // the fields. In "drag KIND 0 0 3 0 red" they are 0 0 3 0, and "red" is a field.
    const Words corners(rest.begin(), std::ranges::find_if_not(rest, isNumber));
    if (corners.size() < 4 || corners.size() % 2 != 0) throw WrongCommand(fmt::format("expected: {}", form));
    Entity& entity = MakeEntity(controller, controller.Arena(), words[1], rest.subspan(corners.size()));
    const std::vector<Tile*> cells = DraggedCells(controller, corners);
    controller.Edit([&] {
        for (Tile* cell : cells)
            entity.Apply(controller, cell);
        // Comes after Apply has gone over every cell, and gets the cells in the order of the drag.
        entity.DragFinished(controller, cells);
    });
    ExpectPlaced(*cells.front(), entity);
}

void SetGoal(PlayGameController& controller, Words words, OtherGoals others) {
    // The label is tried first and may be a single word, so the number of words is checked only
    // when no label fits.
    Mission* const labelled = MakeLabelledMission(controller, words.subspan(1));
    if (!labelled)
        ExpectWords(words, 3, words.size(),
                    "goal KIND N [destroy|hit|fill|eliminate] [FIELD=VALUE ...] or goal LABEL [N]");
    Mission& mission =
        labelled ? *labelled : MakeMission(controller, words[1], GoalCount(words[2]), words.subspan(3));
    std::vector<Mission*>& missions = controller.Missions();
    // The slots are emptied but not removed, because their number is also the limit for goals
    // below.
    if (others == OtherGoals::Go) std::ranges::fill(missions, nullptr);
    // Takes the first slot that is empty or holds an equal mission. The colour is compared as
    // well, so that goals that differ only in colour can stand side by side.
    const auto place = std::ranges::find_if(missions, [&](const Mission* other) {
        return !other || (other->Equals(&mission) &&
                          other->MissionEntity()->GetColor() == mission.MissionEntity()->GetColor());
    });
    if (place == missions.end())
        throw WrongCommand(fmt::format("a level has {} goals at most", missions.size()));
    controller.Edit([&] { *place = &mission; });
}

}  // namespace tools::BoardEdits
