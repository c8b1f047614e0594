/*
 * Draws the form on which the solver's settings are chosen and writes each change straight to
 * SolverConfigHelper. The view keeps no values of its own: a control pairs a getter that reads the
 * setting with a static function that stores it. Rows that matter only to one choice are shown or
 * hidden at redraw, by asking the same settings.
 */
#include "tools/runner/tabs/solver_config_view.h"

#include "engine/scene/scene_object.h"
#include "tools/runner/runs/solver_config_helper.h"

#include <algorithm>
#include <cmath>

namespace tools {

using Config = SolverConfigHelper;

namespace {

// Serves both as the slider's limit and as the upper bound in DimensionSlider, so the two agree.
constexpr int mostMovesAhead = 3;

// A finger gives more digits than the field has room for, and the field takes any number.
float AsShare(float value) {
    // 0.4567 becomes 45.67, then 46, then 0.46; the clamp turns 1.7 into 1 and -0.2 into 0.
    return std::clamp(std::round(value * 100) / 100, 0.f, 1.f);
}

void ShowWhile(const Form& row, bool (*isWanted)()) {
    // Captures the row's object, not the Form, since the callers' Form variables are gone by the
    // time of a later redraw.
    row.OnRedraw([&object = row.Object(), isWanted] { object.SetActive(isWanted()); });
}

}  // namespace

void SolverConfigView::DrawControls(const Form& form) {
    // Two toggles act as one choice: their getters are opposites over the same setting, so exactly
    // one reads as on. The setting is captured by reference and must outlive the form, as the
    // static ones of Config do.
    const auto addPair = [&](const std::string& heading, const auto& choice, const char* first,
                             void (*storeFirst)(bool), const char* second, void (*storeSecond)(bool)) {
        form.Heading(heading);
        const Form row = form.Row();
        row.Check(first, Stored<bool>([&choice] { return !Config::IsSecond(choice); }, storeFirst));
        row.Check(second, Stored<bool>([&choice] { return Config::IsSecond(choice); }, storeSecond));
    };
    form.Check("Play on the screen", Stored<bool>([] { return Config::WithView.Get(); }, WithView));
    addPair("Score a move", Config::ScoreStrategy, "By its hint", IsScoreHint, "By trying it",
            IsScoreSimulation1);
    const Form depth = form.Row("Moves ahead");
    depth.IntSlider("Depth", Stored<int>([] { return Config::SimulationDimension.Get(); }, DimensionSlider),
                    mostMovesAhead);
    ShowWhile(depth, [] { return Config::IsSecond(Config::ScoreStrategy); });

    addPair("Move", Config::MoveStrategy, "When at rest", IsMoveReady, "At any time", IsMoveAny);
    addPair("Pick", Config::PickStrategy, "The best", IsPickBest, "Like a player", IsPickAI);
    const Form mean = form.Row("Mean"), deviation = form.Row("Deviation");
    mean.FloatSlider("Mean", Stored<float>([] { return Config::PickAIMean.Get(); }, MeanSlider));
    deviation.FloatSlider("Deviation",
                          Stored<float>([] { return Config::PickAIDeviation.Get(); }, DefSlider));
    for (const Form& row : {mean, deviation})
        ShowWhile(row, [] { return Config::IsSecond(Config::PickStrategy); });
}

void SolverConfigView::IsScoreHint(bool isOn) {
    if (isOn) Config::ScoreStrategy.Set(ScoreStrategy::HintBased);
}

void SolverConfigView::IsScoreSimulation1(bool isOn) {
    if (isOn) Config::ScoreStrategy.Set(ScoreStrategy::Simulation);
}

void SolverConfigView::IsMoveReady(bool isOn) {
    if (isOn) Config::MoveStrategy.Set(MoveStrategy::WhenReady);
}

void SolverConfigView::IsMoveAny(bool isOn) {
    if (isOn) Config::MoveStrategy.Set(MoveStrategy::WhenAnyTime);
}

void SolverConfigView::IsPickBest(bool isOn) {
    if (isOn) Config::PickStrategy.Set(PickStrategy::PickBest);
}

void SolverConfigView::IsPickAI(bool isOn) {
    if (isOn) Config::PickStrategy.Set(PickStrategy::PickWithTable);
}

void SolverConfigView::MeanSlider(float value) {
    Config::PickAIMean.Set(AsShare(value));
}

void SolverConfigView::DefSlider(float value) {
    Config::PickAIDeviation.Set(AsShare(value));
}

void SolverConfigView::DimensionSlider(int value) {
    // Holds the depth to 1 to 3, whatever comes in: 0 is stored as 1 and 5 as 3.
    Config::SimulationDimension.Set(std::clamp(value, 1, mostMovesAhead));
}

void SolverConfigView::WithView(bool isOn) {
    // Unlike the paired toggles this one stands alone, so off is stored too.
    Config::WithView.Set(isOn);
}

}  // namespace tools
