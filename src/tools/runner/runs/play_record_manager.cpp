/*
 * Writes plays as rows to a sheet while a recording is set. FollowPlays wires in the sheet id, the
 * titles and a listener on the game's play log; StartRecord then opens a recording, and each
 * result that arrives goes through SendLog to Write. It must come after a handler is set.
 */
#include "tools/runner/runs/play_record_manager.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "foundation/settings/configuration.h"
#include "game/play/records/kestrune_play_log_sender.h"

#include <stdexcept>

namespace tools {
namespace {

constexpr const char* sheetIdKey = "playrecordergooglesheetid";

class PlayRecordHeader final : public IBaseSheetData {
    Cells GetValue() const override {
        return game::PlayRecordSenderKestruneExtension::SheetHeader::GetValue();
    }
};

}  // namespace

std::string PlayRecordHander::SheetId() {
    return engine::Preferences::Current().GetString(
        sheetIdKey, foundation::Configuration::Get<std::string>("Sheets.PlayRecordSheetId", "plays"));
}

void PlayRecordHander::SetSheetId(const std::string& id) {
    engine::Preferences::Current().SetString(sheetIdKey, id);
}

void PlayRecordManager::FollowPlays() {
    using game::KestrunePlayLogSender;
    SetPlayRecordHandler(std::make_shared<PlayRecordHander>());
    SheetHeader = std::make_shared<PlayRecordHeader>();
    following = KestrunePlayLogSender::Init(
        [this](const KestrunePlayLogSender::Result& result) { SendLog(result.GetValue()); });
}

void PlayRecordManager::StartRecord(const std::string& sheetName) {
    // The logger is made first, so when that throws, the recording before stays in place.
    recording = std::make_shared<Recording>(CreateLogger(sheetName));
}

std::shared_ptr<SolverResultLogger> PlayRecordManager::CreateLogger(const std::string& sheetName) {
    if (!playRecordHandler) throw std::logic_error("PlayRecordManager has no IPlayRecordHandler");
    const auto logger = std::make_shared<SolverResultLogger>(playRecordHandler->GetGoogleSheetId());
    tasks.Run(logger->Create(sheetName, SheetHeader.get()));
    return logger;
}

void PlayRecordManager::SendLog(SolverResultLogger::Cells result) {
    // Without a recording the result is dropped. The task shares the recording, so a write still
    // under way after StopRecord keeps its own sheet and row.
    if (recording) tasks.Run(Write(recording, std::move(result)));
}

// One at a time, as only the end of a write tells which row the next one gets.
engine::Task<> PlayRecordManager::Write(std::shared_ptr<Recording> into, SolverResultLogger::Cells result) {
    co_await engine::WaitUntil([&] { return !into->isWriting; });
    into->isWriting = true;
    // The row moves on only after a successful write. If the write to row 2 reports failure, the
    // next result goes to row 2 again.
    if (co_await into->solverResultLogger->SetRow(into->recordRow, 1, std::move(result))) ++into->recordRow;
    into->isWriting = false;
}

}  // namespace tools
