/*
 * Registers the race's components with the engine, each under a string that equals its class name.
 * The first group belongs to the dog race, with its icon, popups and strip banners, and the second
 * to the treasure race.
 */
#include "game/social/race/components.h"

#include "engine/scene/template_library.h"
#include "game/social/race/banners/devad_ovizu_popup_banners.h"
#include "game/social/race/screens/devad_ovizu_icon.h"
#include "game/social/race/screens/devad_ovizu_popup.h"
#include "game/social/race/screens/devad_ovizu_start_popup.h"
#include "game/social/race/treasure/vantrell_race_enter_popup.h"
#include "game/social/race/treasure/vantrell_race_popup_banner.h"
#include "game/social/race/treasure/vantrell_race_progress_popup.h"
#include "game/social/race/treasure/vantrell_race_reward_popup.h"
#include "game/social/race/treasure/vantrell_race_scene_banner.h"
#include "game/social/race/treasure/vantrell_race_widgets.h"

namespace game {

// The name is a plain string beside the type, so renaming a class leaves it as it was. Whoever
// changes one must decide about the other, and a new component of either race needs its own line
// here.
void RegisterRaceComponents() {
    using engine::RegisterComponent;
    RegisterComponent<DevadOvizuIcon>("DevadOvizuIcon");
    RegisterComponent<DevadOvizuStartPopup>("DevadOvizuStartPopup");
    RegisterComponent<DevadOvizuEndPopup>("DevadOvizuEndPopup");
    RegisterComponent<DevadOvizuInfoPopup>("DevadOvizuInfoPopup");
    RegisterComponent<DevadOvizuPopup>("DevadOvizuPopup");
    // The parts of the race popup are components of their own, so registering the popup does not
    // cover them.
    RegisterComponent<DevadOvizuPopupRaceLine>("DevadOvizuPopupRaceLine");
    RegisterComponent<DevadOvizuPopupRacer>("DevadOvizuPopupRacer");
    RegisterComponent<DevadOvizuPopupPlayer>("DevadOvizuPopupPlayer");
    RegisterComponent<DevadOvizuPopupRankButton>("DevadOvizuPopupRankButton");
    RegisterComponent<DevadOvizuPopupRewardChest>("DevadOvizuPopupRewardChest");
    RegisterComponent<PopupDevadOvizuBannerArea>("PopupDevadOvizuBannerArea");
    RegisterComponent<DevadOvizuPopupBannerStart>("DevadOvizuPopupBannerStart");
    RegisterComponent<DevadOvizuPopupBannerProgress>("DevadOvizuPopupBannerProgress");
    // A row of the standings rather than a banner: it has no banner type, and the progress banner
    // fills it.
    RegisterComponent<DevadOvizuPopupBannerProgressUser>("DevadOvizuPopupBannerProgressUser");
    RegisterComponent<DevadOvizuPopupBannerClaim>("DevadOvizuPopupBannerClaim");
    // Needed although the class does next to nothing, because the area looks for a view of type
    // End among its components.
    RegisterComponent<DevadOvizuPopupBannerEnd>("DevadOvizuPopupBannerEnd");

    RegisterComponent<VantrellRaceTimer>("VantrellRaceTimer");
    RegisterComponent<VantrellRaceRotate>("VantrellRaceRotate");
    RegisterComponent<VantrellRaceSceneBanner>("VantrellRaceSceneBanner");
    RegisterComponent<VantrellRacePopupBanner>("VantrellRacePopupBanner");
    RegisterComponent<VantrellRacePopupBannerInfo>("VantrellRacePopupBannerInfo");
    RegisterComponent<VantrellRacePopupBannerProgress>("VantrellRacePopupBannerProgress");
    RegisterComponent<VantrellRacePopupBannerUser>("VantrellRacePopupBannerUser");
    RegisterComponent<VantrellRaceEnterPopup>("VantrellRaceEnterPopup");
    RegisterComponent<VantrellRaceProgressPopup>("VantrellRaceProgressPopup");
    // These four parts mirror those of the dog race's popup but are separate classes, and the
    // longer prefix keeps their names from clashing.
    RegisterComponent<VantrellRaceProgressPopupPlayer>("VantrellRaceProgressPopupPlayer");
    RegisterComponent<VantrellRaceProgressPopupRacer>("VantrellRaceProgressPopupRacer");
    RegisterComponent<VantrellRaceProgressPopupRaceLine>("VantrellRaceProgressPopupRaceLine");
    RegisterComponent<VantrellRaceProgressPopupRankButton>("VantrellRaceProgressPopupRankButton");
    RegisterComponent<VantrellRaceRewardItem>("VantrellRaceRewardItem");
    RegisterComponent<VantrellRaceRewardPopup>("VantrellRaceRewardPopup");
}

}  // namespace game
