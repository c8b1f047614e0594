/*
 * Picks the wording of the terms alert by the system's language and pairs it with the company's
 * links. BeginAsyncWithSystemAlert passes the result to the native alert. In each case the two
 * link texts occur word for word in the message and stand in the order of the addresses, terms
 * first, so a change to one has to be carried over to the others.
 */
#include "engine/device/device_language.h"
#include "platform/consent/qj_consent_helper.h"
#include "platform/consent/qj_consent_setting.h"

namespace platform::consent {

TermsAlertTexts QJConsentHelper::GetLocalizationMessageAndLinkTextsAndURL() {
    using enum engine::DeviceLanguage;
    const QJConsentSetting setting = QJConsentSetting::Load();
    // Has two entries even when the settings are empty, so the links keep their places.
    const std::vector urls{setting.termsOfServiceURL, setting.privacyPolicyURL};
    switch (engine::SystemLanguage()) {
        case French:
            return {
                "En appuyant sur \"OK\", vous confirmez que vous acceptez nos Conditions d'utilisation et "
                "que vous avez pris connaissance de notre Politique de confidentialité.",
                {"Conditions d'utilisation", "Politique de confidentialité"},
                urls};
        case German:
            return {
                "Durch Tippen auf \"OK\" bestätigen Sie, dass Sie unseren Nutzungsbedingungen zustimmen und "
                "unsere Datenschutzrichtlinie zur Kenntnis genommen haben.",
                {"Nutzungsbedingungen", "Datenschutzrichtlinie"},
                urls};
        case Japanese:
            return {
                "「OK」をタップすることで、利用規約に同意し、プライバシーポリシーを確認したことになります。",
                {"利用規約", "プライバシーポリシー"},
                urls};
        // The only case with addresses of its own. The language decides here, not the region in
        // the locale's id that ShowTermsForm looks at.
        case Korean:
            return {
                "\"OK\" 버튼을 누르시면 당사의 이용약관과 개인정보 처리방침에 대해 읽고 확인한 것으로 "
                "간주합니다.",
                {"이용약관", "개인정보 처리방침"},
                {setting.termsOfServiceKRURL, setting.privacyPolicyKRURL}};
        case Portuguese:
            return {
                "Ao tocar em \"OK\", você confirma que concorda com nossos Termos de Serviço e reconhece "
                "nossa Política de Privacidade.",
                {"Termos de Serviço", "Política de Privacidade"},
                urls};
        case Spanish:
            return {
                "Al tocar \"OK\", confirma que está de acuerdo con nuestros Términos de Servicio y reconoce "
                "nuestra Política de Privacidad.",
                {"Términos de Servicio", "Política de Privacidad"},
                urls};
        // English, and each language without a case. The quoted button name stays OK in all the
        // texts, because the alert's button is labelled so whatever the language.
        default:
            return {
                "By tapping \"OK,\" you confirm that you agree to our Terms of Service and acknowledge our "
                "Privacy Policy.",
                {"Terms of Service", "Privacy Policy"},
                urls};
    }
}

}  // namespace platform::consent
