#include "tools/runner/tabs/solver_config_view.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "tools/runner/runs/solver_config_helper.h"

#include <cmath>

#include <fmt/format.h>

namespace tools {

using Config = SolverConfigHelper;

namespace {

// A finger gives more digits than the label has room for.
float InHundredths(float value) {
    return std::round(value * 100) / 100;
}

}  // namespace

void SolverConfigView::WhenCreated() {
    const auto tie = [this]<typename T>(auto* control, void (*store)(T)) {
        controls.push_back(control->OnChange([this, store](T value) {
            store(value);
            ShowDetails();
        }));
    };
    tie(hintBasedStrategyToggle, IsScoreHint);
    tie(simulationStrategyToggle, IsScoreSimulation1);
    tie(moveWhenReadyStrategyToggle, IsMoveReady);
    tie(moveAnytimeStrategyToggle, IsMoveAny);
    tie(pickBestStrategyToggle, IsPickBest);
    tie(pickWithTableStrategyToggle, IsPickAI);
    tie(meanSlider, MeanSlider);
    tie(devSlider, DefSlider);
    tie(dimensionSlider, DimensionSlider);
    tie(withViewToggle, WithView);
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
    Config::PickAIMean.Set(InHundredths(value));
}

void SolverConfigView::DefSlider(float value) {
    Config::PickAIDeviation.Set(InHundredths(value));
}

void SolverConfigView::DimensionSlider(float value) {
    Config::SimulationDimension.Set(static_cast<int>(value));
}

void SolverConfigView::WithView(bool isOn) {
    Config::WithView.Set(isOn);
}

void SolverConfigView::WhenEnabled() {
    const auto show = [](const auto& choice, engine::Toggle* first, engine::Toggle* second) {
        first->SetOnSilently(false);
        second->SetOnSilently(false);
        (Config::IsSecond(choice) ? second : first)->SetOnSilently(true);
    };
    show(Config::ScoreStrategy, hintBasedStrategyToggle, simulationStrategyToggle);
    show(Config::MoveStrategy, moveWhenReadyStrategyToggle, moveAnytimeStrategyToggle);
    show(Config::PickStrategy, pickBestStrategyToggle, pickWithTableStrategyToggle);
    meanSlider->SetValueSilently(Config::PickAIMean.Get());
    devSlider->SetValueSilently(Config::PickAIDeviation.Get());
    dimensionSlider->SetValueSilently(static_cast<float>(Config::SimulationDimension.Get()));
    withViewToggle->SetOnSilently(Config::WithView.Get());
    ShowDetails();
}

void SolverConfigView::ShowDetails() {
    dimensionGo->SetActive(simulationStrategyToggle->IsOn());
    meanGo->SetActive(pickWithTableStrategyToggle->IsOn());
    distGo->SetActive(pickWithTableStrategyToggle->IsOn());
    meanText->SetText(fmt::to_string(Config::PickAIMean.Get()));
    deviText->SetText(fmt::to_string(Config::PickAIDeviation.Get()));
    dimensionText->SetText(fmt::to_string(Config::SimulationDimension.Get()));
}

void SolverConfigView::Describe(engine::Fields& fields) {
    fields.Add("dimensionGo", dimensionGo)
        .Add("meanGo", meanGo)
        .Add("distGo", distGo)
        .Add("meanText", meanText)
        .Add("deviText", deviText)
        .Add("dimensionText", dimensionText)
        .Add("hintBasedStrategyToggle", hintBasedStrategyToggle)
        .Add("simulationStrategyToggle", simulationStrategyToggle)
        .Add("moveWhenReadyStrategyToggle", moveWhenReadyStrategyToggle)
        .Add("moveAnytimeStrategyToggle", moveAnytimeStrategyToggle)
        .Add("pickBestStrategyToggle", pickBestStrategyToggle)
        .Add("pickWithTableStrategyToggle", pickWithTableStrategyToggle)
        .Add("withViewToggle", withViewToggle)
        .Add("meanSlider", meanSlider)
        .Add("devSlider", devSlider)
        .Add("dimensionSlider", dimensionSlider);
}

}  // namespace tools
