#pragma once

#include "engine/scene/component.h"
#include "resources/localization/localization_manager.h"

#include <string>

// Components that keep what their object shows in the player's language, while they are active.

namespace resources {

class LocalizedComponent : public engine::Component, public ILocalizationListener {
public:
    virtual void Reload() = 0;

    void WhenEnabled() override;
    void WhenDisabled() override;
    void OnChangeLanguage(engine::DeviceLanguage, engine::DeviceLanguage) override { Reload(); }
};

// Of the text on its object. An empty text key is the object's name, an empty key of font or material the
// one that it has.
class LocalizationText : public LocalizedComponent {
public:
    // The key of a text that stays as it is.
    static constexpr const char* noText = "__NONE__";

    const std::string& Key() const { return textKey; }
    // For authors: makes the keys of what the label shows now.
    void Initialize();

    virtual void ReloadAll();
    virtual void ChangeText();
    virtual void ChangeFont();
    virtual void ChangeFontMaterial();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Reload() override { ReloadAll(); }
    void CheckDefaultValue();

    std::string textKey, fontKey, fontMaterialKey;
    bool skipChangeText = false;
};

// Of the picture on its object. An empty key is the name of the sprite that it has.
class LocalizationSprite final : public LocalizedComponent {
public:
    void ReloadSprite();

    void WhenCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Reload() override { ReloadSprite(); }

    std::string spriteKey;
};

using LocalizationImage = LocalizationSprite;
using LocalizationSpriteRenderer = LocalizationSprite;

}  // namespace resources
