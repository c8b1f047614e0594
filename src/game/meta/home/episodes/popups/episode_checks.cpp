/*
 * Decides which episode popups may appear and what follows each of them. MetaManager holds the
 * conditions, and the checks pass its answers on to the flow. Three checks report back to it once
 * their popup has closed, and their result tells the flow how to go on. The page tutorial instead
 * acts in ShowPopup, by moving to the episode tab after its popup.
 */
#include "game/meta/home/episodes/popups/episode_checks.h"

#include "game/board/progress/player_info.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/episodes/popups/episode_popups.h"
#include "game/meta/home/episodes/popups/episode_tutorial_popups.h"
#include "game/meta/home/home_tab.h"
#include "game/meta/home/main_page_tab_type.h"
#include "ui/tabs/tab_button.h"
#include "ui/tabs/tab_swiper.h"

namespace game {

namespace {

// Callers must be ready for null, when there is no main page swiper to be found.
ui::TabSwiper* MainPageSwiper() {
    return ui::TabSwiper::GetTabSwiper(CustomTabSwiperType::MainPage);
}

}  // namespace

std::string MetaComingSoonPopupCheck::PopupName() const {
    return MetaComingSoonPopup::Name;
}

bool MetaComingSoonPopupCheck::CanShow() const {
    return MetaManager::Instance().CanShowMetaComingSoonPopup();
}

engine::Task<ResultsOfFlow> MetaComingSoonPopupCheck::ProcessAfterClosePopup(ui::AnyValue) {
    // Called only after the popup has closed, so a popup that was never opened leaves the manager
    // untouched.
    MetaManager::Instance().ShowMetaComingSoonPopup();
    co_return ResultsOfFlow::Normal;
}

std::string MetaEpisodeUnlockPopupCheck::PopupName() const {
    return MetaEpisodeUnlockPopup::Name;
}

bool MetaEpisodeUnlockPopupCheck::CanShow() const {
    return MetaManager::Instance().CanShowMetaEpisodeUnlockPopup();
}

engine::Task<ResultsOfFlow> MetaEpisodeUnlockPopupCheck::ProcessAfterClosePopup(ui::AnyValue) {
    // Comes before the home moves on to the next episode. That move is awaited, so the flow gets
    // its result only when the home is done.
    MetaManager::Instance().ShowMetaEpisodeUnlockPopup();
    // Also from another tab, or the home would go on showing the old episode.
    if (HomeTab* const home = HomeTab::Current()) co_await home->SetNextMetaEpisode();
    co_return ResultsOfFlow::Normal;
}

std::string MetaIconTutorialPopupCheck::PopupName() const {
    return MetaIconTutorialPopup::Name;
}

bool MetaIconTutorialPopupCheck::CanShow() const {
    // An index of 0 is not enough; from 1 on, the manager's own condition decides.
    return PlayerInfo::HighestClearedLevelIndex() >= 1 && MetaManager::Instance().CanShowMetaIconTutorial();
}

engine::Task<ResultsOfFlow> MetaIconTutorialPopupCheck::ProcessAfterClosePopup(ui::AnyValue) {
    MetaManager::Instance().ShowMetaIconTutorial();
    // Differs from the Normal of the other checks, because the walk through the popups stops here.
    co_return ResultsOfFlow::GoToPlayPage;
}

std::string EpisodePageTutorialPopupCheck::PopupName() const {
    return EpisodeSceneTutorialPopup::Name;
}

ui::AnyValue EpisodePageTutorialPopupCheck::PopupOpenParam() const {
    const ui::TabInfo* const info =
        MainPageSwiper() ? MainPageSwiper()->GetTabInfo(MainPageTabType::Episode) : nullptr;
    // A handle to the tab's button, for the popup to work with. The value is empty when the
    // swiper, the tab or its button is missing.
    return info && info->button ? ui::AnyValue(engine::Handle(info->button->Object())) : ui::AnyValue();
}

bool EpisodePageTutorialPopupCheck::CanShow() const {
    return MetaManager::Instance().CanShowEpisodePageTutorial();
}

engine::Task<ui::AnyValue> EpisodePageTutorialPopupCheck::ShowPopup() {
    co_await BaseCheckablePopup::ShowPopup();
    // The swiper is looked up after the wait, since one fetched before the popup could be gone by
    // now. Without one, the tab stays as it is.
    if (ui::TabSwiper* const swiper = MainPageSwiper()) co_await swiper->GoToTab(MainPageTabType::Episode);
    co_return ui::AnyValue();
}

}  // namespace game
