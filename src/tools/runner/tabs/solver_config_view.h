#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/panel/view_creator.h"

namespace engine {
class Slider;
class TextLabel;
class Toggle;
}  // namespace engine

namespace tools {

class SolverConfigViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "SolverConfig"; }
    std::string GetTemplateName() const override { return "SolverConfigView"; }
};

// The tab on which a tester chooses the solver.
class SolverConfigView final : public engine::Component {
public:
    void WhenCreated() override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    // -- what a control stores. Of a pair of toggles only the one that goes on has a say.
    static void IsScoreHint(bool isOn);
    static void IsScoreSimulation1(bool isOn);
    static void IsMoveReady(bool isOn);
    static void IsMoveAny(bool isOn);
    static void IsPickBest(bool isOn);
    static void IsPickAI(bool isOn);
    static void MeanSlider(float value);
    static void DefSlider(float value);
    static void DimensionSlider(float value);
    static void WithView(bool isOn);

    // The rows and numbers that go with what is stored.
    void ShowDetails();

    engine::SceneObject* dimensionGo = nullptr;
    engine::SceneObject* meanGo = nullptr;
    engine::SceneObject* distGo = nullptr;
    engine::TextLabel* meanText = nullptr;
    engine::TextLabel* deviText = nullptr;
    engine::TextLabel* dimensionText = nullptr;
    engine::Toggle* hintBasedStrategyToggle = nullptr;
    engine::Toggle* simulationStrategyToggle = nullptr;
    engine::Toggle* moveWhenReadyStrategyToggle = nullptr;
    engine::Toggle* moveAnytimeStrategyToggle = nullptr;
    engine::Toggle* pickBestStrategyToggle = nullptr;
    engine::Toggle* pickWithTableStrategyToggle = nullptr;
    engine::Toggle* withViewToggle = nullptr;
    engine::Slider* meanSlider = nullptr;
    engine::Slider* devSlider = nullptr;
    engine::Slider* dimensionSlider = nullptr;
    std::vector<engine::Subscription> controls;
};

}  // namespace tools
