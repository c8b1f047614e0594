/*
 * Turns the JSON answers of the iOS age plugin into decisions about the player. An age answer is
 * tried as an error, then as invalid, then as a range, and the first that fits decides. A range
 * either verifies the player in the Model or goes on to PlatformSignalChecker. The answer about a
 * significant change takes a path of its own, to SignificantChangeConsent.
 */
#include "platform/age/age_ios_listener.h"

#include "engine/core/enum_names.h"
#include "engine/core/json/json_record.h"
#include "engine/core/parse_number.h"
#include "engine/device/age_signals.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/extensions/format.h"
#include "platform/age/model.h"
#include "platform/age/platform_signal_checker.h"
#include "platform/age/significant_change_consent.h"
#include "platform/core/warn_on_failure.h"

namespace platform::age_signals {
namespace {

using foundation::Format;
using foundation::QorviLogger;

// Stands for a bound that is missing or isn't a number.
constexpr int openBound = -1;

struct AgeRangeAnswer {
    void Fields(engine::JsonFields& fields) {
        fields("error", error);
        fields("invalid", invalid);
        fields("lowerBound", lowerBound);
        fields("upperBound", upperBound);
        fields("ageRangeDeclaration", ageRangeDeclaration);
    }

    std::string error, invalid, lowerBound, upperBound, ageRangeDeclaration;
};

struct SignificantChangeAnswer {
    void Fields(engine::JsonFields& fields) {
        fields("status", status);
        fields("error", error);
    }

    std::string status, error;
};

void TakeError(const std::string& error) {
    QorviLogger::Log("ResponseAgeRange error: " + error);
    // TryRetry is asked for this one error alone, and if it declines, the error becomes the
    // decision like any other.
    if (error == AgeiOSListener::RetriableViewControllerError && PlatformSignalChecker::TryRetry()) return;
    Model::Error(error);
}

void TakeInvalid(const std::string& invalid) {
    using enum AgeSignalUnknownReason;
    QorviLogger::Log("AgeSignals invalid: " + invalid);
    // A text that matches neither name still leads to a decision, with the reason Unknown.
    Model::Unknown(invalid == "NotEligible"       ? NotEligible
                   : invalid == "DeclinedSharing" ? DeclinedSharing
                                                  : Unknown);
}

std::string NameOfDeclaration(const std::string& text) {
    // The number is the enumerator's value, counted from 0, so "1" gives PaymentChecked. Other
    // text is kept as it came. The result serves the log only and has no part in the decision.
    const auto number = engine::ParseNumber(text);
    return number ? engine::EnumName(AgeRangeDeclaration(*number)) : text;
}

void TakeAgeRange(const AgeRangeAnswer& answer) {
    if (!answer.error.empty()) return TakeError(answer.error);
    if (!answer.invalid.empty()) return TakeInvalid(answer.invalid);
    const int lower = engine::ParseNumber(answer.lowerBound).value_or(openBound);
    const int upper = engine::ParseNumber(answer.upperBound).value_or(openBound);
    QorviLogger::Log(Format("ResponseAgeRange parsed. lower={0}, upper={1}, ", lower, upper) +
                     Format("declaration={0}, locale={1}, isTarget={2}",
                            NameOfDeclaration(answer.ageRangeDeclaration), RegionHelper::CurrentLocale(),
                            PlatformSignalChecker::IsTarget()));
    // Any upper bound sends the player to DecideOnSupervised, however high it is. Without one, the
    // lower bound must reach the threshold: were that 18, "18 and up" would be verified, while "13
    // and up" would go on, as would an answer without bounds, which arrives here as -1 and -1.
    if (upper != openBound || lower < PlatformSignalChecker::DefaultIosThreshold)
        return PlatformSignalChecker::DecideOnSupervised(lower, upper, SignificantChangeStatus::Ok);
    QorviLogger::Log("Verified");
    Model::Verified();
}

}  // namespace

void AgeiOSListener::CreateInstance() {
    engine::SceneObject& root = engine::Scene::Current().Root();
    const char* const name = engine::AgeRangePlugin::listenerName;
    // Searched and created under the same name, so a second call finds the first one's object and
    // adds nothing.
    if (!root.Find(name)) root.AddChild(name).Add<AgeiOSListener>();
}

void AgeiOSListener::ResponseAgeRange(const std::string& json) {
    QorviLogger::Log("ResponseAgeRange received: " + json);
    // Only an answer that was handled to the end returns early. An empty message and a failure
    // while reading or deciding both run on to the Unknown below, so the age check isn't left
    // waiting.
    if (json.empty()) {
        QorviLogger::LogError("Received empty message from iOS");
    } else if (WarnOnFailure("ResponseAgeRange: ",
                             [&] { TakeAgeRange(engine::FromJsonText<AgeRangeAnswer>(json)); })) {
        return;
    }
    Model::Unknown(AgeSignalUnknownReason::Other);
}

void AgeiOSListener::ResponseSignificantChange(const std::string& json) {
    if (json.empty()) return QorviLogger::LogWarning("Received empty ResponseSignificantChange from iOS");
    WarnOnFailure("ResponseSignificantChange: ", [&] {
        const auto answer = engine::FromJsonText<SignificantChangeAnswer>(json);
        // An error isn't a refusal: nothing is reported, and the consent stays as it was.
        if (!answer.error.empty()) return QorviLogger::LogWarning("SignificantChange error: " + answer.error);
        // Any status but exactly "approval" counts as not approved, an empty one included.
        SignificantChangeConsent::Report(answer.status == "approval");
    });
}

void AgeiOSListener::Describe(engine::Fields& fields) {
    fields.Operation("ResponseAgeRange", ResponseAgeRange)
        .Operation("ResponseSignificantChange", ResponseSignificantChange);
}

}  // namespace platform::age_signals
