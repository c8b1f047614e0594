#include "ui/lock/indicator_with_message.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/text_label.h"
#include "engine/ui/image.h"

namespace ui {

using namespace engine;

IndicatorWithMessage& IndicatorWithMessage::Create() {
    Scene& scene = Scene::Current();
    return *scene.Assets()
                .templates.Create("IndicatorWithMessage", scene.Root())
                ->Get<IndicatorWithMessage>();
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

void IndicatorWithMessage::SetText(const std::string& text) {
    message->SetText(text);
}

void IndicatorWithMessage::Describe(Fields& fields) {
    fields.Add("curtain", curtain).Add("message", message).Add("indicator", indicator);
}

}  // namespace ui
