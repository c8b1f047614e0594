/*
 * Sends the requests of the player-record service as JSON and gives back the parsed record, or
 * nothing. Each public method picks a path and a record type and leaves the rest to CallRestApi,
 * which adds the headers for the access token, waits for the reply, logs both texts and validates
 * the reply. Texts pass through ForLog on their way to the log, which masks the social ids in
 * them.
 */
#include "platform/player_record/backend.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/configuration/repository_id.h"
#include "platform/rest/signed_reply.h"

#include <fmt/format.h>

namespace platform::pivrel {
namespace {

using foundation::QorviLogger;

struct BackendSettings : foundation::Singleton<BackendSettings> {
    const std::string apiRootUrl = PivrelConfig::Url() + "/user";
    const float timeOutSec = static_cast<float>(PivrelConfig::TimeOutSec());
};

// Walks the whole tree and changes it in place. A member named socialId is replaced entirely, be
// it a number, a text or an object; other members are searched further, so an id inside a list of
// objects is found too. Plain values end the descent.
void HideSocialIds(engine::JsonValue& json) {
    if (json.IsArray()) {
        for (engine::JsonValue& item : json.Items())
            HideSocialIds(item);
    } else if (json.IsObject()) {
        for (auto& [name, member] : json.Members()) {
            if (name == "socialId")
                member = engine::Secret::mask;
            else
                HideSocialIds(member);
        }
    }
}

// By his number at the social network a person can be found.
std::string ForLog(const std::string& text) {
    try {
        engine::JsonValue json = engine::JsonValue::Parse(text);
        HideSocialIds(json);
        return json.ToText();
    } catch (const engine::JsonError&) {
        // A text that does not parse cannot be searched for ids, so only its length is logged.
        return fmt::format("{} bytes that are no JSON", text.size());
    }
}

// The parameters are taken by value because this is a coroutine: its frame then owns them across
// the wait. With references, the JSON text that the callers build as a temporary would be gone
// when it resumes.
template <typename Record>
Backend::Call<Record> CallRestApi(std::string path, engine::Secret accessToken, std::string requestJsonStr) {
    const BackendSettings& settings = BackendSettings::Instance();
    const std::string apiUrl = settings.apiRootUrl + path;
    const RestReply<Record> reply = co_await PostForJson<Record>(
        {apiUrl, requestJsonStr, settings.timeOutSec, BackendRequestHeader(accessToken).Headers()});
    QorviLogger::Log("Pivrel :: Backend :: apiUrl : " + apiUrl);
    QorviLogger::Log("Pivrel :: Backend :: requestJsonStr : " + ForLog(requestJsonStr));
    // After these two failures there is no reply text to show.
    if (reply.failure != RestFailure::Transport && reply.failure != RestFailure::EmptyReply)
        QorviLogger::Log("Pivrel :: Backend :: resultStr : " + ForLog(reply.text));
    if (!ValidateApiResponse(reply, "Pivrel", apiUrl + " ::fail deserialize : ")) co_return std::nullopt;
    co_return reply.record;
}

}  // namespace

// The caller passes no request here; the repository id is filled in from the configuration. Like
// its siblings this is no coroutine, so the token's reference is needed only until the call
// returns.
Backend::Call<CreateResponse> Backend::Create(const Secret& accessToken) {
    return CallRestApi<CreateResponse>("/Create", accessToken,
                                       engine::ToJsonText(CreateRequest{RepositoryId()}));
}

Backend::Call<ReadResponse> Backend::Read(const Secret& accessToken, const ReadRequest& request) {
    return CallRestApi<ReadResponse>("/Read", accessToken, engine::ToJsonText(request));
}

Backend::Call<ReadAllResponse> Backend::ReadAll(const Secret& accessToken, const ReadAllRequest& request) {
    return CallRestApi<ReadAllResponse>("/ReadAll", accessToken, engine::ToJsonText(request));
}

Backend::Call<ReplaceResponse> Backend::Replace(const Secret& accessToken, const ReplaceRequest& request) {
    return CallRestApi<ReplaceResponse>("/Replace", accessToken, engine::ToJsonText(request));
}

Backend::Call<UpdatePurchaseResponse> Backend::UpdatePurchase(const Secret& accessToken,
                                                              const UpdatePurchaseRequest& request) {
    return CallRestApi<UpdatePurchaseResponse>("/UpdatePurchase", accessToken, engine::ToJsonText(request));
}

Backend::Call<UpdateSocialResponse> Backend::UpdateSocial(const Secret& accessToken,
                                                          const UpdateSocialRequest& request) {
    return CallRestApi<UpdateSocialResponse>("/UpdateSocial", accessToken, engine::ToJsonText(request));
}

}  // namespace platform::pivrel
