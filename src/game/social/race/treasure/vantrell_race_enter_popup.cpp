/*
 * Turns the race data it is opened with into one of three outcomes: a hand-over to the progress
 * popup, an invitation with a start button, or a closing text. A tap on start checks the service,
 * joins under a time limit and then hands over the freshly fetched race, or shows a toast. The
 * connecting flag ties these together: while it is set, taps, quitting and the closing text all
 * have to wait.
 */
#include "game/social/race/treasure/vantrell_race_enter_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/debugger.h"
#include "game/social/race/service/vantrell_race_helper.h"
#include "game/social/race/treasure/vantrell_race_widgets.h"
#include "platform/account/ostrane_helper.h"
#include "services/competition/wire/vantrell_config.h"
#include "ui/lock/screen_wait.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using foundation::Debugger;
using ui::PopupManager;

namespace {

constexpr const char* FirstStartDescription =
    "You found a treasure map! \nBeat {0} levels faster than \nothers to get special treasure!";
constexpr const char* RestartDescription = "Well done! The race is over!\nKeep playing to join another race!";
constexpr const char* CloseRaceDescription = "The Zududera Zode is over!\nSee you at the next event!";
constexpr const char* StartButton = "Start";
constexpr const char* CloseButton = "Continue";

}  // namespace

// The button and the buffering sign are first brought in line with a cleared flag, whatever state
// they were in.
void VantrellRaceEnterPopup::OnWillEnter(const ui::AnyValue& param) {
    ShowConnecting(false);
    SetData(param.Or<SharedRaceData>());
}

void VantrellRaceEnterPopup::SetData(const SharedRaceData& data) {
    if (!data) return Debugger::Assert(false, "VantrellRaceEnterPopup Invalid vantrellRaceData");
    if (data->rankingDocument) {
        // The countdown runs to the last moment for joining, not to the end of the season, so its
        // end turns the invitation into the closing text.
        timer->SetFinishTime(data->rankingDocument->lastTimeToJoin);
        KeepWhileShown(timer->OnTimerFinished().Add([this] { StartRoutine(ShowCloseAsync()); }));
    } else {
        timer->Object().SetActive(false);
    }

    const LeaderBoardState state = VantrellRaceDataHelper::GetLeaderBoardState(data->leaderboardData);
    Debugger::Assert(state != LeaderBoardState::Finished || data->receiveRewardResult,
                     "VantrellRaceEnterPopup Invalid rewardResult");
    // This comes before the question of joining: a player with a running table or a waiting reward
    // must reach it even when nobody can join any more.
    if (state == LeaderBoardState::Progressing || VantrellRaceDataHelper::IsRewardWaiting(*data)) {
        // HandOver may have to wait before it can close the popup, so the body is hidden to keep
        // an unfilled view from showing meanwhile.
        body->SetActive(false);
        StartRoutine(HandOver(data));
    } else if (!VantrellRaceDataHelper::IsJoinAble(data->rankingDocument)) {
        ShowClose();
    } else if (state == LeaderBoardState::Finished) {
        // Reached only when the old table's reward is no longer waiting and the season still takes
        // players.
        ShowOpen(RestartDescription);
    } else {
        ShowOpen(fmt::format(FirstStartDescription, VantrellRaceHelper::MaxScore()));
    }
}

// A popup can't close while it opens.
Task<> VantrellRaceEnterPopup::HandOver(SharedRaceData data) {
    // This is static and holds its own copy of the data, so nothing here depends on the popup's
    // members after the wait.
    co_await PopupManager::WaitWhileChanging();
    PopupManager::Queue("VantrellRaceProgressPopup", data);
    PopupManager::Close();
}

void VantrellRaceEnterPopup::ShowView(std::string description, const char* caption,
                                      std::function<void()> onConfirm) {
    descriptionLabel->SetText(std::move(description));
    confirmButtonLabel->SetText(caption);
    // The same button serves for starting and for closing. Without this, a tap after the switch to
    // the closing text would still start a join as well.
    confirmButton->RemoveAllListeners();
    confirmButton->AddListener(std::move(onConfirm));
}

void VantrellRaceEnterPopup::ShowOpen(std::string description) {
    ShowView(std::move(description), StartButton, [this] { OnClickStartButton(); });
}

void VantrellRaceEnterPopup::ShowClose() {
    ShowView(CloseRaceDescription, CloseButton, [this] { OnClickQuit(); });
}

Task<> VantrellRaceEnterPopup::ShowCloseAsync() {
    // Time may run out during a join. Swapping the text and action waits for its outcome, so a
    // failed join leaves the closing text and not a start button.
    co_await WaitUntil([this] { return Interactable(); });
    ShowClose();
}

void VantrellRaceEnterPopup::ShowConnecting(bool connect) {
    connecting = connect;
    confirmButton->Object().SetActive(!connect);
    buffering->SetActive(connect);
}

void VantrellRaceEnterPopup::OnClickStartButton() {
    using platform::OstraneHelper;
    if (!Interactable()) return;
    const OstraneHelper::Services needed{vantrell::VantrellConfig::Url()};
    // The alert runs in the application's scope and not as a routine of this popup, and no join is
    // attempted.
    if (OstraneHelper::IsServiceUnavailable(needed))
        return foundation::ApplicationScope().Run(OstraneHelper::ShowServiceUnavailableAlert(needed));
    StartRoutine(OnClickStartAsync());
}

// None when he couldn't join.
Task<SharedRaceData> VantrellRaceEnterPopup::Join() {
    using enum vantrell::JoinResultType;
    const auto result = co_await VantrellRaceHelper::JoinAsync();
    // AlreadyJoined is as good as Success here: an earlier attempt may have got through after its
    // wait had ended.
    if (result != Success && result != AlreadyJoined) co_return nullptr;
    // Forced, because a cached table may date from before the join.
    co_return co_await VantrellRaceHelper::GetVantrellRaceDataAsync(RaceFetch::Forced);
}

Task<> VantrellRaceEnterPopup::OnClickStartAsync() {
    ShowConnecting(true);
    // There are two ways to have nothing: the optional is empty when time ran out, and the pointer
    // inside is null when Join was turned down. Join is static, so it can go on without the popup.
    const std::optional<SharedRaceData> data =
        co_await WithTimeout(Join(), ui::longestScreenWait, foundation::ApplicationScope());
    // Must come before either outcome, or the popup would refuse to quit and ShowCloseAsync would
    // go on waiting.
    ShowConnecting(false);
    if (data && *data) co_return co_await HandOver(*data);
    VantrellRaceToastMessageAnimPopup::Show("Can not join the race. Please try again later.");
}

void VantrellRaceEnterPopup::OnClickCurtain() {
    // The curtain is no button, so the click is played by hand, even when the quit is then
    // ignored.
    VantrellRaceHelper::PlayButtonSound();
    OnClickQuit();
}

void VantrellRaceEnterPopup::OnClickQuit() {
    if (Interactable()) PopupManager::Close();
}

void VantrellRaceEnterPopup::Describe(Fields& fields) {
    fields.Add("body", body)
        .Add("timer", timer)
        .Add("descriptionLabel", descriptionLabel)
        .Add("buffering", buffering)
        .Add("confirmButton", confirmButton)
        .Add("confirmButtonLabel", confirmButtonLabel)
        .Operation("OnClickQuit", [this] { OnClickQuit(); });
}

}  // namespace game
