#pragma once

#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/ui/button.h"

#include <functional>
#include <optional>
#include <string>

namespace platform::consent {

enum class PrivacyPolicyPopupResult { None, Accept, Close, ViewPolicy };

// A line without a text is hidden; a button without one keeps the template's.
struct PrivacyPolicyPopupConfig {
    using Text = std::optional<std::string>;
    static PrivacyPolicyPopupConfig Default() { return {}; }

    Text eyebrow = "Privacy Policy Update";
    Text title = "We've updated our Privacy Policy";
    Text body1 = "We refreshed how we protect your data to meet the latest regulations.";
    Text body2 = "By continuing to play, you agree to the updated policy.";
    Text acceptLabel = "Got it!";
    Text policyLabel = "View Privacy Policy";
    bool showEyebrow = true, showTitle = true, showBody1 = true, showBody2 = true, showDivider = true;
    bool showCloseButton = true, showAcceptButton = true, showPolicyButton = true;
    std::string policyUrl{};
    bool openPolicyUrlAutomatically = true;
    bool closeOnViewPolicy = false;
    bool closeOnBackdropClick = false;
    bool closeOnEscapeKey = true;
    int sortingOrder = 30000;
    bool dontDestroyOnLoad = false;
    bool autoFitHeight = true;
};

// Tells the player that the privacy policy has changed. The callback hears ViewPolicy for each look at the
// policy, and one final result: None when the popup can't be made or is destroyed.
class PrivacyPolicyPopup final : public engine::Component {
public:
    using Result = PrivacyPolicyPopupResult;
    using Callback = std::function<void(Result)>;
    static constexpr const char* ResourcePath = "PrivacyPolicyPopup/PrivacyPolicyPopup";

    // While one is showing, that one is returned and the callback is dropped.
    static PrivacyPolicyPopup* Show(PrivacyPolicyPopupConfig config, Callback callback);
    static PrivacyPolicyPopup* Show(Callback callback) { return Show({}, std::move(callback)); }
    static void Hide(Result result);
    static PrivacyPolicyPopup* Current();
    static bool IsShowing() { return Current() != nullptr; }

    void EachFrame() override;
    void WhenDestroyed() override { Resolve(Result::None); }
    void Describe(engine::Fields& fields) override;

private:
    void Initialize(PrivacyPolicyPopupConfig newConfig, Callback newCallback);
    void ApplyContent();
    void BindButtons();
    void ViewPolicy();
    void Resolve(Result result);
    void Relayout();
    // Puts it that far below the panel's top, and gives the place of the next. Without a height it is a text.
    float Stack(engine::Component* element, float y, float gap, std::optional<float> height = {}) const;

    engine::Canvas* canvas = nullptr;
    engine::LayoutRect *panel = nullptr, *divider = nullptr;
    engine::TextLabel *eyebrowText = nullptr, *titleText = nullptr, *bodyText1 = nullptr,
                      *bodyText2 = nullptr;
    engine::TextLabel *acceptLabel = nullptr, *policyLabel = nullptr;
    engine::Button *backdropButton = nullptr, *closeButton = nullptr, *acceptButton = nullptr,
                   *policyButton = nullptr;
    float padTop = 47, padBottom = 43, padSide = 43;
    float gapEyebrowToTitle = 21, gapTitleToBody = 39, gapBetweenBody = 30, gapBodyToDivider = 39;
    float gapDividerToButtons = 34, gapBetweenButtons = 21;
    float buttonHeight = 90, dividerHeight = 2;

    std::optional<PrivacyPolicyPopupConfig> config;
    Callback callback;
    bool resolved = false;
};

}  // namespace platform::consent
