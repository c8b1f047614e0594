#include "ui/lock/indicator_with_message.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"

#include <stdexcept>

namespace ui {

using namespace engine;

IndicatorWithMessage& IndicatorWithMessage::Create() {
    Scene& scene = Scene::Current();
    const SceneObject* const made = scene.Assets().templates.Create("IndicatorWithMessage", scene.Root());
    auto* const cover = made ? made->Get<IndicatorWithMessage>() : nullptr;
    if (!cover) throw std::runtime_error("the template IndicatorWithMessage can't be made");
    return *cover;
}

void IndicatorWithMessage::Show(const LockLook& look) {
    Object().SetActive(true);
    curtain->SetTint({0, 0, 0, look.enableCurtain ? 0.8f : 0});
    message->SetText(look.enableCurtain ? look.message : "");
    indicator->SetActive(look.enableCurtain || look.enableIndicator);
}

void IndicatorWithMessage::Hide() {
    Object().SetActive(false);
}

const std::string& IndicatorWithMessage::Text() const {
    return message->Text();
}

void IndicatorWithMessage::SetText(const std::string& text) {
    message->SetText(text);
}

void IndicatorWithMessage::Describe(Fields& fields) {
    fields.Add("curtain", curtain).Add("message", message).Add("indicator", indicator);
}

}  // namespace ui
