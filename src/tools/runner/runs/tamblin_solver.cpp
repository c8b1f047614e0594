/*
 * Runs the solver unattended from the given arguments, records each play and quits the application
 * at the end. Activate prepares the folder and files, then starts SolverManager with this object
 * as its result handler and with a wrapper around the game's handler, through which the end of the
 * run comes back to OnStopSolver. Each play and the final total go through Report into one queue,
 * which SendInOrder empties one by one. The object must be owned by a shared_ptr, as it hands
 * itself to both.
 */
#include "tools/runner/runs/tamblin_solver.h"

#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/frame_loop.h"
#include "engine/core/guid.h"
#include "engine/core/parse_number.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/csv_line.h"

#include <fstream>
#include <stdexcept>

#include <fmt/format.h>

namespace tools {

using ArgumentHandler = TamblinSolverEnvironmentArgumentHandler;

ArgumentHandler::TamblinSolverEnvironmentArgumentHandler(std::shared_ptr<const IBaseSheetData> sheetHeader,
                                                         std::shared_ptr<ISolverHandler> solverHandler,
                                                         float timeScale)
    : sheetHeader(std::move(sheetHeader)), solverHandler(std::move(solverHandler)), timeScale(timeScale) {}

bool ArgumentHandler::IsAskedFor(const EnvironmentArguments& arguments) {
    return arguments.contains("rungroup") && arguments.contains("levels");
}

// The group must be present, so IsAskedFor comes first. "night" gives a folder of that name in the
// working directory; a separator or ".." would lead elsewhere and gives none.
std::optional<std::filesystem::path> ArgumentHandler::FolderOf(const EnvironmentArguments& arguments) {
    const std::string& group = arguments.at("rungroup");
    if (group.empty() || group == "." || group == ".." || group.find_first_of("/\\") != group.npos) return {};
    return std::filesystem::absolute(group);
}

std::string ArgumentHandler::Parameter(std::string_view name, std::string absent) const {
    // The keys are expected in lower case: "RunGroup" is looked up as "rungroup".
    const auto given = parameters.find(engine::ToLower(name));
    return given == parameters.end() ? absent : given->second;
}

// The type of the default picks the parser: int for PlayCount, float for MoveMultiplier. The
// default takes the same path through text, and whatever is not above 0 and at most 100000 throws.
template <typename Number>
Number ArgumentHandler::NumberOf(std::string_view name, Number absent) const {
    constexpr Number most = 100000;
    const std::string text = Parameter(name, fmt::to_string(absent));
    const std::optional<Number> number = engine::ParseNumber<Number>(text);
    if (number && *number > 0 && *number <= most) return *number;
    throw std::invalid_argument(fmt::format("{} needs a number above 0, not \"{}\"", name, text));
}

void ArgumentHandler::Activate(const EnvironmentArguments& arguments) {
    parameters = arguments;
    InitializeAutoStartSolver();
    StartSolver();
}

void ArgumentHandler::InitializeAutoStartSolver() {
    executionTime = Stopwatch::now();
    const std::optional<std::filesystem::path> folder = FolderOf(parameters);
    if (!folder)
        throw std::invalid_argument(fmt::format("RunGroup needs one folder's name, not \"{}\"", RunGroup()));
    std::filesystem::create_directories(*folder);
    // A new name for each run keeps runs of the same group apart; the log and the rows share it
    // but for the extension.
    tempFileName = *folder / (engine::NewGuid() + ".txt");
    rowsFile = tempFileName;
    rowsFile.replace_extension(".csv");
    if (sheetHeader) KeepRow(*sheetHeader);
    Log("StartApplication: " + foundation::ToGeneralText(engine::Clock::Now()));
    for (const auto& [name, value] : parameters)
        Log(fmt::format("Parameter: {}: {}", name, value));
}

void ArgumentHandler::StartSolver() {
    playTime = Stopwatch::now();
    const SolverSetting setting{.sheetName = RunGroup(),
                                .levels = Parameter("Levels", "1"),
                                .playCount = NumberOf("PlayCount", 1),
                                .allowedMoveMultiplier = NumberOf("MoveMultiplier", 3.f)};
    engine::FrameLoop::Current().SetTimeScale(timeScale);
    SolverManager& runner = SolverManager::Instance();
    runner.SheetHeader = sheetHeader;
    runner.SetSolverHandler(std::make_shared<TamblinSolverHandler>(solverHandler, shared_from_this()));
    // Before the start, within which the first play may end.
    runner.SetResultLogHandler(shared_from_this());
    runner.StartSolver(setting);
}

void ArgumentHandler::OnEndGame(const IBaseSheetData& result) {
    // Written to disk before it is sent, so the row is still there when the sending fails. Report
    // adds the group and the time.
    KeepRow(result);
    Report({.LevelIndex = result.LevelIndex,
            .EndResult = result.EndResult(),
            .InitialMoveCount = result.InitialMoveCount,
            .UsedMoveCount = result.UsedMoveCount,
            .Values = result.GetValue()},
           "OnEndGame", playTime);
}

void ArgumentHandler::OnStopSolver() {
    // The runner can be stopped more than once, but the total is reported only the first time.
    if (std::exchange(hasStopped, true)) return;
    const SolverManager& runner = SolverManager::Instance();
    if (!runner.Failure().empty()) failure = runner.Failure();
    Report({.EndResult = "TOTAL"}, "OnEndSolver", executionTime);
}

void ArgumentHandler::Report(ISolverWebRequestParameter parameter, std::string_view label,
                             Stopwatch::time_point& start) {
    const Stopwatch::duration passed = Stopwatch::now() - start;
    // Moves the start to the moment just measured, so no time falls between two plays: ends at 10
    // and 25 seconds give 10 and 15.
    start += passed;
    Log(fmt::format("{}: {:.3f}", label, std::chrono::duration<double>(passed).count()));
    parameter.RunGroup = RunGroup();
    parameter.ExecutionTime = std::chrono::duration_cast<engine::TimeSpan>(passed);
    unsent.push_back(std::move(parameter));
    // An entry stays in the queue until its reply is in, so a size of 1 means that no sender is at
    // work. With more, the running one will reach the new entry.
    if (unsent.size() == 1) sending.Run(SendInOrder());
}

engine::Task<> ArgumentHandler::SendInOrder() {
    for (; !unsent.empty(); unsent.pop_front()) {
        // A result that fails is not sent again, and only the first failure is kept.
        if (!co_await SolverWebRequest::SendLog(unsent.front()) && failure.empty())
            failure = "not all results have reached the endpoint; they are in " + rowsFile.string();
    }
    // An empty queue in mid-run just ends this sender; the next Report starts another. Only after
    // the total does the application quit.
    if (!hasStopped) co_return;
    // From within a frame: a loop that has yet to begin would not hear of it.
    co_await engine::NextFrame();
    engine::Application::Quit();
}

void ArgumentHandler::Log(const std::string& line) {
    Append(tempFileName, line + '\n');
}

void ArgumentHandler::KeepRow(const IBaseSheetData& row) {
    Append(rowsFile, foundation::CsvLine(row.GetValue()));
}

// Opens, appends and flushes on each call, so earlier lines are in the file even if the run breaks
// off. An error is noted in failure and doesn't stop the run.
void ArgumentHandler::Append(const std::filesystem::path& file, const std::string& text) {
    if (!(std::ofstream(file, std::ios::app) << text << std::flush))
        failure = file.string() + " can't be written";
}

void TamblinSolverHandler::StopSolver() {
    // The game's solver is halted before the total is taken.
    internalHandler->StopSolver();
    argumentHandler->OnStopSolver();
}

}  // namespace tools
