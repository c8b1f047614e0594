/*
 * Keeps the offers of a play in one shared record and turns the player's answer into moves, bonus
 * pieces, a payment and log entries. OnEnterContinuePopup picks the row for the current step and
 * opens the log zones; OnLeaveContinuePopup moves the counters on. ContinueGame comes last and
 * still reads the row of the offer that has just closed. The step is therefore held twice: one
 * copy counts on, the other stays with the offer.
 */
#include "game/play/continues/continue_helper.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_play_game_controller.h"
#include "game/board/storage/prefs_helper.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/shop/video/continue_video_guide.h"
#include "game/meta/shop/video/reward_video_ads.h"
#include "platform/utilities/prefs_util.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

constexpr const char* totalContinueCountKey = "TotalContinueCount";
constexpr const char* noOfferMessage = "Error : currentContinueInfo == null";

struct ContinueOffers : foundation::Singleton<ContinueOffers> {
    using enum BoosterIndex;

    // OnEnterContinuePopup uses the row it finds here without a check, so retryCount must run from
    // 1 without gaps, with the highest in the last row, where back() reads it.
    const std::array<ContinueInfo, 5> continueInfos{{
        {1, {}, 900},
        {2, {START_WITH_LINE_PIECE}, 1900},
        {3, {DOUBLE_FLYER, START_WITH_BOMB_PIECE}, 2900},
        {4, {DOUBLE_FLYER, START_WITH_LINE_PIECE, START_WITH_RAINBOW_PIECE}, 3900},
        {5, {DOUBLE_FLYER, START_WITH_LINE_PIECE, START_WITH_BOMB_PIECE, START_WITH_RAINBOW_PIECE}, 4900},
    }};
    // Points into continueInfos and owns nothing. OnStartGame leaves it alone, so it is null only
    // until the very first offer.
    const ContinueInfo* currentContinueInfo = nullptr;
    int continueStep = 1;
    int currentContinueStep = 0;  // as the last offer found it
    int watchAdCount = 0;
    bool isOnShowAdButton = false;
};

const ContinueInfo& RequiredContinueInfo() {
    if (const ContinueInfo* const info = ContinueHelper::CurrentContinueInfo()) return *info;
    throw std::logic_error(noOfferMessage);
}

void LogOffer(const std::string& zone) {
    LogHelper::CreateChanceLoggerIfNotExist(zone, LogHelper::How::EVENT_EXPOSURE);
}

}  // namespace

// -- the course of a play

void ContinueHelper::OnStartGame(int levelIndex) {
    // An offer whose play was left never got its answer.
    LogHelper::RemoveChanceProcessIfExist(GetCoinWhere());
    ContinueVideoGuide::OnLevelStartWithoutContinue(levelIndex + 1);
    ContinueOffers::Instance().continueStep = 1;
    ContinueOffers::Instance().watchAdCount = 0;
}

void ContinueHelper::OnEnterContinuePopup() {
    ContinueVideoGuide::OnEnterContinuePopup();
    ContinueOffers& offers = ContinueOffers::Instance();
    // Past the end of the table the last row is repeated: step 7 gives min(7, 5) = 5, so the price
    // stays at 4900.
    const int row = std::min(offers.continueStep, offers.continueInfos.back().retryCount);
    offers.currentContinueInfo = &*std::ranges::find(offers.continueInfos, row, &ContinueInfo::retryCount);
    // Must be set before the zone is logged, for GetCoinWhere builds the name from it.
    // OnLeaveContinuePopup doesn't touch this copy, so ContinueGame closes the same zone that was
    // opened here.
    offers.currentContinueStep = offers.continueStep;
    LogOffer(GetCoinWhere());
    // Kept because the answer may change while the popup is open, and OnLeaveContinuePopup ends
    // the ad's zone only if it was opened here.
    offers.isOnShowAdButton = CanShowAdButton();
    if (offers.isOnShowAdButton) LogOffer(GetAdWhere());
}

engine::Task<bool> ContinueHelper::ShowAd() {
    const bool isWatched = co_await RewardVideoAds::ShowVideoAd(GetAdWhere());
    if (!isWatched) co_return false;
    ContinueVideoGuide::OnShowVideo();
    ++ContinueOffers::Instance().watchAdCount;
    co_return true;
}

void ContinueHelper::SetAllAdChanceInfoAtContinueAdRewardPopup(bool isOffered) {
    // Starts at 2 because the first video's zone is opened by OnEnterContinuePopup.
    for (int video = 2; video <= VideoCount; ++video) {
        if (isOffered)
            LogOffer(GetAdWhere(video));
        else
            LogHelper::RemoveChanceProcessIfExist(GetAdWhere(video));
    }
}

// The coins' zone stays open: only ContinueGame knows its result.
void ContinueHelper::OnLeaveContinuePopup() {
    SetTotalContinueCount(TotalContinueCount() + 1);
    ++ContinueOffers::Instance().continueStep;
    if (ContinueOffers::Instance().isOnShowAdButton) LogHelper::RemoveChanceProcessIfExist(GetAdWhere());
}

bool ContinueHelper::ContinueGame(ContinueResult result) {
    const std::string coinZone = GetCoinWhere();
    const bool goesOn = foundation::Guard("ContinueHelper.ContinueGame", [result] { return Apply(result); });
    // After a payment PayWithCoins has ended the zone as a success; this clears what the other
    // answers leave open.
    LogHelper::RemoveChanceProcessIfExist(coinZone);
    return goesOn;
}

bool ContinueHelper::Apply(ContinueResult result) {
    using enum ContinueResult;
    if (result < NotUse || result > UseWithIap)
        throw std::invalid_argument(fmt::format("{} is no ContinueResult", static_cast<int>(result)));
    board::PlayGameController* const running = PlayerInfo::TryToGetGameController();
    if (!running) {
        foundation::Debugger::Assert(result == NotUse, "Error : Game is NOT playing");
        return false;
    }
    CustomPlayGameController& play = CustomPlayGameController::From(*running);
    const std::string stageName = LogHelper::GetStageName(play.LevelIndex(), play);
    // Logged only once the moves have grown beyond 5, with 0 for a refusal and 1 for going on.
    // Videos earn moves by a rule of their own, so that answer is left out.
    if (CurrentAddMove() != DefaultAddMove && result != UseWithAd) {
        LogHelper::SendCustomLog(
            "Continue_extra", {result == NotUse ? 0 : 1, stageName, TotalContinueCount(), CurrentAddMove()});
    }
    if (result == NotUse) return false;

    // Fetched before the payment, because it throws when there is no offer, and no coins must be
    // gone by then.
    const ContinueInfo& offer = RequiredContinueInfo();
    // Worked out before watchAdCount goes back to 0 below, or videos would earn nothing: two
    // watched give 2 + 1 = 3 moves.
    const int moves = result == UseWithAd ? CurrentAddMoveByWatchingAds() : CurrentAddMove();
    // UseWithIap passes by both branches: no coins are taken here, yet it brings the same moves
    // and pieces as coins do.
    if (result == UseWithCoin) PayWithCoins();
    if (result == UseWithAd) {
        ContinueOffers& offers = ContinueOffers::Instance();
        LogHelper::SendCustomLog("Continue_ad", {offers.watchAdCount, stageName});
        LogHelper::SendContinueLog(moves, offers.currentContinueStep, Earned::ByAd);
        offers.watchAdCount = 0;
    }
    for (const BoosterIndex piece : offer.boosterIndices)
        play.AddStartBooster(piece);
    play.ContinueGame(moves);
    return true;
}

void ContinueHelper::PayWithCoins() {
    const int cost = CurrentContinueCost();
    // The wallet would take what there is.
    if (Wallet::GetItemCount(ItemId::Coin) < cost)
        throw std::runtime_error(fmt::format("the player has less than {} coins", cost));
    Wallet::Use(ItemId::Coin, cost);
    Wallet::Save();
    const std::string zone = GetCoinWhere();
    LogHelper::SendInventoryLog(ItemId::Coin, cost, zone, TillwardStatus::USE);
    LogHelper::ChanceClassification(zone, LogHelper::Classification::USECOIN, "continue");
    LogHelper::EndChanceProcessIfExist(zone, "success");
    LogHelper::SendEventLog("continue_clicked_all");
    LogHelper::SendContinueLog(CurrentAddMove(), ContinueOffers::Instance().currentContinueStep,
                               Earned::WithoutAd);
}

// -- counters

int ContinueHelper::TotalContinueCount() {
    return platform::PrefsUtil::GetCount(totalContinueCountKey);
}

void ContinueHelper::SetTotalContinueCount(int count) {
    PrefsHelper::SetInt(totalContinueCountKey, count);
}

int ContinueHelper::ContinueStep() {
    return ContinueOffers::Instance().continueStep;
}

int ContinueHelper::WatchAdCount() {
    return ContinueOffers::Instance().watchAdCount;
}

// -- the offer

const ContinueInfo* ContinueHelper::CurrentContinueInfo() {
    return ContinueOffers::Instance().currentContinueInfo;
}

int ContinueHelper::CurrentContinueCost() {
    return RequiredContinueInfo().cost;
}

std::vector<RewardInfo> ContinueHelper::CurrentRewardInfo() {
    // The placeholder counts as an entry, so the first row gives a list of 1 and the fifth a list
    // of 5. ContinuePopupRewardDrawerHolder picks its layout by that size.
    std::vector<RewardInfo> rewards{ContinueDummyRewardInfo()};
    for (const BoosterIndex piece : RequiredContinueInfo().boosterIndices) {
        const BoosterType type = BoosterData::ConvertBoosterIndexToType(piece);
        rewards.emplace_back(RewardType::COUNT, BoosterData::GetBoosterItemId(type), 1);
    }
    return rewards;
}

// Each threshold reached adds 5 more than the one before: a total of 4 gives 0, 5 gives 5, 9 gives
// 5 + 10 = 15, and 17 gives 50. The early break needs the thresholds in ascending order.
int ContinueHelper::DeltaAddMove() {
    int growth = 0, increment = 0;
    for (const int threshold : LevelRetryCountClassificationList) {
        if (TotalContinueCount() < threshold) break;
        increment += 5;
        growth += increment;
    }
    return growth;
}

bool ContinueHelper::CanShowAdButton() {
    return ContinueVideoGuide::CanShowVideo() == ContinueVideoStatus::CanShow;
}

// One video gives 2, two give 3, three give 5. A higher count is cut to VideoCount, which keeps
// the end iterator inside the array.
int ContinueHelper::MovesOfVideos(int count) {
    const auto first = AddMoveOnWatchAdsList.begin();
    return std::accumulate(first, first + std::min(count, VideoCount), 0);
}

std::string ContinueHelper::GetCoinWhere() {
    return fmt::format("continue_{}_coin", ContinueOffers::Instance().currentContinueStep);
}

std::string ContinueHelper::GetAdWhere() {
    return ContinueVideoGuide::ChanceInfoZone();
}

std::string ContinueHelper::GetAdWhere(int videoNumber) {
    return fmt::format("continue_{}_{}", ContinueVideoGuide::ContinuePopupEnterCountOnThisPlay(),
                       videoNumber);
}

}  // namespace game
