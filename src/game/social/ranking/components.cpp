/*
 * Registers the ranking's component classes with the engine, each under a string equal to its
 * class name. The strings are looked up apart from the classes, so renaming a class here does not
 * rename what refers to it. VantrellRushItem and the table views are absent because they are
 * abstract; only classes derived from them can be created.
 */
#include "game/social/ranking/components.h"

#include "engine/scene/template_library.h"
#include "game/social/ranking/competition/trophy_holder.h"
#include "game/social/ranking/competition/vantrell_rush_root.h"
#include "game/social/ranking/device_timer_holder.h"
#include "game/social/ranking/group_button.h"
#include "game/social/ranking/hover_bubble.h"
#include "game/social/ranking/ui_blocker.h"

namespace game {

void RegisterRankingComponents() {
    engine::RegisterComponent<DeviceTimerHolder>("DeviceTimerHolder");
    engine::RegisterComponent<GroupButton>("GroupButton");
    engine::RegisterComponent<HoverBubble>("HoverBubble");
    engine::RegisterComponent<SubGroupButton>("SubGroupButton");
    engine::RegisterComponent<TrophyHolder>("TrophyHolder");
    engine::RegisterComponent<UIBlocker>("UIBlocker");
    engine::RegisterComponent<VantrellRushHandler>("VantrellRushHandler");
    engine::RegisterComponent<VantrellRushRoot>("VantrellRushRoot");
    engine::RegisterComponent<VantrellRushStateIndicator>("VantrellRushStateIndicator");
}

}  // namespace game
