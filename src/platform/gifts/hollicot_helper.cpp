/*
 * Runs the delivery of gifts: load, ask the player, claim, give. RunDefaultFlow leads through
 * these steps, and the notes of ClaimedGifts carry a gift over the gap between the service's
 * consent and the wallet. LoadItems has to come before GiveClaimedGifts, as it drops the notes of
 * gifts claimed by another session. ReceiveItem and ReceiveMultipleItems write no note, so there
 * the caller alone knows of the claim.
 */
#include "platform/gifts/hollicot_helper.h"

#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/core/tasks/waits.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/account/for_this_account.h"
#include "platform/configuration/repository_id.h"
#include "platform/core/input_locks.h"
#include "platform/core/module_guard.h"
#include "platform/core/platform.h"
#include "platform/device/awaited_alert.h"
#include "platform/gifts/backend.h"
#include "platform/gifts/claimed_gifts.h"

#include <fmt/format.h>

namespace platform::hollicot {
namespace {

using engine::Task;
using foundation::Assertion;
using FlowResult = DefaultReceiveItemsResult;

// A lock that somebody else holds is left to him.
struct [[nodiscard]] LockIfFree {
    LockIfFree() {
        if (isOurs) InputLocks::Current().Lock();
    }
    LockIfFree(const LockIfFree&) = delete;
    ~LockIfFree() {
        if (isOurs) InputLocks::Current().Unlock();
    }

    // Initialised before the constructor's body, so it sees the lock as others left it. The
    // destructor goes by this same value and not by the state at the end.
    const bool isOurs = !InputLocks::Current().IsLock();
};

struct DefaultFlow : foundation::Singleton<DefaultFlow> {
    bool isRunning = false;
};

// Treats each noted gift that is not in waiting as claimed, so an empty list means all of them.
// The batch is made first and lives to the end, so that the change of the note and that of the
// wallet fall within it together.
void GiveClaimedGifts(const HollicotHelper::Items& waiting, IGiftWallet& wallet) {
    const engine::Preferences::Batch oneWrite;
    const HollicotHelper::Items gifts = ClaimedGifts::Take(waiting);
    // Each gift has its own guard, so that one that fails doesn't keep the next from the wallet.
    for (const ItemInfo& gift : gifts)
        ModuleGuard("ItemInfo.Gain", [&] { gift.Gain(wallet); });
    if (!gifts.empty()) wallet.Save();
}

std::vector<std::string> IdsOf(const HollicotHelper::Items& items) {
    std::vector<std::string> ids;
    for (const ItemInfo& item : items)
        ids.push_back(item._id);
    return ids;
}

// Refused needs the service's own word "failure". A missing reply, another result or an account
// that isn't ready gives Unknown.
Task<HollicotHelper::Claim> AskFor(std::vector<std::string> itemIds) {
    using enum HollicotHelper::Claim;
    if (!OstraneHelper::IsReady()) co_return Unknown;
    const auto response = co_await Backend::ReceiveMultipleItems(OstraneHelper::AccessToken(), {itemIds});
    if (response && response->IsSuccess()) co_return Accepted;
    co_return response && response->result == "failure" ? Refused : Unknown;
}

Task<FlowResult> RunDefaultFlow(std::shared_ptr<IGiftWallet> wallet) {
    // A second flow would note the same gifts, and find them claimed.
    co_await engine::WaitUntil([] { return !DefaultFlow::Instance().isRunning; });
    const engine::RaisedFlag running(DefaultFlow::Instance().isRunning);
    // Made after the flag and so destroyed before it: our lock is gone before the next flow looks
    // at IsLock.
    const LockIfFree lock;
    if (!co_await OstraneHelper::WaitReady()) co_return FlowResult::LoadItemFail;
    const std::optional<HollicotHelper::Items> items = co_await HollicotHelper::LoadItems();
    if (!items) co_return FlowResult::LoadItemFail;
    // Comes before the check for an empty list: gifts claimed in an earlier run are given even
    // when nothing new waits, and the result is then still Empty.
    GiveClaimedGifts(*items, *wallet);
    if (items->empty()) co_return FlowResult::Empty;
    if (!co_await HollicotHelper::WaitUntilPlatformInit()) co_return FlowResult::PlatformInitFail;
    if (!co_await HollicotHelper::ConfirmByAlert(HollicotHelper::GetTitle(*items),
                                                 HollicotHelper::GetDescription(*items)))
        co_return FlowResult::UserCancelled;
    // After Unknown the note stays, and the next run's load shows whether the gifts still wait.
    if (co_await HollicotHelper::NoteAndClaim(*items) != HollicotHelper::Claim::Accepted)
        co_return FlowResult::ReceiveItemFail;
    // The service has let go of them all, so none is passed as waiting and the whole note is
    // given.
    GiveClaimedGifts({}, *wallet);
    co_return FlowResult::Success;
}

}  // namespace

Task<std::optional<HollicotHelper::Items>> HollicotHelper::LoadItems() {
    if (!OstraneHelper::IsReady()) co_return std::nullopt;
    const auto response = co_await Backend::LoadItems(OstraneHelper::AccessToken());
    if (!response || response->result == "failure") co_return std::nullopt;
    if (response->claimedBy) ClaimedGifts::DropClaimedElsewhere(*response->claimedBy);
    // A reply without a list gives nullopt too, which RunDefaultFlow takes for a failed load.
    co_return response->items;
}

Task<bool> HollicotHelper::ReceiveItem(std::string itemId) {
    Assertion::Check(!itemId.empty(), "HollicotHelper :: ReceiveItem :: itemId is null or empty");
    if (!OstraneHelper::IsReady()) co_return false;
    const auto response = co_await Backend::ReceiveItems(OstraneHelper::AccessToken(), {itemId});
    co_return response && response->IsSuccess();
}

Task<bool> HollicotHelper::ReceiveItem(const ItemInfo& itemInfo) {
    return ReceiveItem(itemInfo._id);
}

Task<bool> HollicotHelper::ReceiveMultipleItems(std::vector<std::string> itemIds) {
    co_return co_await AskFor(std::move(itemIds)) == Claim::Accepted;
}

Task<bool> HollicotHelper::ReceiveMultipleItems(const Items& itemInfoArray) {
    return ReceiveMultipleItems(IdsOf(itemInfoArray));
}

// The items are held by value because they are needed again after the wait. Without a stored note
// nothing is sent, and only a clear refusal takes the gifts off it again.
Task<HollicotHelper::Claim> HollicotHelper::NoteAndClaim(Items items) {
    if (!ClaimedGifts::Note(items)) co_return Claim::Unknown;
    const Claim claim = co_await AskFor(IdsOf(items));
    if (claim == Claim::Refused) ClaimedGifts::Drop(items);
    co_return claim;
}

std::string HollicotHelper::GetTitle(const Items& itemInfoArray) {
    if (!Assertion::Check(!itemInfoArray.empty(), "HollicotHelper.GetTitle itemInfoArray is empty"))
        return "";
    const std::string& title = itemInfoArray.front().inGameNotiTitle;
    return title.empty() ? GetDefaultTitle() : title;
}

std::string HollicotHelper::GetDescription(const Items& itemInfoArray) {
    if (!Assertion::Check(!itemInfoArray.empty(), "HollicotHelper.GetDescription itemInfoArray is empty"))
        return "";
    const std::string& message = itemInfoArray.front().inGameNotiMsg;
    // The message is the first item's, but the lines cover all items: "Hello" with one shop item
    // "Gems" of count 2 gives "Hello", then "- [shop] Gems : 2" on the next line.
    return (message.empty() ? "" : message + "\n") + GetDefaultDescription(itemInfoArray);
}

std::string HollicotHelper::GetDefaultDescription(const Items& itemInfoArray) {
    std::string text;
    for (const ItemInfo& item : itemInfoArray)
        text += fmt::format("- [{}] {} : {}\n", item.type, item.itemName, item.itemCount);
    return text;
}

std::string HollicotHelper::GetRepositoryId() {
    return RepositoryId();
}

Task<bool> HollicotHelper::WaitUntilPlatformInit() {
    const std::string name = "Hollicot :: WaitUntilPlatformInit";
    foundation::QorviLogger::Log(name);
    return AsyncUtility::PollUntilReady(name, name, Platform::IsInitialized);
}

Task<bool> HollicotHelper::ConfirmByAlert(std::string title, std::string message) {
    // The lambda refers to title and message in this coroutine's frame, which lives until the
    // answer is in. No answer counts as a no.
    const std::optional<bool> isConfirmed = co_await AwaitAlert(
        [&](AnswerCallback answer) { Platform::SystemAlert(title, message, "OK", "", std::move(answer)); });
    co_return isConfirmed.value_or(false);
}

Task<FlowResult> HollicotHelper::ShowDefaultReceiveItemsPopup(std::shared_ptr<IGiftWallet> wallet) {
    // The flow's own share of the wallet keeps it alive when the caller lets go. ReceiveItemFail
    // is also the value handed to GuardStep and ForThisAccount, so it doesn't always mean that the
    // claim failed.
    Task<FlowResult> flow = foundation::GuardStep<foundation::CodeFamily::Platform>(
        "HollicotHelper.ShowDefaultReceiveItemsPopup", RunDefaultFlow(std::move(wallet)),
        FlowResult::ReceiveItemFail);
    return engine::WithCancellation(ForThisAccount(std::move(flow), FlowResult::ReceiveItemFail), {},
                                    foundation::ApplicationScope());
}

}  // namespace platform::hollicot
