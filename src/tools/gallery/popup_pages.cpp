/*
 * Shows how popups stack, queue and give back a value, and how two pages take turns. ShowPopups
 * registers the popup's handler and a template for each treat, and only then offers the buttons
 * that open them. The number of a treat travels to the popup as its parameter; the value the popup
 * closes with comes back to the coroutine in TreatCounter, which turns it into the readout's text.
 * The pages below are switched by PageManager, through the same method for the back key and for
 * the button.
 */
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/page/page_manager.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <array>

#include <fmt/format.h>

namespace tools {

using namespace engine;
using ui::AnyValue;
using ui::PageManager;
using ui::PopupManager;

namespace {

// Not among the assets: the players' program doesn't know its handler.
constexpr const char* treatTemplate = R"({
    "template": "BasePopup",
    "TreatPopup": {"title": "Title", "picture": "Picture"},
    "children": [{"name": "Panel", "children": [
        {"name": "Picture", "LayoutRect": {"position": [0, 50], "size": [190, 190]}, "Image": {"keepAspect": true}},
        {"name": "More", "template": "BlueButton", "LayoutRect": {"position": [-120, -160], "size": [224, 100]},
         "Button": {"onClick": "OnClickMore"}, "children": [{"name": "Label", "TextLabel": {"text": "More"}}]},
        {"name": "Take", "template": "GreenButton", "LayoutRect": {"position": [120, -160], "size": [224, 100]},
         "Button": {"onClick": "OnClickTake"}, "children": [{"name": "Label", "TextLabel": {"text": "Take"}}]}
    ]}]
})";

// The popup's name serves three times: to register the template, to open the popup and to begin
// the answer's text.
struct Treat {
    const char* popup;
    const char* sprite;
};
// The index is what a popup gets as its parameter, and More opens the next index, so the order
// here is the order of the stack.
constexpr std::array treats{Treat{"Coins", "reward_coin"}, Treat{"Hearts", "reward_heart"},
                            Treat{"Scoop", "reward_item_scoop"}};

// Opened with the number of a treat; answers true when the player takes it.
class TreatPopup final : public ui::BasePopupHandler {
public:
    TreatPopup() : BasePopupHandler("TreatPopup") {}

    // Relies on a size_t that is a valid index of treats, so callers must pass that very type. The
    // panel's height follows from it: treats 0, 1 and 2 land at y 150, 0 and -150.
    void OnWillEnter(const AnyValue& param) override {
        BasePopupHandler::OnWillEnter(param);
        treat = param.Or<size_t>();
        title->SetText(treats[treat].popup);
        picture->SetSprite(treats[treat].sprite);
        // Each a little lower, so that one sees the stack.
        Object().Find("Panel")->SetLocalPosition({0, 150 - 150 * static_cast<float>(treat)});
        // The last treat has no next one: for 2 the test is 3 < 3, and the button goes. This is
        // also what keeps treat + 1 within the array when OnClickMore uses it.
        Object().Find("Panel/More")->SetActive(treat + 1 < treats.size());
    }

    // The names given here must match those in the template: title and picture are filled from its
    // "TreatPopup" entry, and the two operations are what its buttons name in onClick. Close(true)
    // is the value that the awaiting coroutine reads as taken.
    void Describe(Fields& fields) override {
        BasePopupHandler::Describe(fields);
        fields.Add("title", title)
            .Add("picture", picture)
            .Operation("OnClickMore", [this] { PopupManager::Show(treats[treat + 1].popup, treat + 1); })
            .Operation("OnClickTake", [] { ui::PopupManager::Close(true); });
    }

private:
    TextLabel* title = nullptr;
    Image* picture = nullptr;
    size_t treat = 0;
};

// Hears only of the popups it opened itself. One opened through More is shown without awaiting, so
// its result goes nowhere.
class TreatCounter final : public Component {
public:
    std::string answer = "no answer yet";

    // Taking size_t matters: the plain 0 from the button becomes the type that OnWillEnter asks
    // for.
    void Show(size_t treat) {
        StartRoutine(Note(treat, PopupManager::ShowAsync(treats[treat].popup, treat)));
    }
    // Starts one routine for each treat without waiting between them; the queue keeps the popups
    // apart. Each routine writes the same answer, so the readout shows the one that finished last.
    void QueueAll() {
        for (size_t treat = 0; treat < treats.size(); ++treat)
            StartRoutine(Note(treat, PopupManager::QueueAsync(treats[treat].popup, treat)));
    }

private:
    // Both parameters are taken by value, so the coroutine's frame owns them while it waits.
    // Taking the hearts gives "Hearts: taken".
    Task<> Note(size_t treat, Task<AnyValue> shown) {
        const AnyValue taken = co_await shown;
        answer = fmt::format("{}: {}", treats[treat].popup, taken.Or<bool>() ? "taken" : "left");
    }
};

// The back key leads to the other one.
class CubePage final : public ui::PageHandler {
public:
    // Finds its partner by name, so the two objects must be called "Red" and "Blue".
    void OnEscape() override { PageManager::Change(GetName() == "Red" ? "Blue" : "Red"); }
    // Only the page being shown clears the manager, lest it keep pointing at a destroyed object.
    // The other one goes without touching it.
    void WhenDestroyed() override {
        if (PageManager::CurrentPage() == this) PageManager::Clear();
    }
};

// Sets five images around the middle, at x from -240 to 240 in steps of 120.
void AddCubePage(SceneObject& parent, std::string name, std::string_view sprite) {
    SceneObject& cubes = parent.AddChild(std::move(name));
    for (int i = -2; i <= 2; ++i)
        AddImage(cubes, sprite, Rect::Around({static_cast<float>(i) * 120, -130}, {114, 120}));
    cubes.Add<CubePage>();
}

}  // namespace

void ShowPopups(SceneObject& page) {
    RegisterComponent<TreatPopup>("TreatPopup");
    // One template under three names; what differs comes with the parameter.
    for (const Treat& treat : treats)
        page.GetScene().Assets().templates.Add(treat.popup, treatTemplate);

    auto& counter = page.Add<TreatCounter>();
    AddTray(page, {-330, 130, 660, 340});
    OnClick(AddButton(page, "Show one", Rect::Around({0, 390}, {340, 90})), [&counter] { counter.Show(0); });
    OnClick(AddButton(page, "Queue three", Rect::Around({0, 280}, {340, 90})),
            [&counter] { counter.QueueAll(); });
    AddReadout(page, {0, 180}, [&counter] { return counter.answer; });

    AddTray(page, {-330, -400, 660, 420});
    SceneObject& pages = page.AddChild("Pages");
    AddCubePage(pages, "Red", "block_r");
    AddCubePage(pages, "Blue", "block_b");
    pages.Add<ui::PageParent>();
    // Makes a page current before the button below can ask for CurrentPage, whose result it uses
    // without a check.
    PageManager::ChangeImmediate("Red");
    OnClick(AddButton(page, "Other page", Rect::Around({0, -300}, {340, 90})),
            [] { PageManager::CurrentPage()->OnEscape(); });
    AddCaption(page, "the back key closes the top popup, or else turns these pages", {0, -430});
}

}  // namespace tools
