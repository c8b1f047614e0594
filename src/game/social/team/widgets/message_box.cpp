#include "game/social/team/widgets/message_box.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/scene/extensions.h"
#include "resources/pool/pool.h"

namespace game::troupel {

using namespace engine;

void MessageBox::SetBoxWidth(float width) {
    RectTransformExtensions::SetWidth(*Object().Rect(), width);
}

void MessageBox::Describe(Fields& fields) {
    fields.Add("boxImage", boxImage).Add("arrowImage", arrowImage);
}

void MessageBoxAnim::Show(std::string message, std::chrono::milliseconds stay, float offset, Kind kind) {
    MessageBoxAnim& box = *resources::Pool::GetItem<MessageBoxAnim>("Troupel_MessageBoxAnim");
    box.duration = stay;
    box.scaleRoot->SetLocalPosition({0, offset, 0});
    box.Init(std::move(message), kind);
    box.StartRoutine(box.ShowAsync());
}

void MessageBoxAnim::Init(std::string message, Kind kind) {
    canvasGroup->SetOpacity(0);
    messageText->SetText(std::move(message));
    scaleRoot->SetLocalScale(1);
    inboxIcon->SetActive(kind == Kind::Daily);
}

Task<> MessageBoxAnim::ShowAsync() {
    co_await PunchAndFade(0.05f, 1);
    co_await Delay(std::chrono::duration<double>(duration).count());
    co_await PunchAndFade(0.1f, 0);
    resources::Pool::AbandonImmediate(Object());
}

Sequence MessageBoxAnim::PunchAndFade(float strength, float opacity) {
    constexpr double seconds = 0.2;
    Sequence both;
    both.Append(PunchScale(*scaleRoot, {strength, strength, strength}, seconds, 1, 1))
        .Join(FadeTo(*canvasGroup, opacity, seconds))
        .SetTarget(Object());
    return both;
}

void MessageBoxAnim::Describe(Fields& fields) {
    fields.Add("canvasGroup", canvasGroup)
        .Add("scaleRoot", scaleRoot)
        .Add("messageText", messageText)
        .Add("inboxIcon", inboxIcon);
}

}  // namespace game::troupel
