/*
 * Unlocks the screen, then starts the edit page, once a scene change completes.
 */
#include "tools/develop/edit_scene_listener.h"

#include "tools/editor/page/edit_page.h"
#include "ui/lock/screen_lock.h"

namespace tools {

void EditSceneListener::OnChangeSceneComplete() {
    ui::ScreenLock::Unlock();
    EditPage::StartPage();
}

}  // namespace tools
