/*
 * Show takes a toast from the pool, resets it with Init and starts the routine that animates it
 * and gives it back. Init has to undo all that the last use left behind, since the same object
 * returns.
 */
#include "game/ui/widgets/toast_message_anim.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "resources/pool/pool.h"

namespace game {

using namespace engine;

ToastMessageAnim* ToastMessageAnim::Show(std::string message, SceneObject& parent,
                                         const std::string& itemName) {
    auto* const toast = resources::Pool::GetItem<ToastMessageAnim>(itemName, &parent);
    toast->Init(std::move(message));
    toast->StartRoutine(toast->ShowAsync());
    return toast;
}

void ToastMessageAnim::Init(std::string message) {
    Object().ResetPlace();
    messageText->SetText(std::move(message));
    scaleRoot->SetLocalPosition({});
    scaleRoot->SetLocalScale(0);
    // Switched on last, when text, place and scale are set, and before Show starts the routine on
    // it.
    Object().SetActive(true);
}

Task<> ToastMessageAnim::ShowAsync() {
    const Handle<ToastMessageAnim> stillThere = this;
    Sequence rise;
    rise.Append(MoveLocalBy(*scaleRoot, {0, 50}, duration))
        .Join(ScaleTo(*scaleRoot, 1, 0.2))
        .SetId(Object().Id());
    co_await rise;
    // During the wait the toast may have been destroyed or switched off; only one still showing is
    // given back.
    if (stillThere && IsActive()) Abandon();
}

void ToastMessageAnim::Abandon() {
    resources::Pool::AbandonImmediate(Object());
}

void ToastMessageAnim::WhenDisabled() {
    Tweens::Kill(Object().Id());
}

void ToastMessageAnim::Describe(Fields& fields) {
    fields.Add("scaleRoot", scaleRoot).Add("messageText", messageText).Add("duration", duration);
}

}  // namespace game
