// The refresh: at the start and after each sign-in, the stored records are brought in line with the service.
// Without it nothing can be joined or claimed, so it is repeated until it succeeds.

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/ostrane_helper.h"
#include "services/competition/vantrell_helper.h"
#include "services/competition/wire/backend.h"
#include "services/ranking/service_calls.h"

#include <algorithm>
#include <limits>

namespace services::vantrell {
namespace {

using engine::Task;
using foundation::QorviLogger;
using platform::OstraneHelper;

int SecondsBetween(engine::Moment from, engine::Moment to) {
    const int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(to - from).count();
    using Limits = std::numeric_limits<int>;
    const int64_t held = std::clamp<int64_t>(seconds, Limits::min(), Limits::max());
    if (held != seconds)
        QorviLogger::LogWarning("VantrellHelper :: UpdateAll : endTime is far from serverTime");
    return static_cast<int>(held);
}

}  // namespace

void VantrellHelperImpl::Init() {
    myDataStorage.Load();
    CreateRankingsCache();
    refreshing = UpdateAll(Round::First);
}

void VantrellHelperImpl::Reload() {
    leaderboardCaches.clear();
    myDataStorage.Load();
    InitForSocial();
}

bool VantrellHelperImpl::HoldsFormerAccounts() const {
    return !myDataStorage.UserId().empty() && myDataStorage.UserId() != OstraneHelper::UserId();
}

// A refresh that still runs ends here, for it would store the former account's groups. So does the list of
// rankings, which holds that account's unconfirmed rounds.
void VantrellHelperImpl::InitForSocial() {
    refreshing = {};
    CreateRankingsCache();
    refreshing = UpdateAll(Round::Again);
}

void VantrellHelperImpl::RetryNow() {
    // Without a network the pause is over as soon as that returns.
    if (IsConnected()) ++retriesAsked;
    ResendIfDue();
}

void VantrellHelperImpl::RetryForWaiting() {
    if (currentState == VantrellState::FailInitialize && IsConnected())
        currentState = VantrellState::TryInitialize;
    RetryNow();
}

Task<> VantrellHelperImpl::TakePause(platform::GrowingPause& pause) {
    return pause.Take(IsConnected, [this, before = retriesAsked] { return retriesAsked != before; });
}

Task<> VantrellHelperImpl::UpdateAll(Round round) {
    bool isRepeated = round == Round::Again;
    currentState = VantrellState::TryInitialize;
    currentState = co_await TryRefresh();
    // Whoever asks meanwhile hears at once that the client isn't ready.
    for (platform::GrowingPause pause({VantrellConfig::Url()}); currentState != VantrellState::Ready;
         isRepeated = true) {
        co_await TakePause(pause);
        currentState = co_await TryRefresh();
    }
    StartResending();
    if (isRepeated) VantrellHelper::OnReadyAgain().Call();
}

Task<VantrellState> VantrellHelperImpl::TryRefresh() {
    try {
        co_return co_await Refresh();
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(std::string("VantrellHelper :: UpdateAll : ") + error.what());
    }
    co_return VantrellState::FailInitialize;
}

Task<VantrellState> VantrellHelperImpl::Refresh() {
    const auto device = co_await UpdateDeviceId();
    if (!device || !device->IsSuccess()) {
        QorviLogger::Log("VantrellHelper :: UpdateAll : update device id fail");
        co_return VantrellState::FailInitialize;
    }
    const auto reply = co_await GetRankingDocuments();
    if (!foundation::Assertion::Check(reply.has_value(),
                                      "VantrellHelper :: UpdateAll : GetRankingDocuments fail"))
        co_return VantrellState::FailInitialize;
    if (IsFailure(*reply) && reply->reason != "user not found") co_return VantrellState::FailInitialize;
    myDataStorage.SetUserId(OstraneHelper::UserId().value_or(""));
    if (IsFailure(*reply)) {
        // Whoever has never joined anything. What is stored was another account's.
        RemoveAllCaches();
        co_return VantrellState::Ready;
    }
    if (!reply->rankings || !reply->groups)
        throw std::runtime_error("the reply of GetRankingDocuments lacks its rankings or groups");

    myDataStorage.TrimWithGetRankingDocumentsResponse(*reply);
    TakeRankings(*reply);
    for (const GroupDocument& group : *reply->groups)
        TakeGroup(group, *reply);
    DropLatePoints(*reply->rankings);
    co_await SyncLocalScoreIfNeed();
    myDataStorage.Save();
    co_return VantrellState::Ready;
}

Task<std::optional<UpdateDeviceIdResponse>> VantrellHelperImpl::UpdateDeviceId() {
    if (!co_await OstraneHelper::WaitReady()) co_return std::nullopt;
    co_return co_await Backend::UpdateDeviceId(OstraneHelper::AccessToken(), {VantrellHelper::DeviceId()});
}

Task<std::optional<GetRankingDocumentsResult>> VantrellHelperImpl::GetRankingDocuments() {
    if (!co_await OstraneHelper::WaitReady()) co_return std::nullopt;
    co_return co_await Backend::GetRankingDocuments(OstraneHelper::AccessToken(),
                                                    {VantrellHelper::DeviceId()});
}

// The reply lists every ranking on offer, and a record means that the player has joined.
void VantrellHelperImpl::TakeRankings(const GetRankingDocumentsResult& reply) {
    for (const RankingDocument& ranking : *reply.rankings) {
        const bool hasJoined = reply.HasGroupIn(ranking.RankingUniqueId());
        if (hasJoined && !UpdateMyData(ranking)) RestoreMyData(ranking);
    }
}

void VantrellHelperImpl::TakeGroup(const GroupDocument& group, const GetRankingDocumentsResult& reply) {
    const auto key = myDataStorage.GetKeyByRankingUniqueId(group.RankingUniqueId());
    const User user = key ? VantrellHelper::GetVantrellUser(*key) : nullptr;
    const RankingDocument* const ranking = user ? user->SelectRanking(*reply.rankings) : nullptr;
    if (!ranking) return;
    const int remainingTime = SecondsBetween(reply.serverTime, ranking->endTime);
    GetLeaderboardCache(user)->ForceUpdate(
        TransformLeaderboardData(user, &group, group.leaderboard, remainingTime, group.isOver));
    // Another phone may have joined that race since then, before this one could ask.
    const engine::Moment carriedAt = myDataStorage.CarriedAt();
    const bool isLate = !user->JoinsWithCarriedPoints() && !carriedAt.IsZero() && group.createdAt > carriedAt;
    if (!group.isOver && !isLate) myDataStorage.CountCarriedPoints(*GetMyData(user));
}

// They have counted by now, or the account hasn't joined that ranking yet.
void VantrellHelperImpl::DropLatePoints(const RankingDocuments& rankings) {
    for (const RankingDocument& ranking : rankings) {
        const User user = FindVantrellUserWithRankingDocument(ranking);
        if (user && !user->JoinsWithCarriedPoints())
            myDataStorage.DropCarriedPoints(ranking.RankingUniqueId());
    }
}

bool VantrellHelperImpl::UpdateMyData(const RankingDocument& ranking) {
    const auto key = myDataStorage.GetKeyByRankingUniqueId(ranking.RankingUniqueId());
    if (key) myDataStorage.GetMyData(*key)->UpdateWithRankingDocument(ranking);
    return key.has_value();
}

void VantrellHelperImpl::RestoreMyData(const RankingDocument& targetRanking) {
    const User user = FindVantrellUserWithRankingDocument(targetRanking);
    if (!user)
        return QorviLogger::LogWarning(
            "VantrellHelper :: RestoreMyData fail. could not found target VantrellUser. rankingUniqueId : " +
            targetRanking.RankingUniqueId());
    // The former table's listener updates the record that is replaced here.
    RemoveLeaderboardCache(user);
    myDataStorage.Add(user->Key(), VantrellMyData::Create(targetRanking));
}

VantrellHelperImpl::User VantrellHelperImpl::FindVantrellUserWithRankingDocument(
    const RankingDocument& targetRanking) {
    for (const auto& [key, user] : VantrellHelper::VantrellUsers()) {
        if (user->IsTarget(targetRanking)) return user.get();
    }
    return nullptr;
}

Task<> VantrellHelperImpl::SyncLocalScoreIfNeed() {
    std::vector<Task<SharedLeaderboard>> submissions;
    for (const auto& [key, user] : VantrellHelper::VantrellUsers()) {
        const SharedMyData myData = GetMyData(user.get());
        if (myData && myData->isNeedSubmit)
            submissions.push_back(SubmitWithoutIncreaseScore(user.get(), StateCheck::Ignore));
    }
    co_await engine::WaitAll(std::move(submissions));
}

}  // namespace services::vantrell
