/*
 * Gives the game static access to the one race controller. Nearly every call passes through Ask,
 * which forwards it when the controller exists and returns a default-made value when it does not,
 * so callers need no check of their own. The helper holds no state of the race itself. Initialize
 * has to come first, or reports such as OnLevelFail are dropped without a trace.
 */
#pragma once

#include "game/social/race/rules/devad_ovizu_controller.h"

#include <functional>

namespace game {

// The door to the dog race; DevadOvizuController tells what each operation means. Until Initialize has
// succeeded, every question answers its default and every flow ends at once.
class DevadOvizuHelper {
    using Race = DevadOvizuController;

    // Null until Initialize has built the controller. Ownership stays with the helper's singleton.
    static Race* Manager();

    // Takes a member function of the controller and its arguments. The return type is worked out
    // from the operation, so the default fits each call: false for a bool, 0 for an int, an empty
    // string, list or task.
    template <typename Operation, typename... Args>
    static auto Ask(Operation operation, Args&&... args) {
        using Result = std::invoke_result_t<Operation, Race&, Args...>;
        // Both branches need one type, and Result() must compile. An operation may therefore
        // return nothing or a value that can be made by default, but not a reference.
        return Manager() ? std::invoke(operation, *Manager(), std::forward<Args>(args)...) : Result();
    }

public:
    using BubbleState = Race::BubbleState;

    static void Initialize();

    // -- season and table
    static vantrell::SharedLeaderboard MyTable() { return Ask(&Race::MyTable); }
    static int SeasonNumber() { return Ask(&Race::SeasonNumber); }
    // 0 without a controller, so check it before dividing by it.
    static int MaxScore() { return Ask(&Race::MaxScore); }
    static engine::Moment StartTime() { return Ask(&Race::StartTime); }
    static engine::Moment EndTime() { return Ask(&Race::EndTime); }
    // False can also mean that there is no controller, so it does not prove that a season is
    // running.
    static bool IsSeasonEnd() { return Ask(&Race::IsSeasonEnd); }
    static bool IsJoinedTable() { return Ask(&Race::IsJoinedTable); }
    // The controller takes a pointer. Asking for a reference here means that it always gets a row.
    static bool IsMyData(const vantrell::VantrellItemData& row) { return Ask(&Race::IsMyData, &row); }
    static std::string RankToString(int rank) { return Ask(&Race::RankToString, rank); }
    // 0 without a controller, which is no place in the race.
    static int MyRank() { return Ask(&Race::MyRank); }
    static int MyLastRaceRank() { return Ask(&Race::MyLastRaceRank); }

    // -- what is allowed or due
    static bool CanPlay() { return Ask(&Race::CanPlay); }
    static bool CanJoin() { return Ask(&Race::CanJoin); }
    static bool CanClaim() { return Ask(&Race::CanClaim); }
    static bool CanContentsOpen() { return Ask(&Race::CanContentsOpen); }
    // Forwards to CanProcessStart, as the controller's name for it is shorter. ProcessSeasonStart
    // pairs with ProcessStart in the same way.
    static bool CanProcessSeasonStart() { return Ask(&Race::CanProcessStart); }
    static bool CanProcessSeasonEnd() { return Ask(&Race::CanProcessSeasonEnd); }
    static bool CanProcessTableEnd() { return Ask(&Race::CanProcessTableEnd); }
    // The three CanExpose questions decide whether the popup checks may run their flows: season
    // start, table end and season end, each with the Process flow of the same name.
    static bool CanExposeSeasonStart() { return Ask(&Race::CanExposeSeasonStart); }
    static bool CanExposeTableEnd() { return Ask(&Race::CanExposeTableEnd); }
    static bool CanExposeSeasonEnd() { return Ask(&Race::CanExposeSeasonEnd); }
    static bool CanRegisterLocalPush() { return Ask(&Race::CanRegisterLocalPush); }
    static void RegisterAlarms();

    // -- icon, popup and banners
    static bool CanShowIcon() { return Ask(&Race::CanShowIcon); }
    static bool CanAnimIcon() { return Ask(&Race::CanAnimIcon); }
    static bool CanShowIconAlert() { return Ask(&Race::CanShowIconAlert); }
    static int CachedRankOnIcon() { return Ask(&Race::CachedRankOnIcon); }
    static BubbleState GetIconBubbleState() { return Ask(&Race::GetIconBubbleState); }
    static void SetIconBubbleState(BubbleState state) { Ask(&Race::SetIconBubbleState, state); }
    // Hands out the controller itself under its interface. It is null before Initialize, and the
    // caller must not delete it.
    static ICollectRankForIconAnim* CollectForIconAnim() { return Manager(); }
    static bool CanShowFirstInRacePopupAnim() { return Ask(&Race::CanShowFirstInRacePopupAnim); }
    static int CachedTableScore(int laneNumber) { return Ask(&Race::CachedTableScore, laneNumber); }
    // The banner area asks this in CanShow and again in Setup, so the answer may have changed in
    // between.
    static DevadOvizuBannerType GetBannerType() { return Ask(&Race::GetBannerType); }
    static std::string GetProgressBannerAnimNameAndSetShown() {
        return Ask(&Race::GetProgressBannerAnimNameAndSetShown);
    }

    // -- rewards
    static bool CanGetRewardRank(int rank) { return Ask(&Race::CanGetRewardRank, rank); }
    // An empty list without a controller, the same as for a rank without rewards would look.
    static std::vector<RewardInfo> GetRewardInfos(int rank) { return Ask(&Race::GetRewardInfos, rank); }
    static std::vector<RewardInfo> GetMyRewardInfos() { return Ask(&Race::GetMyRewardInfos); }
    static std::string TopOpenChestName(int rank) { return Ask(&Race::TopOpenChestName, rank); }
    static std::string TopCloseChestName(int rank) { return Ask(&Race::TopCloseChestName, rank); }
    static std::string BottomChestName(int rank) { return Ask(&Race::BottomChestName, rank); }
    // Used for the chest on the claim banner and for the one in the race popup, so a change shows
    // in both.
    static std::string BannerChestName(int rank) { return Ask(&Race::BannerChestName, rank); }

    // -- what the game reports. None waits for the service.
    static void OnLevelClear();
    static void OnLevelFail() { Ask(&Race::OnLevelFail); }
    static void OnEnterMainPage();
    static void OnEnterPopup() { Ask(&Race::OnEnterPopup); }

    // -- flows. Those that open the race popup refresh first.
    static engine::Task<> ProcessSeasonStart() { return Ask(&Race::ProcessStart); }
    static engine::Task<bool> RenewInvitation() { return Ask(&Race::RenewInvitation); }
    static engine::Task<> ProcessSeasonEnd() {
        return Ask(&Race::ProcessSeasonEnd, Race::RefreshServer::Yes);
    }
    static engine::Task<> ProcessTableEnd() { return Ask(&Race::ProcessTableEnd, Race::RefreshServer::Yes); }
    // The claim banner runs this after ShowRewardChestPopup. The chest in the race popup does not
    // call it, but closes that popup with the answer Claim.
    static engine::Task<> ProcessClaim() { return Ask(&Race::ProcessClaim); }
    static engine::Task<> CollectPrize() { return Ask(&Race::CollectPrize); }
    static engine::Task<> ShowRewardChestPopup() { return Ask(&Race::ShowRewardChestPopup); }
    static engine::Task<> OnClickIcon() { return Ask(&Race::OnClickIcon); }
    // Not a plain Ask, because it also tells the controller to refresh from the server first.
    static engine::Task<> ShowMainPopup();
    // The text is taken by value, since the coroutine may outlive the caller's string. Without a
    // controller the result is FailInitialize.
    static engine::Task<vantrell::JoinResultType> Join(std::string where);

    // -- the cloud save
    static std::optional<DevadOvizuUserData> LoadUserDataOnDataSync();
    // Without a controller the data is dropped and nothing reports it.
    static void SaveUserDataOnDataSync(const std::optional<DevadOvizuUserData>& otherData) {
        Ask(&Race::SaveUserDataOnDataSync, otherData);
    }

    // -- for testers
    static void CheatScoreUp() { Ask(&Race::CheatScoreUp); }
    static void CheatFirstAnim() { Ask(&Race::CheatFirstAnim); }
};

}  // namespace game
