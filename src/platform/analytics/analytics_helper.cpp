/*
 * Passes the game's analytics calls on to the one AnalyticsManager and keeps no state of its own.
 * The calls that log, send or set a property run inside ModuleGuard under the method's name. The
 * overloads of LogEvent turn their arguments into EventParameters step by step and meet in the
 * last one, which alone calls the hub. Account deletion is put together here: a text is cut into
 * pieces, brought to a fixed number of values and logged as an ordinary event.
 */
#include "platform/analytics/analytics_helper.h"

#include "engine/core/encoding/utf8.h"
#include "platform/analytics/analytics_constants.h"
#include "platform/analytics/analytics_manager.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/backup_handler.h"

namespace platform {
namespace {

// Counted in UTF-16 units, not in bytes, as the check in SplitStrByPartLen shows. An emoji outside
// the basic plane takes two of the 64.
constexpr size_t deletionPartLength = 64;
// Together with the length this keeps at most 3 * 64 = 192 units of a text; what lies beyond is
// not logged.
constexpr size_t deletionPartCount = 3;

AnalyticsManager& Hub() {
    return AnalyticsManager::Instance();
}

}  // namespace

// Both bindings share one guard, so an exception in the first also skips the second.
void AnalyticsHelper::BindEvents() {
    ModuleGuard("AnalyticsHelper.BindEvents", [] {
        BackupHandler::BindEvents();
        Hub().BindEvents();
    });
}

// When the hub refuses the sender it keeps no reference, and the object lives on only if the
// caller holds another pointer to it.
bool AnalyticsHelper::AddSender(std::shared_ptr<IAnalyticsSender> sender) {
    return Hub().AddSender(std::move(sender));
}

bool AnalyticsHelper::RemoveSender(const IAnalyticsSender& sender) {
    return Hub().RemoveSender(sender);
}

int AnalyticsHelper::SenderCount() {
    return Hub().SenderCount();
}

void AnalyticsHelper::SetLogInterval(int millisecond) {
    Hub().SetLogInterval(millisecond);
}

void AnalyticsHelper::SetLogCountAtOnce(int count) {
    Hub().SetLogCountAtOnce(count);
}

std::optional<std::string> AnalyticsHelper::GetUserProperty(std::string_view key) {
    return Hub().GetUserProperty(key);
}

void AnalyticsHelper::SetUserProperty(const std::string& key, const std::string& value) {
    ModuleGuard("AnalyticsHelper.SetUserProperty", [&] { Hub().SetUserProperty(key, value); });
}

bool AnalyticsHelper::LogEvent(const std::string& eventName, EventValues paramValues) {
    return LogEvent(eventName, AnalyticsConstants::DEFAULT_ANALYTICS_TYPE, std::move(paramValues));
}

// The argument built here is an EventParameters, which selects the last overload, so the call does
// not come back to this one.
bool AnalyticsHelper::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               EventValues paramValues) {
    return LogEvent(eventName, analyticsType, EventParameters().SetValues(std::move(paramValues)));
}

bool AnalyticsHelper::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               const TextMap& ps) {
    return LogEvent(eventName, analyticsType, EventParameters::CreateFromStringDict(ps));
}

// The parameters are taken by value because the hub rewrites their keys. The lambda moves them
// out, so it can be run only once: a second run would log an event without its values.
bool AnalyticsHelper::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               EventParameters eventParameters) {
    return ModuleGuard("AnalyticsHelper.LogEvent",
                       [&] { return Hub().LogEvent(eventName, analyticsType, std::move(eventParameters)); });
}

// The count and the total are neighbouring integers, so swapping them compiles without a word.
// This holds for buying and earning too.
bool AnalyticsHelper::LogItemUse(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
    return ModuleGuard("AnalyticsHelper.LogItemUse",
                       [&] { return Hub().LogItemUse(item, count, total, where, unitPrice); });
}

bool AnalyticsHelper::LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
    return ModuleGuard("AnalyticsHelper.LogItemBuy",
                       [&] { return Hub().LogItemBuy(item, count, total, where, unitPrice); });
}

bool AnalyticsHelper::LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice) {
    return ModuleGuard("AnalyticsHelper.LogItemEarn",
                       [&] { return Hub().LogItemEarn(item, count, total, where, unitPrice); });
}

bool AnalyticsHelper::StartStageEvent(const std::string& stage, int level) {
    return ModuleGuard("AnalyticsHelper.StartStageEvent",
                       [&] { return Hub().StartStageEvent(stage, level); });
}

bool AnalyticsHelper::EndStageEvent(bool state, int /*starCount*/, float /*narrowness*/, int level) {
    return ModuleGuard("AnalyticsHelper.EndStageEvent", [&] { return Hub().EndStageEvent(state, level); });
}

void AnalyticsHelper::SendPurchaseEventRequest(const ValueMap& purchaseDict) {
    SendPurchaseEventRequest(EventParameters().AddDict(purchaseDict));
}

void AnalyticsHelper::SendPurchaseEventRequest(const EventParameters& purchaseEventParam) {
    ModuleGuard("AnalyticsHelper.SendPurchaseEventRequest",
                [&] { Hub().SendPurchaseEventRequest(purchaseEventParam); });
}

// Both overloads give the guard the same name, so the name alone does not tell which of them ran.
void AnalyticsHelper::SendAdEventRequest(const AdEventSchema& adEventSchema) {
    ModuleGuard("AnalyticsHelper.SendAdEventRequest", [&] { Hub().SendAdEventRequest(adEventSchema); });
}

void AnalyticsHelper::SendAdEventRequest(const EventParameters& adEventParam) {
    ModuleGuard("AnalyticsHelper.SendAdEventRequest", [&] { Hub().SendAdEventRequest(adEventParam); });
}

// A reference of 150 plain letters becomes pieces of 64, 64 and 22, logged after "success". A
// failure uses the same layout, with "fail" in front and the reason in the pieces.
bool AnalyticsHelper::LogAccountDeleteSucceed(std::string_view signInReference) {
    return LogAccountDeletionWithTokens("success", SplitStrByPartLen(signInReference, deletionPartLength));
}

bool AnalyticsHelper::LogAccountDeleteFailed(std::string_view reason) {
    return LogAccountDeletionWithTokens("fail", SplitStrByPartLen(reason, deletionPartLength));
}

bool AnalyticsHelper::LogAccountDeletionWithTokens(const std::string& status,
                                                   std::vector<std::string> parts) {
    // Fills up with empty strings or cuts off the rest, so the event has four values whatever the
    // length of the text. It must come before the insertion: the other way round, the status would
    // take a place and the third part would be lost.
    parts.resize(deletionPartCount);
    parts.insert(parts.begin(), status);
    return LogEvent(AnalyticsConstants::ACCOUNT_DELETION, ANALYTICS_TYPE::FIREBASE,
                    EventParameters::CreateDictFromValues(ValuesOf(parts)));
}

std::vector<std::string> AnalyticsHelper::SplitStrByPartLen(std::string_view str, size_t partLen) {
    return ModuleGuard("AnalyticsHelper.SplitStrByPartLen", [&] {
        std::vector<std::string> parts = AnalyticsUtils::CutIntoPieces(str, partLen);
        // The test for empty comes first because back() needs an element. With a length of 4,
        // "abcde" gives "abcd" and "e", while "abcdefgh" gives "abcd", "efgh" and an empty part,
        // which marks that the text ended there.
        if (parts.empty() || engine::Utf16Length(parts.back()) == partLen) parts.emplace_back();
        return parts;
    });
}

}  // namespace platform
