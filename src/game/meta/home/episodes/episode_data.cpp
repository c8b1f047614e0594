/*
 * Ties the JSON keys to the members of the records that make up an episode, and checks a loaded
 * one. Each record passes its nested lists on, so one read of an EpisodeData goes down through
 * tasks and chests to the items. Verify is a separate step, to be called once the fields are
 * filled.
 */
#include "game/meta/home/episodes/episode_data.h"

#include "engine/core/json/json_record.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game {

void ItemData::Fields(engine::JsonFields& fields) {
    fields("type", type);
    fields("name", name);
    fields("count", count);
}

std::vector<RewardInfo> RewardData::RewardInfos() const {
    std::vector<RewardInfo> rewards;
    for (const ItemData& item : itemData)
        rewards.emplace_back(item.type, item.name, item.count);
    return rewards;
}

void RewardData::Fields(engine::JsonFields& fields) {
    fields("boxColor", boxColor);
    fields("itemData", itemData);
}

void TaskData::Fields(engine::JsonFields& fields) {
    fields("x", x);
    fields("y", y);
    fields("isRight", isRight);
    fields("content", content);
    fields("cost", cost);
    fields("rewardData", rewardData);
}

void EpisodeData::Verify() const {
    // Ten tasks pass; none or eleven throw.
    if (taskData.empty() || TaskCount() > MaxTaskCount) {
        throw std::runtime_error(
            fmt::format("taskData: expected 1 to {} tasks, found {}", MaxTaskCount, TaskCount()));
    }
    for (size_t i = 0; i < taskData.size(); ++i) {
        // 0 is allowed. A negative cost would hand out stars, as clearing a task adds its cost to
        // the spent ones.
        if (taskData[i].cost < 0)
            throw std::runtime_error(fmt::format("taskData[{}].cost: {} is below 0", i, taskData[i].cost));
    }
}

void EpisodeData::Fields(engine::JsonFields& fields) {
    fields("title", title);
    fields("description", description);
    fields("taskData", taskData);
}

}  // namespace game
