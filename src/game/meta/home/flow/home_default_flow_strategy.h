#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/scene/component.h"
#include "game/meta/home/flow/checkable_popup_helper.h"
#include "game/meta/home/flow/home_flow_strategy.h"

#include <optional>

namespace game {

class HomeAnimUtility;
class HomeMetaHandler;
class PageBannerHandler;
class ZazoviZarerBanner;

// The home's flow. It never asks how the player came: each step asks its feature whether there is something
// to show. A step that fails is logged, and the next one follows. While it is initialised it keeps the icons
// up to date, once a second.
class HomeDefaultFlowStrategy final : public engine::Component, public IHomeFlowStrategy {
public:
    HomeFlowType FlowType() const override { return HomeFlowType::Default; }
    void Initialize() override;
    engine::Task<> OnDidEnter() override;
    engine::Task<> OnDidLeave() override;
    engine::Task<ResultsOfFlow> Activate() override;
    void StopBeforeNextStep() override { isStopped = true; }
    void UnInitialize() override;

    void ArrangeIcons();
    engine::Task<> ChangeMeta();

    void WhenDestroyed() override { iconChecks.reset(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Task<> CheckIconsEverySecond();
    engine::Task<> ShowClearReward();
    engine::Task<ResultsOfFlow> ShowDuePopups(PopupFlowType flowType);
    engine::Task<ResultsOfFlow> Walk(PopupFlowType flowType);
    engine::Task<> AwaitNextStep() const;
    engine::Task<> ShowCollected();
    engine::Task<> ProcessAfterMainFlow();

    HomeMetaHandler* homeMetaHandler = nullptr;
    HomeAnimUtility* homeAnimUtility = nullptr;
    ZazoviZarerBanner* zazoviZarerBanner = nullptr;
    PageBannerHandler* leftBannerHandler = nullptr;
    PageBannerHandler* rightBannerHandler = nullptr;
    bool isStopped = false;
    engine::Subscription purchases, passChanges;
    std::optional<engine::TaskScope> iconChecks;  // while it is initialised
};

}  // namespace game
