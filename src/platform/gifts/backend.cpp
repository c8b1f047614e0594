/*
 * Sends the three gift calls to the backend as JSON posts and turns the replies into records. Each
 * public method only names its operation and its result type; CallRestApi does the logging, the
 * checks, the request and the reading of the reply. A missing address or a reply that doesn't pass
 * validation gives an empty result.
 */
#include "platform/gifts/backend.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/backend_request_header.h"
#include "platform/core/module_guard.h"
#include "platform/rest/signed_reply.h"

namespace platform::hollicot {
namespace {

using engine::Task;

// The configuration is read once, when the first call needs it; later changes to it aren't seen
// here.
struct BackendSettings : foundation::Singleton<BackendSettings> {
    const std::string apiRootUrl = HollicotConfig::Url();
    const float timeOutSec = static_cast<float>(HollicotConfig::TimeOutSec());
};

void LogCall(const std::string& text) {
    foundation::QorviLogger::Log("Hollicot :: Backend :: " + text);
}

// The arguments are taken by value because this is a coroutine: it goes on after the post, when
// the caller's own strings and token may be gone.
template <typename Record>
Task<std::optional<Record>> CallRestApi(std::string name, engine::Secret accessToken,
                                        std::string paramJsonStr) {
    LogCall(paramJsonStr.empty() ? name : name + " param : " + paramJsonStr);
    CheckTexts("Backend." + name, {{"accessToken", accessToken.Reveal()}});
    const BackendSettings& settings = BackendSettings::Instance();
    // Without a root address the call ends here and nothing is sent.
    if (settings.apiRootUrl.empty()) {
        CheckTexts("Backend.CallRestApi", {{"apiUrl", ""}});
        co_return std::nullopt;
    }
    // The operation's name is also the last part of the address, so "LoadItems" is posted to the
    // root followed by /LoadItems. Renaming it changes the request and not only the log.
    const std::string apiUrl = settings.apiRootUrl + "/" + name;
    const RestReply<Record> reply = co_await PostForJson<Record>(
        {apiUrl, paramJsonStr, settings.timeOutSec, BackendRequestHeader(accessToken).Headers()});
    LogCall("apiUrl : " + apiUrl);
    LogCall("error text : " + reply.error.text);
    LogCall("resultStr : " + reply.text);
    if (!ValidateApiResponse(reply, "Hollicot", apiUrl + "::fail deserialize : ")) co_return std::nullopt;
    co_return reply.record;
}

}  // namespace

Task<std::optional<LoadItemsResult>> Backend::LoadItems(const engine::Secret& accessToken) {
    // Has no parameters, so the body is empty and the log shows the name alone.
    return CallRestApi<LoadItemsResult>("LoadItems", accessToken, "");
}

Task<std::optional<ReceiveItemsResult>> Backend::ReceiveItems(const engine::Secret& accessToken,
                                                              const ReceiveItemsParam& param) {
    return CallRestApi<ReceiveItemsResult>("ReceiveItems", accessToken, engine::ToJsonText(param));
}

Task<std::optional<ReceiveMultipleItemsResult>> Backend::ReceiveMultipleItems(
    const engine::Secret& accessToken, const ReceiveMultipleItemsParam& param) {
    return CallRestApi<ReceiveMultipleItemsResult>("ReceiveMultipleItems", accessToken,
                                                   engine::ToJsonText(param));
}

}  // namespace platform::hollicot
