#include "game/social/leaderboard/leaderboard_handler.h"

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/meta/popups/notices/service_unavailable_notice.h"
#include "game/social/ranking/ancestors.h"
#include "platform/account/ostrane_helper.h"
#include "services/leaderboard/wire/marquel_config.h"

namespace game {

using namespace engine;

void LeaderboardHandlerBase::Activate() {
    Object().SetActive(true);
}

void LeaderboardHandlerBase::Deactivate() {
    Abandon();
    Object().SetActive(false);
}

DoubleBufferingObject<LeaderboardTableView>& LeaderboardHandler::BufferObject() {
    if (!bufferObject) bufferObject.emplace(*firstTable, *secondTable);
    return *bufferObject;
}

void LeaderboardHandler::SetState(LeaderboardState newState) {
    if (std::exchange(state, newState) == newState) return;
    if (auto* const listener = Extensions::GetComponentInParentRecursive<ILeaderboardStateListener>(Object()))
        listener->OnChangeLeaderboardState(state);
}

void LeaderboardHandler::Abandon() {
    SetState(LeaderboardState::None);
    StopRoutines();
}

void LeaderboardHandler::Redraw(Group groupType, SubGroup subGroupType) {
    StopRoutines();
    if (LeaderboardDataHelper::IsWillUpdate(groupType)) {
        SetState(LeaderboardState::Loading);
        BufferObject().SwapBuffer();
        StartRoutine(UpdateList(&FrontBuffer(), groupType, subGroupType));
    } else {
        StartRoutine(
            UpdateList(&BackBuffer(), groupType, subGroupType, [this] { BufferObject().SwapBuffer(); }));
    }
}

// All that follows the fetch happens in one frame, so that the two tables never show through each other.
Task<> LeaderboardHandler::UpdateList(LeaderboardTableView* targetBuffer, Group groupType,
                                      SubGroup subGroupType, std::function<void()> onPostUpdateCallback) {
    targetBuffer->PrepareMyItem();
    std::optional<LeaderboardRows> itemDatas =
        co_await LeaderboardDataHelper::GetLeaderboardData(groupType, subGroupType);
    SetState(itemDatas ? LeaderboardState::Connected : LeaderboardState::Disconnected);
    if (itemDatas) {
        if (itemDatas->size() > MaxCount) itemDatas->resize(MaxCount);
        targetBuffer->SetItemDatas(groupType, std::move(*itemDatas),
                                   LeaderboardDataHelper::MyLeaderboardItemData());
        targetBuffer->SetActiveObject(true);
    }
    targetBuffer->RefreshAll();
    targetBuffer->UpdateMyItem();
    if (onPostUpdateCallback) onPostUpdateCallback();
}

void LeaderboardHandler::Describe(Fields& fields) {
    fields.Add("firstTable", firstTable).Add("secondTable", secondTable);
}

void LeaderboardStateIndicator::ChangeState(LeaderboardState state) {
    loading->SetActive(state == LeaderboardState::Loading);
    disconnected->SetActive(state == LeaderboardState::Disconnected);
    if (state != LeaderboardState::Disconnected) return;
    const std::vector<std::string> needed{services::marquel::MarquelConfig::Url()};
    ServiceUnavailableTextHelper::ApplyNoConnectionText(disconnected, needed);
    // Nobody is to look for an outage in his own connection.
    picture->SetSprite(platform::OstraneHelper::IsServiceUnavailable(needed) ? "sync_cloud"
                                                                             : "notice_offline");
}

void LeaderboardStateIndicator::Describe(Fields& fields) {
    fields.Add("loading", loading).Add("disconnected", disconnected).Add("picture", picture);
}

}  // namespace game
