#include "game/social/race/screens/devad_ovizu_popup.h"

#include "engine/core/tasks/task_scope.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "game/board/setup/define.h"
#include "game/social/race/screens/devad_ovizu_texts.h"
#include "game/ui/bubbles/bubble_helper.h"
#include "game/ui/widgets/popups/top_button_canvas_on_popup.h"
#include "game/ui/widgets/timers/async_anim_timer_holder.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "ui/lock/screen_lock.h"
#include "ui/popup/popup_manager.h"

#include <algorithm>

namespace game {

using namespace engine;

void DevadOvizuPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    SetTopCanvas();
    description->SetText(GetDescription());
    timerHolder->StartTimer(DevadOvizuHelper::EndTime(), [this] { description->SetText(GetDescription()); });
    SetLines();
    SetViewWithResolution();
    goCheat->SetActive(Define::IsTesting());
}

// The lanes have read the scores that were last shown; now the present ones take their place.
void DevadOvizuPopup::OnDidEnter(const ui::AnyValue&) {
    StartRoutine(Anim(DevadOvizuHelper::CanShowFirstInRacePopupAnim() ? RaceEntry::First : RaceEntry::Later));
    DevadOvizuHelper::OnEnterPopup();
}

void DevadOvizuPopup::OnDidLeave() {
    timerHolder->StopTimer();
    BubbleHelper::Instance().UnInit();
}

ui::AnyValue DevadOvizuPopup::DefaultCloseParam() const {
    const bool isLost = DevadOvizuHelper::CanProcessTableEnd() && !DevadOvizuHelper::CanClaim();
    return isLost ? CloseParam::TableEndAndNotRanked : CloseParam::JustClose;
}

void DevadOvizuPopup::OnClickTutorialButton() {
    ui::PopupManager::Show("DevadOvizuInfoPopup");
}

bool DevadOvizuPopup::IsForce() {
    return DevadOvizuHelper::IsSeasonEnd() && DevadOvizuHelper::CanClaim();
}

std::string DevadOvizuPopup::GetDescription() {
    if (DevadOvizuHelper::IsSeasonEnd()) return DevadOvizuTexts::SeasonOver;
    if (!DevadOvizuHelper::CanProcessTableEnd()) return DevadOvizuTexts::Goal();
    return DevadOvizuHelper::CanClaim() ? DevadOvizuTexts::Ranked(DevadOvizuHelper::MyRank())
                                        : DevadOvizuTexts::NotRanked;
}

void DevadOvizuPopup::SetTopCanvas() {
    topCanvas->Object().SetActive(!IsForce());
    topCanvas->SetLayer();
}

void DevadOvizuPopup::SortItemList(std::vector<SharedRacer>& racers) {
    std::ranges::stable_sort(racers, {}, [](const SharedRacer& racer) {
        return std::pair(!DevadOvizuHelper::IsMyData(*racer), racer->LaneNumber());
    });
}

void DevadOvizuPopup::SetLines() {
    std::vector<SharedRacer> racers = VantrellRaceDataHelper::RacersOf(DevadOvizuHelper::MyTable());
    SortItemList(racers);
    if (racers.empty() || !DevadOvizuHelper::IsMyData(*racers.front()))
        return foundation::Debugger::Assert(false, "MyItem is Null!!");
    if (racers.size() > raceLineList.size()) {
        foundation::Debugger::Warning(
            fmt::format("The race's table has {} rows for {} lanes", racers.size(), raceLineList.size()));
    }

    for (size_t i = 0; i < raceLineList.size(); ++i) {
        raceLineList[i]->SetActive(i < racers.size());
        if (i >= racers.size()) continue;
        const int lane = racers[i]->LaneNumber();
        raceLineList[i]->Init(racers[i], DevadOvizuHelper::CachedTableScore(lane), i == 0 ? 1 : lane,
                              DrawRootRect()->Size().x);
    }
}

void DevadOvizuPopup::SetViewWithResolution() {
    const float ratio = 1 / GetScene().Screen().AspectRatio();
    // 0 on a tablet of 4:3, 1 on the tallest of phones.
    const float tallness = (ratio - 1.3333334f) / 1.4362744f;
    const float beyond16To9 = ratio <= 1.7777778f ? 0 : tallness;
    barRect->SetSize({barRect->Size().x, 50 * tallness + 100});
    skyRect->SetAnchoredPosition({0, 150 * tallness - 100});
    chestRect->SetAnchoredPosition({0, 100 * beyond16To9 + 140});
    bannerRect->SetAnchoredPosition({0, 25 * beyond16To9 + 135});
}

Task<> DevadOvizuPopup::Anim(RaceEntry entry) {
    std::vector<Task<>> runs;
    for (DevadOvizuPopupRaceLine* line : raceLineList) {
        runs.push_back(line->Anim(entry));
        if (entry == RaceEntry::First) co_await Delay(0.2);
    }
    const ui::ScreenMultiLock lock;
    co_await WaitAll(std::move(runs));
}

void DevadOvizuPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("topCanvas", topCanvas)
        .Add("description", description)
        .Add("timerHolder", timerHolder)
        .Add("raceLineList", raceLineList)
        .Add("goCheat", goCheat)
        .Add("skyRect", skyRect)
        .Add("barRect", barRect)
        .Add("chestRect", chestRect)
        .Add("bannerRect", bannerRect)
        .Operation("OnClickTutorialButton", [] { OnClickTutorialButton(); })
        .Operation("OnClickScoreCheat", [] { DevadOvizuHelper::CheatScoreUp(); })
        .Operation("OnClickFirstAnimCheat", [] { DevadOvizuHelper::CheatFirstAnim(); });
}

void DevadOvizuEndPopup::OnWillEnter(const ui::AnyValue& param) {
    BasePopupHandler::OnWillEnter(param);
    description->SetText(DevadOvizuTexts::SeasonOver);
    timerHolder->SetTimerWhenFinished();
}

void DevadOvizuEndPopup::Describe(Fields& fields) {
    BasePopupHandler::Describe(fields);
    fields.Add("description", description).Add("timerHolder", timerHolder);
}

}  // namespace game
