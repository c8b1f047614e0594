#include "game/social/team/troupel_manager.h"

#include "game/board/storage/prefs_helper.h"
#include "game/social/timers/timer_datasource.h"

namespace game {

bool TroupelManager::HasShownTeamTutorial() {
    return PrefsHelper::GetBool(ShowTeamTutorialKey);
}

void TroupelManager::SetHasShownTeamTutorial(bool hasShown) {
    PrefsHelper::SetBool(ShowTeamTutorialKey, hasShown);
}

bool TroupelManager::HasShownFirstTeamTutorialKey() {
    return PrefsHelper::GetBool(ShowFirstTeamTutorialKey);
}

void TroupelManager::SetHasShownFirstTeamTutorialKey(bool hasShown) {
    PrefsHelper::SetBool(ShowFirstTeamTutorialKey, hasShown);
}

bool TroupelManager::HasChangeName() {
    return PrefsHelper::GetBool(ChangeNameKey);
}

void TroupelManager::SetHasChangeName(bool hasChanged) {
    PrefsHelper::SetBool(ChangeNameKey, hasChanged);
}

engine::Moment TroupelManager::RequestHeartTime() {
    return platform::TimerManager::Instance().GetEndTime(TimerTypeImpl::TeamRequestHeartCooltime.type);
}

void TroupelManager::SetRequestHeartTime(engine::Moment endUtc) {
    platform::TimerManager::Instance().AddTimer(TimerTypeImpl::TeamRequestHeartCooltime.type, endUtc);
}

}  // namespace game
