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

void SolverConfigView::WhenCreated() {
    const auto choose = [this](engine::Toggle* toggle, auto setting, auto strategy) {
        controls.push_back(toggle->OnChange([=, this](bool isOn) {
            if (!isOn) return;
            setting.Set(strategy);
            ShowDetails();
        }));
    };
    choose(hintBasedStrategyToggle, Config::ScoreStrategy, ScoreStrategy::HintBased);
    choose(simulationStrategyToggle, Config::ScoreStrategy, ScoreStrategy::Simulation);
    choose(moveWhenReadyStrategyToggle, Config::MoveStrategy, MoveStrategy::WhenReady);
    choose(moveAnytimeStrategyToggle, Config::MoveStrategy, MoveStrategy::WhenAnyTime);
    choose(pickBestStrategyToggle, Config::PickStrategy, PickStrategy::PickBest);
    choose(pickWithTableStrategyToggle, Config::PickStrategy, PickStrategy::PickWithTable);

    const auto slide = [this]<typename T>(engine::Slider* slider, Config::Setting<T> setting) {
        controls.push_back(slider->OnChange([=, this](float value) {
            setting.Set(static_cast<T>(std::round(value * 100) / 100));
            ShowDetails();
        }));
    };
    slide(meanSlider, Config::PickAIMean);
    slide(devSlider, Config::PickAIDeviation);
    slide(dimensionSlider, Config::SimulationDimension);
    controls.push_back(withViewToggle->OnChange([](bool isOn) { Config::WithView.Set(isOn); }));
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
