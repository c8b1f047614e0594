/*
 * Carries two decisions about the player, the age check's and the opt-out, to switches of the
 * single ad networks. Each decision has a table with one row for a switch and a loop that works
 * through it. The two Subscribe methods hang these loops on the sources of the decisions and give
 * the subscription to the caller, who so decides how long it lasts. Send stands apart from them:
 * it sets a data option once and remembers its success in the preferences.
 */
#include "platform/ads/mediation/network_adapters.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "engine/device/ad_mediation.h"
#include "platform/ads/promotion_log.h"
#include "platform/age/controllers.h"
#include "platform/core/warn_on_failure.h"
#include "platform/ump/facebook_initializer.h"
#include "platform/ump/ump_privacy_signal.h"

namespace platform::promotion {
namespace {

struct AgeSwitch {
    const char *network, *name, *tag, *errorTag;
};

// The two tags of a row can differ: for LiftoffMonetize the usual line begins with "[Vungle]" and
// a failure with "[Vungle COPPA]".
constexpr AgeSwitch ageSwitches[]{{"AudienceNetwork", "MixedAudience", "AudienceNetwork", "AudienceNetwork"},
                                  {"Mintegral", "CoppaStatus", "Mintegral", "Mintegral"},
                                  {"Moloco", "AgeRestrictedUser", "Moloco", "Moloco"},
                                  {"EngineAds", "user.nonbehavioral", "EngineAds", "EngineAds"},
                                  {"LiftoffMonetize", "CoppaStatus", "Vungle", "Vungle COPPA"}};

struct OptOutSwitch {
    const char *network, *name, *logLine;
    // Some switches mean the refusal, others the consent.
    UsOptOutState isSetWhen;
};

constexpr OptOutSwitch optOutSwitches[]{
    {"AppLovin", "DoNotSell", "AppLovin.SetDoNotSell({0})", UsOptOutState::OptedOut},
    {"Mintegral", "DoNotTrackStatus", "Mintegral.SetDoNotTrackStatus({0})", UsOptOutState::OptedOut},
    {"Moloco", "DoNotSell", "Moloco.SetDoNotSell({0})", UsOptOutState::OptedOut},
    {"EngineAds", "privacy.consent", "EngineAds.SetConsentMetaData(privacy.consent, {0})",
     UsOptOutState::NotOptedOut},
    {"LiftoffMonetize", "CCPAStatus", "LiftoffMonetize.SetCCPAStatus({0})", UsOptOutState::NotOptedOut}};

void ApplyAgeRestriction(const age_signals::AgeCheckResult& result) {
    const bool restricted = result.IsRestricted(age_signals::Restrictions::TargetedAds);
    for (const AgeSwitch& target : ageSwitches) {
        LogLine("[{0}] OnAgeChecked received; RestrictTargeting={1}, IsMinor={2}", target.tag, restricted,
                result.isMinor);
        try {
            engine::AdMediation::Required().SetNetworkSwitch(target.network, target.name, restricted);
        } catch (const std::exception& error) {
            foundation::QorviLogger::LogError(
                foundation::Format("[{0}] Apply failed: {1}", target.errorTag, error.what()));
        }
    }
}

void OnUsOptOutChanged(UsOptOutState state) {
    // Unknown matches no row's isSetWhen, so without this return every switch would be set to
    // false, which some networks read as a refusal and others as none.
    if (state == UsOptOutState::Unknown) return;
    for (const OptOutSwitch& target : optOutSwitches) {
        // For OptedOut, AppLovin's DoNotSell becomes true and EngineAds' privacy.consent false;
        // NotOptedOut turns both round.
        const bool flag = state == target.isSetWhen;
        LogLine(target.logLine, flag);
        WarnOnFailure(
            "", [&] { engine::AdMediation::Required().SetNetworkSwitch(target.network, target.name, flag); });
    }
}

}  // namespace

engine::Subscription AdRestrictionApplier::Subscribe() {
    // Controllers raises OnAgeChecked once, when it stores the result. Whoever subscribes after
    // that would hear nothing, so a known result is applied here at once.
    if (const auto& known = age_signals::Controllers::LastResult()) ApplyAgeRestriction(*known);
    LogLine("[AdRestrictionApplier] subscribed the ad networks to OnAgeChecked");
    return age_signals::Controllers::OnAgeChecked().Add(ApplyAgeRestriction);
}

engine::Subscription UsOptOutConsentAgree::Subscribe() {
    return UmpPrivacySignal::OnUsOptOutChanged(OnUsOptOutChanged);
}

void AdSettingSender::Send() {
    using engine::Console;
    engine::Preferences& preferences = engine::Preferences::Current();
    // The key's presence decides, not the value stored under it.
    if (preferences.HasKey(AudienceNetworkLduFlagEnabledKey))
        return Console::Write(engine::ConsoleEntry::Log, "Promotion LDU already enabled");
    // After a failure the next start tries again.
    if (!AdSettings::SetDataProcessingOptions({"LDU"}, 0, 0)) return;
    preferences.SetInt(AudienceNetworkLduFlagEnabledKey, 1);
    Console::Write(engine::ConsoleEntry::Log, "Promotion LDU enabled");
}

}  // namespace platform::promotion
