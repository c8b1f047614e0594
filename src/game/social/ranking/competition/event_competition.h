#pragma once

#include "engine/core/listeners.h"
#include "foundation/diagnostics/singleton.h"
#include "game/social/ranking/competition/round_reward.h"
#include "services/competition/vantrell_helper.h"

namespace game {

namespace vantrell = services::vantrell;

// The competition client as one event uses it: each operation is the client's, for the user that is
// registered under `Event::Key`. Answers and failures are handed on as they come.
template <typename Event>
class EventCompetition {
public:
    using Delegate = Event;

    // Also for a join that has failed.
    static engine::Listeners<vantrell::JoinResultType>& OnReceiveJoinResponse() {
        return Notifications::Instance().joins;
    }
    // Only the league's is raised.
    static engine::Listeners<const vantrell::SharedLeaderboard&>& OnReceiveSubmitResponse() {
        return Notifications::Instance().submissions;
    }

    static const vantrell::IVantrellUser* User() {
        return vantrell::VantrellHelper::GetVantrellUser(Event::Key);
    }

    static vantrell::SharedMyData GetMyData() { return Client().GetMyData(User()); }
    static auto GetMyDataAsync() { return Client().GetMyDataAsync(User()); }
    static auto GetTargetRanking() { return Client().GetTargetRanking(User()); }
    static auto GetLeaderboardData() { return Client().GetLeaderboardData(User()); }
    static auto GetRewardsInfo() { return Client().GetRewardsInfo(User()); }
    static void ReserveUpdateCache() { Client().ReserveUpdateCache(User()); }
    static bool HasCarriedPoints() { return Client().HasCarriedPoints(User()); }

    static engine::Task<vantrell::JoinResultType> Join() {
        const vantrell::JoinResultType result = co_await Client().Join(User());
        OnReceiveJoinResponse().Call(result);
        co_return result;
    }

    static RoundReward Reward() { return {Event::Key, Event::RewardSource}; }
    static auto ReceiveReward() { return Client().ReceiveReward(User()); }
    static auto Confirm() { return Client().Confirm(User()); }
    static void RemoveCache() { Client().RemoveCache(User()); }
    // The end of an entry: false, and nothing is forgotten, unless the service has taken the confirmation.
    static engine::Task<bool> ConfirmAndRemoveCache() {
        const bool isConfirmed = co_await Confirm();
        if (isConfirmed) RemoveCache();
        co_return isConfirmed;
    }

protected:
    static vantrell::VantrellHelperImpl& Client() { return vantrell::VantrellHelper::Instance(); }

private:
    struct Notifications : foundation::Singleton<Notifications> {
        engine::Listeners<vantrell::JoinResultType> joins;
        engine::Listeners<const vantrell::SharedLeaderboard&> submissions;
    };
};

}  // namespace game
