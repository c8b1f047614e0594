// The player's steps, and what the icon, the popup and the banners have shown of them.
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/meta/home/flow/home_flow_renewal.h"
#include "game/social/race/rules/devad_ovizu_controller.h"
#include "game/ui/widgets/animator_constant.h"
#include "services/competition/wire/vantrell_config.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using engine::Task;

namespace {

bool IsLane(int laneNumber) {
    return laneNumber >= 1 && laneNumber <= DevadOvizuUserData::LaneCount;
}

}  // namespace

Task<> DevadOvizuController::OnLevelClear() {
    isUpToDate = false;
    const vantrell::SharedMyData seat = VantrellRaceHelper::GetMyData();
    if (!seat || IsBlocked() || IsMyTableEnd() || seat->score >= MaxScore()) co_return;
    // Also without a network: the client keeps the step until the service has it.
    ++userData.totalScoreSum;
    userData.Save();
    if (co_await VantrellRaceHelper::SubmitAsync()) ReserveAnimIcon(true);
}

void DevadOvizuController::OnLevelFail() {
    isUpToDate = false;
    if (IsJoinedTable()) ReserveAnimIcon(false);
}

void DevadOvizuController::OnEnterMainPage() {
    platform::UntilDone("DevadOvizuController.Arrive", [this] { return Arrive(); },
                        platform::TriedFor::Account, {vantrell::VantrellConfig::Url()});
}

Task<platform::Tried> DevadOvizuController::Arrive() {
    co_await RefreshServerCached();
    const platform::Tried tried = isUpToDate ? platform::Tried::Answered : platform::Tried::Unanswered;
    if (IsBlocked()) co_await ResetSeasonData();
    TellHomeOfOutcome();
    if (!IsJoinedTable()) co_return tried;

    ReserveIconBubble();
    // A better place is left for the icon's animation to show.
    const bool hasClimbed = CachedRankOnIcon() == 0 || CachedRankOnIcon() > MyRank();
    if (!CanAnimIcon() || !hasClimbed) UpdateCachedRank();
    SaveAndUpload();
    co_return tried;
}

// The home's flow may have asked before it was there.
void DevadOvizuController::TellHomeOfOutcome() const {
    const std::string table = IsJoinedTable() ? MyTable()->groupId.value_or("") : "";
    if (CanExposeSeasonEnd())
        HomeFlowRenewal::TellNews(fmt::format("race season {} {}", userData.playingSeasonNumber, table),
                                  [this] { return CanExposeSeasonEnd(); });
    if (CanExposeTableEnd())
        HomeFlowRenewal::TellNews("race table " + table, [this] { return CanExposeTableEnd(); });
}

// -- the home's icon

void DevadOvizuController::ReserveIconBubble() {
    BubbleState& bubble = userData.cachedBubbleState;
    bubble = BubbleState::None;
    const SharedRacer me = MyDataInTable();
    if (!me || IsTableEnd() || IsSeasonEnd()) return;

    const size_t racers = MyTable()->itemDatas.size();
    const int shown = CachedRankOnIcon();
    if (me->Score() == MaxScore() - 3 && !userData.hasShownIconBubbleWhenAlmostThere) {
        bubble = BubbleState::AlmostThere;
    } else if (racers >= 2 && shown != 0 && shown < me->Rank() &&
               !userData.hasShownIconBubbleWhenSomeoneBeatsYou) {
        bubble = BubbleState::BeatsYou;
    } else if (racers >= 3 && shown == 1 && me->Rank() == 1 && me->Score() >= 3 &&
               !userData.hasShownIconBubbleWhenYouAreRank1) {
        bubble = BubbleState::LeadContinuously;
    }
}

void DevadOvizuController::SetIconBubbleState(BubbleState state) {
    userData.hasShownIconBubbleWhenSomeoneBeatsYou |= state == BubbleState::BeatsYou;
    userData.hasShownIconBubbleWhenYouAreRank1 |= state == BubbleState::LeadContinuously;
    userData.hasShownIconBubbleWhenAlmostThere |= state == BubbleState::AlmostThere;
    // The home's next flow may ask before a refresh has chosen anew.
    if (userData.cachedBubbleState == state) userData.cachedBubbleState = BubbleState::None;
    userData.Save();
}

void DevadOvizuController::UpdateCachedRank() {
    if (!MyDataInTable()) return;
    userData.cachedRankIcon = MyRank();
    userData.Save();
}

void DevadOvizuController::ReserveAnimIcon(bool isReserve) {
    userData.isAlreadyAnimIcon = !isReserve;
    userData.Save();
}

void DevadOvizuController::UpdateIconProgress() {
    UpdateCachedRank();
    ReserveAnimIcon(false);
}

// -- the race popup and the banners

void DevadOvizuController::OnEnterPopup() {
    userData.hasEverShownPopupAnimInTable = true;
    UpdateCachedTableScores();
}

void DevadOvizuController::UpdateCachedTableScores() {
    for (const SharedRacer& racer : VantrellRaceDataHelper::RacersOf(MyTable())) {
        if (IsLane(racer->LaneNumber())) {
            userData.laneScores[racer->LaneNumber() - 1] = racer->Score();
        } else {
            foundation::Debugger::Warning(
                fmt::format("The racer at place {} has the lane {}, which doesn't exist", racer->Rank(),
                            racer->LaneNumber()));
        }
    }
    SaveAndUpload();
}

int DevadOvizuController::CachedTableScore(int laneNumber) const {
    return IsLane(laneNumber) ? userData.laneScores[laneNumber - 1] : 0;
}

DevadOvizuBannerType DevadOvizuController::GetBannerType() const {
    using enum DevadOvizuBannerType;
    if (!CanPlay()) return None;
    if (CanProcessStart()) return Start;
    if (IsSeasonEnd() || CanProcessTableEnd()) return CanClaim() ? Claim : End;
    return IsJoinedTable() ? Progress : None;
}

std::string DevadOvizuController::GetProgressBannerAnimNameAndSetShown() {
    const int arrived = static_cast<int>(std::ranges::count_if(
        VantrellRaceDataHelper::RacersOf(MyTable()),
        [this](const SharedRacer& racer) { return !IsMyData(racer.get()) && racer->Score() >= MaxScore(); }));
    if (arrived != 1 && arrived != 2) return AnimatorConstant::NumDict.at(0);
    if (userData.hasEverShownSomeoneWinRankInBanner[arrived - 1])
        return AnimatorConstant::NumIdleDict.at(arrived);
    userData.hasEverShownSomeoneWinRankInBanner[arrived - 1] = true;
    userData.Save();
    return AnimatorConstant::NumOnDict.at(arrived);
}

// -- for testers

void DevadOvizuController::CheatScoreUp() {
    foundation::ApplicationScope().Run(OnLevelClear());
    ReserveAnimIcon(false);
}

void DevadOvizuController::CheatFirstAnim() {
    userData.hasEverShownPopupAnimInTable = false;
    std::ranges::fill(userData.laneScores, 0);
    userData.Save();
}

}  // namespace game
