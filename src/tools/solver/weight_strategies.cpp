#include "tools/solver/weight_strategies.h"

#include "board/model/grid/entity.h"
#include "foundation/settings/json_text_asset_loader.h"

#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace tools {

using board::EntityIndex;

namespace {

using Loader = foundation::JsonTextAssetLoader<ScoreWeight>;
using Weights = std::map<EntityIndex, float>;

nlohmann::json ToNames(const Weights& weights) {
    auto json = nlohmann::json::object();
    for (const auto& [kind, weight] : weights)
        json[board::Name(kind)] = weight;
    return json;
}

void ReadNames(const nlohmann::json& json, const char* member, Weights& weights) {
    const auto found = json.find(member);
    if (found == json.end()) return;
    weights.clear();
    for (const auto& [name, weight] : found->items()) {
        const EntityIndex kind = board::FindEntityIndex(name);
        if (kind == EntityIndex::NONE) throw std::out_of_range(fmt::format("unknown entity {}", name));
        weights[kind] = weight;
    }
}

}  // namespace

float DefaultWeightStrategy::GetEntityWeight(const board::Entity& entity) {
    if (entity.Index() == EntityIndex::NORMAL_PIECE) return 10;
    const bool isMovable = entity.Index() != EntityIndex::GROW_PIECE && entity.Answers(board::Rule::CanMove);
    return isMovable ? 100 : GetExtraWeight();
}

float DefaultWeightStrategy::GetTimeBombScore(int leftCount) {
    constexpr int calmFrom = 6;
    if (leftCount >= calmFrom) return GetMissionWeight();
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
    weights.emplace();
    if (!loader.TryLoad(*weights)) loader.Save(*weights);
    return *weights;
}

void FileWeightStrategy::Save() {
    Loader(path, {}).Save(Weights());
}

void to_json(nlohmann::json& json, const ScoreWeight& weights) {
    json = {{"missionWeight", weights.missionWeight},
            {"extraWeight", weights.extraWeight},
            {"entityWeight", ToNames(weights.entityWeight)},
            {"missionEntityWeight", ToNames(weights.missionEntityWeight)}};
}

void from_json(const nlohmann::json& json, ScoreWeight& weights) {
    weights.missionWeight = json.value("missionWeight", weights.missionWeight);
    weights.extraWeight = json.value("extraWeight", weights.extraWeight);
    ReadNames(json, "entityWeight", weights.entityWeight);
    ReadNames(json, "missionEntityWeight", weights.missionEntityWeight);
}

}  // namespace tools
