/*
 * Draws a number badge, and carries a leaf's change up to its parent, which counts anew and
 * redraws its own badge.
 */
#include "game/ui/widgets/badge_views.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "foundation/diagnostics/guard.h"

namespace game {

void NumberBadge::SetNotiCount(int count) {
    numberText->SetText(std::to_string(count));
    badgeRoot->SetActive(count >= 1);
}

void NumberBadge::Describe(engine::Fields& fields) {
    fields.Add("badgeRoot", badgeRoot).Add("numberText", numberText);
}

void LeafBadgeView::SetBadge(bool isOn) {
    SetBadgeView(isOn);
    // The leaf is drawn before its parent is told; without a parent the change ends here.
    if (IParentBadge* const parent = GetParentBadge())
        foundation::Guard("RedrawBadge", [parent] { parent->RedrawBadge(); });
}

void ParentBadgeView::Describe(engine::Fields& fields) {
    fields.Add("badge", badge);
}

}  // namespace game
