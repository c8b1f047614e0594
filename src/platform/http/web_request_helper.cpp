/*
 * Runs HTTP requests frame by frame and tells each ending as a WebRequestError with a payload. The
 * public calls build a WebCall, which goes through GuardedWait to WaitForRequest; ReplyOf turns
 * the WebResult into what the caller gets. Awaited calls come back through AwaitReply, the others
 * through StartCall and CallBackWithReply. They share the RequestTable, with the running ids,
 * those to be stopped and the blocked hosts. A stop only marks an id there, and the waiting loop
 * acts on the mark.
 */
#include "platform/http/web_request_helper.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/net/network.h"
#include "engine/net/web_request.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"
#include "platform/http/blocked_hosts.h"
#include "platform/http/gzip_compressor.h"

#include <algorithm>
#include <limits>
#include <set>
#include <utility>

#include <fmt/format.h>

namespace platform {
namespace {

using Helper = WebRequestHelper;

// A longer frame was a pause or a stall, in which nothing could have been received.
constexpr double longestCountedFrame = 0.5;
// Of a sleep, or of a stay in another app, that a line still outlives: so long servers also wait for one that
// is being opened, which only goes on at the return.
constexpr engine::TimeSpan longestAbsence = std::chrono::minutes(1);
// What has come meanwhile is there at once; nobody says that the line has died.
constexpr float patienceAfterAbsence = 3;

// Endings decided here and not by the engine. None means that the response tells the ending, which
// may still be a failure.
enum class CustomError { None, Cancel, TimeOut, ServiceUnavailable };

struct WebResult {
    CustomError customError = CustomError::None;
    engine::HttpResponse response{};
};

// stopReqs holds only ids that are also in runningReqs, and RunningMark removes both together, so
// no mark outlives its request.
struct RequestTable : foundation::Singleton<RequestTable> {
    std::set<int> runningReqs;
    std::set<int> stopReqs;
    int nextReqId = 1;
    BlockedHosts blockedHosts;
    Handlers<void(engine::Moment, engine::TimeSpan)> onServersDate;
};

// Lists a request as running, however its wait ends.
class RunningMark {
public:
    explicit RunningMark(int reqId) : reqId(reqId) { RequestTable::Instance().runningReqs.insert(reqId); }
    RunningMark(const RunningMark&) = delete;
    RunningMark& operator=(const RunningMark&) = delete;
    ~RunningMark() {
        RequestTable::Instance().runningReqs.erase(reqId);
        RequestTable::Instance().stopReqs.erase(reqId);
    }

    bool IsStopped() const { return RequestTable::Instance().stopReqs.contains(reqId); }

private:
    int reqId;
};

struct WebCall {
    engine::HttpRequest request;
    float timeout;
    Helper::ProgressCallback progressCallback{};
    engine::CancellationToken token{};
    float longest = std::numeric_limits<float>::infinity();  // for all of the reply
    // Taken once, when the call is made; moving the call keeps it, so the id that StartCall
    // returns is the one that WaitForRequest lists.
    int reqId = ++RequestTable::Instance().nextReqId;
};

// The engine's own time-out is off, for WaitForRequest does the counting. The awaited Post for
// texts replaces the limit on the reply with its own.
engine::HttpRequest CreateRequest(std::string method, std::string url) {
    return {.url = std::move(url),
            .method = std::move(method),
            .timeout = engine::HttpRequest::noTimeout,
            .largestReply = engine::HttpRequest::longReply};
}

engine::HttpRequest CreatePostRequest(std::string url, std::string data, Helper::Headers headers) {
    engine::HttpRequest request = CreateRequest("POST", std::move(url));
    request.body = std::move(data);
    request.headers = headers.value_or(engine::HttpHeaders{{Helper::CONTENT_TYPE, Helper::TEXT_PLAIN}});
    return request;
}

engine::HttpRequest CreatePostRequest(std::string url, const Helper::Bytes& data) {
    return CreatePostRequest(std::move(url), {data.begin(), data.end()},
                             engine::HttpHeaders{{Helper::CONTENT_TYPE, Helper::APP_OCTET_STREAM}});
}

// Polls once a frame until the reply is whole, a stop is marked or a limit is passed. timeOutAcc
// counts the seconds of silence, passed all counted seconds. With a time-out of 10, a download
// that moves every 8 seconds never fills timeOutAcc; an awaited one still ends once passed exceeds
// 20.
engine::Task<WebResult> WaitForRequest(WebCall call) {
    // Copied, as the request is moved into www below, but the host must still be noted at the end.
    const std::string url = call.request.url;
    if (Helper::IsServiceUnavailable(url)) co_return WebResult{CustomError::ServiceUnavailable};

    const RunningMark running(call.reqId);
    const bool isPosted = call.request.method == "POST";
    const engine::TimeSpan askedAt = engine::Clock::TimeSinceBoot();
    engine::WebRequest www(std::move(call.request));
    engine::TimeSpan polledAt = askedAt;
    double timeOutAcc = 0, passed = 0;
    float prevDownloadProgress = 0;
    bool isTimeOut = false;
    while (!www.Poll() && !running.IsStopped()) {
        if (www.DownloadProgress() != prevDownloadProgress) {
            prevDownloadProgress = www.DownloadProgress();
            if (call.progressCallback) call.progressCallback(prevDownloadProgress);
            timeOutAcc = 0;
        }
        isTimeOut = timeOutAcc > call.timeout || passed > call.longest;
        if (isTimeOut) break;
        co_await engine::NextFrame(call.token);
        const engine::TimeSpan now = engine::Clock::TimeSinceBoot();
        // With a time-out of 10, an absence of over a minute lifts the silence to at least 7,
        // which leaves 3 more seconds. A time-out of 2 gives -1, and max keeps the count as it
        // was. This must stand before the test of the frame's length, whose continue would skip
        // it.
        if (now - std::exchange(polledAt, now) > longestAbsence)
            timeOutAcc = std::max<double>(timeOutAcc, call.timeout - patienceAfterAbsence);
        const double frame = engine::FrameLoop::Current().UnscaledDeltaTime();
        // Left out of both counts, but the loop polls again, so what came during a stall is taken
        // before a time-out is judged.
        if (frame >= longestCountedFrame) continue;
        timeOutAcc += frame;
        passed += frame;
    }

    // The date and the answer are passed on before the ending is judged, so that a stop or a
    // time-out doesn't hide what the headers already tell.
    if (const auto sentAt = isPosted ? DateOf(www.Response().headers) : std::nullopt)
        ModuleGuard("WebRequestHelper.OnServersDate",
                    [&] { Helper::OnServersDate().Call(*sentAt, askedAt); });
    Helper::NoteAnswer(url, www.Response());
    if (isTimeOut) co_return WebResult{CustomError::TimeOut};
    // A stop also wins over a reply that has just become whole: it is dropped, and the caller gets
    // CANCELED.
    if (running.IsStopped()) co_return WebResult{CustomError::Cancel};
    co_return WebResult{CustomError::None, std::move(www.Response())};
}

// A stop and a time-out have no status, so their responseCode stays 0. A blocked host looks like a
// real 503, but without headers, as nothing was asked.
WebRequestError ErrorOf(const WebResult& result) {
    switch (result.customError) {
        case CustomError::None:
            return WebRequestError::From(result.response);
        case CustomError::Cancel:
            return {.isNetworkError = true, .text = Helper::CANCELED};
        case CustomError::TimeOut:
            return {.isNetworkError = true, .text = Helper::TIME_OUT};
        case CustomError::ServiceUnavailable:
            break;
    }
    return {.isHttpError = true,
            .text = Helper::SERVICE_UNAVAILABLE,
            .responseCode = WebRequestError::serviceUnavailableCode};
}

// For HEAD the payload is the headers, of a success too, while the error keeps only those of an
// error status. After a stop, a time-out or a block the response is a default one, so the payload
// is empty.
template <typename Payload>
WebReply<Payload> ReplyOf(const WebResult& result) {
    if constexpr (std::is_same_v<Payload, engine::HttpHeaders>) {
        return {ErrorOf(result), result.response.headers};
    } else {
        return {ErrorOf(result), Payload(result.response.body.begin(), result.response.body.end())};
    }
}

// A wait that fails must never read as a success.
engine::Task<WebResult> GuardedWait(WebCall call) {
    // customError stays None in this result, so ErrorOf reads the response and reports a network
    // error.
    const engine::HttpResponse failure{.result = engine::HttpResult::ConnectionError,
                                       .error = "request failed"};
    return foundation::Guard("WebRequestHelper.WaitForRequest", WaitForRequest(std::move(call)),
                             WebResult{.response = failure});
}

// With a time-out of 10 the whole wait may count 20 seconds, even if data still trickles in. Only
// awaited calls have this limit; those with a callback keep the infinite one of WebCall.
template <typename Payload>
engine::Task<WebReply<Payload>> AwaitReply(WebCall call) {
    call.longest = 2 * call.timeout;
    const WebResult result = co_await GuardedWait(std::move(call));
    if (result.customError == CustomError::Cancel)
        foundation::QorviLogger::LogWarning("WebRequestHelper :: Canceled");
    co_return ReplyOf<Payload>(result);
}

// The callback has a guard of its own, apart from that of the wait, so its failure isn't taken for
// one of the request.
template <typename Payload>
engine::Task<> CallBackWithReply(WebCall call, Helper::Callback<Payload> callback) {
    const WebReply<Payload> reply = ReplyOf<Payload>(co_await GuardedWait(std::move(call)));
    if (callback)
        foundation::Guard("WebRequestHelper.Callback", [&] { callback(reply.error, reply.payload); });
}

// The id is read first, for the call is moved away in the next line. The task runs in the
// application's scope, as no caller holds it.
template <typename Payload>
int StartCall(WebCall call, Helper::Callback<Payload> callback) {
    const int reqId = call.reqId;
    foundation::ApplicationScope().Run(CallBackWithReply(std::move(call), std::move(callback)));
    return reqId;
}

// The bound functions share ownership of the receiver, which keeps it alive until the call has
// ended. Payload is named because it can't be deduced from a bound function. A missing receiver
// throws before a request is started.
int StartCall(engine::HttpRequest request, float timeout, std::shared_ptr<IWebRequestReceiver> receiver) {
    return foundation::Guard("WebRequestHelper.StartCall", [&] {
        if (!receiver) throw std::invalid_argument("the receiver is missing");
        return StartCall<std::string>(
            {std::move(request), timeout, std::bind_front(&IProgressReceiver::ProgressDownload, receiver)},
            std::bind_front(&IWebRequestReceiver::ReceiveWebResponse, receiver));
    });
}

// Nothing means either that no block is in force or that the server named no end, so it must not
// be read as a free host.
std::optional<engine::Moment> AnnouncedEnd(const std::optional<ServiceUnavailableInfo>& info) {
    return info && info->hasRetryAfter ? std::optional(info->untilUtc) : std::nullopt;
}

// The clock starts once the address is known and runs on real time, in contrast to WaitForRequest.
// A failed look-up, one without an address and a time-out all give noPing.
engine::Task<int> PingHost(std::string hostName, float timeout) {
    std::optional<std::string> address;
    try {
        address = co_await engine::LookUpIpv4(hostName);
    } catch (const std::runtime_error& error) {
        foundation::QorviLogger::Log(
            fmt::format("WebRequestHelper :: the look-up of {} failed: {}", hostName, error.what()));
    }
    if (!address) co_return Helper::noPing;

    engine::Task<int> ping = engine::RequireNetwork().Ping(*address);
    const engine::TimeSpan startTime = engine::Clock::TimeSinceBoot();
    while (!ping.IsDone()) {
        if (engine::Clock::TimeSinceBoot() - startTime > std::chrono::duration<double>(timeout))
            co_return Helper::noPing;
        co_await engine::NextFrame();
    }
    co_return ping.Result();
}

}  // namespace

engine::Task<WebReply<engine::HttpHeaders>> WebRequestHelper::Head(std::string url, float timeout) {
    return AwaitReply<engine::HttpHeaders>({CreateRequest("HEAD", std::move(url)), timeout});
}

engine::Task<WebReply<std::string>> WebRequestHelper::Get(std::string url, float timeout,
                                                          engine::CancellationToken token) {
    return AwaitReply<std::string>(
        {.request = CreateRequest("GET", std::move(url)), .timeout = timeout, .token = std::move(token)});
}

engine::Task<WebReply<std::string>> WebRequestHelper::Post(std::string url, std::string data, float timeout,
                                                           Headers headers, size_t largestReply,
                                                           engine::CancellationToken token) {
    engine::HttpRequest request = CreatePostRequest(std::move(url), std::move(data), std::move(headers));
    request.largestReply = largestReply;
    return AwaitReply<std::string>(
        {.request = std::move(request), .timeout = timeout, .token = std::move(token)});
}

engine::Task<WebReply<Helper::Bytes>> WebRequestHelper::Post(std::string url, const Bytes& data,
                                                             float timeout) {
    return AwaitReply<Bytes>({CreatePostRequest(std::move(url), data), timeout});
}

engine::Task<WebReply<std::string>> WebRequestHelper::PostForGzip(std::string url,
                                                                  std::string_view uriFormData, float timeout,
                                                                  Headers headers, size_t largestReply,
                                                                  engine::CancellationToken token) {
    // Packed before the task is returned, so the view needs to live only through this call.
    std::string body = uriFormData.empty() ? "" : GZipCompressor::Compress(uriFormData).value_or("");
    return Post(std::move(url), std::move(body), timeout, std::move(headers), largestReply, std::move(token));
}

Handlers<void(engine::Moment, engine::TimeSpan)>& WebRequestHelper::OnServersDate() {
    return RequestTable::Instance().onServersDate;
}

int WebRequestHelper::Head(std::string url, float timeout, HeadCallback callback) {
    return StartCall({CreateRequest("HEAD", std::move(url)), timeout}, std::move(callback));
}

int WebRequestHelper::Get(std::string url, float timeout, GetCallback callback,
                          ProgressCallback progressCallback) {
    return StartCall({CreateRequest("GET", std::move(url)), timeout, std::move(progressCallback)},
                     std::move(callback));
}

int WebRequestHelper::Get(std::string url, float timeout, std::shared_ptr<IWebRequestReceiver> receiver) {
    return StartCall(CreateRequest("GET", std::move(url)), timeout, std::move(receiver));
}

int WebRequestHelper::Post(std::string url, std::string data, float timeout, PostStringCallback callback,
                           ProgressCallback progressCallback) {
    return StartCall({CreatePostRequest(std::move(url), std::move(data), std::nullopt), timeout,
                      std::move(progressCallback)},
                     std::move(callback));
}

int WebRequestHelper::Post(std::string url, std::string data, float timeout,
                           std::shared_ptr<IWebRequestReceiver> receiver) {
    return StartCall(CreatePostRequest(std::move(url), std::move(data), std::nullopt), timeout,
                     std::move(receiver));
}

int WebRequestHelper::Post(std::string url, const Bytes& data, float timeout, PostBinaryCallback callback,
                           ProgressCallback progressCallback) {
    return StartCall({CreatePostRequest(std::move(url), data), timeout, std::move(progressCallback)},
                     std::move(callback));
}

// For a call that is answered without a request. Such an id is never in runningReqs, so stopping
// it does nothing.
int WebRequestHelper::TakeRequestId() {
    return ++RequestTable::Instance().nextReqId;
}

void WebRequestHelper::StopRequest(int reqId) {
    RequestTable& table = RequestTable::Instance();
    if (table.runningReqs.contains(reqId)) table.stopReqs.insert(reqId);
}

void WebRequestHelper::CancelAllRequest() {
    RequestTable& table = RequestTable::Instance();
    // No mark is lost by this, as stopReqs is a part of runningReqs. Awaited calls are stopped
    // too, though their callers never learn the id.
    table.stopReqs = table.runningReqs;
}

bool WebRequestHelper::IsServiceUnavailable(const std::string& url) {
    return RequestTable::Instance().blockedHosts.TryGetLivedInfo(url).has_value();
}

bool WebRequestHelper::IsServiceUnavailable(const std::vector<std::string>& urls) {
    return RequestTable::Instance().blockedHosts.TryGetLivedSummary(urls).has_value();
}

bool WebRequestHelper::IsServiceUnavailable() {
    // An empty list stands for all hosts, so a caller's list that happens to be empty asks about
    // any block too.
    return IsServiceUnavailable(std::vector<std::string>());
}

std::optional<engine::Moment> WebRequestHelper::GetServiceUnavailableUntilUtc(const std::string& url) {
    return AnnouncedEnd(RequestTable::Instance().blockedHosts.TryGetLivedInfo(url));
}

std::optional<engine::Moment> WebRequestHelper::GetServiceUnavailableUntilUtc(
    const std::vector<std::string>& urls) {
    return AnnouncedEnd(RequestTable::Instance().blockedHosts.TryGetLivedSummary(urls));
}

std::optional<engine::Moment> WebRequestHelper::GetServiceUnavailableUntilUtc() {
    return GetServiceUnavailableUntilUtc(std::vector<std::string>());
}

bool WebRequestHelper::IsResting(const std::string& url) {
    return RequestTable::Instance().blockedHosts.IsResting(url);
}

void WebRequestHelper::NoteAnswer(const std::string& url, const engine::HttpResponse& response) {
    RequestTable::Instance().blockedHosts.RecordServiceUnavailable(url, WebRequestError::From(response));
}

engine::Task<int> WebRequestHelper::CheckPing(std::string hostName, float timeout) {
    return foundation::Guard("WebRequestHelper.CheckPing", PingHost(std::move(hostName), timeout), noPing);
}

}  // namespace platform
