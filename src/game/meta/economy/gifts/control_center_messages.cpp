/*
 * Shows a message as an alert and, once the player confirms, gives its goods and marks it as used.
 * ShowAlert builds the text and starts AskAndUse, which waits for the answer and, for a gift, for
 * the settled login before it calls UseMessage. That looks up the item among the inventory or shop
 * items, passes it to SentGoods and leaves a mark in the preferences, with a receipt in
 * ReceivedGoods for goods. IsUsed accepts either as proof, except for the push id that many
 * messages share.
 */
#include "engine/core/encoding/crypto.h"
#include "engine/core/frame_loop.h"
#include "engine/core/parse_number.h"
#include "engine/core/preferences.h"
#include "engine/core/scope_guards.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/gifts/control_center.h"
#include "game/meta/economy/gifts/sent_goods.h"
#include "game/meta/economy/rewards/received_goods.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/startup/init_login_helper.h"
#include "platform/core/module_guard.h"
#include "platform/device/awaited_alert.h"
#include "platform/device/native_interface.h"

#include <set>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using foundation::Assertion;
using foundation::QorviLogger;
using OperatorMessage = ControlCenter::Msg;

constexpr std::string_view packageSuffix = "_pkg";

// The source of its gains, and the key of its mark: a bare idx could name any preference.
std::string NameOfMessage(const OperatorMessage& msg) {
    return "ControlCenter_" + msg.idx;
}

// Each phone gets a message once. A backup may bring its marks from before, but the saved game knows that
// this phone has added the goods.
std::string ReceiptOf(const OperatorMessage& msg) {
    const std::string phone = engine::Device::Facts().uniqueId;
    // The first 8 bytes of the hash become 16 hex digits. The phone's id goes into it, so another
    // phone has another receipt for the same message.
    return engine::ToHex(engine::Sha256(phone + NameOfMessage(msg)).substr(0, 8));
}

bool SaysNothing(const OperatorMessage& msg) {
    return msg.item.empty() && msg.desc.empty();
}

bool IsOfInventory(const OperatorMessage& msg) {
    return msg.source.empty() || msg.source == "inventory";
}

void ReportSource(const OperatorMessage& msg) {
    QorviLogger::LogWarning("ControlCenter.UseMessage _ UnSupported source : " + msg.source);
}

int AmountOf(const OperatorMessage& msg) {
    const std::optional<int> amount = engine::ParseNumber(msg.amount);
    // Zero and negative numbers pass here; UseMessage refuses them itself. AlertTextOf catches
    // this exception, while in UseMessage it escapes before anything is given or marked.
    if (!amount) throw std::invalid_argument("the amount of the message " + msg.idx + " is no whole number");
    return *amount;
}

// "gamemoney" is the operators' word for the coins of any game.
const InventoryItem* InventoryItemOf(const OperatorMessage& msg) {
    const InventoryItem* const item =
        TillwardInstance::Required().GetInventoryItemByID(msg.item == "gamemoney" ? ItemId::Coin : msg.item);
    // A failed check doesn't end the call: null is returned, and the callers have to test for it.
    Assertion::Check(item, "ControlCenter.Showmessage inventory item not found " + msg.item);
    return item;
}

const ShopItem* ShopItemOf(const OperatorMessage& msg) {
    const ShopItem* const item = TillwardInstance::Required().GetShopItemByID(msg.item);
    Assertion::Check(item, "ControlCenter.Showmessage shop item not found " + msg.item);
    return item;
}

template <typename Item>
std::optional<std::string> DisplayName(const Item* item) {
    // An item with an empty name is shown by its id. Null gives no name, and so no alert.
    return item ? std::optional(item->name.empty() ? item->id : item->name) : std::nullopt;
}

// Nothing for an item that the catalogue lacks.
std::optional<std::string> ItemNameOf(const OperatorMessage& msg) {
    if (msg.item == "gamemoney") return "coin";
    if (IsOfInventory(msg)) return DisplayName(InventoryItemOf(msg));
    if (msg.source == "shop") return DisplayName(ShopItemOf(msg));
    ReportSource(msg);
    return "";
}

std::optional<std::string> AlertTextOf(const OperatorMessage& msg) {
    const std::string description = engine::PercentDecode(msg.desc);
    if (msg.item.empty()) return description;
    try {
        const int amount = AmountOf(msg);
        Assertion::Check(amount > 0, "ControlCenter.ShowMessage amount is Zero");
        const std::optional<std::string> name = ItemNameOf(msg);
        // With the text Hello and 100 coins the alert reads Hello, a line break, then coin x 100.
        // Without a text the line break is left out.
        if (name)
            return fmt::format("{}{}{} x {}", description, description.empty() ? "" : "\n", *name, amount);
    } catch (const std::exception& error) {
        QorviLogger::LogWarning(fmt::format("ControlCenter.ShowMessage {}", error.what()));
    }
    // Reached for an unreadable amount or an unknown item: ShowAlert then shows nothing, and the
    // message stays unmarked.
    return std::nullopt;
}

// From its alert's wait until it is used. A further fetch brings it again meanwhile.
struct OpenMessages : foundation::Singleton<OpenMessages> {
    std::set<std::string> ids;
};

// The phone shows one alert at a time.
engine::Task<> AskAndUse(OperatorMessage msg, std::string text) {
    OpenMessages::Instance().ids.insert(msg.idx);
    // Runs on each way out, whether the alert was refused, dismissed or confirmed, so that a later
    // fetch can show an unused message again. The reference is to the coroutine's own copy.
    const engine::ScopeExit closed([&msg] { OpenMessages::Instance().ids.erase(msg.idx); });
    const std::optional<bool> isConfirmed =
        co_await platform::AwaitAlert([&](platform::AnswerCallback answer) {
            // The title is decoded only here, while the text came decoded from AlertTextOf; a
            // second decoding could spoil a percent sign in it.
            platform::NativeInterface::ShowAlert(engine::PercentDecode(msg.title), text, "OK",
                                                 std::move(answer));
        });
    // No answer at all counts as a refusal: nothing is given or marked.
    if (!isConfirmed.value_or(false)) co_return;
    // The alert may have stood open for hours, while the player played on another phone.
    if (!msg.item.empty()) co_await engine::WaitUntil(InitLoginHelper::IsSettled);
    platform::ModuleGuard("ControlCenter.UseMessage", [&] { ControlCenter::UseMessage(msg); });
}

}  // namespace

bool ControlCenter::IsUsed(const Msg& msg) {
    const bool isMarked = engine::Preferences::Current().HasKey(NameOfMessage(msg));
    // The push id is let through whatever is stored, since UseMessage writes a mark under it too.
    // For other ids the mark or the receipt alone is enough.
    if (msg.idx == pushIdx || (!isMarked && !ReceivedGoods::Has(ReceiptOf(msg)))) return false;
    QorviLogger::Log("ControlCenter.ValidateMessage already use message - " + msg.idx);
    return true;
}

void ControlCenter::ShowAlert(const Msg& msg) {
    if (!Assertion::Check(!SaysNothing(msg), "ControlCenter.ShowMessage item and desc is null")) return;
    QorviLogger::Log("ControlCenter.ShowMessage - " + msg.idx);
    const std::optional<std::string> text = AlertTextOf(msg);
    if (!text) return;
    // A message whose alert is still open isn't asked about twice. Pushes without an id of their
    // own share one, so an open alert must not hold back the next.
    if (msg.idx == pushIdx || !OpenMessages::Instance().ids.contains(msg.idx))
        foundation::ApplicationScope().Run(AskAndUse(msg, *text));
}

void ControlCenter::UseMessage(const Msg& msg) {
    QorviLogger::Log("ControlCenter::UseMessage - " + msg.ToString());
    if (!Assertion::Check(!SaysNothing(msg), "ControlCenter.UseMessage item or desc is null") || IsUsed(msg))
        return;
    // Stands before the first change, so that goods and mark land in one write. Were they apart, a
    // stop in between could leave goods without their mark.
    const engine::Preferences::Batch oneWrite;
    if (!msg.item.empty()) {
        const int amount = AmountOf(msg);
        if (!Assertion::Check(amount > 0, "ControlCenter.UseMessage amount is Zero")) return;
        if (IsOfInventory(msg)) {
            GainInventoryItem(msg, amount);
        } else if (msg.source == "shop") {
            GainShopItem(msg, amount);
        } else {
            ReportSource(msg);
        }
        if (msg.idx != pushIdx) ReceivedGoods::Note(ReceiptOf(msg));
        Wallet::Save();
    }
    // A notice gets this mark alone, as it has no goods to note a receipt for.
    engine::Preferences::Current().SetInt(NameOfMessage(msg), 1);
}

void ControlCenter::GainInventoryItem(const Msg& msg, int count) {
    const InventoryItem* const item = InventoryItemOf(msg);
    // The id is the catalogue's, because msg.item may be the word gamemoney. An item with the
    // package suffix but no matching shop item is given as an ordinary one.
    if (item && !HandlePackageItem(*item, count, msg))
        SentGoods::GiveItem(item->id, count, NameOfMessage(msg));
}

void ControlCenter::GainShopItem(const Msg& msg, int count) {
    if (const ShopItem* const shopItem = ShopItemOf(msg))
        SentGoods::GiveShopItem(*shopItem, count, NameOfMessage(msg));
}

bool ControlCenter::HandlePackageItem(const InventoryItem& item, int count, const Msg& msg) {
    if (!item.id.ends_with(packageSuffix)) return false;
    // For starter_pkg, 11 characters less the suffix's 4 leave the first 7: starter.
    const std::string shopItemId = item.id.substr(0, item.id.size() - packageSuffix.size());
    QorviLogger::Log("shopItem: " + shopItemId);
    const ShopItem* const shopItem = TillwardInstance::Required().GetShopItemByID(shopItemId);
    if (shopItem) SentGoods::GiveShopItem(*shopItem, count, NameOfMessage(msg));
    return shopItem != nullptr;
}

}  // namespace game
