/*
 * Draws the inspector's sections for mystery pieces, the boss, time bombs, cameras and piece
 * spreaders. Each DrawEditorUI builds controls from a pair of functions, one that reads the live
 * setting record and one that writes it, so a control shows what the record holds. Writes go
 * through Edit, or end in OnEdited where a section stores the value itself. Sections whose rows
 * depend on the data clear their body and draw it again after a change. Some fold their title when
 * the level makes no use of the setting.
 */
#include "tools/editor/sections/framework_sections.h"

#include "board/level/model/global_settings.h"
#include "board/model/controller/creator_detail.h"
#include "board/model/rules/mission.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/sections/mission_drawer.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {
namespace {

using namespace board;

constexpr int percent = 100;
constexpr std::array availableDirections{Direction::UP, Direction::DOWN, Direction::LEFT, Direction::RIGHT};

std::vector<std::string> NamesOf(const std::vector<CreatorDetail>& details) {
    std::vector<std::string> names;
    std::ranges::transform(details, std::back_inserter(names), &CreatorDetail::name);
    return names;
}

// As an option of a list: beyond its end, and so none, when nothing fits.
int PlaceWhere(const auto& items, auto fits) {
    return static_cast<int>(std::ranges::find_if(items, fits) - items.begin());
}

}  // namespace

void MysteryComponent::DrawEditorUI() {
    for (const auto& [name, entity] : Controller().Initializer().MysteryEntities())
        Body().Row(name).IntSlider(name, WeightOf(*entity), percent);
    // Also folds for an empty list, for which all_of is true.
    Title().SetFolded(
        std::ranges::all_of(Record<MysteryParameter>().generatableEntities,
                            [](const MysteryProbability& entry) { return entry.probability < 1; }));
}

// Searches again on every read and write, because adding an entry can move the others. An entity
// without an entry reads as 0, and reading adds nothing. The search is captured by copy, as it is
// a local; the record and the entity are captured by reference and must outlive the slider.
Bound<int> MysteryComponent::WeightOf(const Entity& entity) const {
    auto& entries = Record<MysteryParameter>().generatableEntities;
    const auto find = [&] {
        return std::ranges::find_if(entries,
                                    [&](const auto& entry) { return entity.CompareTo(entry.entity) == 0; });
    };
    return {[&, find] { return find() == entries.end() ? 0 : find()->probability; },
            [&, find, this](int weight) {
                // The entry has to exist before Edit can refer to its probability: writing 30 for
                // a new entity first adds it with 0, then writes 30.
                if (find() == entries.end()) entries.push_back({&entity, 0});
                Edit(find()->probability).write(weight);
            }};
}

void BossComponent::DrawEditorUI() {
    auto& boss = Record<BossGlobalSettingParameter>();
    const Form form = Body();
    form.Row("Health").Int("health", Edit(boss.health));
    form.Check("Comes without a goal too", Edit(boss.spawnEvenIfNotInMission));
    std::vector<std::string> directions;
    for (const Direction direction : availableDirections)
        directions.push_back(Name(direction));
    // An option is a position in availableDirections, so the names must be made from that array in
    // its order: option 2 writes LEFT. A stored direction that is none of the four reads as 4,
    // beyond the list.
    form.Row("Comes from")
        .Choice("spawnDirection", directions,
                {[&] {
                     return PlaceWhere(availableDirections,
                                       [&](Direction offered) { return offered == boss.spawnDirection; });
                 },
                 [&, this](int option) {
                     Edit(boss.spawnDirection).write(availableDirections.at(static_cast<size_t>(option)));
                 }});
    form.Row("Moves every").Int("moveInterval", Edit(boss.moveInterval));
    form.Row("Tiles a move").Int("moveTiles", Edit(boss.moveTiles));
    form.Row("Turns, percent")
        .IntSlider("directionChangeProbability", Edit(boss.directionChangeProbability), percent);
    // The setting keeps the option's number itself, so its meaning depends on the order of
    // BossAttackEntities.
    form.Row("Attacks with")
        .Choice("attackEntityIndex", NamesOf(Controller().Initializer().BossAttackEntities()),
                Edit(boss.attackEntityIndex));
    form.Row("Attacks every").Int("abilityInterval", Edit(boss.abilityInterval));
    form.Row("Tiles an attack").Int("abilityTargetTileCount", Edit(boss.abilityTargetTileCount));
    form.Row("Most on board").Int("maxAttackEntityOnScreen", Edit(boss.maxAttackEntityOnScreen));
    // Open only when some mission is for the boss piece. Mission slots can be empty, hence the
    // test for null first.
    Title().SetFolded(std::ranges::none_of(Controller().Missions(), [](const Mission* mission) {
        return mission && mission->MissionEntity() &&
               mission->MissionEntity()->Index() == EntityIndex::BOSS_PIECE;
    }));
}

void TimeBombComponent::DrawEditorUI() {
    Body()
        .Row("Countdown")
        .Int("countInput", Edit(Record<TimeBombGlobalSettingParameter>().creationTimeCount));
}

void CameraComponent::DrawEditorUI() {
    // This runs again after each change to the list, so the earlier drawers have to go.
    Body().Clear();
    for (size_t place = 0; place < Areas().size(); ++place)
        AddCameraDrawer(place);
    Body().Button("Add camera", [this] { OnClickAddCamera(); });
    RefreshCameraBorder();
}

// The controls refer to the area inside the vector, so they are good only until it grows, shrinks
// or is reordered. Whatever changes the vector must clear the body before and draw it again after.
void CameraComponent::AddCameraDrawer(size_t place) {
    CameraDetailParameter& area = Areas()[place];
    const Form drawer = Body().Box("CameraDrawer"), head = drawer.Row(fmt::format("{0} Camera", place + 1));
    head.Button("Up", [=, this] { Move(place, place - 1); });
    head.Button("Down", [=, this] { Move(place, place + 1); });
    head.Button("Remove", [=, this] { Remove(place); });

    const auto addRange = [&](const char* caption, std::string axis, MinMax& range, MinMax& initial,
                              int size) {
        const Form row = drawer.Row(caption);
        // Keeps 0 <= min <= max <= size - 1, each end being held by the other. With 9 columns and
        // a range of 2 to 6, typing 8 as the minimum gives 6 and -1 gives 0; typing 20 as the
        // maximum gives 8 and 1 gives 2.
        row.Int("min" + axis, EditEnd(range.min, initial.min, [&range](int typed) {
                    return std::max(0, std::min(typed, range.max));
                }));
        row.Int("max" + axis, EditEnd(range.max, initial.max, [&range, size](int typed) {
                    return std::max(range.min, std::min(typed, size - 1));
                }));
    };
    addRange("Columns", "X", area.x, area.initialX, Controller().Width());
    addRange("Rows", "Y", area.y, area.initialY, Controller().Height());
    drawer.Row("Type").Choice("cameraType", {"STATIC", "CHASE_MISSION"}, EditChoice(area.cameraType));
    drawer.Row("Search").Choice("searchOption",
                                {"DOWN_TO_TOP", "TOP_TO_DOWN", "LEFT_TO_RIGHT", "RIGHT_TO_LEFT"},
                                EditChoice(area.searchDirection));
    drawer.Row("Offset").Int("offset", Edit(area.offset));
    // Only ever lengthens the list, so missions beyond the count are kept. It must be done before
    // the loop, since each drawer holds a reference to its slot and a later resize could move
    // them.
    area.missions.resize(
        std::max(area.missions.size(), static_cast<size_t>(Controller().Initializer().MissionCount())));
    // The filter limits each mission's count to the tiles inside this area, and asks the area anew
    // each time, so it follows edited ends.
    for (Mission*& slot : area.missions)
        MissionDrawer::Add(drawer, Inspector(), slot,
                           [&area](const Tile& tile) { return area.IsInsideCamera(tile); });
}

// Writes the limited value to the current and the initial end alike, so the two stay equal after
// an edit. The limit is copied into the control because the caller passes a temporary; the ends
// are references into the area.
Bound<int> CameraComponent::EditEnd(int& end, int& initialEnd, std::function<int(int)> limit) const {
    return {[&] { return end; },
            [&, limit, this](int typed) {
                end = initialEnd = limit(typed);
                RefreshCameraBorder();
                OnEdited();
            }};
}

// A new area covers the whole board: with 9 columns, x goes from 0 to 8.
void CameraComponent::OnClickAddCamera() {
    CameraDetailParameter area;
    area.x = area.initialX = {0, Controller().Width() - 1};
    area.y = area.initialY = {0, Controller().Height() - 1};
    // The rows hold references into the list, so they go first.
    Body().Clear();
    Areas().push_back(area);
    OnAreasEdited();
}

void CameraComponent::Move(size_t place, size_t to) {
    // Catches both edges: "Down" on the last drawer gives the size itself, and "Up" on the first
    // gives 0 - 1, which wraps to the largest size_t.
    if (to >= Areas().size()) return;
    Body().Clear();
    std::swap(Areas()[place], Areas()[to]);
    OnAreasEdited();
}

void CameraComponent::Remove(size_t place) {
    Body().Clear();
    Areas().erase(Areas().begin() + static_cast<ptrdiff_t>(place));
    OnAreasEdited();
}

// All drawers are rebuilt, because their captions and buttons hold the place that each area had
// when drawn. Drawing also refreshes the border.
void CameraComponent::OnAreasEdited() {
    DrawEditorUI();
    OnEdited();
}

void CameraComponent::RefreshCameraBorder() const {
    // A cast to a reference throws std::bad_cast if the setting is of another type.
    Controller().View()->OnUpdateCamera(dynamic_cast<CameraGlobalSetting&>(*Setting()));
}

std::vector<CameraDetailParameter>& CameraComponent::Areas() const {
    return Record<CameraParameter>().cameraDetails;
}

void PieceSpreaderComponent::DrawEditorUI() {
    DrawLists();
    Title().SetFolded(Controller().GetEntityCount(EntityIndex::PERMANENT_PIECE_SPREADER) == 0);
}

// Draws both rows anew, since the colours on offer depend on the entity that is thrown.
void PieceSpreaderComponent::DrawLists() {
    Body().Clear();
    const auto& record = Record<EntityParameter>();
    const auto& details = Controller().Initializer().SpreaderEntities();
    const auto isThrown = [&](const CreatorDetail& detail) {
        return detail.entity->CompareTo(record.entity) == 0;
    };
    Body().Row("Throws").Choice("entityIndex", NamesOf(details),
                                {[&, isThrown] { return PlaceWhere(details, isThrown); },
                                 [&, this](int option) {
                                     const Entity& chosen = *details.at(static_cast<size_t>(option)).entity;
                                     // Choosing the same kind again changes nothing, so the colour
                                     // set for it stays.
                                     if (record.entity && record.entity->Index() == chosen.Index()) return;
                                     Take(chosen);
                                     DrawLists();
                                     OnEdited();
                                 }});
    DrawColors();
}

void PieceSpreaderComponent::DrawColors() {
    const auto& record = Record<EntityParameter>();
    const Form row = Body().Row("Colour");
    // An entity without colour gets a single option whose writer does nothing, so the row is there
    // but can't alter the record.
    if (!record.entity || !record.entity->As<IColor>()) {
        row.Choice("color", {"NONE"}, {[] { return 0; }, [](int) {}});
        return;
    }
    std::vector<std::string> availableColors = Controller().Initializer().ColorNames();
    // Random comes after the real colours: with 5 of them, options 0 to 4 are colours and 5 is
    // Random.
    const auto random = static_cast<int>(availableColors.size());
    availableColors.push_back("Random");
    // Fetches the entity from the record each time, because Take replaces it on every change of
    // colour.
    const auto read = [&, random] {
        const ColorIndex color = record.entity->As<IColor>()->Color();
        return color == ColorIndex::RANDOM ? random : color.Value();
    };
    row.Choice("color", availableColors,
               {read, [&, random, this](int option) {
                    // Copies first and colours the copy, which the record already points to by
                    // then. The entity that was there keeps its colour.
                    Take(*record.entity)
                        .As<IColor>()
                        ->SetColor(option == random ? ColorIndex::RANDOM : ColorIndex(option));
                    OnEdited();
                }});
}

Entity& PieceSpreaderComponent::Take(const Entity& entity) const {
    Entity& copy = *entity.Clone(Controller().Templates());
    Record<EntityParameter>().entity = &copy;
    return copy;
}

}  // namespace tools
