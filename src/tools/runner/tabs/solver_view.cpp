/*
 * Runs the solver's tab: it builds the sheet name, starts and stops runs through SolverManager,
 * and shows their state. The job number lives in Preferences and joins the two components: the
 * name handler shows and edits it, and a successful start raises it. The view keeps only the
 * message of a refused start; whether a run is active is asked of the manager at each refresh.
 */
#include "tools/runner/tabs/solver_view.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_field.h"
#include "foundation/extensions/date_text.h"
#include "tools/runner/runs/solver_manager.h"

#include <fmt/format.h>

namespace tools {

using engine::Preferences;

constexpr const char* jobNumberKey = "SolverJobNumber";

std::string SheetNameHandler::GetSheetName() const {
    return fmt::format("{}#{}&{}@{}", date->Text(), jobNumber->Text(), customLabel->Text(),
                       operatorName->Text());
}

void SheetNameHandler::OnEndEdit() {
    sheetName->SetText(GetSheetName());
}

void SheetNameHandler::OnEndEditJobNumber() {
    // Text that is no number leaves the stored job number alone, but still goes into the name.
    if (const std::optional<int> number = engine::ParseNumber(jobNumber->Text()))
        SolverView::SetJobNumber(*number);
    OnEndEdit();
}

void SheetNameHandler::ShowJobNumber() {
    jobNumber->SetText(std::to_string(SolverView::JobNumber()));
    // Rebuilds the name here too, so that it takes the new number without an edit by the user.
    OnEndEdit();
}

void SheetNameHandler::WhenCreated() {
    // Filled in once, at creation; WhenEnabled brings only the job number up to date.
    date->SetText(foundation::ToText(engine::Clock::Now(), "yyyyMMdd"));
    for (engine::TextField* field : {date, &customLabel->Field(), &operatorName->Field()})
        editing.push_back(field->OnEnd([this](const std::string&) { OnEndEdit(); }));
    editing.push_back(jobNumber->OnEnd([this](const std::string&) { OnEndEditJobNumber(); }));
}

void SheetNameHandler::Describe(engine::Fields& fields) {
    fields.Add("sheetName", sheetName)
        .Add("date", date)
        .Add("jobNumber", jobNumber)
        .Add("customLabel", customLabel)
        .Add("operatorName", operatorName);
}

int SolverView::JobNumber() {
    // Counts from 1 when nothing is stored yet.
    return Preferences::Current().GetInt(jobNumberKey, 1);
}

void SolverView::SetJobNumber(int number) {
    Preferences::Current().SetInt(jobNumberKey, number);
}

void SolverView::OnClickSolve() {
    for (const TinkerdeckElement* element : Elements())
        element->Save();
    // Dropped before the attempt, or Refresh would go on showing an old refusal in place of the
    // runner's failure.
    refusal.clear();
    try {
        SolverManager::Instance().StartSolver({
            .sheetName = sheetNameHandler->GetSheetName(),
            .levels = levels->Text(),
            .randomMode = randomMode->IsOn(),
            .randomModeCount = static_cast<int>(randomModeCount->Value()),
            .advanceAfterWinning = advanceAfterWinning->IsOn(),
            .playCount = engine::ParseNumber(playCountText->Text()).value_or(1),
            .allowedMoveMultiplier = allowedMoveMultiplier->Value(),
        });
        // Reached only when StartSolver did not throw, so a refused start keeps its number. With
        // job 3 the run gets a name with #3, then the field shows 4.
        SetJobNumber(JobNumber() + 1);
        sheetNameHandler->ShowJobNumber();
    } catch (const std::invalid_argument& error) {
        refusal = error.what();
    }
    Preferences::Current().Save();
    Refresh();
}

void SolverView::OnClickStop() {
    SolverManager::Instance().StopSolver();
    Refresh();
}

void SolverView::OnChangedTimeScale(float timeScale) {
    engine::FrameLoop::Current().SetTimeScale(timeScale);
}

void SolverView::WhenCreated() {
    speeding = speed->Slider().OnChange([this](float) { OnChangedTimeScale(speed->Value()); });
}

void SolverView::WhenEnabled() {
    // Fills in the full range only when the field is empty, so that a range typed earlier stays.
    // With 120 as the last index it reads 1-120.
    if (levels->Text().empty())
        levels->SetText(fmt::format("1-{}", SolverManager::Instance().GetLastLevelIndex()));
    const auto timeScale = static_cast<float>(engine::FrameLoop::Current().TimeScale());
    speed->OnChangeSlider(timeScale);
    Refresh();
}

// The inputs that a start saves and a run locks. The speed is left out, so it can be moved during
// a run.
std::vector<TinkerdeckElement*> SolverView::Elements() const {
    return {customLabel,     operatorName,        levels,        randomMode,
            randomModeCount, advanceAfterWinning, playCountText, allowedMoveMultiplier};
}

void SolverView::Refresh() {
    const SolverManager& runner = SolverManager::Instance();
    const bool isActive = runner.IsActive();
    for (TinkerdeckElement* element : Elements())
        element->SetInteractable(!isActive);
    solveButton->SetInteractable(!isActive);
    stopButton->SetInteractable(isActive);
    // A running play comes first, then the refusal, then the runner's failure. The play count is
    // shown plus one: 0 reads as play 1.
    status->SetText(
        isActive ? fmt::format("Level {}, play {}", runner.CurrentLevelIndex(), runner.CurrentPlayCount() + 1)
        : refusal.empty() ? runner.Failure()
                          : refusal);
}

void SolverView::Describe(engine::Fields& fields) {
    fields.Add("sheetNameHandler", sheetNameHandler)
        .Add("customLabel", customLabel)
        .Add("operatorName", operatorName)
        .Add("levels", levels)
        .Add("randomMode", randomMode)
        .Add("randomModeCount", randomModeCount)
        .Add("advanceAfterWinning", advanceAfterWinning)
        .Add("playCountText", playCountText)
        .Add("allowedMoveMultiplier", allowedMoveMultiplier)
        .Add("speed", speed)
        .Add("solveButton", solveButton)
        .Add("stopButton", stopButton)
        .Add("status", status)
        .Operation("OnClickSolve", [this] { OnClickSolve(); })
        .Operation("OnClickStop", [this] { OnClickStop(); });
}

}  // namespace tools
