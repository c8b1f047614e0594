/*
 * Sends the requests of the competition service as JSON by POST and gives back the parsed reply,
 * or nothing on failure. A public method turns its parameters into JSON text and hands it, with
 * the name of the call, to Call or Read. Read goes through Call too, but asks again when the
 * answer took too long to arrive. Everything ends in CallRestApi, which takes the address and the
 * time limit from the one shared BackendSettings.
 */
#include "services/competition/wire/backend.h"

#include "engine/core/clock.h"
#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/rest/signed_reply.h"
#include "services/competition/wire/vantrell_config.h"

#include <fmt/format.h>

namespace services::vantrell {
namespace {

using foundation::QorviLogger;

// The members get their values before the constructor's body runs, so the log shows the time limit
// that the requests really use.
struct BackendSettings : foundation::Singleton<BackendSettings> {
    BackendSettings() { QorviLogger::Log(fmt::format("timeOutSec : {0}", timeOutSec)); }

    const float timeOutSec = static_cast<float>(VantrellConfig::TimeOutSec());
    const std::string apiRootUrl = VantrellConfig::Url();
};

void LogCall(const std::string& text) {
    QorviLogger::Log("Vantrell :: Backend :: " + text);
}

// A coroutine, so the path, body and token are taken by value: its frame must own them, for the
// caller's temporaries may be gone when it resumes.
template <typename Record>
Backend::Reply<Record> CallRestApi(std::string path, std::string paramJsonStr, engine::Secret accessToken) {
    const BackendSettings& settings = BackendSettings::Instance();
    foundation::Assertion::Check(!settings.apiRootUrl.empty(),
                                 "Vantrell :: Backend :: CallRestApi : apiUrl is null or empty");
    const std::string apiUrl = settings.apiRootUrl + path;
    LogCall("apiUrl : " + apiUrl);
    LogCall("paramStr : " + paramJsonStr);
    platform::RestReply<Record> reply = co_await platform::PostForJson<Record>(
        {.url = apiUrl,
         .body = paramJsonStr,
         .timeoutSec = settings.timeOutSec,
         .headers = platform::BackendRequestHeader(accessToken).Headers(),
         .largestReply = engine::HttpRequest::longReply});
    // Written after every call, also after one that succeeded.
    LogCall("error text : " + reply.error.text);
    if (reply.failure == platform::RestFailure::NoJson)
        QorviLogger::LogWarning(apiUrl + " : the reply is no JSON");
    // The caller gets an empty optional for any reply that is refused here; a record that passes
    // is moved out, not copied.
    if (!platform::ValidateApiResponse(reply, "Vantrell", apiUrl + "::fail deserialize : "))
        co_return std::nullopt;
    co_return std::move(reply.record);
}

// The name serves twice: "Register" is logged and becomes the path "/Register". As no coroutine
// itself, it may take the token by reference, since CallRestApi copies it into its frame before
// this returns.
template <typename Record>
Backend::Reply<Record> Call(const std::string& name, Backend::Token accessToken, std::string body) {
    LogCall(name);
    return CallRestApi<Record>("/" + name, std::move(body), accessToken);
}

// The token and body are kept by value and copied into each round, for a later round needs them
// again. A failure ends the loop at once, however long it took, so only successful but late
// replies are asked for anew. The request may thus reach the service more than once.
template <typename Record>
Backend::Reply<Record> Read(std::string name, engine::Secret accessToken, std::string body) {
    for (;;) {
        // Read anew in each round, so that only the latest request is measured. Asked at 100 s and
        // answered at 130 s, the reply is returned; answered at 400 s, it is dropped and the loop
        // asks again.
        const engine::TimeSpan askedAt = engine::Clock::TimeSinceBoot();
        std::optional<Record> reply = co_await Call<Record>(name, accessToken, body);
        if (!reply || !HasLainAsideSince(askedAt)) co_return reply;
    }
}

}  // namespace

// No request takes as long by itself.
bool HasLainAsideSince(engine::TimeSpan time) {
    // A full minute already counts: for a reading of 100 s this is false at 159 s and true at 160
    // s.
    return engine::Clock::TimeSinceBoot() - time >= std::chrono::minutes(1);
}

// The parameters become text before the task is returned, so the caller's param need not outlive
// this call. The same holds for the methods below.
Backend::Reply<RegisterResult> Backend::Register(Token accessToken, const RegisterParam& param) {
    return Call<RegisterResult>("Register", accessToken, engine::ToJsonText(param));
}

Backend::Reply<GetMyGroupResult> Backend::GetMyGroup(Token accessToken, const GetMyGroupParam& param) {
    return Read<GetMyGroupResult>("GetMyGroup", accessToken, engine::ToJsonText(param));
}

Backend::Reply<GetRankingsResult> Backend::GetRankings(Token accessToken) {
    return Read<GetRankingsResult>("GetRankings", accessToken, "");
}

// Sent once through Call: the reply is handed over however old it is, and a caller to whom its age
// matters must check that with HasLainAsideSince.
Backend::Reply<SubmitResult> Backend::Submit(Token accessToken, const SubmitParam& param) {
    return Call<SubmitResult>("Submit", accessToken, engine::ToJsonText(param));
}

Backend::Reply<ReceiveRewardResponse> Backend::ReceiveReward(Token accessToken,
                                                             const ReceiveRewardRequest& request) {
    return Read<ReceiveRewardResponse>("ReceiveReward", accessToken, engine::ToJsonText(request));
}

Backend::Reply<GetRankingDocumentsResult> Backend::GetRankingDocuments(
    Token accessToken, const GetRankingDocumentsParam& param) {
    return Read<GetRankingDocumentsResult>("GetRankingDocuments", accessToken, engine::ToJsonText(param));
}

Backend::Reply<GetRewardResult> Backend::GetReward(Token accessToken, const GetRewardParam& param) {
    return Call<GetRewardResult>("GetReward", accessToken, engine::ToJsonText(param));
}

Backend::Reply<ConfirmResponse> Backend::Confirm(Token accessToken, const ConfirmRequest& request) {
    return Call<ConfirmResponse>("Confirm", accessToken, engine::ToJsonText(request));
}

Backend::Reply<UpdateDeviceIdResponse> Backend::UpdateDeviceId(Token accessToken,
                                                               const UpdateDeviceIdRequest& request) {
    const std::string body = engine::ToJsonText(request);
    LogCall("UpdateDevicId param : " + body);
    // Goes past Call, so the path carries its own slash and the log line above stands in for the
    // name.
    return CallRestApi<UpdateDeviceIdResponse>("/UpdateDeviceId", body, accessToken);
}

}  // namespace services::vantrell
