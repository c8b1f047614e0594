/*
 * Shows a sample privacy notice and remembers consent. At start the stored key decides whether the
 * popup opens, and the answer comes back through OnSampleResult. Only Accept writes the key, so
 * after any other result the notice returns at the next start.
 */
#include "tools/develop/privacy_policy_popup_sample.h"

#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "engine/scene/fields.h"
#include "platform/consent/notices/privacy_policy_popup.h"

namespace tools {

using platform::consent::PrivacyPolicyPopup;

// Uses nothing of the component, so it doesn't matter whether that still exists when the answer
// arrives.
static void OnSampleResult(PrivacyPolicyPopup::Result result) {
    using enum PrivacyPolicyPopup::Result;
    const auto log = [](std::string_view line) { engine::Console::Write(engine::ConsoleEntry::Log, line); };
    switch (result) {
        case None:
            return log("[Sample] 코드로 닫힘");
        case Close:
            return log("[Sample] 닫음 (동의하지 않음)");
        case ViewPolicy:
            return log("[Sample] 처리방침 보기 클릭");
        case Accept:
            log("[Sample] 동의함");
            engine::Preferences::Current().SetInt(PrivacyPolicyPopupSample::AgreedKey, 1);
            // Saved at once, so that the consent doesn't depend on a later save.
            engine::Preferences::Current().Save();
    }
}

void PrivacyPolicyPopupSample::ShowPopup() const {
    // C++ wants designated initializers in the order in which the members are declared, so keep
    // this order when adding one.
    PrivacyPolicyPopup::Show({.eyebrow = "개인정보 처리방침 안내",
                              .title = "개인정보 처리방침이 변경되었습니다",
                              .body1 = "최신 규정에 맞춰 데이터 보호 방식을 개선했습니다.",
                              .body2 = "계속 플레이하시면 변경된 방침에 동의하는 것으로 간주됩니다.",
                              .acceptLabel = "확인",
                              .policyLabel = "처리방침 보기",
                              .showCloseButton = true,
                              .policyUrl = policyUrl,
                              .closeOnViewPolicy = false,
                              .closeOnBackdropClick = false,
                              .sortingOrder = 30000},
                             OnSampleResult);
}

void PrivacyPolicyPopupSample::HidePopup() {
    // None is only logged, so closing from code leaves the consent untouched.
    PrivacyPolicyPopup::Hide(PrivacyPolicyPopup::Result::None);
}

void PrivacyPolicyPopupSample::WhenStarted() {
    // A missing key reads as 0, which counts as not accepted. ShowPopup itself ignores the key.
    if (showOnStart && engine::Preferences::Current().GetInt(AgreedKey, 0) == 0) ShowPopup();
}

void PrivacyPolicyPopupSample::Describe(engine::Fields& fields) {
    fields.Add("policyUrl", policyUrl)
        .Add("showOnStart", showOnStart)
        .Operation("ShowPopup", [this] { ShowPopup(); })
        .Operation("HidePopup", HidePopup);
}

}  // namespace tools
