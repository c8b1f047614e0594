#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "tools/runner/runs/solver_result_logger.h"

namespace tools {

class IPlayRecordHandler {
public:
    virtual ~IPlayRecordHandler() = default;

    virtual std::string GetGoogleSheetId() const = 0;
};

class PlayRecordHander final : public IPlayRecordHandler {
public:
    // The tester's own, or else the setting "Sheets.PlayRecordSheetId".
    static std::string SheetId();
    static void SetSheetId(const std::string& id);

    std::string GetGoogleSheetId() const override { return SheetId(); }
};

// While it records, each level that is played by hand becomes a row of a sheet.
class PlayRecordManager : public foundation::Singleton<PlayRecordManager> {
public:
    // Takes handler, header and rows from the game.
    void FollowPlays();
    void SetPlayRecordHandler(std::shared_ptr<const IPlayRecordHandler> handler) {
        playRecordHandler = std::move(handler);
    }

    bool IsActive() const { return recording != nullptr; }
    // Throws without a handler.
    void StartRecord(const std::string& sheetName);
    void StopRecord() { recording.reset(); }
    void SendLog(SolverResultLogger::Cells result);

    std::shared_ptr<const IBaseSheetData> SheetHeader;

private:
    struct Recording {
        std::shared_ptr<SolverResultLogger> solverResultLogger;
        int recordRow = 2;
        bool isWriting = false;
    };

    std::shared_ptr<SolverResultLogger> CreateLogger(const std::string& sheetName);
    static engine::Task<> Write(std::shared_ptr<Recording> into, SolverResultLogger::Cells result);

    std::shared_ptr<const IPlayRecordHandler> playRecordHandler;
    std::shared_ptr<Recording> recording;
    engine::Subscription following;
    engine::TaskScope tasks{"PlayRecordManager"};
};

}  // namespace tools
