/*
 * Tries out the popup frame with two templates that share one handler. The page opens the first
 * with a callback as its parameter; its Shop button brings up the second through PopupUtility and
 * hands the callback on. The callback raises a counter that the page's readout shows, so one can
 * see how often the first popup came back.
 */
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/ui/widgets/popups/popup_utility.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

// Shows the frame with a button of each colour. OnClickShop is the operation that SamplePopup adds
// in Describe. Ask names no operation here, and Sold out is switched off to show that look.
constexpr const char* samplePopupTemplate = R"({
    "template": "BasePopup",
    "SamplePopup": {},
    "children": [{"name": "Panel", "LayoutRect": {"size": [600, 740]}, "children": [
        {"name": "Title", "TextLabel": {"text": "Out of Lives"}},
        {"template": "PopupInset", "LayoutRect": {"position": [0, 140], "size": [440, 200]}, "children": [
            {"LayoutRect": {"size": [170, 170]}, "Image": {"sprite": "reward_heart"}}]},
        {"template": "PopupText", "LayoutRect": {"position": [0, -20]},
         "TextLabel": {"text": "A fresh batch is in the oven. Refill now, or wait a little."}},
        {"template": "GreenButton", "LayoutRect": {"position": [-124, -136], "size": [240, 100]},
         "Button": {"onClick": "OnClickClose"}},
        {"template": "OrangeButton", "LayoutRect": {"position": [124, -136], "size": [240, 100]},
         "Button": {"onClick": "OnClickShop"}, "children": [{"name": "Label", "TextLabel": {"text": "Shop"}}]},
        {"template": "BlueButton", "LayoutRect": {"position": [-124, -246], "size": [240, 100]},
         "children": [{"name": "Label", "TextLabel": {"text": "Ask"}}]},
        {"name": "Sold out", "template": "GreenButton", "LayoutRect": {"position": [124, -246], "size": [240, 100]},
         "Button": {"interactable": false}, "children": [{"name": "Label", "TextLabel": {"text": "Sold out"}}]}
    ]}]
})";

// Built on the bare popup, so it brings its own panel and slide: in with direction down, out with
// direction left. It uses the same handler, but has no Shop button, so the chain ends here.
constexpr const char* slidingPopupTemplate = R"({
    "template": "BarePopup",
    "CustomSlideAnimation": {"curtain": "Curtain", "root": "Panel", "inDirection": "down", "outDirection": "left"},
    "SamplePopup": {},
    "children": [{"name": "Panel", "template": "PopupPanel", "LayoutRect": {"size": [540, 420]}, "children": [
        {"name": "Title", "TextLabel": {"text": "Shop"}},
        {"template": "PopupText", "LayoutRect": {"position": [0, 24], "size": [420, 110]},
         "TextLabel": {"text": "The other popup has stepped aside."}},
        {"template": "GreyButton", "LayoutRect": {"position": [0, -96]}, "Button": {"onClick": "OnClickClose"},
         "children": [{"name": "Label", "TextLabel": {"text": "Later"}}]}
    ]}]
})";

// Opened with what it is to call when it comes back.
class SamplePopup final : public ui::BasePopupHandler {
public:
    SamplePopup() : BasePopupHandler("SamplePopup") {}

    // The callback is taken anew at each opening, before Shop can be pressed and pass it on.
    void OnWillEnter(const ui::AnyValue& param) override {
        BasePopupHandler::OnWillEnter(param);
        whenBack = param.Or<game::PopupUtility::Callback>();
    }
    void Describe(Fields& fields) override {
        BasePopupHandler::Describe(fields);
        // Hands over this popup as the one that steps aside, together with the callback for its
        // return. The task goes to the application scope and not to a routine of this popup.
        fields.Operation("OnClickShop", [this] {
            foundation::ApplicationScope().Run(
                game::PopupUtility::ShowSpuriously("SlidingSample", this, whenBack));
        });
    }

private:
    game::PopupUtility::Callback whenBack;
};

}  // namespace

void ShowFrame(SceneObject& page) {
    // The templates below name this component, so it has to be known before Open can build them.
    RegisterComponent<SamplePopup>("SamplePopup");
    TemplateLibrary& templates = page.GetScene().Assets().templates;
    templates.Add("Sample", samplePopupTemplate);
    templates.Add("SlidingSample", slidingPopupTemplate);

    AddImage(page, "background_play", Rect::Around({}, {680, 1020})).SetKeepAspect(true);
    // Starts at zero. The callback and the readout both outlive this function, so each holds a
    // share of the counter by value.
    const auto returns = std::make_shared<int>();
    // Typed as Callback and not auto, because OnWillEnter asks the AnyValue for exactly that type;
    // a bare lambda would be held under its own.
    const game::PopupUtility::Callback count = [returns] { ++*returns; };
    OnClick(AddButton(page, "Open", Rect::Around({0, 100}, {340, 90})),
            [count] { ui::PopupManager::Show("Sample", ui::AnyValue(count)); });
    AddReadout(page, {0, 0}, [returns] { return fmt::format("came back: {}", *returns); });
}

}  // namespace tools
