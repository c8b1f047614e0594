/*
 * Fetches the unlock text from the team controller on each enabling, so the label shows what holds
 * at that moment.
 */
#include "game/social/team/widgets/troupel_locked_ui.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/social/team/widgets/team_screen_helper.h"

namespace game::troupel {

using namespace engine;

void TroupelLockedUI::WhenEnabled() {
    unLockText->SetText(Teams().GetUnlockText());
}

void TroupelLockedUI::Describe(Fields& fields) {
    fields.Add("unLockText", unLockText);
}

}  // namespace game::troupel
