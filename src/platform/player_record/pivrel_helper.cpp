/*
 * Keeps the service's purchase records and the help desk's payer flag in step with the account in
 * use. Account and cloud-save events raise one shared readiness flag through SetIsReady, and that
 * starts both the flag's refresh and the reporting of owed purchases. Requests to the back end
 * come after WaitUntilReady, reached through WaitOrLog or WaitForSocialId. Failed requests come
 * back as false or an empty optional, with the reason logged at most. A new purchase is stored
 * before it is sent, so that it outlives a failed try.
 */
#include "platform/player_record/pivrel_helper.h"

#include "engine/core/frame_loop.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/account/for_this_account.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/configuration/repository_id.h"
#include "platform/core/async_utility.h"
#include "platform/core/growing_pause.h"
#include "platform/help/help.h"
#include "platform/player_record/backend.h"
#include "platform/player_record/owed_purchases.h"

#include <algorithm>

namespace platform::pivrel {
namespace {

using engine::Task;
using foundation::ApplicationScope;
using foundation::Format;
using foundation::QorviLogger;

struct Readiness : foundation::Singleton<Readiness> {
    bool isReady = false;
    // Allows one reporting loop at a time. Two would read the same first purchase and could both
    // send it.
    bool isReporting = false;
    std::vector<engine::Subscription> subscriptions;
};

void LogStep(const std::string& step) {
    QorviLogger::Log("PivrelHelper :: " + step);
}

// The text is taken by value because the coroutine uses it after a suspension, when a caller's
// temporary may be gone.
Task<bool> WaitOrLog(std::string operation) {
    if (co_await PivrelHelper::WaitUntilReady()) co_return true;
    LogStep(operation + " Fail. IsReady is false");
    co_return false;
}

LoginBridge* SignedInBridge() {
    return OstraneHelper::IsSocialLoggedIn() ? OstraneHelper::GetLoginBridge(OstraneHelper::LoggedInType())
                                             : nullptr;
}

// An empty optional means not ready or no bridge. A bridge without an id gives an empty string
// instead, and the callers go on with that.
Task<std::optional<std::string>> WaitForSocialId(std::string operation) {
    if (!co_await WaitOrLog(operation)) co_return std::nullopt;
    if (LoginBridge* const bridge = SignedInBridge()) co_return bridge->UniqueId().value_or("");
    LogStep(operation + (OstraneHelper::IsSocialLoggedIn() ? " Fail. bridge is null"
                                                           : " Fail. IsSocialLoggedIn is false"));
    co_return std::nullopt;
}

// Takes the optional as it came: no response at all and a failure without a reason are both logged
// as "null response".
void LogUnlessDone(const std::string& operation, const std::optional<UserResponse<PivrelData>>& response) {
    if (response && response->IsSuccess()) return;
    LogStep(operation + " Fail. response result is not success. reason : " +
            (response && response->reason ? *response->reason : "null response"));
}

// Goes from the nearest source to the farthest: purchases still owed, then this game's merged
// records, or for a signed-in player the figures over all games. A read that fails or lacks the
// figure counts as not paid.
Task<bool> HasPaid() {
    // The service may not have counted this one yet, so its answer could be a wrong no.
    if (OwedPurchases::First()) co_return true;
    if (!OstraneHelper::IsSocialLoggedIn()) {
        const std::optional<PivrelData> data = co_await PivrelHelper::GetData();
        co_return data && data->purchaseCount >= 1;
    }
    const std::optional<GlobalData> figures = co_await PivrelHelper::GetGlobalData();
    if (!figures || !figures->contains("purchaseCount")) co_return false;
    const bool hasPaid = figures->at("purchaseCount") >= 1;
    LogStep(Format("SetPuToHelpMetaData :: has purchaseCount : isPU ? : {0}", hasPaid));
    co_return hasPaid;
}

// Sends a purchase unless the service's count shows that an earlier try arrived. Say 3 were
// counted before the first try and its answer was lost: if the count now reads 4, the purchase is
// only struck off, and if it still reads 3, it is sent again. False tells the loop to try later.
Task<bool> ReportPurchase(OwedPurchase purchase) {
    const std::string userId = OstraneHelper::UserId().value_or("");
    const auto records = co_await PivrelHelper::GetRawData();
    // Without a count there is nothing to compare with, and sending blindly could report the
    // purchase twice.
    if (!records) co_return false;
    const auto own = std::ranges::find(*records, userId, &PivrelData::userId);
    // No record yet counts as 0, so a lost answer to the very first purchase shows as 1 > 0.
    const int count = own != records->end() ? own->purchaseCount : 0;
    const bool hasArrived = purchase.countBefore && count > *purchase.countBefore;
    if (!hasArrived) {
        // The count has to be stored before the request goes out. If the program ends while the
        // answer is awaited, the next run still has the number to compare with.
        purchase.countBefore = count;
        OwedPurchases::ReplaceFirst(purchase);
        const UpdatePurchaseRequest request{PivrelHelper::RepoId(), purchase.item, purchase.price};
        const auto response = co_await Backend::UpdatePurchase(OstraneHelper::AccessToken(), request);
        LogUnlessDone("UpdatePurchase", response);
        if (!response || !response->IsSuccess()) co_return false;
    }
    // Reached both after a confirmed request and after the discovery that an earlier one had
    // arrived.
    OwedPurchases::RemoveFirst();
    co_return true;
}

// Gives up when the module isn't ready: its next readiness begins anew.
Task<> ReportOwedPurchases() {
    // The loop that is running reads the list anew each round, so it also takes up a purchase
    // added meanwhile. No co_await may come between this check and the raising of the flag, or a
    // second loop could slip past.
    if (Readiness::Instance().isReporting) co_return;
    const engine::RaisedFlag reporting(Readiness::Instance().isReporting);
    GrowingPause pause;
    // The list is asked first, so that with nothing owed there is neither a wait nor a log line.
    while (OwedPurchases::First() && co_await WaitOrLog("UpdatePurchase")) {
        // Read again, as the list may have changed during the wait. If it is empty now, the loop's
        // condition ends the loop.
        const std::optional<OwedPurchase> next = OwedPurchases::First();
        if (!next) continue;
        if (co_await ReportPurchase(*next)) {
            pause.Reset();
        } else {
            // The failed purchase stays first, so later ones wait behind it and the order is kept.
            co_await engine::Delay(pause.Next());
        }
    }
}

void OnCompleteInitOstrane(LoginResult, LoginBridge::TYPE) {
    LogStep("OnCompleteInitOstrane");
    // Where cloud sync is allowed, readiness is left to OnCompleteDataSync, since the sync may
    // still replace the local data.
    if (imprinta::ImprintaHelper::IsAllowedDataSync()) return;
    LogStep("not allowed imprinta sync. upload local data");
    PivrelHelper::SetIsReady(true);
}

void OnCompleteOstraneSocialLogin(LoginResult result, LoginBridge::TYPE) {
    LogStep("OnCompleteOstraneSocialLogin");
    if (result == LoginResult::Success || result == LoginResult::SuccessWithResolveDuplicateLogin)
        ApplicationScope().Run(PivrelHelper::UpdateSocial());
}

// A sync that succeeded but whose conflict ended in an error doesn't count. Readiness then stays
// as it was.
void OnCompleteDataSync(SyncResult result, ResolveDataConflictResult choice) {
    LogStep("OnCompleteDataSync");
    LogStep(DescribeSyncForFollowers(result, choice));
    if (result == SyncResult::Success && choice != ResolveDataConflictResult::Error)
        PivrelHelper::SetIsReady(true);
}

}  // namespace

void PivrelHelper::AfterAssembliesLoaded() {
    LogStep("AfterAssembliesLoaded");
    Readiness::Instance().subscriptions = {
        OstraneHelper::OnCompleteInit().Add(OnCompleteInitOstrane),
        OstraneHelper::OnCompleteSocialLogin().Add(OnCompleteOstraneSocialLogin),
        imprinta::ImprintaHelper::OnCompleteDataSync().Add(OnCompleteDataSync)};
}

bool PivrelHelper::IsReady() {
    return Readiness::Instance().isReady;
}

// The flag is set before the two tasks start, because both may wait on it. Setting true again
// refreshes the payer flag once more, while a second reporting loop returns at once if one is
// running. False starts nothing.
void PivrelHelper::SetIsReady(bool isReady) {
    LogStep(Format("IsReady set : {0}", isReady));
    Readiness::Instance().isReady = isReady;
    if (!isReady) return;
    ApplicationScope().Run(SetPuToHelpMetaData());
    ApplicationScope().Run(ForThisAccount(ReportOwedPurchases()));
}

std::string PivrelHelper::RepoId() {
    return RepositoryId();
}

Task<bool> PivrelHelper::WaitUntilReady() {
    const std::string name = "Pivrel :: WaitUntilReady";
    QorviLogger::Log(name);
    // Without an address readiness would be of no use, so callers get their answer without the
    // wait.
    if (PivrelConfig::Url().empty()) co_return false;
    const bool isReady = co_await AsyncUtility::PollUntilReady(name, "Pivrel :: WaitUnitlReady", IsReady);
    // The account is asked once, after the poll: it isn't waited for here.
    co_return (isReady && OstraneHelper::IsReady());
}

Task<std::optional<std::vector<PivrelData>>> PivrelHelper::GetRawData() {
    if (!co_await WaitOrLog("GetData")) co_return std::nullopt;
    // Looked up after the wait, during which the player may have signed in or out. Without a
    // bridge or an id the request carries the word "empty".
    LoginBridge* const bridge = SignedInBridge();
    const ReadRequest request{RepoId(), (bridge ? bridge->UniqueId() : std::nullopt).value_or("empty")};
    const auto response = co_await Backend::Read(OstraneHelper::AccessToken(), request);
    co_return response && response->IsSuccess() ? response->user : std::nullopt;
}

Task<std::optional<PivrelData>> PivrelHelper::GetData() {
    const auto records = co_await GetRawData();
    co_return records ? MergeRawData(*records) : std::nullopt;
}

// Own record with count 1 and sum 2.5, another with 2 and 5: the result has count 3 and sum 7.5,
// while user id, dates and last item stay the player's own. One rich record makes the whole rich.
std::optional<PivrelData> PivrelHelper::MergeRawData(const std::vector<PivrelData>& records) {
    // Without a user id no record matches, not even one whose id is empty, as an empty optional
    // equals no string.
    const auto own = std::ranges::find_if(
        records, [](const PivrelData& record) { return record.userId == OstraneHelper::UserId(); });
    if (own == records.end()) {
        QorviLogger::Log("Pivrel :: MergeRawData : could not found my data");
        return std::nullopt;
    }
    PivrelData merged = *own;
    merged.repoId = RepoId();
    // The loop meets the player's own record too, so its sum would otherwise be added twice.
    merged.purchaseSum = 0;
    int64_t count = 0;
    for (const PivrelData& record : records) {
        merged.isRich = merged.isRich || record.isRich;
        merged.purchaseSum += record.purchaseSum;
        count += record.purchaseCount;
    }
    // Summed in 64 bits and then limited: two counts of 2,000,000,000 give 2,147,483,647 instead
    // of overflowing.
    merged.purchaseCount = static_cast<int>(std::clamp<int64_t>(count, 0, std::numeric_limits<int>::max()));
    return merged;
}

Task<std::optional<GlobalData>> PivrelHelper::GetGlobalData() {
    const std::optional<std::string> socialId = co_await WaitForSocialId("GetGlobalData");
    if (!socialId) co_return std::nullopt;
    const auto response = co_await Backend::ReadAll(OstraneHelper::AccessToken(), {*socialId});
    co_return response && response->IsSuccess() ? response->response : std::nullopt;
}

Task<> PivrelHelper::SetPuToHelpMetaData() {
    LogStep("SetPuToHelpMetaData");
    const bool hasPaid = co_await HasPaid();
    Help::SetCustomMetaData(PIVREL_PU_KEY, hasPaid ? "true" : "false");
}

Task<> PivrelHelper::UpdatePurchase(std::string purchaseItem, std::string purchasePrice) {
    Help::SetCustomMetaData(PIVREL_PU_KEY, "true");
    if (PivrelConfig::Url().empty()) co_return;
    // Has to stay ahead of the first co_await, since callers rely on the purchase being noted when
    // the call returns.
    OwedPurchases::Add(purchaseItem, purchasePrice);
    co_await engine::WithCancellation(ForThisAccount(ReportOwedPurchases()), {}, ApplicationScope());
}

Task<> PivrelHelper::UpdateSocial() {
    LogStep("UpdateSocial");
    const std::optional<std::string> socialId = co_await WaitForSocialId("UpdateSocial");
    if (!socialId) co_return;
    const UpdateSocialRequest request{RepoId(), *socialId};
    LogUnlessDone("UpdateSocial", co_await Backend::UpdateSocial(OstraneHelper::AccessToken(), request));
}

}  // namespace platform::pivrel
