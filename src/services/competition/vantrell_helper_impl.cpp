#include "services/competition/vantrell_helper_impl.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "platform/time/server_time.h"
#include "services/competition/vantrell_helper.h"
#include "services/competition/wire/backend.h"
#include "services/ranking/service_calls.h"

#include <fmt/format.h>

namespace services::vantrell {

using engine::Task;
using foundation::Guard;
using foundation::QorviLogger;
using platform::OstraneHelper;

bool VantrellHelperImpl::IsGiven(User user, std::string_view operation) {
    return user || foundation::Assertion::Check(
                       false, fmt::format("Vantrell :: VantrellHelper :: {} : user is null !", operation));
}

void VantrellHelperImpl::LogRefusal(std::string_view operation, const platform::RestResponse& reply) {
    QorviLogger::Log(
        fmt::format("[vantrell-base] {} fail : reason : {}", operation, reply.reason.value_or("")));
}

RankingParam VantrellHelperImpl::ParamFor(const RankingDocument& ranking) {
    return {{VantrellHelper::DeviceId()}, ranking.rankingId};
}

Task<bool> VantrellHelperImpl::WaitForRefresh() {
    co_await engine::WaitUntil([this] { return currentState != VantrellState::TryInitialize; });
    co_return currentState == VantrellState::Ready;
}

SharedMyData VantrellHelperImpl::GetMyData(User user) const {
    return IsGiven(user, "GetMyData") ? myDataStorage.GetMyData(user->Key()) : nullptr;
}

Task<SharedMyData> VantrellHelperImpl::GetMyDataAsync(User user) {
    if (!IsGiven(user, "GetMyDataAsync")) co_return nullptr;
    co_await WaitForRefresh();
    co_return GetMyData(user);
}

void VantrellHelperImpl::CreateRankingsCache() {
    rankingsCache = std::make_shared<RankingsCache>(std::chrono::seconds(1), GetRankings);
    rankingsCache->OnUpdateCache([this](const RankingDocuments& rankings) {
        for (const RankingDocument& ranking : rankings)
            UpdateMyData(ranking);
    });
}

Task<VantrellHelperImpl::RankingsCache::Value> VantrellHelperImpl::GetRankings() {
    if (!co_await OstraneHelper::WaitReady()) co_return nullptr;
    auto reply = co_await Backend::GetRankings(OstraneHelper::AccessToken());
    if (reply && IsFailure(*reply)) LogRefusal("GetRankings", *reply);
    if (!reply || IsFailure(*reply) || !reply->rankings) co_return nullptr;
    co_return std::make_shared<RankingDocuments>(std::move(*reply->rankings));
}

VantrellHelperImpl::SharedRanking VantrellHelperImpl::SelectTargetRanking(
    User user, const RankingsCache::Value& rankings) {
    if (!rankings) return nullptr;
    const RankingDocument* const selected =
        Guard("VantrellHelper.SelectTargetRanking", [&] { return user->SelectRanking(*rankings); });
    return selected ? SharedRanking(rankings, selected) : nullptr;
}

Task<VantrellHelperImpl::SharedRanking> VantrellHelperImpl::GetTargetRanking(User user) {
    if (!IsGiven(user, "GetTargetRanking")) co_return nullptr;
    co_return co_await FindTargetRanking(user, StateCheck::Respect);
}

bool VantrellHelperImpl::ListsNoRankingFor(User user) const {
    const RankingsCache::Value& rankings = rankingsCache->CachedData();
    return user && !GetMyData(user) && rankings && !SelectTargetRanking(user, rankings);
}

Task<VantrellHelperImpl::SharedRanking> VantrellHelperImpl::FindTargetRanking(User user,
                                                                              StateCheck stateCheck) {
    if (stateCheck == StateCheck::Respect && !co_await WaitForRefresh()) {
        QorviLogger::Log("------------ GetTargetRanking :: current state is not Ready");
        co_return nullptr;
    }
    const RankingsCache::Value rankings = co_await rankingsCache->GetDataAsync();
    co_return SelectTargetRanking(user, rankings);
}

Task<VantrellHelperImpl::SharedRanking> VantrellHelperImpl::TargetOfRequest(User user,
                                                                            StateCheck stateCheck) {
    if (!co_await OstraneHelper::WaitReady()) co_return nullptr;
    co_return co_await FindTargetRanking(user, stateCheck);
}

Task<SharedLeaderboard> VantrellHelperImpl::GetLeaderboardData(User user) {
    return platform::ForThisAccount(ReadLeaderboard(user));
}

Task<SharedLeaderboard> VantrellHelperImpl::ReadLeaderboard(User user) {
    if (!IsGiven(user, "GetLeaderboardData")) co_return nullptr;
    if (!co_await WaitForRefresh()) co_return nullptr;
    const auto cache = GetLeaderboardCache(user);
    if (!cache) co_return nullptr;
    const SharedLeaderboard leaderboard = co_await cache->GetDataAsync();
    const auto current = GetLeaderboardCache(user);
    if (current == cache) co_return leaderboard;
    co_return current ? current->CachedData() : nullptr;
}

Task<bool> VantrellHelperImpl::FetchLeaderboard(User user) {
    const SharedLeaderboard before = LastLeaderboard(user);
    ReserveUpdateCache(user);
    const SharedLeaderboard fetched = co_await GetLeaderboardData(user);
    if (!fetched) co_return false;
    co_return fetched != before;
}

SharedLeaderboard VantrellHelperImpl::LastLeaderboard(User user) const {
    const auto found = leaderboardCaches.find(user->Key());
    return found == leaderboardCaches.end() ? nullptr : found->second->CachedData();
}

std::shared_ptr<VantrellHelperImpl::LeaderboardCache> VantrellHelperImpl::GetLeaderboardCache(User user) {
    const auto found = leaderboardCaches.find(user->Key());
    if (found != leaderboardCaches.end()) return found->second;
    SharedMyData myData = GetMyData(user);
    return myData ? CreateLeaderboardCache(user, std::move(myData)) : nullptr;
}

// In place of the user's former cache, whose listener serves a record that is no longer stored.
std::shared_ptr<VantrellHelperImpl::LeaderboardCache> VantrellHelperImpl::CreateLeaderboardCache(
    User user, SharedMyData myData) {
    const auto cache = std::make_shared<LeaderboardCache>(
        std::chrono::seconds(30), [this, user] { return GetMyGroupRankingData(user); });
    cache->OnUpdateCache(
        [myData](const LeaderboardData& fresh) { myData->UpdateWithLeaderboardData(fresh); });
    return leaderboardCaches[user->Key()] = cache;
}

Task<SharedLeaderboard> VantrellHelperImpl::GetMyGroupRankingData(User user) {
    const SharedRanking target = co_await TargetOfRequest(user);
    if (!target) co_return nullptr;
    const SharedMyData myData = GetMyData(user);
    const auto reply = co_await Backend::GetMyGroup(OstraneHelper::AccessToken(), ParamFor(*target));
    // The player may have closed the round meanwhile, or joined the next.
    if (!reply || !myData || GetMyData(user) != myData) co_return nullptr;
    if (IsFailure(*reply)) {
        LogRefusal("GetMyGroupRankingData", *reply);
        // The score that waits for this table can't be sent either.
        if (isSendingScore[user]) refusedUsers.insert(user);
        // Of a group whose end is known here, the game has the reward to settle.
        const SharedLeaderboard last = LastLeaderboard(user);
        if (!last || !last->isOver) co_await FollowOtherPhone(user, myData);
        co_return nullptr;
    }
    if (reply->group && reply->group->RankingUniqueId() != myData->rankingUniqueId)
        co_await FollowOtherPhone(user, myData);
    co_return GetMyData(user) == myData ? LeaderboardOf(user, *reply) : nullptr;
}

// It may have closed the group that is known here, and joined the next one.
Task<> VantrellHelperImpl::FollowOtherPhone(User user, SharedMyData myData) {
    const auto reply = co_await GetRankingDocuments();
    if (!reply || IsFailure(*reply) || !reply->rankings || !reply->groups) co_return;
    if (GetMyData(user) != myData || reply->HasGroupIn(myData->rankingUniqueId)) co_return;
    RemoveCache(user);
    TakeRankings(*reply);
    for (const GroupDocument& group : *reply->groups)
        TakeGroup(group, *reply);
    myDataStorage.Save();
}

SharedLeaderboard VantrellHelperImpl::LeaderboardOf(User user, const GroupResult& reply) {
    if (!reply.table && !IsFailure(reply))
        QorviLogger::LogWarning("VantrellHelper :: the group's reply has no rows .. " + user->Key());
    return TransformLeaderboardData(user, reply.group ? &*reply.group : nullptr, reply.table,
                                    reply.remainingTime, reply.isOver);
}

SharedLeaderboard VantrellHelperImpl::TransformLeaderboardData(User user, const GroupDocument* groupDocument,
                                                               const std::optional<RankTable>& data,
                                                               int remainingTime, bool isOver) {
    if (!data || !IsGiven(user, "TransformLeaderboardData")) return nullptr;
    QorviLogger::Log(fmt::format("VantrellHelper :: TransformLeaderboardData .. {0} .. remainingTime : {1}",
                                 user->Key(), remainingTime));
    const auto leaderboard = std::make_shared<LeaderboardData>();
    leaderboard->SetEndTime(remainingTime);
    leaderboard->isOver = isOver;
    int rank = 0;
    for (const auto& [key, value] : *data)
        leaderboard->itemDatas.push_back(
            user->CreateVantrellItemData(key.substr(0, key.find('|')), value ? &*value : nullptr, ++rank));
    if (groupDocument) {
        leaderboard->groupId = groupDocument->_id;
        leaderboard->tier = groupDocument->tier;
        leaderboard->groupCreatedAt = groupDocument->createdAt;
    }
    return leaderboard;
}

void VantrellHelperImpl::ReserveUpdateCache(User user) {
    if (IsGiven(user, "ReserveUpdateCache")) ReserveUpdateLeaderboardCache(user);
}

void VantrellHelperImpl::ReserveUpdateLeaderboardCache(User user) {
    const auto found = leaderboardCaches.find(user->Key());
    if (found != leaderboardCaches.end()) found->second->ReserveUpdate();
}

void VantrellHelperImpl::RemoveCache(User user) {
    rankingsCache->ReserveUpdate();
    if (!IsGiven(user, "RemoveCache")) return;
    RemoveLeaderboardCache(user);
    myDataStorage.Remove(user->Key());
    myDataStorage.Save();
}

void VantrellHelperImpl::CarryPoints() {
    // Before the refresh they may be a backup's, whose account is the one in which he goes on.
    if (myDataStorage.UserId() != OstraneHelper::UserId()) return;
    for (const auto& [key, user] : VantrellHelper::VantrellUsers()) {
        const SharedMyData myData = GetMyData(user.get());
        const SharedLeaderboard table = LastLeaderboard(user.get());
        const bool isRunning = myData && myData->isAlive && !(table && table->isOver);
        if (isRunning) myDataStorage.CarryPoints(*myData);
        myDataStorage.Remove(key);
    }
    myDataStorage.SetCarriedAt(platform::ServerTime::Instance().GetServerTime(platform::ServerJump::Ignore));
    myDataStorage.Save();
}

bool VantrellHelperImpl::HasCarriedPoints(User user) const {
    const SharedRanking ranking = SelectTargetRanking(user, rankingsCache->CachedData());
    return ranking && myDataStorage.HasCarriedPoints(ranking->RankingUniqueId());
}

void VantrellHelperImpl::RemoveLeaderboardCache(User user) {
    leaderboardCaches.erase(user->Key());
}

void VantrellHelperImpl::RemoveAllCaches() {
    for (const auto& [key, user] : VantrellHelper::VantrellUsers())
        RemoveCache(user.get());
}

}  // namespace services::vantrell
