#pragma once

#include "engine/core/secret.h"
#include "services/competition/wire/records.h"

namespace services::vantrell {

// The phone has lain aside since that reading of Clock::TimeSinceBoot: on another one the player may have
// scored, or closed a round and joined the next.
bool HasLainAsideSince(engine::TimeSpan time);

// The calls of the competition service. It keeps the settings that it finds at its first use. Every failure
// gives nothing, and only the log tells which it was; a reply's `result` is the caller's to judge. What was
// asked for before a long pause is asked for anew: groups, rankings and claims are never older than a minute.
class Backend {
public:
    using Token = const engine::Secret&;
    template <typename Record>
    using Reply = engine::Task<std::optional<Record>>;

    static Reply<RegisterResult> Register(Token accessToken, const RegisterParam& param);
    static Reply<GetMyGroupResult> GetMyGroup(Token accessToken, const GetMyGroupParam& param);
    static Reply<GetRankingsResult> GetRankings(Token accessToken);
    static Reply<SubmitResult> Submit(Token accessToken, const SubmitParam& param);
    static Reply<ReceiveRewardResponse> ReceiveReward(Token accessToken, const ReceiveRewardRequest& request);
    static Reply<GetRankingDocumentsResult> GetRankingDocuments(Token accessToken,
                                                                const GetRankingDocumentsParam& param);
    static Reply<GetRewardResult> GetReward(Token accessToken, const GetRewardParam& param);
    static Reply<ConfirmResponse> Confirm(Token accessToken, const ConfirmRequest& request);
    static Reply<UpdateDeviceIdResponse> UpdateDeviceId(Token accessToken,
                                                        const UpdateDeviceIdRequest& request);
};

}  // namespace services::vantrell
