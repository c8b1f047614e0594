/*
 * Draws the phone over the game and turns keys into actions of the phone. A change of the system
 * screens asks for a settling, which replaces the old card by one for the top screen. Running
 * frames read the phone's keys and refresh the banner. Paused frames do so too, but first feed
 * touches and keys to the top screen, since the game's own input rests then.
 */
#include "engine/device/desktop/phone_view.h"

#include "engine/device/desktop/ads/ad_cards.h"
#include "engine/device/desktop/desktop_phone.h"
#include "engine/device/desktop/system_screen_card.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/scene/touch_events.h"
#include "engine/ui/text_field.h"

#include <limits>

namespace engine {

PhoneView& PhoneView::Create(Scene& scene, DesktopPhone& phone) {
    SceneObject& object = scene.Root().AddChild("Phone");
    object.Add<LayoutRect>().Fill();
    auto& canvas = object.Add<Canvas>();
    canvas.SetSortingLayer("Overlay");
    // The highest order there is in the layer, so that no canvas of the game in it can have a
    // higher one.
    canvas.SetSortingOrder(std::numeric_limits<int>::max());
    return object.Add<PhoneView>(phone);
}

void PhoneView::WhenCreated() {
    SceneObject& adBanners = Object().AddChild("AdBanners");
    adBanners.Add<LayoutRect>().Fill();
    adBanners.Add<AdBannerLayer>(phone.ads);
    screens = &Object().AddChild("Screens");
    screens->Add<LayoutRect>().Fill();
    offlineBadge = &AddSystemBadge(Object(), "Offline");
    offlineBadge->SetActive(!Device::IsReachable());
    // Both callbacks hold this view, so the subscriptions are cleared when it is destroyed.
    subscriptions = {phone.screens.OnChange([this] { AskToSettle(); }),
                     FrameLoop::Current().On(FramePhase::Paused, [this] { RunPausedFrame(); })};
    AskToSettle();
}

void PhoneView::EachFrame() {
    // Home and End also move the cursor in a text field, so the phone leaves them alone while the
    // player types.
    if (!IsTyping(GetScene())) ReadPhoneKeys();
    UpdateBanner();
}

void PhoneView::Settle() {
    for (SceneObject* shown : screens->Children())
        shown->Destroy();
    if (const SystemScreen* top = phone.screens.Top())
        AddSystemScreenCard(*screens, *top, [this](const std::string& name) { phone.screens.Press(name); });
}

// The scene's own input stands still. Touches reach nothing of the game, for each screen covers all of it.
void PhoneView::RunPausedFrame() {
    // Comes before the test for a screen, so notifications appear and vanish in a pause without
    // one too.
    UpdateBanner();
    if (!phone.screens.Top()) return;
    // Has to come before the touches and keys are read, which all use this frame's input.
    GetScene().Input().BeginFrame();
    GetScene().Touches().Dispatch(GetScene().Input());
    ReadScreenKeys();
    ReadPhoneKeys();
}

void PhoneView::ReadPhoneKeys() {
    const Input& input = GetScene().Input();
    if (input.WasKeyPressed("Home")) phone.ToggleBackground();
    if (input.WasKeyPressed("End")) phone.device.SetOnline(!Device::IsReachable());
    offlineBadge->SetActive(!Device::IsReachable());
}

void PhoneView::ReadScreenKeys() {
    Input& input = GetScene().Input();
    if (input.WasKeyPressed("Escape") && phone.screens.Top()) {
        // Taken before the screen closes, so that the same press is not used again afterwards.
        input.TakeKey("Escape");
        phone.screens.PressBack();
    }
    for (const char typed : input.TypedText()) {
        // Looked up anew for each character, because the press before may have closed or changed
        // the screen.
        const SystemScreen* const top = phone.screens.Top();
        // Enter presses the last button, such as "Share" on the age sheet, whose first is "Don't
        // share".
        if (typed == '\n' && top && !top->buttons.empty()) {
            phone.screens.Press(top->buttons.back().text);
        } else if (top && top->name == "NumberInput") {
            phone.screens.Press(typed == '\b' ? "Delete" : std::string(1, typed));
        }
    }
}

void PhoneView::UpdateBanner() {
    const DesktopNotifications::Entry* const shown = phone.notifications.Banner();
    std::string text = shown ? shown->title + '\n' + shown->message : "";
    // Rebuilds the banner only when its words change. Two notifications in a row with equal title
    // and message keep the same banner, and without one the text is empty.
    if (text == bannerText) return;
    bannerText = std::move(text);
    if (banner) banner->Destroy();
    banner = shown ? &AddSystemBanner(Object(), Device::Facts().productName, shown->title, shown->message)
                   : nullptr;
}

}  // namespace engine
