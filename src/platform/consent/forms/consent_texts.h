#pragma once

#include "engine/scene/drawing/text_label.h"
#include "resources/localization/localization_manager.h"

#include <optional>

namespace platform::consent {

// The fonts in which a language is written. What is missing is reported, and none.
struct QJConsentFontLoader {
    explicit QJConsentFontLoader(engine::DeviceLanguage language);

    const resources::FontAsset* defaultAsset;
    const resources::FontAsset* boldAsset;
    const resources::Material* outlineMaterial;
};

// The module's own texts, apart from the game's.
class CustomLocalizationManager final : public resources::BaseLocalizationManager {
public:
    CustomLocalizationManager() { Initialize(); }

    void Initialize() override;
    std::optional<std::string> TryGetEnglishString(const std::string& key);

private:
    void LoadResources();
};

// Shows every label below it in the device's language; a label's key is the name of its object. That language
// also becomes the stored one.
class FindAndLocalizeAllText final : public engine::Component, public resources::ILocalizationListener {
public:
    void ReloadAll(engine::DeviceLanguage language);
    // The name of the label's material says whether it is "Bold" or has an "Outline".
    static void ApplyLocalizedText(engine::TextLabel& label, const QJConsentFontLoader& fonts,
                                   std::string text);
    void Dispose();

    void OnChangeLanguage(engine::DeviceLanguage oldLanguage, engine::DeviceLanguage newLanguage) override;
    void WhenEnabled() override;
    void WhenDisabled() override { customLocalizationManager.RemoveListener(*this); }
    void WhenDestroyed() override { Dispose(); }

private:
    void Localize(engine::TextLabel& label);

    std::optional<QJConsentFontLoader> fontLoader, englishFontLoader;
    CustomLocalizationManager customLocalizationManager;
};

}  // namespace platform::consent
