/*
 * Puts the consent module's labels into the device's language, together with fonts that can show
 * it. Enabling the component leads to ReloadAll, either directly or through a language change
 * reported by the localization manager. ReloadAll loads the fonts and then visits each label below
 * the object, where Localize picks the text and ApplyLocalizedText sets style and text. The fonts
 * live until Dispose or the next reload.
 */
#include "platform/consent/forms/consent_texts.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/resources.h"
#include "engine/scene/scene_object.h"
#include "foundation/extensions/format.h"
#include "foundation/extensions/replace_all.h"
#include "platform/consent/qj_consent_setting.h"
#include "platform/core/module_guard.h"
#include "platform/core/warn_on_failure.h"

namespace platform::consent {

namespace {

using engine::DeviceLanguage;
using foundation::Assertion;

// Without a second name, bold takes the regular one: {"A"} gives "A" for both. This relies on
// regular being declared first, since members are initialized in that order.
struct FontNames {
    std::string regular;
    std::string bold = regular;
};

FontNames FontNamesOf(DeviceLanguage language) {
    switch (language) {
        case DeviceLanguage::Korean:
            return {"FontAssets/QJConsent_NotoSansKR-Regular SDF"};
        case DeviceLanguage::Japanese:
            return {"FontAssets/NotoSansJP-Regular SDF"};
        case DeviceLanguage::Chinese:
            return {"FontAssets/NotoSansSC-Regular SDF"};
        default:
            return {"FontAssets/NotoSans-Regular SDF", "FontAssets/NotoSans-Bold SDF"};
    }
}

}  // namespace

// The outline's name is built from the bold one, for example "FontAssets/NotoSans-Bold SDF
// Outline". The checks only report; a pointer may remain null, and ApplyLocalizedText tests each
// before using it.
QJConsentFontLoader::QJConsentFontLoader(DeviceLanguage language) {
    const FontNames names = FontNamesOf(language);
    defaultAsset = resources::FontAssetCacheHelper::Find(names.regular);
    boldAsset = resources::FontAssetCacheHelper::Find(names.bold);
    outlineMaterial = resources::MaterialCacheHelper::Find(names.bold + " Outline");
    Assertion::Check(defaultAsset, "QJConsentFontLoader.QJConsentFontLoader DefaultAsset is null");
    Assertion::Check(boldAsset, "QJConsentFontLoader.QJConsentFontLoader BoldAsset is null");
    Assertion::Check(outlineMaterial, "QJConsentFontLoader.QJConsentFontLoader OutlineMaterial is null");
}

// Loads the module's strings first, so that they are in place when the base class initializes.
void CustomLocalizationManager::Initialize() {
    ModuleGuard("CustomLocalizationManager.LoadResources", [this] { LoadResources(); });
    BaseLocalizationManager::Initialize();
}

void CustomLocalizationManager::LoadResources() {
    constexpr const char* name = "QJConsentLocalization";
    const auto textAsset = engine::Resources::LoadText(name);
    if (Assertion::Check(textAsset.has_value(), "CustomLocalizationManager.LoadResources textAsset is null"))
        Strings().LoadStringInfosFromJson(*textAsset, name);
}

std::optional<std::string> CustomLocalizationManager::TryGetEnglishString(const std::string& key) {
    return Strings().TryGetString(DeviceLanguage::English, key);
}

void FindAndLocalizeAllText::ReloadAll(DeviceLanguage language) {
    WarnOnFailure("FindAndLocalizeAllText.ReloadAll Exception ", [&] {
        fontLoader.emplace(language);
        // English is loaded for whatever the language, because a label without a translation falls
        // back to it. Both loaders must be filled before Localize dereferences them.
        englishFontLoader.emplace(DeviceLanguage::English);
        const auto labels = Object().AllBelow<engine::TextLabel>();
        Assertion::Check(!labels.empty(), "FindAndLocalizeAllText.ReloadAll resource.Any() is false");
        for (engine::TextLabel* label : labels)
            Localize(*label);
    });
}

// Looks for the text in the current language, then in English, and counts an empty translation as
// missing. If neither exists, the label keeps its text, but a placeholder in it is still filled.
void FindAndLocalizeAllText::Localize(engine::TextLabel& label) {
    if (engine::Trim(label.Text()).empty()) return;
    const std::string& key = label.Object().Name();
    const std::string own = customLocalizationManager.TryGetString(key).value_or("");
    const std::string text =
        own.empty() ? customLocalizationManager.TryGetEnglishString(key).value_or("") : own;
    // The font follows the language of the text found, so an English fallback isn't drawn in the
    // other language's font.
    if (!text.empty()) ApplyLocalizedText(label, own.empty() ? *englishFontLoader : *fontLoader, text);
    // Checked after the translation is applied, because the translation may bring the placeholder
    // with it.
    if (label.Text().find("{0}") == std::string::npos) return;
    label.SetText(foundation::Format(label.Text(), QJConsentSetting::Load().companyDisplayName));
}

void FindAndLocalizeAllText::ApplyLocalizedText(engine::TextLabel& label, const QJConsentFontLoader& fonts,
                                                std::string text) {
    engine::TextStyle style = label.Style();
    const std::string material = style.material ? style.material->name : "";
    Assertion::Check(!material.empty(), "FindAndLocalizeAllText.ApplyLocalizedText material is null");
    const bool isOutlined = material.find("Outline") != material.npos;
    // An outline implies bold: a material named "X-Regular SDF Outline" gets the bold font, while
    // plain "X-Regular SDF" gets the default one. An empty name is reported and treated as
    // regular.
    const bool isBold = isOutlined || material.find("Bold") != material.npos;
    if (const resources::FontAsset* font = isBold ? fonts.boldAsset : fonts.defaultAsset)
        style.font = font->font;
    // Other labels keep the material they had.
    if (isOutlined && fonts.outlineMaterial) style.material = fonts.outlineMaterial->font;
    label.SetStyle(std::move(style));
    // Turns a backslash followed by the letter n, two characters in the text, into a real line
    // break.
    foundation::ReplaceAll(text, "\\n", "\n");
    label.SetText(std::move(text));
}

void FindAndLocalizeAllText::Dispose() {
    fontLoader.reset();
    englishFontLoader.reset();
}

void FindAndLocalizeAllText::OnChangeLanguage(DeviceLanguage oldLanguage, DeviceLanguage newLanguage) {
    if (oldLanguage != newLanguage) ReloadAll(newLanguage);
}

void FindAndLocalizeAllText::WhenEnabled() {
    // Comes before ChangeLanguage, so that the change can reach OnChangeLanguage and reload the
    // labels.
    customLocalizationManager.AddListener(*this);
    const DeviceLanguage language = engine::SystemLanguage();
    // With the language already right there is no change to report, so the labels are loaded
    // directly.
    if (customLocalizationManager.GetLanguage() == language) return ReloadAll(language);
    customLocalizationManager.ChangeLanguage(language);
}

}  // namespace platform::consent
