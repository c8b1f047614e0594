/*
 * Registers the components of the episodes under the names that templates use for them: the list,
 * the page, its popups, the scenery and the stars. RegisterHomeComponents leaves these out, so
 * templates that mix both kinds need both functions to have run.
 */
#include "game/meta/home/episodes/components.h"

#include "engine/scene/scene.h"
#include "game/meta/home/episodes/list/episode_item.h"
#include "game/meta/home/episodes/list/episode_tab.h"
#include "game/meta/home/episodes/page/meta_page.h"
#include "game/meta/home/episodes/page/meta_reward_chest_popup.h"
#include "game/meta/home/episodes/page/meta_reward_object.h"
#include "game/meta/home/episodes/page/meta_task_object.h"
#include "game/meta/home/episodes/popups/contents_tutorial_popup.h"
#include "game/meta/home/episodes/popups/episode_popups.h"
#include "game/meta/home/episodes/popups/episode_tutorial_popups.h"
#include "game/meta/home/episodes/scenery/home_meta_handler.h"
#include "game/meta/home/episodes/scenery/meta_icon.h"
#include "game/meta/home/episodes/scenery/scenery.h"
#include "game/meta/home/episodes/stars/page_overlays.h"
#include "game/meta/home/episodes/stars/star_popups.h"
#include "game/meta/home/episodes/stars/star_status.h"

namespace game {

// There are more classes than headers here, as some headers declare several, so a new class may
// need a line without a new include. The string has to be kept equal to the class's name by hand.
void RegisterEpisodeComponents() {
    engine::RegisterComponent<ContentsTutorialPopup>("ContentsTutorialPopup");
    engine::RegisterComponent<EarnStarPopup>("EarnStarPopup");
    engine::RegisterComponent<EpisodeItem>("EpisodeItem");
    engine::RegisterComponent<EpisodeSceneTutorialPopup>("EpisodeSceneTutorialPopup");
    engine::RegisterComponent<EpisodeTab>("EpisodeTab");
    engine::RegisterComponent<HomeMetaHandler>("HomeMetaHandler");
    // Registered here in spite of its name; the main page's own list has no line for it.
    engine::RegisterComponent<MainPageOverlay>("MainPageOverlay");
    engine::RegisterComponent<MetaComingSoonPopup>("MetaComingSoonPopup");
    engine::RegisterComponent<MetaEpisodeCompletePopup>("MetaEpisodeCompletePopup");
    engine::RegisterComponent<MetaEpisodeObject>("MetaEpisodeObject");
    // A type of its own beside MetaEpisodeObject, and it needs its own line: registering one does
    // not cover the other.
    engine::RegisterComponent<MetaEpisodeObjectInEpisodeItem>("MetaEpisodeObjectInEpisodeItem");
    engine::RegisterComponent<MetaEpisodeUnlockPopup>("MetaEpisodeUnlockPopup");
    engine::RegisterComponent<MetaIcon>("MetaIcon");
    engine::RegisterComponent<MetaIconTutorialPopup>("MetaIconTutorialPopup");
    engine::RegisterComponent<MetaPage>("MetaPage");
    engine::RegisterComponent<MetaPageOverlay>("MetaPageOverlay");
    engine::RegisterComponent<MetaRewardChestPopup>("MetaRewardChestPopup");
    engine::RegisterComponent<MetaRewardObject>("MetaRewardObject");
    engine::RegisterComponent<MetaTaskObject>("MetaTaskObject");
    engine::RegisterComponent<NotEnoughStarPopup>("NotEnoughStarPopup");
    engine::RegisterComponent<StarStatus>("StarStatus");
}

}  // namespace game
