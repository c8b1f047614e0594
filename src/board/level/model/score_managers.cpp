/*
 * Loads three JSON score tables and rates games with them. Each Load passes a row reader to
 * LoadTable, which hands rows to the manager only after the whole table was read. The entity
 * rating adds points for the kinds on the board; the mission rating weighs missions by their goals
 * and divides by the allowed moves. Load has to run first: without a table the ratings and
 * GetValue give the lowest float, so callers must tell that value from a real score.
 */
#include "board/level/model/entity_calculator.h"
#include "board/level/model/entity_score_manager.h"
#include "board/level/model/mission_score_manager.h"
#include "board/level/model/missions.h"
#include "board/level/model/score_variable_manager.h"
#include "board/model/controller/game_controller.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"

#include <limits>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace board {

namespace {

// The mark for "no table". It is lowest() because min() of a float is the smallest positive normal
// number, which could pass for a score.
constexpr float lowestFloat = std::numeric_limits<float>::lowest();

constexpr std::pair<std::string_view, EntityIndex> entityNames[] = {
#define BOARD_ENTITY_NAME(name, value) {#name, EntityIndex::name},
    BOARD_ENTITY_INDICES(BOARD_ENTITY_NAME)
#undef BOARD_ENTITY_NAME
};
// Kept by hand: a mission kind that is not listed here can be given in the table only by its
// number.
constexpr std::pair<std::string_view, MissionIndex> missionNames[] = {
    {"DESTROY_ENTITY", MissionIndex::DESTROY_ENTITY},
    {"ELIMINATE_ENTITY", MissionIndex::ELIMINATE_ENTITY},
    {"HIT_ENTITY", MissionIndex::HIT_ENTITY},
    {"FILL_ENTITY", MissionIndex::FILL_ENTITY},
    {"ELIMINATE_DURABILITY_ENTITY", MissionIndex::ELIMINATE_DURABILITY_ENTITY},
    {"MERGE_SPECIAL_PIECE", MissionIndex::MERGE_SPECIAL_PIECE},
    {"REACH_TO_SCORE", MissionIndex::REACH_TO_SCORE},
};
constexpr std::pair<std::string_view, ScoreVariableKey> variableNames[] = {
    {"BonusScore", ScoreVariableKey::BonusScore},
    {"StarCriteria2", ScoreVariableKey::StarCriteria2},
    {"StarCriteria3", ScoreVariableKey::StarCriteria3},
};

// The sheets write some keys by name and some by number.
template <typename Enum, size_t count>
Enum ReadKey(const nlohmann::json& row, const char* member,
             const std::pair<std::string_view, Enum> (&names)[count]) {
    const auto found = row.find(member);
    // A missing or null key becomes the value 0, so a mission row may leave out an entity that it
    // does not need.
    if (found == row.end() || found->is_null()) return Enum{};
    // Numbers are cast without a look at the names: 2 under "Key" gives StarCriteria2.
    if (found->is_number_integer()) return static_cast<Enum>(found->get<int32_t>());
    // Throws when the cell is neither a whole number nor a text. Like the unknown name below, that
    // makes LoadTable drop the whole table.
    const auto name = found->get<std::string>();
    for (const auto& [known, value] : names) {
        if (known == name) return value;
    }
    throw std::out_of_range(fmt::format("{}: unknown name {}", member, name));
}

// Calls `add` for each row of a shipped table; a table that is not sound as a whole gives no rows.
template <typename Row, typename Read, typename Add>
void LoadTable(const std::string& path, std::string_view missingText, Read read, Add add) {
    const std::optional<std::string> text = engine::Resources::LoadText(path);
    if (!text) {
        foundation::Debugger::Error(missingText);
        return;
    }
    // Rows are collected first, so an error in a late row leaves the manager as it was.
    // ScoreVariableManager, for one, then still counts as not loaded, and its next Load tries
    // again.
    std::vector<Row> rows;
    try {
        const auto table = nlohmann::json::parse(*text);
        if (!table.is_array()) throw std::invalid_argument("a list of rows expected");
        for (const nlohmann::json& row : table)
            rows.push_back(read(row));
    } catch (const std::exception& error) {
        // The number of rows read so far is the zero-based place of the failing one: if the third
        // row throws, the message says row 2. A text that does not parse is reported as row 0.
        foundation::Debugger::Error(fmt::format("{}: row {}: {}", path, rows.size(), error.what()));
        return;
    }
    for (const Row& row : rows)
        add(row);
}

const char* Name(EntityScoreManager::ScoreType type) {
    switch (type) {
        case EntityScoreManager::ScoreType::DestroyScore:
            return "DestroyScore";
        case EntityScoreManager::ScoreType::HitScore:
            return "HitScore";
        case EntityScoreManager::ScoreType::CreateScore:
            return "CreateScore";
        default:
            return "None";
    }
}

}  // namespace

void EntityScoreManager::Load() {
    if (IsLoaded()) return;
    using Row = std::pair<EntityIndex, Scores>;
    const auto read = [](const nlohmann::json& row) {
        // A missing column counts as 0. A null in a number column throws instead, unlike a null
        // key, and costs the whole table.
        return Row{ReadKey(row, "EntityIndex", entityNames),
                   {row.value("DifficultyPoint", 0.0f), row.value("DestroyScore", 0),
                    row.value("HitScore", 0), row.value("CreateScore", 0)}};
    };
    LoadTable<Row>("Plumeth/EntityScores_Match3",
                   "Not Found Plumeth/EntityScores_Match3. Please Download EntityScores_Match3", read,
                   [&](const Row& row) { SetScores(row.first, row.second); });
}

int EntityScoreManager::GetScore(EntityIndex index, ScoreType type) const {
    auto found = scores.find(index);
    // Kinds without a row of their own score like a normal piece. Only when that row is missing
    // too is an error reported.
    if (found == scores.end()) found = scores.find(EntityIndex::NORMAL_PIECE);
    if (found == scores.end()) {
        foundation::Debugger::Error(
            fmt::format("Missing {} of <color=lime>{}</color>. Please renew EntityScores_Match3.", Name(type),
                        board::Name(index)));
        return 0;
    }
    switch (type) {
        case ScoreType::DestroyScore:
            return found->second.destroyScore;
        case ScoreType::HitScore:
            return found->second.hitScore;
        case ScoreType::CreateScore:
            return found->second.createScore;
        default:
            return 0;
    }
}

float EntityScoreManager::GetEntityScore(const GameController& controller) const {
    if (!IsLoaded()) return lowestFloat;
    float sum = 0;
    for (const auto& [index, row] : scores) {
        // Each kind counts once, however many are on the board: ten of a kind with 2 points and
        // one of a kind with 3 points give 5.
        if (EntityCalculator::CalculateEntityCount(controller.Tiles(), index) > 0) sum += row.difficultyPoint;
    }
    return sum;
}

void MissionScoreManager::Load() {
    if (IsLoaded()) return;
    const auto read = [](const nlohmann::json& row) {
        return Row{ReadKey(row, "MissionIndex", missionNames), ReadKey(row, "EntityIndex1", entityNames),
                   ReadKey(row, "EntityIndex2", entityNames), row.value("DifficultyPoint", 0.0f)};
    };
    LoadTable<Row>("Plumeth/MissionScores_Match3",
                   "Not Found Plumeth/MissionScores_Match3. Please Download MissionScores_Match3", read,
                   [&](const Row& row) { AddRow(row); });
}

// Builds a sample mission for each table row from the initializer's templates, then looks up each
// mission of the game among the samples with Equals.
float MissionScoreManager::GetMissionScore(const GameController& controller) const {
    if (!IsLoaded()) return lowestFloat;
    const IGameInitializer& initializer = controller.Initializer();
    // Gives null for an index without a template, which is how a row without an entity passes
    // through.
    const auto findTemplate = [&](EntityIndex index) -> Entity* {
        const auto found = initializer.EntityTemplates().find(index);
        return found == initializer.EntityTemplates().end() ? nullptr : found->second;
    };
    // Holds the sample missions for this call only, so no pointer to them may be kept after it.
    Arena arena;
    std::vector<const Mission*> rated;
    for (const Row& row : rows) {
        Mission* const mission = initializer.MissionTemplates().at(row.missionIndex)->Clone(arena);
        mission->SetMissionEntity(findTemplate(row.entityIndex1));
        // A merge has two pieces: the first is set as the mission's entity, the second goes in
        // through the parameter.
        if (row.missionIndex == MissionIndex::MERGE_SPECIAL_PIECE) {
            EntityAndGoalParameter pieces;
            pieces.entity = findTemplate(row.entityIndex2);
            mission->SetParameter(&pieces);
        }
        // One sample for each row, in the same order, because the sum below uses the place in this
        // list to find the row's points. Skipping a row here would shift them.
        rated.push_back(mission);
    }
    float sum = 0;
    for (const Mission* mission : controller.Missions()) {
        if (!mission) continue;
        for (size_t i = 0; i < rated.size(); ++i) {
            if (!mission->Equals(rated[i])) continue;
            // The first matching row wins, and later ones that match as well are ignored. With 0.5
            // points and a goal of 20 the mission adds 10.
            sum += rows[i].difficultyPoint * static_cast<float>(mission->GetInitialGoalCount());
            break;
        }
    }
    // The same missions weigh more when fewer moves are allowed: a sum of 10 gives 0.4 for 25
    // moves and 0.5 for 20.
    return sum / static_cast<float>(controller.AllowedMove());
}

void ScoreVariableManager::Load() {
    if (IsLoaded()) return;
    using Row = std::pair<ScoreVariableKey, float>;
    const auto read = [](const nlohmann::json& row) {
        // Unlike the columns of the other tables, Value has no default: a row without it throws,
        // and the whole table is dropped.
        return Row{ReadKey(row, "Key", variableNames), row.at("Value").get<float>()};
    };
    // When a key occurs twice, SetValue lets the later row replace the earlier one.
    LoadTable<Row>("Plumeth/ScoreVariables_Match3",
                   "Not Loaded Plumeth/ScoreVariables_Match3. Please Download ScoreVariables_Match3", read,
                   [&](const Row& row) { SetValue(row.first, row.second); });
}

float ScoreVariableManager::GetValue(ScoreVariableKey key) const {
    return IsLoaded() ? variables.at(key) : lowestFloat;
}

}  // namespace board
