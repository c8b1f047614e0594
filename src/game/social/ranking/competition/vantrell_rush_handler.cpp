#include "game/social/ranking/competition/vantrell_rush_handler.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/ranking/ancestors.h"
#include "game/social/ranking/competition/vantrell_rush_table_view.h"
#include "game/ui/widgets/scene/extensions.h"
#include "services/competition/vantrell_helper.h"

namespace game {

using namespace engine;
using foundation::Debugger;

void VantrellRushHandler::Init(const vantrell::IVantrellUser* user) {
    vantrellUser = user;
    RectTransformExtensions::SetHeight(*myRect, user && tableView->IsSeasonEnd() ? 460 : 570);
}

void VantrellRushHandler::SetState(VantrellRushState newState) {
    if (std::exchange(state, newState) == newState) return;
    if (auto* const listener =
            Extensions::GetComponentInParentRecursive<IVantrellRushStateListener>(Object()))
        listener->OnChangeRushState(state);
}

void VantrellRushHandler::Redraw() {
    Debugger::Log("------ VantrellRushHandler :: Redraw");
    StopRoutines();
    tableView->Abandon();
    SetState(vantrellUser ? VantrellRushState::Loading : VantrellRushState::Disconnected);
    if (vantrellUser) StartRoutine(UpdateList(*tableView));
}

Task<> VantrellRushHandler::UpdateList(VantrellRushTableView& view,
                                       std::function<void()> onPostUpdateCallback) {
    Debugger::Log("------ VantrellRushHandler :: UpdateList");
    view.PrepareMyItem();
    const vantrell::SharedLeaderboard leaderboard =
        co_await vantrell::VantrellHelper::Instance().GetLeaderboardData(vantrellUser);
    if (leaderboard) {
        Debugger::Log("------------ VantrellRushHanlder :: State is Connected");
        view.SetActiveObject(true);
        view.SetItemDatas(leaderboard->itemDatas);
    } else {
        Debugger::Log("------------ VantrellRushHanlder :: State is Disconnected");
    }
    SetState(leaderboard ? VantrellRushState::Connected : VantrellRushState::Disconnected);
    view.RefreshAll();
    view.UpdateMyItem();
    if (onPostUpdateCallback) onPostUpdateCallback();
}

void VantrellRushHandler::Abandon() {
    SetState(VantrellRushState::None);
    StopRoutines();
    tableView->Release();
}

void VantrellRushHandler::ScrollToItem(int index) {
    tableView->ScrollToItem(index);
}

void VantrellRushHandler::Describe(Fields& fields) {
    fields.Add("myRect", myRect).Add("tableView", tableView);
}

void VantrellRushStateIndicator::ChangeState(VantrellRushState state) {
    loading->SetActive(state == VantrellRushState::Loading);
    disconnected->SetActive(state == VantrellRushState::Disconnected);
}

void VantrellRushStateIndicator::Describe(Fields& fields) {
    fields.Add("loading", loading).Add("disconnected", disconnected);
}

}  // namespace game
