#pragma once

#include "engine/scene/component.h"

#include <string>
#include <string_view>

namespace platform::age_signals {

// Who has vouched for the age.
enum class AgeRangeDeclaration {
    SelfDeclared,
    PaymentChecked,
    GovernmentIDChecked,
    CheckedByOtherMethod,
    GuardianDeclared,
    GuardianPaymentChecked,
    GuardianGovernmentIDChecked,
    GuardianCheckedByOtherMethod,
    Unknown,
};
constexpr std::string_view EnumNames(AgeRangeDeclaration) {
    return "SelfDeclared, PaymentChecked, GovernmentIDChecked, CheckedByOtherMethod, GuardianDeclared, "
           "GuardianPaymentChecked, GuardianGovernmentIDChecked, GuardianCheckedByOtherMethod, Unknown";
}

// Takes the JSON messages of an iPhone's age service.
class AgeiOSListener final : public engine::Component {
public:
    // The view that the plugin needs is not ready yet.
    static constexpr std::string_view RetriableViewControllerError = "EngineGetGLViewControllerError";

    // Unless there is one. It outlasts all scenes.
    static void CreateInstance();

    // Always leads to a decision, or to another request.
    static void ResponseAgeRange(const std::string& json);
    static void ResponseSignificantChange(const std::string& json);

    void Describe(engine::Fields& fields) override;
};

}  // namespace platform::age_signals
