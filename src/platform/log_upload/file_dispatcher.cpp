#include "platform/log_upload/file_dispatcher.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "engine/net/multipart.h"
#include "engine/net/web_request.h"

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Console;
using engine::ConsoleEntry;

// In seconds. The dump of a long session has megabytes, which a phone on the road sends slowly.
constexpr double longestUpload = 600;

engine::Task<engine::HttpResponse> PostDump(std::string url, std::filesystem::path file) {
    const std::string name = file.filename().string();
    std::optional<std::string> bytes = engine::ReadFile(file);
    if (!bytes)
        co_return engine::HttpResponse{.result = engine::HttpResult::DataProcessingError,
                                       .error = name + " can't be read"};
    const auto nameParts = engine::Split(name, '_');
    const std::string username(nameParts.size() > 1 ? nameParts[1] : "");
    engine::HttpRequest request = engine::MultipartPost(
        url, {{"file", std::move(*bytes), name, "application/zip"}, {"username", username}});
    request.timeout = longestUpload;
    auto sending = engine::SendHttp(std::move(request));
    Console::Write(ConsoleEntry::Log, fmt::format("Send : zip file ({})", name));
    co_return co_await sending;
}

engine::Task<> UploadDump(std::string url, std::filesystem::path file, FileDispatcher::Callback callback) {
    const engine::HttpResponse response = co_await PostDump(url, file);
    if (response.IsOk()) {
        Console::Write(ConsoleEntry::Log, fmt::format("File upload complete! (Response : {})",
                                                      response.body.empty() ? "0" : response.body));
    } else {
        Console::Write(ConsoleEntry::Error, response.error);
    }
    if (callback) callback(response.result, response.error);
}

}  // namespace

void FileDispatcher::Dispatch(const std::string& url, const std::vector<std::filesystem::path>& files,
                              const Callback& callback) {
    for (const auto& file : files) {
        if (!holder) throw std::logic_error("the holder of the uploads is gone");
        holder->StartRoutine(UploadDump(url, file, callback));
    }
}

}  // namespace platform
