/*
 * Compares the publisher id of the configuration with the one stored at an earlier start and
 * withdraws the player's consent where the two call for it. Init gets the case from
 * GetTransferState, calls DeleteConsent if needed and then stores the configured id, so that the
 * next start with the same one is a match.
 */
#include "platform/core/publisher_transfer.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/enum_names.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/utilities/prefs_util.h"

#include <stdexcept>

namespace platform {
namespace {

constexpr const char* beforePublisherKey = "publishertransfer_before_publisher_key";
constexpr std::string_view formerPublisher = "pendrith";

}  // namespace

void PublisherTransfer::Init() {
    ModuleGuard("PublisherTransfer.Init", [] {
        const Transfer transfer = ModuleGuard("PublisherTransfer.GetTransferState", GetTransferState);
        foundation::QorviLogger::Log("PublisherTransfer. state:" + engine::EnumName(transfer.state));
        if (transfer.state == PublisherTransferState::PublisherMatched) return;
        if (transfer.state != PublisherTransferState::NotInitialized) DeleteConsent();
        // Last, so that a start that is cut short withdraws the rest next time.
        PrefsUtil::SetAndSave(beforePublisherKey, transfer.publisherId);
    });
}

// With "b" configured, a stored "b" matches, while "a" or "B" does not, as case counts. If the
// stored id is missing or blank, only formerPublisher, in whatever case, leads to a withdrawal;
// under another publisher the answers stay.
PublisherTransfer::Transfer PublisherTransfer::GetTransferState() {
    using enum PublisherTransferState;
    const ConfigurationTable* const table = PlatformContext::ConfigurationTable();
    if (!table || table->pubid.empty()) throw std::runtime_error("the configuration has no \"pubid\"");
    const std::string stored = engine::Preferences::Current().GetString(beforePublisherKey);
    if (!engine::Trim(stored).empty())
        return {stored == table->pubid ? PublisherMatched : PublisherNotMatched, table->pubid};
    const bool isFormer = engine::EqualsIgnoringCase(table->pubid, formerPublisher);
    return {isFormer ? NotInitializedPendrith : NotInitialized, table->pubid};
}

// The setters come last: their saving also writes out the two deletions, and they tell the consent
// handlers. The "no" they store keeps IsTOSAgreed from looking at the old keys.
void PublisherTransfer::DeleteConsent() {
    foundation::QorviLogger::Log("PublisherTransfer.DeleteConsent");
    engine::Preferences::Current().DeleteKey(Platform::KeyOf(Platform::CONSENT_DEPRECATED::GDPR_Agreed));
    engine::Preferences::Current().DeleteKey(Platform::KeyOf(Platform::CONSENT_DEPRECATED::QJ_TermsAgree));
    Platform::SetTOSAgreed(false);
    Platform::SetTargetingAdsAgreed(false);
}

}  // namespace platform
