#pragma once

#include "tools/runner/runs/solver_manager.h"

namespace tools {

// Plays the runner's levels with the solver of SolverConfigHelper: on the play page, or unseen and at once.
class SolverHandler final : public ISolverHandler {
public:
    static std::string LevelPath();

    int GetLastLevelIndex() const override;
    void StartLevel(int levelNumber) override;
    void StartSolver() override;
    void StopSolver() override;
    // The setting "Sheets.SolverSheetId".
    std::string GetGoogleSheetId() const override;

private:
    engine::Task<> Play(engine::CancellationToken token);
    engine::Task<CustomSolverResult> PlayOnScreen(engine::CancellationToken token);
    CustomSolverResult PlayUnseen() const;

    engine::CancellationSource cancelTokenSourceCache;
    int levelIndexCache = 0;
    engine::TaskScope tasks{"SolverHandler"};
};

}  // namespace tools
