/*
 * Passes the paths, type, size and look set in a template on to a badge when the component is
 * created. Without a badge it does nothing then, though enabling it still updates all badges.
 */
#include "game/meta/home/widgets/badge_data_assignor.h"

#include "engine/scene/fields.h"
#include "ui/badge/badge.h"

namespace game {

void BadgeDataAssignor::WhenCreated() {
    if (badge)
        badge->SetBadgePath(type, size, isShownCount ? ui::BadgeLook::Count : ui::BadgeLook::Dot, paths);
}

void BadgeDataAssignor::Describe(engine::Fields& fields) {
    fields.Choice("type", type, {{"GreenDot", BadgeTypeImpl::GreenDot}, {"RedDot", BadgeTypeImpl::RedDot}})
        .Choice("size", size, {{"Small", BadgeSizeImpl::Small}, {"Medium", BadgeSizeImpl::Medium}})
        .Add("paths", paths)
        .Add("isShownCount", isShownCount)
        .Add("badge", badge);
}

}  // namespace game
