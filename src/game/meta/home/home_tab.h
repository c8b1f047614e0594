#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "game/meta/home/flow/home_flow_renewal.h"
#include "game/meta/home/flow/results_of_flow.h"
#include "ui/tabs/tab.h"

#include <memory>
#include <optional>

namespace game {

class CustomPlayGameController;
class HomeFlowController;
class MainPlayButtonHolder;

// The middle tab: the scenery, the play button and the columns of icons. It decides when the home's flow
// runs. One flow runs at a time, and it ends with the page.
class HomeTab final : public ui::Tab {
public:
    // None while another page is shown.
    static HomeTab* Current();
    // The level that the play button starts, loaded ahead for the ready popup. None when it is missing.
    static std::shared_ptr<CustomPlayGameController> CachedThisLevelController();

    ui::TabType TabType() const override;
    void Initialize(ui::TabSwiper& swiper) override;
    void UnInitialize() override;
    engine::Task<bool> OnDidLoad() override;
    void OnDidUnload() override;

    void StartMainSceneFlow();
    // From the arrival to the flow's end, with the waits that HomeFlowController::IsInFlow leaves out.
    bool IsFlowRunning() const { return isFlowRunning || isRefreshDue; }
    // He looks at it, and may do as he likes.
    bool IsAtRest() const;
    // The player's data were replaced. A running flow stops before its next step; then the screen is built
    // anew, and the flow runs once on the new data.
    void OnServerSelectedCallback();
    // The controls step aside while the newly unlocked episode spreads over the old one.
    engine::Task<> SetNextMetaEpisode();
    void OnClickMetaIcon();
    // The same for a tool that has changed the progress; the features follow first.
    engine::Task<> RefreshUIAndData();

    void WhenDestroyed() override { flows.reset(); }
    void Describe(engine::Fields& fields) override;

private:
    static void CacheLevelData();
    engine::Task<> ProcessMainSceneFlow();
    engine::Task<ResultsOfFlow> WaitForDuplicateLoginConflictPopupBeforeMainSceneAnim();
    // For his newest game, before the home gives anything.
    enum class HasWaited { No, Yes };
    engine::Task<> RefreshUI(HasWaited hasWaited);
    engine::Task<> WatchFlow();
    engine::Task<> RenewFlow();
    engine::Task<> OpenMetaPage();
    static void OnClickInbox();

    HomeFlowController* homeFlowController = nullptr;
    MainPlayButtonHolder* playButton = nullptr;
    bool isFlowRunning = false;
    bool isRefreshDue = false;
    HomeFlowRenewal renewal;
    engine::Subscription serverSelections;
    std::optional<engine::TaskScope> flows;  // while it is initialised
};

}  // namespace game
