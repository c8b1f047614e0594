/*
 * Keeps a label's text, font and font material, or a holder's sprite, in step with the chosen
 * language. Enabling a component loads its content and then subscribes it to language changes, and
 * both paths meet in Reload, which each subclass maps to its own lookups. Empty keys can be filled
 * at creation from what the object shows at that moment. A lookup that finds no text, font or
 * material leaves the display as it is.
 */
#include "resources/localization/localized_components.h"

#include "engine/core/encoding/utf8.h"
#include "engine/scene/drawing/sprite_holder.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

#include <fmt/format.h>

namespace resources {

using namespace engine;

static std::string MaterialNameOf(const TextLabel& label) {
    return label.Style().material ? label.Style().material->name : "";
}

void LocalizedComponent::WhenEnabled() {
    // A language change goes unheard while the component is disabled, so the content is looked up
    // afresh on every enabling.
    Reload();
    LocalizationHelper::AddListener(*this);
}

void LocalizedComponent::WhenDisabled() {
    LocalizationHelper::RemoveListener(*this);
}

void LocalizationText::WhenCreated() {
    if (LocalizationHelper::GlobalSetting().AutoInitializeComponent) CheckDefaultValue();
}

void LocalizationText::CheckDefaultValue() {
    // Keys that are set stay untouched. The object's name serves as text key even without a label.
    if (textKey.empty()) textKey = Object().Name();
    const TextLabel* label = Object().Get<TextLabel>();
    if (label && fontKey.empty()) fontKey = label->Style().font;
    if (label && fontMaterialKey.empty()) fontMaterialKey = MaterialNameOf(*label);
}

void LocalizationText::Initialize() {
    const TextLabel* label = Object().Get<TextLabel>();
    if (!label) return;
    // Line breaks become a marker, so "Play" above "Now" gives the key Play[newline]Now. Unlike
    // CheckDefaultValue, this replaces keys that are already set.
    textKey = fmt::format("{}", fmt::join(Split(label->Text(), '\n'), "[newline]"));
    fontKey = label->Style().font;
    fontMaterialKey = MaterialNameOf(*label);
}

void LocalizationText::ReloadAll() {
    const LocalizationGlobalSetting& setting = LocalizationHelper::GlobalSetting();
    ChangeText();
    if (setting.EnableChangeFontByComponent) ChangeFont();
    if (setting.EnableChangeMaterialByComponent) ChangeFontMaterial();
}

void LocalizationText::ChangeText() {
    TextLabel* label = Object().Get<TextLabel>();
    if (!label || skipChangeText || textKey == noText) return;
    const std::string text = LocalizationHelper::GetString(textKey);
    if (!text.empty()) label->SetText(text);
}

void LocalizationText::ChangeFont() {
    TextLabel* label = Object().Get<TextLabel>();
    const FontAsset* font = label && !fontKey.empty() ? LocalizationHelper::GetFont(fontKey) : nullptr;
    if (!font) return;
    // The copy carries the rest of the style over, so that only the font changes.
    TextStyle style = label->Style();
    style.font = font->font;
    label->SetStyle(style);
}

void LocalizationText::ChangeFontMaterial() {
    TextLabel* label = Object().Get<TextLabel>();
    if (!label || fontMaterialKey.empty()) return;
    if (const Material* material = LocalizationHelper::GetMaterial(fontMaterialKey))
        material->ApplyTo(*label);
}

void LocalizationText::Describe(Fields& fields) {
    fields.Add("textKey", textKey).Add("fontKey", fontKey).Add("fontMaterialKey", fontMaterialKey);
    fields.Add("skipChangeText", skipChangeText);
}

void LocalizationSprite::WhenCreated() {
    const SpriteHolder* holder = Object().Get<SpriteHolder>();
    // A holder may show nothing yet; the key then stays empty.
    if (spriteKey.empty() && holder && holder->Shown()) spriteKey = holder->Shown()->name;
}

void LocalizationSprite::ReloadSprite() {
    SpriteHolder* holder = Object().Get<SpriteHolder>();
    if (!holder) return;
    if (SpriteRef sprite = LocalizationHelper::GetSprite(spriteKey)) holder->SetSprite(std::move(sprite));
}

void LocalizationSprite::Describe(Fields& fields) {
    fields.Add("spriteKey", spriteKey);
}

}  // namespace resources
