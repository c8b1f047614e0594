#pragma once

#include "tools/panel/form_view.h"
#include "tools/panel/view_creator.h"

namespace tools {

class SolverConfigViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "SolverConfig"; }
    std::string GetTemplateName() const override { return "SolverConfigView"; }
};

// The tab on which a tester chooses the solver.
class SolverConfigView final : public FormView {
    void DrawControls(const Form& form) override;

    // -- what a control stores. Of a pair of toggles only the one that goes on has a say.
    static void IsScoreHint(bool isOn);
    static void IsScoreSimulation1(bool isOn);
    static void IsMoveReady(bool isOn);
    static void IsMoveAny(bool isOn);
    static void IsPickBest(bool isOn);
    static void IsPickAI(bool isOn);
    static void MeanSlider(float value);
    static void DefSlider(float value);
    static void DimensionSlider(int value);
    static void WithView(bool isOn);
};

}  // namespace tools
