#include "game/meta/home/flow/checkable_popup_helper.h"

#include "foundation/diagnostics/singleton.h"
#include "game/meta/events/cake/zedo_zariz_popup_checks.h"
#include "game/meta/events/coin_pot/piggy_bank_popup_checks.h"
#include "game/meta/events/rockets/zazovi_zarer_popup_checks.h"
#include "game/meta/events/treats/vuzez_ariro_popup_checks.h"
#include "game/meta/home/episodes/popups/episode_checks.h"
#include "game/meta/home/flow/home_popup_checks.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/places/premium_pass_checks.h"
#include "game/meta/shop/home/bundle_popup_check.h"
#include "game/social/race/devad_ovizu_popup_checks.h"
#include "game/social/rush/dazezi_deda_checks.h"
#include "game/social/team/team_open_popup_check.h"

#include <algorithm>
#include <optional>
#include <set>

namespace game {

namespace {

// Asks the player to earn something with levels, or to buy what helps him with them. Nothing for one who has
// none left.
template <typename Check>
class Invitation final : public IPopupCheckable {
public:
    bool CanShow() const override { return !LevelInformer::IsClearAllLevel() && check.CanShow(); }
    engine::Task<ui::AnyValue> ShowPopup() override { return check.ShowPopup(); }
    engine::Task<ResultsOfFlow> ProcessAfterClosePopup(ui::AnyValue closeParam) override {
        return check.ProcessAfterClosePopup(std::move(closeParam));
    }

private:
    Check check;
};

// One line for each check, in the order in which the player meets them.
struct PopupCheckLists : foundation::Singleton<PopupCheckLists> {
    PopupCheckLists() {
        ends.push_back(std::make_unique<PremiumPassEndPopupCheck>());
        ends.push_back(std::make_unique<DevadOvizuSeasonEndPopupCheck>());
        ends.push_back(std::make_unique<DazeziDedaRankEndPopupCheck>());
        ends.push_back(std::make_unique<ZazoviZarerEndOpenPopupCheck>());
        ends.push_back(std::make_unique<VuzezAriroEndPopupCheck>());
        ends.push_back(std::make_unique<ZedoZarizEndPopupCheck>());

        opens.push_back(std::make_unique<Invitation<HardLevelBundlePopupCheck>>());
        opens.push_back(std::make_unique<Invitation<SuperHardLevelBundlePopupCheck>>());
        opens.push_back(std::make_unique<DailyGiftPopupCheck>());
        opens.push_back(std::make_unique<DevadOvizuTableEndPopupCheck>());
        opens.push_back(std::make_unique<MetaComingSoonPopupCheck>());
        opens.push_back(std::make_unique<MetaEpisodeUnlockPopupCheck>());
        opens.push_back(std::make_unique<MetaIconTutorialPopupCheck>());
        opens.push_back(std::make_unique<PremiumPassPurchasePopupCheck>());
        opens.push_back(std::make_unique<Invitation<PremiumPassOpenPopupCheck>>());
        opens.push_back(std::make_unique<Invitation<DevadOvizuSeasonStartPopupCheck>>());
        opens.push_back(std::make_unique<DazeziDedaRankStartPopupCheck>());
        opens.push_back(std::make_unique<Invitation<ZazoviZarerStartOpenPopupCheck>>());
        opens.push_back(std::make_unique<Invitation<PiggyBankFullPopupCheck>>());
        opens.push_back(std::make_unique<Invitation<DazeziDedaAlarmPopupCheck>>());
        opens.push_back(std::make_unique<RateUsPopupCheck>());
        opens.push_back(std::make_unique<Invitation<LuckyBundlePopupCheck>>());
        opens.push_back(std::make_unique<Invitation<BeginnerBundlePopupCheck>>());
        opens.push_back(std::make_unique<Invitation<PiggyBankOpenPopupCheck>>());
        opens.push_back(std::make_unique<Invitation<VuzezAriroOpenPopupCheck>>());
        opens.push_back(std::make_unique<Invitation<ZedoZarizOpenPopupCheck>>());
        opens.push_back(std::make_unique<ComingSoonPopupCheck>());
        opens.push_back(std::make_unique<EpisodePageTutorialPopupCheck>());
        opens.push_back(std::make_unique<TeamOpenPopupCheck>());
    }

    CheckablePopupHelper::Checks ends, opens;
    std::set<const IPopupCheckable*> passedOver;
};

}  // namespace

CheckablePopupHelper::Checks& CheckablePopupHelper::PopupCheckList(PopupFlowType flowType) {
    PopupCheckLists& lists = PopupCheckLists::Instance();
    return flowType == PopupFlowType::ContentsEnd ? lists.ends : lists.opens;
}

foundation::LazySequence<IPopupCheckable*> CheckablePopupHelper::GetAllPopupCheckList(
    PopupFlowType flowType) {
    return foundation::LazySequence<IPopupCheckable*>(
        [&checks = PopupCheckList(flowType), next = size_t{0}]() mutable -> std::optional<IPopupCheckable*> {
            auto& passedOver = PopupCheckLists::Instance().passedOver;
            while (next < checks.size()) {
                IPopupCheckable* const check = checks[next++].get();
                passedOver.erase(check);
                if (check->CanShow()) return check;
                passedOver.insert(check);
            }
            return std::nullopt;
        });
}

bool CheckablePopupHelper::IsAnyLate() {
    PopupCheckLists& lists = PopupCheckLists::Instance();
    const auto isLate = [&lists](const auto& check) {
        return lists.passedOver.contains(check.get()) && check->CanShow();
    };
    return std::ranges::any_of(lists.ends, isLate) || std::ranges::any_of(lists.opens, isLate);
}

}  // namespace game
