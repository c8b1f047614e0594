#include "resources/localization/localized_components.h"

#include "engine/scene/fields.h"
#include "engine/scene/sprite_holder.h"
#include "engine/scene/text_label.h"

namespace resources {

using namespace engine;

void LocalizedComponent::WhenEnabled() {
    Reload();
    LocalizationHelper::AddListener(*this);
}

void LocalizedComponent::WhenDisabled() {
    LocalizationHelper::RemoveListener(*this);
}

void LocalizationText::WhenCreated() {
    if (LocalizationHelper::GlobalSetting().AutoInitializeComponent && textKey.empty())
        textKey = Object().Name();
}

void LocalizationText::Reload() {
    TextLabel* label = Object().Get<TextLabel>();
    if (!label) return;
    if (!skipChangeText && textKey != noText) {
        const std::string text = LocalizationHelper::GetString(textKey);
        if (!text.empty()) label->SetText(text);
    }
    const LocalizationGlobalSetting& setting = LocalizationHelper::GlobalSetting();
    if (setting.EnableChangeFontByComponent && !fontKey.empty()) {
        if (const FontAsset* font = LocalizationHelper::GetFont(fontKey)) {
            TextStyle style = label->Style();
            style.font = font->font;
            label->SetStyle(style);
        }
    }
    if (setting.EnableChangeMaterialByComponent && !fontMaterialKey.empty()) {
        if (const Material* material = LocalizationHelper::GetMaterial(fontMaterialKey))
            material->ApplyTo(*label);
    }
}

void LocalizationText::Describe(Fields& fields) {
    fields.Add("textKey", textKey).Add("fontKey", fontKey).Add("fontMaterialKey", fontMaterialKey);
    fields.Add("skipChangeText", skipChangeText);
}

void LocalizationSprite::WhenCreated() {
    const SpriteHolder* holder = Object().Get<SpriteHolder>();
    if (spriteKey.empty() && holder && holder->Shown()) spriteKey = holder->Shown()->name;
}

void LocalizationSprite::Reload() {
    SpriteHolder* holder = Object().Get<SpriteHolder>();
    if (!holder) return;
    if (SpriteRef sprite = LocalizationHelper::GetSprite(spriteKey)) holder->SetSprite(std::move(sprite));
}

void LocalizationSprite::Describe(Fields& fields) {
    fields.Add("spriteKey", spriteKey);
}

}  // namespace resources
