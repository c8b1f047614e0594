/*
 * Sends HTTP requests in two ways. GET, PUT and POST hand a task to the TaskRunner and give the
 * body to a callback; PostAsync returns a task that the caller awaits for the body. Both ways
 * first go through ConfigureRequest, which sets the timeout and uses up the headers that SetHeader
 * has gathered.
 */
#include "platform/http/request.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/tasks/task_runner.h"

#include <stdexcept>

#include <fmt/format.h>

namespace platform {
namespace {

// These belong to no particular request: the next one to be configured takes them all, whoever has
// made it. So SetHeader has to be called right before the request that it is meant for.
struct PendingHeaders : foundation::Singleton<PendingHeaders> {
    engine::HttpHeaders tempHeaders;
};

void ConfigureRequest(engine::HttpRequest& request) {
    request.timeout = Request::QJ_REQUEST_TIMEOUT;
    // Taken at once: one that is refused must not spoil all later requests.
    for (const auto& [name, value] : std::exchange(PendingHeaders::Instance().tempHeaders, {})) {
        if (!engine::IsValidHeader(name, value))
            throw std::invalid_argument("malformed header " + engine::PercentEncode(name));
        engine::SetHeader(request.headers, name, value);
    }
}

engine::HttpRequest RequestWithBody(std::string url, std::string method, std::string type, std::string body) {
    return {std::move(url), std::move(method), {{"Content-Type", std::move(type)}}, std::move(body)};
}

engine::HttpRequest FormPost(const std::string& url, const engine::FormFields& form) {
    return RequestWithBody(url, "POST", "application/x-www-form-urlencoded", engine::EncodeForm(form));
}

engine::Task<> WaitForReply(engine::HttpRequest request, const char* successText,
                            Request::Callback callback) {
    // Guarded on its own, so that a refused header doesn't end the task: the request is still
    // sent, with the headers that were set before the refused one.
    ModuleGuard("Request.ConfigureRequest", [&] { ConfigureRequest(request); });
    engine::Task<engine::HttpResponse> sending = engine::SendHttp(std::move(request));
    // Even when the reply is there at once, the callback runs in the next frame at the earliest,
    // and never inside the call that made the request.
    co_await engine::NextFrame();
    const engine::HttpResponse response = co_await sending;
    // Without an answer there is only a warning, and the callback isn't called. Who waits for it
    // needs another way to notice.
    if (!response.IsAnswered()) co_return foundation::QorviLogger::LogWarning(response.error);
    foundation::QorviLogger::Log(successText);
    // The callback may be empty, for a caller who doesn't need the body.
    if (callback) ModuleGuard("Request.Callback", [&] { callback(response.body); });
}

void StartPut(const std::string& url, const std::string& method, const std::string& data,
              Request::Callback callback) {
    TaskRunner::Instance().Run(WaitForReply(RequestWithBody(url, method, "application/octet-stream", data),
                                            "Request::PUT success!", std::move(callback)));
}

engine::Task<std::optional<std::string>> WaitForRequestPostAsyncInternal(engine::HttpRequest request) {
    // Has no guard of its own, unlike in WaitForReply: a malformed header throws here, before
    // anything is sent, and the whole post fails.
    ConfigureRequest(request);
    engine::Console::Write(engine::ConsoleEntry::Log, "<color=red>send</color>");
    const engine::HttpResponse response = co_await engine::SendHttp(std::move(request));
    if (!response.IsOk()) throw std::runtime_error(response.error);
    engine::Console::Write(engine::ConsoleEntry::Log, "<color=red>sended</color>");
    co_return response.body;
}

// No coroutine itself, so the address is logged during the call. The request is then moved into
// the inner task, which needs nothing of the caller's strings while it waits.
engine::Task<std::optional<std::string>> WaitForRequestPostAsync(engine::HttpRequest request) {
    foundation::QorviLogger::Log("Request.PostAsync url : " + request.url);
    return ModuleGuard("Request.PostAsync", WaitForRequestPostAsyncInternal(std::move(request)));
}

}  // namespace

void Request::SetHeader(const std::string& name, const std::string& value) {
    ModuleGuard("Request.SetHeader", [&] {
        CheckTexts("Request.SetHeader", {{"name", name}, {"value", value}});
        engine::HttpHeaders& pending = PendingHeaders::Instance().tempHeaders;
        // The first value stays when a name is given twice. Once a request has taken the headers,
        // the name is free again.
        if (engine::FindHeader(pending, name)) throw std::invalid_argument(name + " is set already");
        pending.emplace_back(name, value);
    });
}

void Request::GET(const std::string& url, Callback callback) {
    foundation::QorviLogger::Log("Request.Get url : " + url);
    // Gives only the address; method, headers and body keep the defaults of engine::HttpRequest.
    TaskRunner::Instance().Run(WaitForReply({url}, "Request::GET success!", std::move(callback)));
}

void Request::PUT(const std::string& url, const std::string& data, Callback callback) {
    foundation::QorviLogger::Log("Request.Put url : " + url);
    // Logs the size and not the content, which may be long or binary.
    foundation::QorviLogger::Log(fmt::format("Request.Put data : {} bytes", data.size()));
    StartPut(url, "PUT", data, std::move(callback));
}

void Request::PUT(const std::string& url, const std::string& method, const std::string& data,
                  Callback callback) {
    foundation::QorviLogger::Log(fmt::format("Request.Put({}) url : {}", method, url));
    foundation::QorviLogger::Log(fmt::format("Request.Put({}) data : {} bytes", method, data.size()));
    StartPut(url, method, data, std::move(callback));
}

void Request::POST(const std::string& url, const engine::FormFields& form, Callback callback) {
    foundation::QorviLogger::Log("Request.Post url : " + url);
    foundation::QorviLogger::Log(fmt::format("Request.Post form: {} fields", form.size()));
    TaskRunner::Instance().Run(
        WaitForReply(FormPost(url, form), "Form upload complete!", std::move(callback)));
}

engine::Task<std::optional<std::string>> Request::PostAsync(const std::string& url,
                                                            const engine::FormFields& form) {
    return WaitForRequestPostAsync(FormPost(url, form));
}

engine::Task<std::optional<std::string>> Request::PostAsync(const std::string& url,
                                                            const std::string& postData) {
    // The text is sent as it is and only labelled as JSON: the caller has to pass a finished
    // document.
    return WaitForRequestPostAsync(RequestWithBody(url, "POST", "application/json", postData));
}

}  // namespace platform
