/*
 * Makes the four calls of the key-value service, each a JSON POST that differs from the others
 * only in its path and body. The public methods build the body and pass it to one coroutine, which
 * adds the root address, the key and the time limit, waits for the reply and checks it. Create and
 * Read have nothing to say beyond the key, so their body is empty.
 */
#include "platform/common_db/backend.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/backend_request_header.h"
#include "platform/rest/signed_reply.h"

namespace platform::common_db {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;

struct BackendSettings : foundation::Singleton<BackendSettings> {
    const float timeOutSec = static_cast<float>(CommonDBConfig::TimeOutSec());
    const std::string apiRootUrl = CommonDBConfig::Url();
};

// The texts are taken by value because the coroutine keeps its parameters across the wait, when
// the caller's own strings may be gone.
engine::Task<std::optional<CommonResponse>> CallRestApi(std::string path, std::string apiKey,
                                                        std::string requestJsonStr) {
    const BackendSettings& settings = BackendSettings::Instance();
    Assertion::Check(!apiKey.empty(), "CommonDB :: Backend :: SetHeader : value is null or empty");
    // Without a root there is no address to call, so this ends before any request is made.
    if (!Assertion::Check(!settings.apiRootUrl.empty(),
                          "CommonDB :: Backend :: CallRestApi : apiUrl is null or empty")) {
        QorviLogger::Log(
            "CommonDB :: Backend :: CallRestApi : apiUrl or requestJsonStr or headers is null or empty");
        co_return std::nullopt;
    }
    // Joined as they stand: the slash between them comes from the path, such as "/Read".
    const std::string apiUrl = settings.apiRootUrl + path;
    const RestReply<CommonResponse> reply = co_await PostForJson<CommonResponse>(
        {.url = apiUrl,
         .body = requestJsonStr,
         .timeoutSec = settings.timeOutSec,
         .headers = {{"Content-Type", "application/json"}, {BackendRequestHeader::API_KEY, apiKey}},
         .largestReply = engine::HttpRequest::longReply});
    QorviLogger::Log("CommonDB :: Backend :: apiUrl : " + apiUrl);
    QorviLogger::Log("CommonDB :: Backend :: requestJsonStr : " + requestJsonStr);
    if (!ValidateApiResponse(reply, "CommonDB", apiUrl + " ::fail deserialize : ", WhenUnreadable::Log))
        co_return std::nullopt;
    co_return reply.record;
}

}  // namespace

engine::Task<std::optional<CreateResponse>> Backend::Create(const std::string& apiKey) {
    return CallRestApi("/Create", apiKey, "");
}

engine::Task<std::optional<ReadResponse>> Backend::Read(const std::string& apiKey) {
    return CallRestApi("/Read", apiKey, "");
}

engine::Task<std::optional<UpdateResponse>> Backend::Update(const std::string& apiKey,
                                                            const UpdateRequest& request) {
    // This method is no coroutine, so the text is made during the call itself. Changes to the
    // shared maps while the task waits no longer reach the request.
    return CallRestApi("/Update", apiKey, engine::ToJsonText(request));
}

engine::Task<std::optional<ReplaceResponse>> Backend::Replace(const std::string& apiKey,
                                                              const ReplaceRequest& request) {
    return CallRestApi("/Replace", apiKey, engine::ToJsonText(request));
}

}  // namespace platform::common_db
