/*
 * Keeps the list of pages and shows them one at a time, with a title above and two buttons below.
 * `OpenGallery` lays out the background, turns the wanted name into an index and adds a component
 * that starts there. That component builds its lasting frame once, then destroys and rebuilds the
 * page object at every turn. A page therefore starts afresh whenever it is shown, and whatever it
 * adds below its object goes with it.
 */
#include "tools/gallery/gallery.h"

#include "engine/core/console.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/safe_area.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {

using namespace engine;

// The list is built at the first call and lives until the program ends, so references into it stay
// valid. Its order is the order of turning, and its names are what `OpenGallery` searches for; the
// first entry is also the fallback.
const std::vector<GalleryPage>& GalleryPages() {
    static const std::vector<GalleryPage> pages{
        // clang-format off
        {"Objects", ShowObjects},
        {"Sprites", ShowSprites},
        {"Order", ShowOrder},
        {"Masks", ShowMasks},
        {"Texts", ShowTexts},
        {"Tags", ShowTags},
        {"Fields", ShowFields},
        {"Controls", ShowControls},
        {"Sizing", ShowSizing},
        {"Decorations", ShowDecorations},
        {"Drawing", ShowDrawing},
        {"SafeArea", ShowSafeArea},
        {"Buttons", ShowButtons},
        {"Layouts", ShowLayouts},
        {"Popup", ShowPopup},
        {"Input", ShowInput},
        {"Popups", ShowPopups},
        {"Notices", ShowNotices},
        {"Changes", ShowChanges},
        {"Tabs", ShowTabs},
        {"Tables", ShowTables},
        {"Pagers", ShowPagers},
        {"Scenes", ShowScenes},
        {"Tweens", ShowTweens},
        {"Endings", ShowEndings},
        {"Animators", ShowAnimators},
        {"Effects", ShowEffects},
        {"Pools", ShowPools},
        {"Sounds", ShowSounds},
        {"Phone", ShowPhone},
        {"Services", ShowServices},
        {"Account", ShowAccount},
        {"Ads", ShowAds},
        {"RemoteValues", ShowRemoteValues},
        {"KeyValues", ShowKeyValues},
        {"MobileSdk", ShowMobileSdk},
        {"Consent", ShowConsent},
        {"Bundles", ShowBundles},
        {"Frame", ShowFrame},
        {"Bars", ShowBars},
        {"Economy", ShowEconomy},
        {"GamePopups", ShowGamePopups},
        {"Shop", ShowShop},
        {"League", ShowLeague},
        {"Spin", ShowSpin},
        {"TreasureRace", ShowTreasureRace},
        {"Chests", ShowChests},
        {"Dialogue", ShowDialogue},
        {"Drawers", ShowDrawers},
        {"Bubbles", ShowBubbles},
        {"Transitions", ShowTransitions},
        {"Widgets", ShowWidgets},
        {"Splines", ShowSplines},
        {"Mistakes", ShowMistakes},
        // clang-format on
    };
    return pages;
}

namespace {

// Holds the index of the page shown and a handle to its object. The index must be within the list
// from the start, because the first turn shows it without a step.
class Gallery final : public Component {
public:
    explicit Gallery(size_t first) : shown(first) {}

    void WhenCreated() override {
        SceneObject& frame = Object().AddChild("Frame");
        frame.Add<LayoutRect>().Fill();
        frame.Add<SafeArea>();
        title = &AddText(frame, "", {-330, 0, 660, 70}, 44);
        TextStyle style = title->Style();
        style.outlineWidth = 5;
        title->SetStyle(style);
        title->Object().Rect()->SetAnchors({0.5f, 1});
        title->Object().Rect()->SetAnchoredPosition({0, -45});
        // The step also places the button: -1 puts "Back" 200 units left of the middle and 1 puts
        // "Next" 200 units right.
        for (const int step : {-1, 1}) {
            Button& turn = AddButton(frame, step < 0 ? "Back" : "Next", {0, 0, 220, 80}, "green");
            turn.Object().Rect()->SetAnchors({0.5f, 0});
            turn.Object().Rect()->SetAnchoredPosition({static_cast<float>(step) * 200, 60});
            // The handlers use `this`, so their subscriptions are kept in the component and not
            // beyond it.
            turning.push_back(turn.OnClick([this, step] { Turn(step); }));
        }
        // A step of zero shows the starting page. It comes last because turning writes to the
        // title, which must exist by then.
        Turn(0);
    }

private:
    void Turn(int step) {
        const auto& pages = GalleryPages();
        // The number of pages is added before the step so that going back from the first page does
        // not fall below zero. With three pages, back from 0 gives (0 + 3 - 1) % 3 = 2, and next
        // from 2 gives (2 + 3 + 1) % 3 = 0.
        shown = (shown + pages.size() + step) % pages.size();
        // There is no page yet at the first turn, so the handle is tested.
        if (page) page->Destroy();
        page = Object().AddChild("Page");
        // The size is set before the page is built, so a page can still replace it, as
        // `ShowSafeArea` does by filling its parent.
        page->Add<LayoutRect>().SetSize({680, 1060});
        title->SetText(pages[shown].name);
        pages[shown].show(*page);
    }

    size_t shown;
    Handle<SceneObject> page;
    TextLabel* title = nullptr;
    std::vector<Subscription> turning;
};

}  // namespace

void OpenGallery(Scene& scene, std::string_view name) {
    SceneObject& gallery = scene.Root().AddChild("Gallery");
    gallery.Add<LayoutRect>().Fill();
    gallery.Add<Canvas>();
    // The background has to be the first child: it lies behind the gallery's other objects, and
    // the next line finds it as child 0 to stretch it.
    AddImage(gallery, "", {0, 0, 0, 0}).SetTint({1, 0.93f, 0.86f});
    gallery.Child(0).Rect()->Fill();
    const auto& pages = GalleryPages();
    // The names are compared by their characters, with upper and lower case distinct, so
    // "safearea" does not find "SafeArea".
    const auto wanted = std::ranges::find(pages, name, &GalleryPage::name);
    // An empty name means that no page was asked for and passes silently. An unknown one gets a
    // warning with the names to choose from, and both then open index 0.
    if (wanted == pages.end() && !name.empty()) {
        std::string names;
        for (const GalleryPage& page : pages)
            names += std::string(" ") + page.name;
        Console::Write(ConsoleEntry::Warning,
                       fmt::format("The gallery has no page \"{}\", but these:{}", name, names));
    }
    gallery.Add<Gallery>(wanted == pages.end() ? 0 : static_cast<size_t>(wanted - pages.begin()));
}

}  // namespace tools
