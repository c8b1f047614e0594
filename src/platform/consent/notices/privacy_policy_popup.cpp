/*
 * Shows at most one privacy policy popup at a time and reports through a callback how the player
 * left it. Show creates it from a template, and Initialize fills in the texts, binds the buttons
 * and, if wanted, stacks the elements to fit their heights. The buttons, the back key and Hide all
 * end in Resolve, which takes effect once. Viewing the policy is the exception: it can be reported
 * while the popup stays open. A shared handle remembers the current popup and is given up before
 * the final callback runs.
 */
#include "platform/consent/notices/privacy_policy_popup.h"

#include "engine/core/console.h"
#include "engine/core/stack_trace.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_loader.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/device/native_interface.h"

#include <cmath>

namespace platform::consent {

namespace {

using engine::ConsoleEntry;

struct ShownPolicy : foundation::Singleton<ShownPolicy> {
    engine::Handle<PrivacyPolicyPopup> current;
};

void Complain(ConsoleEntry kind, const std::string& text) {
    engine::Console::Write(kind, "[PrivacyPolicyPopup] " + text);
}

// Catches whatever is thrown, so that a failure in one step is written to the console and the
// caller's next steps still run.
void ComplainOnFailure(ConsoleEntry kind, const std::string& prefix, const std::function<void()>& operation) {
    try {
        operation();
    } catch (...) {
        Complain(kind, prefix + engine::Describe(std::current_exception()));
    }
}

void SwitchElement(engine::Component* element, bool isShown) {
    if (element) element->Object().SetActive(isShown);
}

void PutText(engine::TextLabel* label, const PrivacyPolicyPopupConfig::Text& text) {
    // An unset text leaves the template's own words in place.
    if (label && text) label->SetText(*text);
}

void PutLine(engine::TextLabel* label, const PrivacyPolicyPopupConfig::Text& text, bool isWanted) {
    PutText(label, text);
    // A line needs both the wish to show it and some words. An unset or empty text switches it
    // off, and Relayout then leaves no room for it.
    SwitchElement(label, isWanted && text && !text->empty());
}

void Rebind(engine::Button* button, std::function<void()> action) {
    if (!button) return;
    // Clears earlier listeners first, so one click runs one action however often the button is
    // bound.
    button->RemoveAllListeners();
    button->AddListener(std::move(action));
}

float HeightOfLine(const engine::TextLabel& label) {
    // Takes the first height above zero: the preferred one rounded up, so 20.2 gives 21, or else
    // the present one. If neither helps, 1.4 times the style's size is used: 20 gives 28.
    for (const float height : {std::ceil(label.PreferredHeight()), label.Object().Rect()->Size().y}) {
        if (height > 0) return height;
    }
    return label.Style().size * 1.4f;
}

}  // namespace

PrivacyPolicyPopup* PrivacyPolicyPopup::Show(PrivacyPolicyPopupConfig config, Callback callback) {
    // The new config and callback are dropped, and that callback is never called. The caller gets
    // the popup already there.
    if (IsShowing()) {
        Complain(ConsoleEntry::Warning, "이미 표시 중입니다. 중복 호출을 무시합니다.");
        return Current();
    }
    engine::Scene& scene = engine::Scene::Current();
    // A popup that must outlive a scene load goes below the root. Otherwise it goes below the
    // loader's active object, or below the root if there is none.
    engine::SceneObject* const loaded = config.dontDestroyOnLoad ? nullptr : scene.Loader().Active();
    engine::SceneObject* const made =
        scene.Assets().templates.Create(ResourcePath, loaded ? *loaded : scene.Root());
    auto* const popup = made ? made->Get<PrivacyPolicyPopup>() : nullptr;
    if (!popup) {
        Complain(ConsoleEntry::Error, std::string("Resources/") + ResourcePath +
                                          (made ? " has no PrivacyPolicyPopup" : " is missing"));
        // The template exists but lacks the component, so the object just made would be left over.
        if (made) made->Destroy();
        // The caller still gets its one answer when nothing can be shown. This is why the callback
        // is moved only further down.
        if (callback) callback(Result::None);
        return nullptr;
    }
    // Comes before the popup is made current, so one whose setup throws is not remembered as
    // shown.
    popup->Initialize(std::move(config), std::move(callback));
    ShownPolicy::Instance().current = popup;
    return popup;
}

void PrivacyPolicyPopup::Hide(Result result) {
    // Ends the popup just as a button would, callback included. Without a popup it does nothing.
    if (IsShowing()) Current()->Resolve(result);
}

PrivacyPolicyPopup* PrivacyPolicyPopup::Current() {
    return ShownPolicy::Instance().current.Get();
}

void PrivacyPolicyPopup::Initialize(PrivacyPolicyPopupConfig newConfig, Callback newCallback) {
    config = std::move(newConfig);
    callback = std::move(newCallback);
    if (canvas) {
        canvas->SetOverrideSorting(true);
        canvas->SetSortingOrder(config->sortingOrder);
    }
    ApplyContent();
    BindButtons();
    // Must follow ApplyContent, since the heights depend on the texts and on which elements are
    // on. If it fails, the popup stays usable with whatever layout it has by then.
    if (config->autoFitHeight && panel)
        ComplainOnFailure(ConsoleEntry::Warning, "Relayout: ", [this] { Relayout(); });
}

void PrivacyPolicyPopup::ApplyContent() {
    PutLine(eyebrowText, config->eyebrow, config->showEyebrow);
    PutLine(titleText, config->title, config->showTitle);
    PutLine(bodyText1, config->body1, config->showBody1);
    PutLine(bodyText2, config->body2, config->showBody2);
    PutText(acceptLabel, config->acceptLabel);
    PutText(policyLabel, config->policyLabel);
    SwitchElement(divider, config->showDivider);
    SwitchElement(closeButton, config->showCloseButton);
    SwitchElement(acceptButton, config->showAcceptButton);
    SwitchElement(policyButton, config->showPolicyButton);
}

void PrivacyPolicyPopup::BindButtons() {
    const auto close = [this] { Resolve(Result::Close); };
    Rebind(acceptButton, [this] { Resolve(Result::Accept); });
    Rebind(closeButton, close);
    Rebind(policyButton, [this] { ViewPolicy(); });
    Rebind(backdropButton, close);
    // The listener is bound in either case; the config decides only whether the backdrop takes
    // clicks.
    if (backdropButton) backdropButton->SetInteractable(config->closeOnBackdropClick);
}

void PrivacyPolicyPopup::ViewPolicy() {
    // Opened before the popup is resolved, because the address lives in its config. The view is
    // reported even if opening fails.
    if (config->openPolicyUrlAutomatically && !config->policyUrl.empty())
        ComplainOnFailure(ConsoleEntry::Error,
                          "URL 열기 실패: ", [this] { NativeInterface::OpenURL(config->policyUrl); });
    if (config->closeOnViewPolicy) return Resolve(Result::ViewPolicy);
    // A copy, for it may hide the popup.
    if (const Callback tell = callback) tell(Result::ViewPolicy);
}

void PrivacyPolicyPopup::Resolve(Result result) {
    // Marked before anything else, so a second click, or a callback that calls Hide, can't end the
    // popup twice.
    if (std::exchange(resolved, true)) return;
    // Moved out to a local, so that it can run after the popup is given up and its destruction
    // asked for.
    const Callback tell = std::exchange(callback, nullptr);
    // Given up before the callback runs, so the callback may show a new popup at once.
    if (Current() == this) ShownPolicy::Instance().current = nullptr;
    Object().Destroy();
    if (tell) ComplainOnFailure(ConsoleEntry::Error, "콜백 처리 중 예외: ", [&] { tell(result); });
}

// Here y is the distance from the panel's top down to the next free place. Each element passes on
// its lower edge plus its gap, and the last one has no gap because padBottom follows.
void PrivacyPolicyPopup::Relayout() {
    float y = Stack(eyebrowText, padTop, gapEyebrowToTitle);
    y = Stack(titleText, y, gapTitleToBody);
    y = Stack(bodyText1, y, gapBetweenBody);
    y = Stack(bodyText2, y, gapBodyToDivider);
    y = Stack(divider, y, gapDividerToButtons, dividerHeight);
    y = Stack(acceptButton, y, gapBetweenButtons, buttonHeight);
    y = Stack(policyButton, y, 0, buttonHeight);
    panel->SetSize({panel->Size().x, y + padBottom});
}

float PrivacyPolicyPopup::Stack(engine::Component* element, float y, float gap,
                                std::optional<float> height) const {
    engine::LayoutRect* const rect = element ? element->Object().Rect() : nullptr;
    // A hidden element takes neither height nor gap: the next one moves up into its place.
    if (!rect || !element->Object().IsSwitchedOn()) return y;
    const float heightBefore = rect->Size().y;
    // Stretches the element across the panel's top edge, so its width is given relative to the
    // panel: 300 wide with a padSide of 20 leaves 260.
    rect->SetAnchors({0, 1}, {1, 1});
    rect->SetPivot({0.5f, 1});
    // The width first: a text's height follows from it.
    rect->SetSizeDelta({-2 * padSide, heightBefore});
    // Only the texts come without a height, so an element passed that way must have a TextLabel.
    if (!height) height = HeightOfLine(*element->Object().Get<engine::TextLabel>());
    rect->SetSizeDelta({-2 * padSide, *height});
    // Negative, for y counts downwards here while positions grow upwards.
    rect->SetAnchoredPosition({0, -y});
    // From 20, a height of 30 and a gap of 10 lead to 60.
    return y + *height + gap;
}

void PrivacyPolicyPopup::EachFrame() {
    // Before Initialize has set the config, the key is left alone.
    if (!config || !GetScene().Input().WasKeyPressed("Escape")) return;
    // In either case it is not meant for the page behind.
    GetScene().Input().TakeKey("Escape");
    if (config->closeOnEscapeKey) Resolve(Result::Close);
}

void PrivacyPolicyPopup::Describe(engine::Fields& fields) {
    fields.Add("canvas", canvas)
        .Add("panel", panel)
        .Add("backdropButton", backdropButton)
        .Add("divider", divider);
    fields.Add("eyebrowText", eyebrowText).Add("titleText", titleText);
    fields.Add("bodyText1", bodyText1).Add("bodyText2", bodyText2);
    fields.Add("closeButton", closeButton)
        .Add("acceptButton", acceptButton)
        .Add("policyButton", policyButton);
    fields.Add("acceptLabel", acceptLabel).Add("policyLabel", policyLabel);
    fields.Add("padTop", padTop).Add("padBottom", padBottom).Add("padSide", padSide);
    fields.Add("gapEyebrowToTitle", gapEyebrowToTitle).Add("gapTitleToBody", gapTitleToBody);
    fields.Add("gapBetweenBody", gapBetweenBody).Add("gapBodyToDivider", gapBodyToDivider);
    fields.Add("gapDividerToButtons", gapDividerToButtons).Add("gapBetweenButtons", gapBetweenButtons);
    fields.Add("buttonHeight", buttonHeight).Add("dividerHeight", dividerHeight);
}

}  // namespace platform::consent
