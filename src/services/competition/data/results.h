#pragma once

#include "services/competition/data/leaderboard_data.h"

namespace services::vantrell {

enum class JoinResultType {
    Success,
    AlreadyJoined,
    FailUnknownReasonCase,
    FailInvalidInput,
    FailNoRankingAvailable,
    FailCannotRegisterToThisRanking,
    FailServerException,
    FailGetRankingsIsNull,
    FailRegisterIsNull,
    FailCouldNotFindTargetRanking,
    FailInitialize,
    FailUnknownResultCase,
};
constexpr std::string_view EnumNames(JoinResultType) {
    return "Success, AlreadyJoined, FailUnknownReasonCase, FailInvalidInput, FailNoRankingAvailable, "
           "FailCannotRegisterToThisRanking, FailServerException, FailGetRankingsIsNull, FailRegisterIsNull, "
           "FailCouldNotFindTargetRanking, FailInitialize, FailUnknownResultCase";
}

struct JoinResult {
    JoinResult(const RegisterResult& registerResult, SharedLeaderboard leaderboardData);

    JoinResultType result = JoinResultType::FailUnknownResultCase;
    SharedLeaderboard leaderboardData;

private:
    static JoinResultType GetDetailResultFromFailureReason(const std::optional<std::string>& reason);
};

enum class ReceiveRewardResultType {
    Success,
    SuccessButNotRanked,
    FailUnknowReasonCase,
    FailInvalidInput,
    FailRankingNotFound,
    FailStillOngoing,
    FailAlreadyClaimed,
    FailServerException,
    FailUnknownResultCase,
};
constexpr std::string_view EnumNames(ReceiveRewardResultType) {
    return "Success, SuccessButNotRanked, FailUnknowReasonCase, FailInvalidInput, FailRankingNotFound, "
           "FailStillOngoing, FailAlreadyClaimed, FailServerException, FailUnknownResultCase";
}

struct ReceiveRewardResult {
    explicit ReceiveRewardResult(const ReceiveRewardResponse& response);

    // The ranking may be forgotten once the reward is paid.
    bool IsAllowRemoveCacheAfterClaim() const { return result == ReceiveRewardResultType::Success; }
    // It may be forgotten at once: there is nothing to pay.
    bool IsAllowRemoveCacheBeforeClaim() const;
    // That round was closed by this device, and by no other. Also when the service doesn't tell.
    bool IsClosedHere(const std::string& roundId) const;

    ReceiveRewardResultType result = ReceiveRewardResultType::FailUnknownResultCase;
    std::optional<Reward> rewardInfo;

private:
    std::optional<std::vector<std::string>> closedByDevice;

    static ReceiveRewardResultType GetDetailResultFromFailureReason(const std::optional<std::string>& reason);
};

}  // namespace services::vantrell
