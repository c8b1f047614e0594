#include "engine/device/desktop/services/desktop_sdk_cloud.h"

#include "engine/core/encoding/crypto.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "engine/net/web_request.h"

#include <cmath>
#include <map>

namespace engine {
namespace {

HttpRequest CloudRequest(std::string method, const std::string& service, const std::string& route,
                         const std::string& path, std::string body = {}) {
    return {.url = "https://" + service + ".backend.test" + route + "?path=" + PercentEncode(path),
            .method = std::move(method),
            .body = std::move(body),
            .timeout = HttpRequest::noTimeout,
            .largestReply = HttpRequest::longReply};
}

void CheckStorageReply(const HttpResponse& reply) {
    using enum StorageErrorCode;
    static const std::map<int, StorageErrorCode> codes{
        {401, NotAuthenticated},   {402, QuotaExceeded},  {403, NotAuthorized},   {404, ObjectNotFound},
        {408, RetryLimitExceeded}, {410, BucketNotFound}, {412, ProjectNotFound}, {499, Canceled}};
    if (reply.IsOk()) return;
    throw StorageError(codes.contains(reply.status) ? codes.at(reply.status) : Unknown, reply.error);
}

}  // namespace

Task<> DesktopSdkStorage::GetFile(std::string path, std::filesystem::path target, Progress progress,
                                  CancellationToken token) {
    if (!Accept("GetFile " + path)) co_await WaitForEver(token);
    WebRequest request(CloudRequest("GET", "storage", "/file", path));
    for (float reported = 0;; co_await NextFrame(token)) {
        const bool hasEnded = request.Poll();
        if (request.DownloadProgress() != reported) {
            reported = request.DownloadProgress();
            const std::string size = FindHeader(request.Response().headers, "X-Size").value_or("");
            const int64_t total = ParseNumber<int64_t>(size).value_or(0);
            progress(std::llround(double{reported} * static_cast<double>(total)), total);
        }
        if (hasEnded) break;
    }
    const HttpResponse& reply = request.Response();
    CheckStorageReply(reply);
    if (FindHeader(reply.headers, "X-Checksum") != ToHex(Md5(reply.body)))
        throw StorageError(StorageErrorCode::InvalidChecksum, path + " has not arrived as it was sent");
    if (const std::error_code error = ReplaceFile(target, reply.body))
        throw std::filesystem::filesystem_error("cannot be written", target, error);
}

Task<> DesktopSdkStorage::PutFile(std::string path, std::filesystem::path source) {
    co_await AcceptLater("PutFile " + path);
    std::optional<std::string> bytes = ReadFile(source);
    if (!bytes) throw std::runtime_error(source.string() + " cannot be read");
    CheckStorageReply(co_await SendHttp(CloudRequest("POST", "storage", "/file", path, std::move(*bytes))));
}

Task<> DesktopSdkStorage::SetContentType(std::string path, std::string contentType) {
    co_await AcceptLater("SetContentType " + path);
    CheckStorageReply(
        co_await SendHttp(CloudRequest("POST", "storage", "/type", path, std::move(contentType))));
}

Task<std::optional<std::string>> DesktopSdkDatabase::GetRawJson(std::string path, CancellationToken token) {
    if (!Accept("GetRawJson " + path)) co_await WaitForEver(token);
    const HttpResponse reply = co_await SendHttp(CloudRequest("GET", "database", "/value", path), token);
    if (!reply.IsOk()) throw std::runtime_error("the database can't read " + path + ": " + reply.error);
    co_return reply.body == "null" ? std::nullopt : std::optional(reply.body);
}

Task<> DesktopSdkDatabase::SetRawJson(std::string path, std::string json) {
    co_await AcceptLater("SetRawJson " + path);
    const HttpResponse reply =
        co_await SendHttp(CloudRequest("POST", "database", "/value", path, std::move(json)));
    if (!reply.IsOk()) throw std::runtime_error("the database can't write " + path + ": " + reply.error);
}

}  // namespace engine
