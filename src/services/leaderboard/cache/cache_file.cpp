/*
 * Writes one cached list to its file in the background and reads it back as checked JSON text.
 * RequestSaveOf leaves the newest data in pendingData and starts SaveLoop unless it already runs;
 * the loop writes on the pool until nothing is pending. pendingData and isSaving have no lock, so
 * requests, loads and the loop's own steps must share one thread.
 */
#include "services/leaderboard/cache/cache_file.h"

#include "engine/core/stack_trace.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/http/json_validator.h"
#include "services/leaderboard/cache/marquel_cache_storage.h"

#include <fmt/format.h>

namespace services::marquel {
namespace {

using foundation::QorviLogger;

// Inside a handler: what to log about a broken file. Any other failure passes on.
std::string ResetNote(std::string_view operation, const std::string& key) {
    // A bare throw needs an exception in flight: called outside a handler, this would end the
    // program.
    if (!MarquelCacheStorage::IsBrokenFile(std::current_exception())) throw;
    return fmt::format("Marquel :: MarquelCacheStorage :: {} : reset broken cache / key : {} / {}", operation,
                       key, engine::Describe(std::current_exception()));
}

// On another thread, where there is no logger: it gives back what is to be logged.
std::string SaveText(const engine::SaveFile& file, const std::string& key, const std::string& text) {
    // Nothing is written then, so the former file stays as it was.
    if (text.empty()) return "Marquel :: MarquelCacheStorage :: fail Save : serialize failed / key : " + key;
    try {
        file.Save(key, text);
        return "";
    } catch (...) {
        // Must come before the deletion: it throws again for any failure other than a broken file,
        // and the file is then kept. If the second Save fails too, its exception reaches the
        // caller.
        const std::string note = ResetNote("Save", key);
        file.Delete();
        file.Save(key, text);
        return note;
    }
}

}  // namespace

void CacheFileBase::DeleteFile() const {
    platform::ModuleGuard("CacheFile.DeleteFile", [this] { settings.Delete(); });
}

void CacheFileBase::RequestSaveOf(Serializer data) {
    pendingData = std::move(data);
    // If B and then C arrive while A is being written, C replaces B and the running loop writes A,
    // then C.
    if (!std::exchange(isSaving, true)) foundation::ApplicationScope().Run(SaveLoop());
}

engine::Task<> CacheFileBase::SaveLoop() {
    while (pendingData) {
        // The exchange empties pendingData before the wait, so whatever is there afterwards is a
        // newer request and brings another round. The task gets its own copies of the file and
        // key.
        auto saving =
            engine::RunOnPool([file = settings, key = key, data = std::exchange(pendingData, nullptr)] {
                return SaveText(file, key, data());
            });
        const std::string note =
            co_await foundation::Guard<foundation::CodeFamily::Platform>("CacheFile.Save", std::move(saving));
        if (!note.empty()) QorviLogger::Log(note);
    }
    // There is no wait between the last look at pendingData and this line, so no request can slip
    // in between and stay unwritten.
    isSaving = false;
}

std::optional<std::string> CacheFileBase::LoadText() const {
    if (isSaving) return std::nullopt;
    const auto text = platform::ModuleGuard("CacheFile.Load", [this]() -> std::optional<std::string> {
        try {
            return settings.Load(key);
        } catch (...) {
            // Throws again unless the file is broken, so the deletion below is reached for broken
            // files only.
            QorviLogger::Log(ResetNote("Load", key));
            DeleteFile();
            return std::nullopt;
        }
    });
    if (!text || text->empty()) return std::nullopt;
    // Text that could be read but is no JSON counts as no cache, yet its file is kept, unlike a
    // broken one.
    if (platform::JsonValidator::Validate(*text)) return text;
    QorviLogger::Log("Marquel :: MarquelCacheStorage :: fail Load : invalid json / key : " + key);
    return std::nullopt;
}

}  // namespace services::marquel
