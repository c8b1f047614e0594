#pragma once

#include "game/social/race/lanes/devad_ovizu_popup_race_line.h"
#include "game/social/race/rules/devad_ovizu_enums.h"
#include "game/ui/widgets/popups/sequential_info_popup.h"

namespace game {

class AsyncAnimTimerHolder;
class TickAnimTimerHolder;
class TopButtonCanvasOnPopup;

// The player's table as a race, he himself in the first lane.
class DevadOvizuPopup final : public ui::BasePopupHandler {
public:
    using CloseParam = DevadOvizuAnswer;

    DevadOvizuPopup() : BasePopupHandler("DevadOvizuPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnDidLeave() override;
    ui::AnyValue DefaultCloseParam() const override;
    static void OnClickTutorialButton();

    void Describe(engine::Fields& fields) override;

private:
    // The season is over with a reward waiting: only the chest leads out.
    static bool IsForce();
    bool CanEscape() const override { return BasePopupHandler::CanEscape() && !IsForce(); }

    static std::string GetDescription();
    static void SortItemList(std::vector<SharedRacer>& racers);
    void SetTopCanvas();
    void SetLines();
    void SetViewWithResolution();
    engine::Task<> Anim(RaceEntry entry);

    TopButtonCanvasOnPopup* topCanvas = nullptr;
    engine::TextLabel* description = nullptr;
    AsyncAnimTimerHolder* timerHolder = nullptr;
    std::vector<DevadOvizuPopupRaceLine*> raceLineList;
    engine::SceneObject* goCheat = nullptr;
    engine::LayoutRect* skyRect = nullptr;
    engine::LayoutRect* barRect = nullptr;
    engine::LayoutRect* chestRect = nullptr;
    engine::LayoutRect* bannerRect = nullptr;
};

class DevadOvizuEndPopup final : public ui::BasePopupHandler {
public:
    DevadOvizuEndPopup() : BasePopupHandler("DevadOvizuEndPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* description = nullptr;
    TickAnimTimerHolder* timerHolder = nullptr;
};

class DevadOvizuInfoPopup final : public SequentialInfoPopup {
public:
    DevadOvizuInfoPopup() : SequentialInfoPopup("DevadOvizuInfoPopup") {}
};

}  // namespace game
