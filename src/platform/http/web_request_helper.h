#pragma once

#include "engine/core/moment.h"
#include "engine/core/tasks/task.h"
#include "platform/core/handlers.h"
#include "platform/http/web_request_error.h"

#include <array>
#include <functional>
#include <memory>
#include <vector>

namespace engine {
class AssetBundle;
}

namespace platform {

class IProgressReceiver {
public:
    virtual ~IProgressReceiver() = default;
    virtual void ProgressDownload(float progress) = 0;
};

class IWebRequestReceiver : public IProgressReceiver {
public:
    virtual void ReceiveWebResponse(const WebRequestError& error, const std::string& res) = 0;
};

class IAssetBundleDownloadReceiver : public IProgressReceiver {
public:
    virtual void ReceiveDownload(const WebRequestError& error,
                                 const std::shared_ptr<engine::AssetBundle>& bundle) = 0;
};

// The HTTP client of all the back end's clients. No call fails: each tells how it ended. Main thread only.
//
// A time-out counts the seconds in which nothing has arrived, so a slow download never meets it. Whoever
// awaits a reply gets it, or a time-out, within twice that time: someone may be waiting for him. Time in the
// background doesn't count. A host that has answered 503 is left alone until the date of its
// "Retry-After", or else for twenty minutes; meanwhile calls to it end at once with 503.
class WebRequestHelper {
public:
    static constexpr const char* CANCELED = "canceled";
    static constexpr const char* TIME_OUT = "timeout";
    static constexpr const char* SERVICE_UNAVAILABLE = "service unavailable";
    static constexpr const char* CONTENT_TYPE = "Content-Type";
    static constexpr const char* TEXT_PLAIN = "text/plain";
    static constexpr const char* APP_OCTET_STREAM = "application/octet-stream";

    using Bytes = std::vector<uint8_t>;
    // Sent as they are; none stands for the content type of plain text.
    using Headers = std::optional<engine::HttpHeaders>;

    // Ending the task ends the request.
    static engine::Task<WebReply<engine::HttpHeaders>> Head(std::string url, float timeout);
    static engine::Task<WebReply<std::string>> Get(std::string url, float timeout,
                                                   engine::CancellationToken token = {});
    // The data is a text or any other bytes.
    static engine::Task<WebReply<std::string>> Post(std::string url, std::string data, float timeout,
                                                    Headers headers,
                                                    size_t largestReply = engine::HttpRequest::shortReply,
                                                    engine::CancellationToken token = {});
    static engine::Task<WebReply<Bytes>> Post(std::string url, const Bytes& data, float timeout);
    // The caller's headers must say that it is packed.
    static engine::Task<WebReply<std::string>> PostForGzip(
        std::string url, std::string_view uriFormData, float timeout, Headers headers,
        size_t largestReply = engine::HttpRequest::shortReply, engine::CancellationToken token = {});

    template <typename Payload>
    using Callback = std::function<void(const WebRequestError& error, const Payload& resp)>;
    using HeadCallback = Callback<engine::HttpHeaders>;
    using GetCallback = Callback<std::string>;
    using PostStringCallback = Callback<std::string>;
    using PostBinaryCallback = Callback<Bytes>;
    using ProgressCallback = std::function<void(float progress)>;

    // These give the request's id, or QorviConstants::Fail. The callback is called once: for a blocked host,
    // before the call returns. Either function may be empty. A receiver is kept until the end.
    static int Head(std::string url, float timeout, HeadCallback callback);
    static int Get(std::string url, float timeout, GetCallback callback, ProgressCallback progressCallback);
    static int Get(std::string url, float timeout, std::shared_ptr<IWebRequestReceiver> receiver);
    static int Post(std::string url, std::string data, float timeout, PostStringCallback callback,
                    ProgressCallback progressCallback);
    static int Post(std::string url, std::string data, float timeout,
                    std::shared_ptr<IWebRequestReceiver> receiver);
    static int Post(std::string url, const Bytes& data, float timeout, PostBinaryCallback callback,
                    ProgressCallback progressCallback);

    using AssetBundleCallback = Callback<std::shared_ptr<engine::AssetBundle>>;
    using BundleHash = std::array<uint8_t, 16>;

    // A damaged bundle is a network error. With the hash of its version it is kept, and from then on the
    // callback is called before the call returns.
    static int DownloadAssetBundle(const std::string& url, float timeout, AssetBundleCallback callback,
                                   ProgressCallback progressCallback);
    static int DownloadAssetBundle(const std::string& url, const BundleHash& hash, float timeout,
                                   AssetBundleCallback callback, ProgressCallback progressCallback);
    static int DownloadAssetBundle(const std::string& url, float timeout,
                                   std::shared_ptr<IAssetBundleDownloadReceiver> receiver);
    static int DownloadAssetBundle(const std::string& url, const BundleHash& hash, float timeout,
                                   std::shared_ptr<IAssetBundleDownloadReceiver> receiver);

    // It ends in the next frame, with the network error CANCELED.
    static void StopRequest(int reqId);
    static void CancelAllRequest();

    // For the host of an address, for one of several, or for any.
    static bool IsServiceUnavailable(const std::string& url);
    static bool IsServiceUnavailable(const std::vector<std::string>& urls);
    static bool IsServiceUnavailable();
    // Only an end that a server has named.
    static std::optional<engine::Moment> GetServiceUnavailableUntilUtc(const std::string& url);
    static std::optional<engine::Moment> GetServiceUnavailableUntilUtc(const std::vector<std::string>& urls);
    static std::optional<engine::Moment> GetServiceUnavailableUntilUtc();

    // For what asks by itself, with no player who waits: a host that has answered 503 is left alone for some
    // seconds longer (BlockedHosts).
    static bool IsResting(const std::string& url);
    // For who sends by other means.
    static void NoteAnswer(const std::string& url, const engine::HttpResponse& response);

    // When a server has sent an answer, by its own clock, and when it was asked, as Clock::TimeSinceBoot
    // told. Only for what was posted: other answers may come out of a store.
    static Handlers<void(engine::Moment sentAt, engine::TimeSpan askedAt)>& OnServersDate();

    static constexpr int noPing = -1;
    // Milliseconds there and back, or noPing. This time-out counts real time.
    static engine::Task<int> CheckPing(std::string hostName, float timeout);

private:
    static int TakeRequestId();
};

}  // namespace platform
