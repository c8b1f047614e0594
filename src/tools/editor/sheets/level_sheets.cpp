/*
 * Moves level data between the numbered level files of a folder and a spreadsheet. The export
 * makes a new sheet, summarises one level after another and then sends the header and all rows.
 * The import goes the other way for a single column, the move counts, and saves a level only where
 * the count differs. A damaged level ends either loop but keeps what was done before it, while a
 * refused request throws. ReportOutcome turns the resulting line or the error into a dialog.
 */
#include "tools/editor/sheets/level_sheets.h"

#include "board/level/convert/level_limits.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/configuration.h"
#include "game/board/setup/custom_game_initializer.h"
#include "tools/editor/level/edit_game_controller.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sheets/level_summary.h"
#include "tools/sheets/google_sheet_manager.h"

#include <fmt/format.h>

namespace tools {
namespace {

using namespace engine;
using Game = std::shared_ptr<const board::IGameInitializer>;

GoogleSheetManager DocumentOf(const std::string& setting) {
    return GoogleSheetManager(foundation::Configuration::Get<std::string>(setting, "levels"));
}

void Note(const std::string& line) {
    Console::Write(ConsoleEntry::Log, line);
}

// None at the end of the levels; `stoppedAt` then says why, unless the file is just missing.
std::unique_ptr<EditGameController> LoadLevel(const Game& game, const std::filesystem::path& file,
                                              std::string& stoppedAt) {
    if (!LevelFile::Exists(file)) return nullptr;
    // The error becomes text instead of travelling on, so that the levels already read still reach
    // the sheet.
    try {
        return LevelFile::LoadLevelFromJsonFile(game, file);
    } catch (const std::exception& error) {
        stoppedAt = fmt::format("\nStopped at {}: {}", file.string(), error.what());
        return nullptr;
    }
}

// Turns an error reply into an exception, so that a chain of requests ends at the first one
// refused.
Task<> Require(GoogleSheetManager::Reply request) {
    const GoogleData reply = co_await request;
    if (reply.IsError()) throw std::runtime_error("The spreadsheet refused: " + reply.msg);
}

int CountLevels(const std::string& folder) {
    int count = 0;
    // Counting ends at the first gap: with files 1, 2 and 4 the result is 2.
    while (LevelFile::Exists(LevelFile::GetFilename(folder, count + 1)))
        ++count;
    return count;
}

}  // namespace

void CustomLevelExporter::Export(const std::string& folder) {
    // Export has no result of its own. The designer learns the outcome from the dialog of
    // ReportOutcome.
    foundation::ApplicationScope().Run(ReportOutcome("EXPORT", ExportAsync(folder)));
}

// The folder is taken by value because the coroutine still needs it after it has been suspended,
// when a caller's string may be gone.
Task<std::string> CustomLevelExporter::ExportAsync(std::string folder) {
    Note("<color=lime>EXPORT START</color>");
    const Game game = std::make_shared<game::CustomGameInitializer>();
    const GoogleSheetManager sheetManager = DocumentOf("Sheets.ExportId");
    const std::string sheet = foundation::ToText(Clock::Now(), "MM/dd/yyyy HH:mm:ss");
    // The sheet comes before the reading, so a refusal costs no time on levels. A failure further
    // down leaves this sheet behind.
    co_await Require(sheetManager.CreateSheet(sheet));

    GoogleSheetManager::Grid rows;
    std::string stoppedAt;
    for (int number = 1;; ++number) {
        const std::filesystem::path file = LevelFile::GetFilename(folder, number);
        const auto level = LoadLevel(game, file, stoppedAt);
        if (!level) break;
        Note("File loaded: " + file.string());
        // Level 1 becomes rows[0] and lands in row 2 of the sheet, right under the header.
        rows.push_back(LevelSummary::ReadLevel(*level, number));
    }
    co_await Require(sheetManager.SetRow(sheet, 1, 1, LevelSummary::Header()));
    co_await Require(sheetManager.SetRange(sheet, 2, 1, rows));
    Note("<color=lime>EXPORT END</color>");
    co_return fmt::format("{} levels are in the sheet \"{}\".{}", rows.size(), sheet, stoppedAt);
}

Task<std::string> CustomLevelImporter::Import(std::string folder) {
    Note("<color=lime>Import START</color>");
    const Game game = std::make_shared<game::CustomGameInitializer>();
    // Starts at row 2, below the header, and asks for one cell at least, even where the folder
    // holds no level.
    const auto column =
        co_await DocumentOf("Sheets.ImportId")
            .GetColumn("Import", 2, LevelSummary::moveColumn, std::max(CountLevels(folder), 1));
    if (!column) throw std::runtime_error("The sheet \"Import\" could not be read.");

    int rewritten = 0;
    std::string stoppedAt;
    // The length of the reply is the bound, so a column that comes back shorter than the folder
    // leaves the later levels alone.
    for (int number = 1; number <= std::ssize(*column); ++number) {
        const std::filesystem::path file = LevelFile::GetFilename(folder, number);
        const auto level = LoadLevel(game, file, stoppedAt);
        if (!level) break;
        const std::string& cell = (*column)[static_cast<size_t>(number - 1)];
        const std::optional<int> moves = ParseNumber(Trim(cell));
        // An empty optional never equals a number, so an unreadable cell falls through to the
        // check below. An equal count skips the save.
        if (moves == level->AllowedMove()) continue;
        // A blank cell stops the import too, and so do 0 and anything above the limit. Levels
        // saved before this one stay rewritten.
        if (!moves || *moves < 1 || *moves > board::maxAllowedMove) {
            stoppedAt = fmt::format("\nStopped at level {}: \"{}\" is no count of moves.", number, cell);
            break;
        }
        Note(fmt::format("Level #{0} move {1} -> {2}", number, level->AllowedMove(), *moves));
        level->SetAllowedMove(*moves);
        LevelFile::SaveLevelToJsonFile(*level, file);
        ++rewritten;
        // Lets a frame pass after each saved level, so that a long import does not hold up the
        // editor. Unchanged levels do not wait.
        co_await NextFrame();
    }
    Note("<color=lime>EXPORT END</color>");
    co_return fmt::format("Levels rewritten: {}.{}", rewritten, stoppedAt);
}

// Only a std::runtime_error ends in the dialog. Exceptions of other kinds pass on to whoever runs
// this task.
Task<> ReportOutcome(std::string title, Task<std::string> work) {
    try {
        PopupUtility::Tell(title, co_await work);
    } catch (const std::runtime_error& error) {
        foundation::Debugger::Warning(error.what());
        PopupUtility::Tell("error", error.what());
    }
}

}  // namespace tools
