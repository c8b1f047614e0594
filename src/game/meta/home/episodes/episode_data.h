#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

// What the files of assets/tables/Episode hold.

struct ItemData {
    RewardType type = RewardType::COUNT;  // only for how it is shown
    std::string name;
    int count = 0;

    void Fields(engine::JsonFields& fields);
};

// The chest of a task. Without items there is none.
struct RewardData {
    std::string boxColor;
    std::vector<ItemData> itemData;

    bool HasItems() const { return !itemData.empty(); }
    std::vector<RewardInfo> RewardInfos() const;
    std::string TopSpriteName() const { return "box_top_" + boxColor; }
    std::string BodySpriteName() const { return "box_body_" + boxColor; }

    void Fields(engine::JsonFields& fields);
};

struct TaskData {
    // Where its button stands on the scenery, and on which side of that its text.
    float x = 0, y = 0;
    bool isRight = false;
    std::string content;
    int cost = 0;
    RewardData rewardData;

    void Fields(engine::JsonFields& fields);
};

struct EpisodeData {
    // A scenery has no states for more.
    static constexpr int MaxTaskCount = 10;

    std::string title, description;
    std::vector<TaskData> taskData;

    int TaskCount() const { return static_cast<int>(taskData.size()); }
    // Throws, naming the first thing that no player could get past.
    void Verify() const;

    void Fields(engine::JsonFields& fields);
};

}  // namespace game
