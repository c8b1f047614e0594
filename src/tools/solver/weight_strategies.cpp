/*
 * Turns entities, missions and time bombs into the weights that score a move, either by fixed
 * rules or from a JSON asset. The weights from the asset are reached through Weights(), which
 * loads them once and keeps them. Asking for an unknown kind adds it to the loaded maps, so a
 * later Save writes it out too.
 */
#include "tools/solver/weight_strategies.h"

#include "board/model/grid/entity.h"
#include "foundation/settings/json_text_asset_loader.h"

#include <fmt/format.h>

namespace tools {

using board::EntityIndex;

namespace {

using Loader = foundation::JsonTextAssetLoader<ScoreWeight>;
using Weights = std::map<EntityIndex, float>;

// Stored by name, so the file does not depend on the enum's numbers. An absent member leaves the
// map as it is; a present one replaces all of it, defaults included.
void WeightsField(engine::JsonFields& fields, const char* member, Weights& weights) {
    std::map<std::string, float> named;
    for (const auto& [kind, weight] : weights)
        named[std::string(board::Name(kind))] = weight;
    if (fields(member, named) != engine::JsonPresence::Present || !fields.IsReading()) return;
    weights.clear();
    for (const auto& [name, weight] : named) {
        const EntityIndex kind = board::FindEntityIndex(name);
        if (kind == EntityIndex::NONE) fields.Fail(member, fmt::format("unknown entity {}", name));
        weights[kind] = weight;
    }
}

}  // namespace

float DefaultWeightStrategy::GetEntityWeight(const board::Entity& entity) {
    if (entity.Index() == EntityIndex::NORMAL_PIECE) return 10;
    // GROW_PIECE gets the extra weight, whatever it answers about moving.
    const bool isMovable = entity.Index() != EntityIndex::GROW_PIECE && entity.Answers(board::Rule::CanMove);
    return isMovable ? 100 : GetExtraWeight();
}

float DefaultWeightStrategy::GetTimeBombScore(int leftCount) {
    constexpr int calmFrom = 6;
    if (leftCount >= calmFrom) return GetMissionWeight();
    // With 5 turns left the factor is 2, which gives 20000; with 1 left it is 10, which gives
    // 100000.
    return GetMissionWeight() * static_cast<float>((calmFrom - leftCount) * 2);
}

float FileWeightStrategy::GetEntityWeight(const board::Entity& entity) {
    return Weights().entityWeight.try_emplace(entity.Index(), 1.0f).first->second;
}

float FileWeightStrategy::GetMissionEntityWeight(const board::Entity& entity) {
    return Weights().missionEntityWeight.try_emplace(entity.Index(), 1.0f).first->second;
}

ScoreWeight& FileWeightStrategy::Weights() {
    if (weights) return *weights;
    const Loader loader(path, {});
    // The defaults must be in place before loading: they are what gets saved when there is no text
    // at the path.
    weights.emplace();
    // A damaged file is left to whoever wrote it.
    if (!loader.TryLoad(*weights) && !engine::Resources::LoadText(path)) loader.Save(*weights);
    return *weights;
}

void FileWeightStrategy::Save() {
    // Going through Weights() means that a save before the first use loads the file instead of
    // overwriting it with defaults.
    Loader(path, {}).Save(Weights());
}

void ScoreWeight::Fields(engine::JsonFields& fields) {
    fields("missionWeight", missionWeight);
    fields("extraWeight", extraWeight);
    WeightsField(fields, "entityWeight", entityWeight);
    WeightsField(fields, "missionEntityWeight", missionEntityWeight);
}

}  // namespace tools
