#pragma once

#include "engine/core/scope_guards.h"
#include "engine/scene/component.h"
#include "game/meta/home/flow/home_flow_strategy.h"

namespace game {

class HomeDefaultFlowStrategy;

// The home tab's way to the flow strategy that is in use.
class HomeFlowController final : public engine::Component {
public:
    // While OnDidEnter or Activate runs.
    static bool IsInFlow();
    // No popup is open or on its way, and the page stays.
    static bool IsScreenFree();
    // Held from the tap that leads to another page, while the controls still make way.
    static engine::RaisedFlag StartLeaving();

    void Initialize() { InitializeWith(CalculateCurrentFlowStrategy()); }
    void ForceInitializeWithDefaultFlowStrategy();
    void UnInitialize();

    engine::Task<> OnDidEnter();
    engine::Task<ResultsOfFlow> Activate();
    engine::Task<> OnDidLeave() { return currentFlowStrategy->OnDidLeave(); }
    engine::Task<> ChangeMeta();
    void StopBeforeNextStep() { currentFlowStrategy->StopBeforeNextStep(); }

    void Describe(engine::Fields& fields) override;

private:
    IHomeFlowStrategy& CalculateCurrentFlowStrategy() const;
    void InitializeWith(IHomeFlowStrategy& strategy);

    HomeDefaultFlowStrategy* homeDefaultFlowStrategy = nullptr;
    IHomeFlowStrategy* currentFlowStrategy = nullptr;
};

}  // namespace game
