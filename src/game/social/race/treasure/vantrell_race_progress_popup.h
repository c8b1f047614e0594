#pragma once

#include "game/social/race/treasure/vantrell_race_progress_lanes.h"
#include "ui/popup/popup_curtain_holder.h"
#include "ui/popup/popup_handler.h"

namespace game {

class VantrellRaceTimer;

// The player's table as a race, he himself in the first lane. It is opened with a SharedRaceData. With a
// reward waiting it can't be closed, and gives way to the reward popup by itself.
class VantrellRaceProgressPopup final : public ui::PopupHandler, public ui::ICurtainClickListener {
public:
    void OnWillEnter(const ui::AnyValue& param) override { SetData(param.Or<SharedRaceData>()); }
    void OnDidLeave() override;
    bool Interactable() const { return !willBeClosed; }
    void OnClickQuit();
    void OnClickCurtain() override;

    void Describe(engine::Fields& fields) override;

private:
    static std::vector<SharedRacer> SortItemList(std::vector<SharedRacer> racers);
    void SetData(const SharedRaceData& data);
    engine::Task<> ShowEndingAsync(SharedRaceData data);

    VantrellRaceTimer* timer = nullptr;
    engine::TextLabel* descriptionLabel = nullptr;
    std::vector<VantrellRaceProgressPopupRaceLine*> raceLineList;
    bool willBeClosed = false;
};

}  // namespace game
