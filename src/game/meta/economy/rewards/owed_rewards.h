#pragma once

#include "game/meta/economy/rewards/reward_info.h"

#include <string>
#include <vector>

namespace engine {
class JsonFields;
}

namespace game {

// What the player has claimed but gets only after a popup has closed. A feature notes it in the same
// Preferences::Batch as its mark of the claim; granting a RewardParam of that source settles it. What a stop
// in between has left is paid when he is next at home: on whichever phone, since the mark and the debt go to
// the cloud together.
class OwedRewards {
public:
    struct Debt {
        bool operator==(const Debt&) const = default;
        void Fields(engine::JsonFields& fields);

        std::string where, itemId;
        int count = 0;
    };

    static void Add(const std::string& where, const std::vector<RewardInfo>& rewards);
    // In the same batch as the grant of these rewards. Other debts of that source stay.
    static void Settle(const std::string& where, const std::vector<RewardInfo>& rewards);
    static std::vector<RewardInfo> Of(const std::string& where);
    // All of that source, unpaid.
    static void Drop(const std::string& where);
    // For the saved game's copies.
    static std::vector<Debt> All();
    static void Replace(std::vector<Debt> debts);
    // These two grant and settle, and show nothing.
    static void Give(const std::string& where);
    static void GiveAll();
    // What a stop has left. Where a first sync is to come it waits for that, and for the home.
    static void GiveAtStart();
    // What is owed now and by then still is: he sees it come when he is next free at home, and the saved game
    // is the one that he goes on with.
    static void GiveAllAtHome();
};

}  // namespace game
