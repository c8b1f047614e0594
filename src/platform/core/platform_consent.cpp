/*
 * Stores the player's answers on terms and targeted ads as "yes" or "no" in the preferences and
 * passes them to the registered handlers. A change goes through SetConsentAgree, which saves
 * before it tells anyone; at start-up InitConsentAsync or InitConsent replays what is stored. The
 * handler lists live in the one ConsentEvents instance. Answers under the old integer keys are
 * taken over by IsTOSAgreed, so the terms are to be read there and not through GetConsentAgree.
 */
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "foundation/extensions/format.h"
#include "platform/core/async_utility.h"
#include "platform/core/platform.h"
#include "platform/device/native_interface.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Preferences;
using CONSENT = Platform::CONSENT;

constexpr const char* targetingAdsAgreedTimeKey = "targeting_ads_agreed_time";

// Upper-case two-letter codes, compared exactly, so "de" finds nothing. The size must equal the
// number of entries: a larger one would leave empty views at the end, which an empty country would
// match.
constexpr std::array<std::string_view, 28> consentCountries{
    "BE", "FR", "IT", "LU", "NL", "DE", "DK", "IE", "GB", "GR", "PT", "ES", "AT", "FI",
    "SE", "HU", "CY", "CZ", "EE", "LV", "LT", "MT", "PL", "SK", "SI", "BG", "RO", "HR"};

struct ConsentEvents : foundation::Singleton<ConsentEvents> {
    Handlers<void(CONSENT, bool)> onChangeConsentAgreeEvents;
    Handlers<void(bool)> attAgree;
};

void LogAnswer(std::string_view subject, bool agreed) {
    engine::Console::Write(
        engine::ConsoleEntry::Log,
        foundation::Format("Vostrel.GDPR.Promotion.GDPRAgreeAdvertisement::{0}{1}", subject, agreed));
}

// Reads the terms through IsTOSAgreed, so that an old answer is taken over before the handlers
// hear of it at start-up.
bool ReadAndLog(CONSENT consent) {
    const bool isTerms = consent == CONSENT::TOS_Agreed;
    const bool agreed = isTerms ? Platform::IsTOSAgreed() : Platform::IsTargetingAdsAgreed();
    LogAnswer(isTerms ? "IsTOSAgreed: " : "IsTargetingAdsAgreed: ", agreed);
    return agreed;
}

// Only while there is no answer of today's kind, or the player could never take the old one back.
void UpgradeOldTermsAnswer() {
    Preferences& preferences = Preferences::Current();
    const std::string key = Platform::KeyOf(CONSENT::TOS_Agreed);
    if (preferences.HasKey(key)) return;
    const std::array oldKeys{Platform::KeyOf(Platform::CONSENT_DEPRECATED::GDPR_Agreed),
                             Platform::KeyOf(Platform::CONSENT_DEPRECATED::QJ_TermsAgree)};
    // One old agreement is enough: with GDPR_Agreed at 1 and QJ_TermsAgree at 0, today's key
    // becomes "yes" and both old ones become 1.
    if (std::ranges::none_of(oldKeys, [&](const auto& old) { return preferences.GetInt(old) == 1; })) return;
    preferences.SetString(key, "yes");
    for (const std::string& old : oldKeys)
        preferences.SetInt(old, 1);
    preferences.Save();
}

// A yes at 10:00 and another at 11:00 leave 10:00 stored. A no deletes it, so a yes at 12:00 then
// stores 12:00. Saving is left to SetConsentAgree.
void NoteTargetingAdsTime(bool agreed) {
    Preferences& preferences = Preferences::Current();
    if (!agreed) {
        preferences.DeleteKey(targetingAdsAgreedTimeKey);
    } else if (!preferences.HasKey(targetingAdsAgreedTimeKey)) {
        preferences.SetString(targetingAdsAgreedTimeKey, foundation::ToGeneralText(engine::Clock::Now()));
    }
}

}  // namespace

// Any value but TOS_Agreed gets the second key, so a third kind of consent would need its own
// branch here and in ReadAndLog.
std::string Platform::KeyOf(CONSENT consent) {
    return consent == CONSENT::TOS_Agreed ? "TOS_Agreed" : "Targeting_Ads_Agreed";
}

std::string Platform::KeyOf(CONSENT_DEPRECATED consent) {
    return consent == CONSENT_DEPRECATED::GDPR_Agreed ? "GDPR_Agreed" : "QJ_TermsAgree";
}

bool Platform::GetConsentAgree(CONSENT consent) {
    return ModuleGuard("Platform.GetConsentAgree",
                       [&] { return Preferences::Current().GetString(KeyOf(consent)) == "yes"; });
}

// The answer and its time go out in one Save, and the handlers come last: one that reads
// GetConsentAgree already finds the new answer.
void Platform::SetConsentAgree(CONSENT consent, bool agreed) {
    ModuleGuard("Platform.SetConsentAgree", [&] {
        // A refusal is stored as "no" and not deleted, which lets HasKey tell it from a question
        // never answered.
        Preferences::Current().SetString(KeyOf(consent), agreed ? "yes" : "no");
        if (consent == CONSENT::Targeting_Ads_Agreed) NoteTargetingAdsTime(agreed);
        Preferences::Current().Save();
        LogAnswer("GDPRAgree : ", agreed);
        InvokeOnChangeConsentAgree(consent, agreed);
    });
}

bool Platform::IsTOSAgreed() {
    ModuleGuard("Platform.IsTOSAgreed", UpgradeOldTermsAnswer);
    return GetConsentAgree(CONSENT::TOS_Agreed);
}

bool Platform::IsShownTargetingAdsAgreed() {
    return Preferences::Current().HasKey(KeyOf(CONSENT::Targeting_Ads_Agreed));
}

std::string Platform::GetTargetingAdsAgreedTime() {
    return Preferences::Current().GetString(targetingAdsAgreedTimeKey);
}

bool Platform::IsNeedTargetingAdsAgree(std::optional<std::string_view> country) {
    const std::string ofDevice = NativeInterface::GetCurrentLocaleID();
    return std::ranges::find(consentCountries, country.value_or(ofDevice)) != consentCountries.end();
}

Handlers<void(CONSENT, bool)>& Platform::OnChangeConsentAgree() {
    return ConsentEvents::Instance().onChangeConsentAgreeEvents;
}

engine::Task<> Platform::InitConsentAsync(Progress progress) {
    const bool terms = ReadAndLog(CONSENT::TOS_Agreed);
    co_await InvokeOnChangeConsentAgreeAsync(CONSENT::TOS_Agreed, terms, progress.OfStep(0, 2));
    if (IsNeedTargetingAdsAgree()) {
        const bool ads = ReadAndLog(CONSENT::Targeting_Ads_Agreed);
        co_await InvokeOnChangeConsentAgreeAsync(CONSENT::Targeting_Ads_Agreed, ads, progress);
    }
    // Without the second question the terms alone bring the progress only to 0.5.
    progress.Report(1);
}

void Platform::InitConsent() {
    InvokeOnChangeConsentAgree(CONSENT::TOS_Agreed, ReadAndLog(CONSENT::TOS_Agreed));
    if (IsNeedTargetingAdsAgree())
        InvokeOnChangeConsentAgree(CONSENT::Targeting_Ads_Agreed, ReadAndLog(CONSENT::Targeting_Ads_Agreed));
}

void Platform::InvokeOnChangeConsentAgree(CONSENT consent, bool agreed) {
    ModuleGuard("Platform.InvokeOnChangeConsentAgree", [&] { OnChangeConsentAgree().Call(consent, agreed); });
}

engine::Task<> Platform::InvokeOnChangeConsentAgreeAsync(CONSENT consent, bool agreed, Progress progress) {
    // A snapshot, so handlers that join or leave during the run don't shift the indices. The
    // entries are weak: one whose handler has gone by its turn is passed over.
    const auto handlers = OnChangeConsentAgree().Current();
    const int count = static_cast<int>(handlers.size());
    return AsyncUtility::RunActions(
        "InvokeOnChangeConsentAgreeAsync", count, [=](int index) -> engine::Task<> {
            const auto handler = handlers[index].lock();
            if (!handler) return {};
            foundation::QorviLogger::Log(fmt::format(
                "RunActions: Platform.InvokeOnChangeConsentAgreeAsync: Called {}: {}", index, handler->name));
            handler->call(consent, agreed);
            // With four handlers the second reports (1 + 1) / 4 = 0.5; within the terms' half of
            // InitConsentAsync that is 0.25 of the whole.
            progress.OfStep(index, count).Report(1);
            return {};
        });
}

Handlers<void(bool)>& Platform::ATTAgree() {
    return ConsentEvents::Instance().attAgree;
}

void Platform::SetATTAgree(bool agreed) {
    engine::Console::Write(engine::ConsoleEntry::Log,
                           foundation::Format("Vostrel.Promotion.ATTAgree : {0}", agreed));
    ModuleGuard("Platform.SetATTAgree", [&] { ATTAgree().Call(agreed); });
}

}  // namespace platform
