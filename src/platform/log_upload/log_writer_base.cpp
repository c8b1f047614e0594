#include "platform/log_upload/log_writer_base.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/extensions/date_text.h"
#include "platform/log_upload/log_storage_base.h"
#include "platform/utilities/compressor.h"

#include <algorithm>
#include <cctype>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Console;
using engine::ConsoleEntry;

// The user id comes from a server. Nothing in it may lead out of the folder, or pass for the "_" between the
// parts of the name.
std::string DumpNamePart(const std::string& text) {
    constexpr size_t longestPart = 100;
    std::string part = text.substr(0, longestPart);
    std::ranges::replace_if(
        part, [](unsigned char c) { return c != '.' && !(c < 0x80 && std::isalnum(c)); }, '-');
    return part;
}

}  // namespace

void LogWriterBase::Write() {
    if (!IsValid() || std::exchange(isLogging, true)) return;
    Console::Write(ConsoleEntry::Log, "업로드 할 로그를 쓰기 시작합니다.");
    StartToWrite();
}

void LogWriterBase::Stop() {
    const bool wasLogging = std::exchange(isLogging, false);
    StopWriting();
    if (wasLogging) foundation::Guard("LogWriterBase.WriteFile", [this] { WriteFile(); });
    Console::Write(ConsoleEntry::Log, "로그 쓰기를 멈춥니다.");
}

void LogWriterBase::WriteFile() {
    if (!IsValid())
        return Console::Write(ConsoleEntry::Error, "Error : 로그 쓰기 조건이 충족되지 않았습니다.");
    const auto lines = GetTargetLogData();
    if (!lines) return Console::Write(ConsoleEntry::Error, "Error : Null Reference, LogWriterBase child");
    const std::filesystem::path file = LogStorageBase::LogDirPath() / MakeFileName();
    const std::string packed = Compressor::CompressFromString(fmt::format("{}", fmt::join(*lines, "\n")));
    if (const auto error = engine::ReplaceFile(file, packed)) throw std::system_error(error, file.string());
}

std::string LogWriterBase::MakeFileName() const {
    const auto owner = address.lock();
    if (!owner) throw std::logic_error("the log writer has no address");
    // With 24 hours, for dumps are trimmed and chosen in the order of their names.
    return fmt::format("{}_{}_{}{}", DumpNamePart(owner->GetRepoId()), DumpNamePart(owner->GetOstraneId()),
                       foundation::ToText(engine::Clock::Now(), "yyyyMMddHHmmsszz"), ILogHandler::dumpEnding);
}

}  // namespace platform
