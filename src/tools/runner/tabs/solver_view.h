/*
 * Declares the two components behind the solver's tab: one composes the sheet name from its
 * fields, the other reads the controls and drives the runs. Their field pointers start as null and
 * are used unchecked, so what Describe names has to be bound before the other methods run.
 * SolverView calls the name handler directly, while the handler reaches back only through the
 * static job number.
 */
#pragma once

#include "tools/panel/tinkerdeck_elements.h"

#include <vector>

namespace tools {

// Makes the name of a run's sheet: "20261226#3&label@operator".
class SheetNameHandler final : public engine::Component {
public:
    std::string GetSheetName() const;
    void OnEndEdit();
    void OnEndEditJobNumber();
    void ShowJobNumber();

    void WhenCreated() override;
    // Puts the stored job number back over text left in the field.
    void WhenEnabled() override { ShowJobNumber(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* sheetName = nullptr;
    engine::TextField* date = nullptr;
    engine::TextField* jobNumber = nullptr;
    TinkerdeckInputField* customLabel = nullptr;
    TinkerdeckInputField* operatorName = nullptr;
    // Held here because the handlers capture this.
    std::vector<engine::Subscription> editing;
};

// The tab on which a tester starts and stops the solver's runs.
class SolverView final : public engine::Component {
public:
    static int JobNumber();
    static void SetJobNumber(int number);

    void OnClickSolve();
    void OnClickStop();
    static void OnChangedTimeScale(float timeScale);

    void WhenCreated() override;
    void WhenEnabled() override;
    // Polls the manager each frame, so the controls follow a run that ends without a click on
    // stop.
    void EachFrame() override { Refresh(); }
    void Describe(engine::Fields& fields) override;

private:
    std::vector<TinkerdeckElement*> Elements() const;
    void Refresh();

    SheetNameHandler* sheetNameHandler = nullptr;
    TinkerdeckInputField* customLabel = nullptr;
    TinkerdeckInputField* operatorName = nullptr;
    TinkerdeckInputField* levels = nullptr;
    TinkerdeckToggle* randomMode = nullptr;
    TinkerdeckSliderField* randomModeCount = nullptr;
    TinkerdeckToggle* advanceAfterWinning = nullptr;
    TinkerdeckInputField* playCountText = nullptr;
    TinkerdeckSliderField* allowedMoveMultiplier = nullptr;
    TinkerdeckSliderField* speed = nullptr;
    engine::Button* solveButton = nullptr;
    engine::Button* stopButton = nullptr;
    engine::TextLabel* status = nullptr;
    std::string refusal;  // of the last start
    engine::Subscription speeding;
};

}  // namespace tools
