#pragma once

#include "engine/core/json/json_record.h"
#include "tools/solver/solver.h"

#include <map>

namespace tools {

class DefaultWeightStrategy final : public IWeightStrategy {
public:
    float GetMissionWeight() override { return 10000; }
    float GetExtraWeight() override { return 1000; }
    float GetEntityWeight(const board::Entity& entity) override;
    float GetMissionEntityWeight(const board::Entity&) override { return 1; }
    // The more urgent, the fewer turns are left.
    float GetTimeBombScore(int leftCount) override;
};

struct ScoreWeight {
    float missionWeight = 20;
    float extraWeight = 15;
    std::map<board::EntityIndex, float> entityWeight{{board::EntityIndex::NORMAL_PIECE, 1.0f}};
    std::map<board::EntityIndex, float> missionEntityWeight{{board::EntityIndex::NORMAL_PIECE, 1.0f}};

    void Fields(engine::JsonFields& fields);
};

// The weights of the asset ScoreWeight.json, by the names of entities. A kind that it lacks weighs 1.
class FileWeightStrategy final : public IWeightStrategy {
public:
    static constexpr const char* path = "ScoreWeight";

    float GetMissionWeight() override { return Weights().missionWeight; }
    float GetExtraWeight() override { return Weights().extraWeight; }
    float GetEntityWeight(const board::Entity& entity) override;
    float GetMissionEntityWeight(const board::Entity& entity) override;
    float GetTimeBombScore(int) override { return Weights().extraWeight; }

    // Loaded on first use; the kinds that were asked for since are in it.
    ScoreWeight& Weights();
    void Save();

private:
    std::optional<ScoreWeight> weights;
};

}  // namespace tools
