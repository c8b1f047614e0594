/*
 * Chooses the page that the game opens with, behind a cover. Once started, it sets the popup
 * policy, stops if a page is already open, covers the screen, waits a frame and then starts the
 * change to the play page or the main page.
 */
#include "game/meta/home/main_page_caller.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/board/progress/player_info.h"
#include "game/meta/home/main_page.h"
#include "game/play/play_page.h"
#include "game/ui/pages/page_utility.h"
#include "platform/core/platform_context.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"
#include "ui/popup/popup_memory_policy.h"

#include <memory>

namespace game {

// Progress may have come from the cloud before the first page opens.
static bool IsNewPlayer() {
    // Without a platform context nobody counts as new. A first run that already has cleared levels
    // leads to the main page too.
    const platform::PlatformContext* const context = platform::PlatformContext::Instance();
    return context && context->IsFirstRun() && PlayerInfo::HighestClearedLevelIndex() == 0;
}

void MainPageCaller::CoverScreen() {
    transitionObject->SetActive(true);
}

engine::Task<> MainPageCaller::OpenFirstPage() {
    using ui::PopupInstantiatePolicy;
    // Set before the early return, so that it also holds when a page is already open.
    ui::PopupManager::SetMemoryPolicy(
        std::make_shared<PopupInstantiatePolicy>(PopupInstantiatePolicy::Parent::Existing));
    if (ui::PageManager::CurrentPage()) co_return;
    CoverScreen();
    co_await engine::NextFrame();
    if (IsNewPlayer()) {
        PageUtility::StartChange("PlayPage", PlayPageParam{});
    } else {
        PageUtility::StartChange(MainPage::Name);
    }
}

void MainPageCaller::Describe(engine::Fields& fields) {
    fields.Add("transitionObject", transitionObject);
}

}  // namespace game
