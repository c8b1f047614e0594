#include "game/meta/home/flow/home_flow_controller.h"

#include "engine/scene/fields.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/home/flow/home_default_flow_strategy.h"
#include "game/ui/pages/page_utility.h"
#include "ui/popup/popup_manager.h"

namespace game {

using namespace engine;

namespace {

// Counted: the groups slide in again in the middle of Activate when an episode is unlocked.
struct FlowSteps : foundation::Singleton<FlowSteps> {
    int running = 0;
    bool isLeaving = false;
};

struct [[nodiscard]] InFlow {
    InFlow() { ++FlowSteps::Instance().running; }
    InFlow(const InFlow&) = delete;
    InFlow& operator=(const InFlow&) = delete;
    ~InFlow() { --FlowSteps::Instance().running; }
};

}  // namespace

bool HomeFlowController::IsInFlow() {
    return FlowSteps::Instance().running > 0;
}

bool HomeFlowController::IsScreenFree() {
    return !ui::PopupManager::CurrentPopup() && !ui::PopupManager::IsChanging() &&
           !PageUtility::IsChanging() && !FlowSteps::Instance().isLeaving;
}

RaisedFlag HomeFlowController::StartLeaving() {
    return RaisedFlag(FlowSteps::Instance().isLeaving);
}

IHomeFlowStrategy& HomeFlowController::CalculateCurrentFlowStrategy() const {
    return *homeDefaultFlowStrategy;
}

void HomeFlowController::ForceInitializeWithDefaultFlowStrategy() {
    InitializeWith(*homeDefaultFlowStrategy);
}

void HomeFlowController::InitializeWith(IHomeFlowStrategy& strategy) {
    currentFlowStrategy = &strategy;
    strategy.Initialize();
}

void HomeFlowController::UnInitialize() {
    if (currentFlowStrategy) currentFlowStrategy->UnInitialize();
}

Task<> HomeFlowController::OnDidEnter() {
    const InFlow inFlow;
    co_await currentFlowStrategy->OnDidEnter();
}

Task<ResultsOfFlow> HomeFlowController::Activate() {
    const InFlow inFlow;
    co_return co_await currentFlowStrategy->Activate();
}

Task<> HomeFlowController::ChangeMeta() {
    return homeDefaultFlowStrategy->ChangeMeta();
}

void HomeFlowController::Describe(Fields& fields) {
    fields.Add("homeDefaultFlowStrategy", homeDefaultFlowStrategy);
}

}  // namespace game
