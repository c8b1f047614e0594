#include "services/competition/data/results.h"

#include "services/ranking/service_calls.h"

#include <algorithm>

namespace services::vantrell {

JoinResult::JoinResult(const RegisterResult& registerResult, SharedLeaderboard leaderboardData)
    : leaderboardData(std::move(leaderboardData)) {
    if (registerResult.IsSuccess()) {
        result = JoinResultType::Success;
    } else if (IsFailure(registerResult)) {
        result = GetDetailResultFromFailureReason(registerResult.reason);
    } else if (registerResult.result == "In a group") {
        result = JoinResultType::AlreadyJoined;
    }
}

JoinResultType JoinResult::GetDetailResultFromFailureReason(const std::optional<std::string>& reason) {
    using enum JoinResultType;
    if (reason == "invalid input") return FailInvalidInput;
    if (reason == "No Ranking Available") return FailNoRankingAvailable;
    if (reason == "Cannot register to this ranking") return FailCannotRegisterToThisRanking;
    return reason == "" ? FailServerException : FailUnknownReasonCase;
}

ReceiveRewardResult::ReceiveRewardResult(const ReceiveRewardResponse& response)
    : rewardInfo(response.reward), closedByDevice(response.closedByDevice) {
    using enum ReceiveRewardResultType;
    if (response.IsSuccess()) {
        result = response.reason == "not ranked" ? SuccessButNotRanked : Success;
    } else if (IsFailure(response)) {
        result = GetDetailResultFromFailureReason(response.reason);
    }
}

bool ReceiveRewardResult::IsAllowRemoveCacheBeforeClaim() const {
    using enum ReceiveRewardResultType;
    return result == SuccessButNotRanked || result == FailRankingNotFound || result == FailAlreadyClaimed;
}

bool ReceiveRewardResult::IsClosedHere(const std::string& roundId) const {
    return !closedByDevice || std::ranges::count(*closedByDevice, roundId) > 0;
}

ReceiveRewardResultType ReceiveRewardResult::GetDetailResultFromFailureReason(
    const std::optional<std::string>& reason) {
    using enum ReceiveRewardResultType;
    if (reason == "invalid input") return FailInvalidInput;
    if (reason == "ranking not found") return FailRankingNotFound;
    if (reason == "Ranking is still ongoing") return FailStillOngoing;
    if (reason == "rewards have been claimed by the user") return FailAlreadyClaimed;
    return reason == "" ? FailServerException : FailUnknowReasonCase;
}

}  // namespace services::vantrell
